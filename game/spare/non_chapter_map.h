// A table with a column of every kind, to try out what writes and reads tables.
#pragma once
#include "game/tables/table.h"

struct NonChapterMap_PropertyBase {
  int IDTest = 0; // several rows in a row share it, one a level
  std::string Name;
  int64_t LongTest = 0;
  float FloatTest = 0, DoubleTest = 0;
  std::string BigInt; // its digits, however many
  std::vector<std::string> StringArrayTest;
  std::vector<int> IntArrayTest, IntArrayMtPTest;
  FIELDS(IDTest, Name, LongTest, FloatTest, DoubleTest, BigInt, StringArrayTest, IntArrayTest, IntArrayMtPTest)
};
TABLE(NonChapterMap, 1)
