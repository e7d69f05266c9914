// Pictures of values that buildings have. Some depend on the building: what it makes, what it uses, what its people
// carry.
#pragma once
#include "game/tables/building_tables.h"

namespace Orbek {

struct ValueIcon {
  static constexpr const char *Product = "product", *Input = "input", *Tool = "tool";
  // Any other icon stands for itself.
  static std::string Of(const char* icon, const DBuildingInfo_PropertyBase& building);
};

} // namespace Orbek
