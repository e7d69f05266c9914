#include "game/tables/building_kind.h"
#include "game/tables/static_value.h"

namespace Orbek {

const BuildingKind& KindOf(BuildFunType type) {
  constexpr int food = StaticValue::RouPropID, wood = StaticValue::WoodPropID, stone = 4,
                iron = StaticValue::IronPropID;
  constexpr BuildingKind tower{.shines = true, .tower = true, .armed = true, .nights = true};
  static const OrderedMap<BuildFunType, BuildingKind> kinds = {
      {BuildFunType::WareHouse, {.store = true, .gathers = true, .plunder = wood}},
      {BuildFunType::QuaryBuild, {.store = true, .gathers = true, .plunder = stone}},
      {BuildFunType::Junkyard, {.store = true}},
      {BuildFunType::IronBuild, {.store = true, .plunder = iron}},
      {BuildFunType::Smeltint, {.store = true}},
      {BuildFunType::SawMill, {.store = true, .plunder = wood}},
      {BuildFunType::Coal, {.store = true}},
      {BuildFunType::Water, {.store = true}},
      {BuildFunType::Weapon, {.store = true}},
      {BuildFunType::Exp, {.store = true}},
      {BuildFunType::FishBuild, {.plunder = food}},
      {BuildFunType::Farmland, {.plunder = food}},
      {BuildFunType::Cropland, {.plunder = food}},
      {BuildFunType::Hunting, {.plunder = food}},
      {BuildFunType::LightHouse, {.shines = true, .nights = true}},
      {BuildFunType::Hospital, {.nights = true}},
      {BuildFunType::Barracks, {.armed = true}},
      {BuildFunType::BarracksSmall, {.armed = true}},
      {BuildFunType::defeTower1, tower},
      {BuildFunType::defeTower2, tower},
      {BuildFunType::defeTower3, tower},
      {BuildFunType::defeTower4, tower},
  };
  static const BuildingKind plain;
  const BuildingKind* found = kinds.Find(type);
  return found ? *found : plain;
}

} // namespace Orbek
