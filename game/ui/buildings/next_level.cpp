/*
 * Compares two rows of the level table and lists what differs. LinesOf() names the values that
 * matter for a kind of building, and GainsOf() reads each from the present and the next level,
 * drops those that stay the same and writes the rest as Gain rows. Towers leave this path early
 * and use TowerGains(). ValueIcon::Of() turns the markers for product, input and tool into
 * pictures of the building in question.
 */
#include "game/ui/buildings/next_level.h"
#include "engine/core/rounding.h"
#include "game/combat/defense_tower.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/language_mgr.h"
#include "game/production/ware_house.h"
#include "game/scene/gm_wall.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/buildings/tower_gains.h"
#include "game/ui/buildings/value_icon.h"
#include "texts/1.h"
#include "texts/39.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(UpLvPropertyItem)
COMPONENT(NextLvPropertyShowItemBase)
namespace {

using Level = DBuildingLevelInfo_PropertyBase;
enum class Unit { Whole, Tenths, Seconds, PerMinute, Load, Strength };

// A value of a level that players care about.
struct Line {
  // A plain function pointer, so a lambda used here can't capture anything. It also lets GainsOf()
  // recognise a line by its function, as it does with Harvest<2>.
  float (*value)(const Level&);
  Unit unit;
  const char* icon;  // one of these, or the picture of a resource or a tool
  bool less = false; // is better
};
constexpr auto Product = ValueIcon::Product, Input = ValueIcon::Input, Tool = ValueIcon::Tool;

// Makes a reader for one column at compile time, whatever number type the column has.
template <auto column> float Of(const Level& level) { return float(level.*column); }
constexpr Line Time{Of<&Level::CostTime>, Unit::Seconds, "icons/hourglass", true};
constexpr Line Output{Of<&Level::CreatNum>, Unit::Whole, Product};
// Of all the hands that fit. Whoever tends a field with others makes the crop larger and ripe sooner.
template <int power> float Harvest(const Level& level) {
  // Crop per minute: 10 pieces in 60 seconds with 3 workers give 30 for power 1 and 90 for power
  // 2. A level without a working time gives 0 instead of a division by zero.
  return level.CostTime > 0 ? level.CreatNum * 60 * std::pow(float(level.WorkerNum), float(power)) / level.CostTime : 0;
}
constexpr Line Store{Of<&Level::WareHouseCap>, Unit::Whole, "icons/crate"};
constexpr Line Workers{Of<&Level::WorkerNum>, Unit::Whole, "icons/people"};
constexpr Line Stamina{Of<&Level::RecoverTiLiNum>, Unit::Tenths, "icons/sleep"};
// The column is only the fallback: in a building with a ProductionBuildInfo, GainsOf() takes the
// load from BagAt(), and strength likewise from StrengthAt().
constexpr Line Bag{Of<&Level::WorkerBagNum>, Unit::Load, "icons/backpack"};
constexpr Line Strength(const char* icon) { return {Of<&Level::WorkerArrack>, Unit::Strength, icon}; }

// What a building gains, in this order; the label of each line is the text of that number in the table `labels`.
struct Lines {
  int labels;
  std::vector<Line> all;
};
// The order within a list is fixed by the label texts. Moving or inserting a line shifts the
// labels of all that follow, so the table has to change with it.
Lines LinesOf(const DBuildingInfo_PropertyBase& building) {
  switch (BuildFunType(building.BuildFunction)) {
  case BuildFunType::HomeBuild:
    return {36, {Time, Stamina, {Of<&Level::PeopleCap>, Unit::Whole, "icons/people"}}};
  case BuildFunType::Barracks:
  case BuildFunType::BarracksSmall:
    return {45,
            {{Of<&Level::WorkerArrack>, Unit::Tenths, "toolicon/Tool_03"},
             {[](const Level& level) { return float(SoldierCamp_build::HpAt(level)); }, Unit::Whole, "icons/heart"},
             Workers}};
  case BuildFunType::Farmland:
    return {39, {{Harvest<1>, Unit::PerMinute, Product}, Workers}};
  case BuildFunType::Cropland:
    return {39, {{Harvest<2>, Unit::PerMinute, Product}, Workers}};
  case BuildFunType::FishBuild:
    return {41, {Time, Output, Workers}};
  case BuildFunType::Canteen:
    return {37,
            {Output,
             Time,
             {Of<&Level::CreatCostNum>, Unit::Whole, Input, true},
             Store,
             Workers,
             Stamina,
             {Of<&Level::RecoverHungerNum>, Unit::Tenths, "icons/drumstick"}}};
  case BuildFunType::LightHouse:
    return {48,
            {{Of<&Level::FireCost>, Unit::Whole, "icons/fire", true},
             Workers,
             {[](const Level& level) { return float(GMWall::HpAt(level.Level)); }, Unit::Whole, "icons/shield"}}};
  case BuildFunType::Hunting:
    return {40, {Strength("icons/bow"), Bag, Workers}};
  case BuildFunType::Bonfire:
    return {58,
            {{Of<&Level::SafetyDistance>, Unit::Whole, "icons/fire"},
             {Of<&Level::FireCost>, Unit::Whole, "props/coal", true},
             Workers}};
  case BuildFunType::Hospital:
    return {38,
            {{Of<&Level::BedNum>, Unit::Whole, "icons/hospital"},
             {Of<&Level::CureTime>, Unit::Seconds, "icons/hourglass", true},
             Workers}};
  case BuildFunType::IronBuild:
    return {44, {Time, Output, Store, Workers}};
  case BuildFunType::WareHouse:
  case BuildFunType::QuaryBuild:
    return {building.ID == StaticValue::m_WoodBuildID ? 34 : 35, {Strength(Tool), Bag, Store, Workers}};
  default: // whatever turns one material into another
    // The input line reads the produced number on purpose; GainsOf() multiplies its change by
    // ConvertRota to get the material used.
    return {building.ID == StaticValue::m_SawMillBuildID ? 42 : 43,
            {Time, Output, {Of<&Level::CreatNum>, Unit::Whole, Input, true}, Store, Workers}};
  }
}

std::string After(Unit unit) {
  if (unit == Unit::PerMinute) return "/" + LanguageMgr::GetNewTranstion(texts::t1::minute);
  return unit == Unit::Seconds ? LanguageMgr::GetNewTranstion(texts::t1::second) : "";
}

} // namespace

