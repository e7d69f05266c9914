// A text of content/texts by its table and its place in it. Code uses constants, which are written from the texts when
// building: texts::t10::no_goods stands in "texts/10.h".
#pragma once
#include <vector>

namespace Orbek {

struct TextName {
  int table, number;
  operator std::vector<int>() const { return {table, number}; } // as tables name a text
};

} // namespace Orbek
