// Chapters, the phases of a day, sounds, languages and what the guide says.
#pragma once
#include "game/tables/table.h"

struct Map_PropertyBase {
  int ID = 0; // chapter
  TextId Name;
  std::vector<int> needGold; // map fragments: their id, how many open the chapter
  FIELDS(ID, Name, needGold)
};
TABLE(Map, 1)

struct PZBDayNight_PropertyBase {
  int ID = 0; // 1 day, 2 dusk, 3 night, 4 dawn
  std::string bz;
  int Proportion = 0;   // seconds
  float efficiency = 0; // share by which work slows down
  float bonfire = 0;    // share by which the lighthouse burns more
  TextId des, name;
  float lightIntensity = 0;
  std::string Color; // "#RRGGBB"
  FIELDS(ID, bz, Proportion, efficiency, bonfire, des, name, lightIntensity, Color)
};
TABLE(PZBDayNight, 1)

struct PZBMusic_PropertyBase {
  int ID = 0;
  std::string Bz;
  std::string soundName;
  float volume = 0;
  FIELDS(ID, Bz, soundName, volume)
};
TABLE(PZBMusic, 1)

struct LanguageConfig_PropertyBase {
  int ID = 0;
  std::string Notice;
  std::string LoadName;    // of its texts
  std::string CountryName; // what the language calls itself
  int Order = 0;           // in the settings; 0: not listed
  FIELDS(ID, Notice, LoadName, CountryName, Order)
};
TABLE(LanguageConfig, 1)

struct GuideRow {
  enum { FirstCrate = 8 };
};
struct GuideMsg_PropertyBase {
  int ID = 0;
  std::string Bz;
  std::vector<int> Dec;                        // pairs: the lines, one text after the other
  std::vector<int> role;                       // who says each line
  std::vector<int> TaskDec;                    // read by nothing
  std::vector<int> NeedSomeID;                 // the building and its level that start this part of the guide
  std::vector<int> onTheQuiet, Award1, Award2; // read by nothing
  int Award3 = 0;                              // read by nothing
  FIELDS(ID, Bz, Dec, role, TaskDec, NeedSomeID, onTheQuiet, Award1, Award2, Award3)
};
TABLE(GuideMsg, 1)
