/*
 * Holds one constant table of traits, keyed by the building's type, and looks kinds up in it. The
 * table is built at the first call and shared from then on, so references into it stay valid.
 * KindOf falls back to a plain kind, which spares its callers a check for null.
 */
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"

namespace Orbek {

const OrderedMap<BuildFunType, BuildingKind>& BuildingKinds() {
  using enum BuildFunType;
  using Load = ModeItemType;
  using Rule = AppConst_Property;
  constexpr int food = StaticValue::RouPropID, wood = StaticValue::WoodPropID, stone = 4,
                iron = StaticValue::IronPropID;
  // The four defeTower rows copy this one value, so a change here reaches them all.
  constexpr BuildingKind tower{.shines = true, .tower = true, .armed = true, .lodges = true, .nights = true};
  // A row names only what differs from the defaults in BuildingKind, and must name it in the order
  // of the fields there, or it won't compile. `harvest` holds a pointer to a member of
  // AppConst_Property, not the numbers themselves: whoever reads them needs the table's row as
  // well.
  static const OrderedMap<BuildFunType, BuildingKind> kinds = {
      {HomeBuild, {}},
      {WareHouse, {.store = true, .gathers = true, .advised = true, .plunder = wood, .load = Load::wood}},
      {LightHouse, {.shines = true, .nights = true, .carryingWalk = "walk_ks", .carryingRun = "run_ks"}},
      {FishBuild, {.advised = true, .plunder = food, .harvest = &Rule::FishBuildCreatCOE, .keepsLoad = true}},
      {Farmland, {.advised = true, .plunder = food, .harvest = &Rule::FarmlandCreatCOE}},
      {ToolBuild, {}},
      {WorkBuild, {}},
      {QuaryBuild, {.store = true, .gathers = true, .advised = true, .plunder = stone, .load = Load::shikuang}},
      {IronBuild, {.store = true, .advised = true, .plunder = iron, .load = Load::tiekuang}},
      {Smeltint, {.store = true, .converts = true, .advised = true, .load = Load::jinkuang}},
      {Hunting, {.fights = true, .advised = true, .plunder = food, .harvest = &Rule::HuntingCreatCOE}},
      {defeTower1, tower},
      {Barracks, {.armed = true, .fights = true, .lodges = true}},
      {Hospital, {.nights = true, .heals = true}},
      {defeTower2, tower},
      {defeTower3, tower},
      {defeTower4, tower},
      {SawMill, {.store = true, .converts = true, .advised = true, .plunder = wood, .load = Load::wood}},
      {Canteen, {.feeds = true}},
      {Cropland, {.advised = true, .plunder = food, .harvest = &Rule::CroplandCreatCOE}},
      {BaseBoat, {}},
      {Coal, {.store = true, .converts = true}},
      {BarracksSmall, {.armed = true}},
      {Water, {.store = true}},
      {Weapon, {.store = true, .converts = true}},
      {Junkyard, {.store = true}},
      {Exp, {.store = true, .converts = true}},
      {Bonfire, {.carryingRun = "run_ks"}},
  };
  return kinds;
}

const BuildingKind& KindOf(BuildFunType type) {
  // Equal to an empty row: HomeBuild and an unlisted type both give no flags, plunder 0 and no
  // load, so the result doesn't tell whether a type is listed.
  static const BuildingKind plain;
  const BuildingKind* found = BuildingKinds().Find(type);
  return found ? *found : plain;
}

} // namespace Orbek