std::string ValueIcon::Of(const char* icon, const DBuildingInfo_PropertyBase& building) {
  // The markers are compared by address, so callers must pass the ValueIcon constants themselves
  // and not a text that looks the same.
  if (icon == Tool) return WareHouseBuildingInfo::g_ToolIconName(building.ID);
  // The canteen's product gets another picture once the player owns the card of its hero.
  const bool baker = building.ID == StaticValue::m_CanteenBuildID && GMData::GetCard(building.spNpc);
  if (icon == Product && baker) return "icons/soup_and_bread";
  const int resource = icon == Product ? building.SavePropID : icon == Input ? building.NeedPropID : 0;
  // Whatever is no marker is already the path of a picture and comes back as it is.
  return resource ? GlobalFunction::GetSmallPropIcon(resource) : icon;
}

std::vector<Gain> NextLvPropertyShowItemBase::GainsOf(const BuildingBase& building) {
  const Level *now = building.g_DataLvInfo(), *next = building.g_NextDataLvInfo();
  std::vector<Gain> gains;
  // Must come before anything reads the next level, which the last level doesn't have.
  if (!now || building.g_isMaxLevel()) return gains;
  const auto& data = building.m_DataInfo();
  if (building.m_BuildInfoBase->Get<DefenseTower>()) return TowerGains(building);
  const auto* maker = dynamic_cast<const ProductionBuildInfo*>(building.m_BuildInfoBase.get());
  const Lines lines = LinesOf(data);
  // Skipped lines still use up their number. In a workshop that needs no input, the third line is
  // left out, yet the store keeps label 4.
  for (size_t i = 0; i < lines.all.size(); ++i) {
    const Line& line = lines.all[i];
    if (line.icon == Input && data.NeedPropID <= 0) continue; // it works without
    const auto value = [&](const Level& level) {
      if (line.unit == Unit::Strength && maker) return float(maker->StrengthAt(level));
      if (line.unit == Unit::Load && maker) return float(Load(data, maker->BagAt(level)));
      return line.value(level);
    };
    float change = value(*next) - value(*now);
    // Converts produced pieces into material, cut to whole ones: 3 more pieces at a rate of 0.5
    // make 1.5, shown as 1. This can bring the change to 0, so the test for no change has to
    // follow it.
    if (line.icon == Input && data.ConvertRota > 0) change = float(Truncate(change * data.ConvertRota));
    // Changes below a thousandth count as none, which also swallows float noise from the
    // subtraction.
    if (Truncate(change * 1000) == 0) continue;
    // On a field the present crew alone would harvest less: it says how many it takes.
    const bool wantsMore = line.value == Harvest<2> && next->WorkerNum > now->WorkerNum;
    // Better means a smaller number for lines marked `less`: 2 seconds less working time is a
    // gain, 2 pieces less output isn't.
    gains.push_back({ValueIcon::Of(line.icon, data),
                     wantsMore ? LanguageMgr::GetNewTranstion(texts::t39::with_farmers, next->WorkerNum)
                               : LanguageMgr::GetNewTranstion(lines.labels, int(i) + 1),
                     Format("{0:+#;-#;0}", RoundDecimal(change, 1)) + After(line.unit),
                     line.less ? change < 0 : change > 0});
  }
  return gains;
}

void NextLvPropertyShowItemBase::Show() {
  NextLevel->Set(LanguageMgr::GetNewTranstion(texts::t56::level, Building().g_BuildLevel() + 1));
  // The list is built anew at each refresh, so it follows the level that the building has by then.
  Gains.Fill(GainsOf(Building()));
}

void UpLvPropertyItem::Show() {
  m_ShowIcon->SetSprite(item.icon);
  // The colour tells a gain from a drawback, since the sign alone can't: "-2" is good for a time
  // and bad for an output.
  LanguageMgr::SetTranstion(m_ShowDes.get(), texts::t1::tells,
                            {item.label, (item.better ? "<color=good>" : "<color=soft>") + item.change + "</color>"});
}

} // namespace Orbek
