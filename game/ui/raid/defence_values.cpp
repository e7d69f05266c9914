// What towers and barracks tell of themselves.
#include "engine/core/rounding.h"
#include "game/combat/defense_tower.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/language_mgr.h"
#include "game/state/game_mgr.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/buildings/tower_gains.h"
#include "texts/1.h"
#include "texts/12.h"

namespace Orbek {
namespace {

using Row = DefenseTower_PropertyBase;

// Shots in ten seconds, as the window shows them.
float Speed(const Row& row) { return RoundDecimal(10 / std::max(0.1f, row.AtkCD), 1); }

struct Effect {
  TextName name;
  const char* icon;
  float value;
  std::string unit = {};
};
// The first match wins, so a row with both bomb and burn shows the bomb. The lists may be empty or
// short in the table, hence the size checks before an entry is read.
std::optional<Effect> EffectOf(const Row& row) {
  if (row.bomb > 0) return Effect{texts::t12::bomb, "icons/boom", row.bomb};
  if (!row.slowDown.empty() && row.slowDown[0] > 0)
    return Effect{texts::t12::slow, "icons/honey", row.slowDown[0], "%"};
  if (row.burn.size() > 2 && row.burn[0] > 0) // how far, how often, how long
    return Effect{texts::t12::burn, "icons/fire", row.burn[2], LanguageMgr::GetNewTranstion(texts::t1::second)};
  // A count of 1 is not worth a line; the effect is named from 2 on.
  if (row.penetrateCount > 1) return Effect{texts::t12::pierce, "icons/target", float(row.penetrateCount)};
  return {};
}

// Null where the building is no tower; the tower values below then come out empty.
const DefenseTower* TowerOf(const BuildingBase& building) { return building.m_BuildInfoBase->Get<DefenseTower>(); }

} // namespace

BUILDING_VALUE(tower_attack) {
  const auto* tower = TowerOf(building);
  return tower ? ValueShown{.text = ToText(tower->Atk())} : ValueShown();
}
BUILDING_VALUE(tower_speed) {
  const auto* tower = TowerOf(building);
  if (!tower) return {};
  const bool frozen = building.m_BuildInfoBase->g_isFrozen();
  // A cd of 0.5 makes 20 shots in ten seconds. Frost halves that to 10 and marks the value as bad.
  return {.text = ToText(RoundDecimal(10 / tower->cd() / (frozen ? 2.f : 1.f), 1)), .bad = frozen};
}
BUILDING_VALUE(tower_effect) {
  const auto* tower = TowerOf(building);
  const auto effect = tower ? EffectOf(tower->DefenseTower_Proper()) : std::nullopt;
  if (!effect) return {};
  return {.text = Format("{0}{1}", RoundDecimal(effect->value, 1), effect->unit),
          .picture = effect->icon,
          .label = LanguageMgr::GetNewTranstion(effect->name)};
}
BUILDING_VALUE(soldier_attack) { return {.text = ToText(RoundEven(building.g_DataLvInfo()->WorkerArrack))}; }
BUILDING_VALUE(soldier_health) { return {.text = ToText(SoldierCamp_build::HpAt(*building.g_DataLvInfo()))}; }
BUILDING_VALUE(soldier_armour) { // none before somebody has learned to make it
  // The buff is a fraction: 0.15 shows as 15%. What rounds to 0 shows nothing.
  const int less = RoundEven(100 * GameMgr::GetTyBuff(TyType::IntensifyGuard));
  return less > 0 ? ValueShown{.text = Format("{0}%", less)} : ValueShown();
}

// What the next level would bring, as differences between two table rows. Ask only while there is
// a next level, since its data is read without a check.
std::vector<Gain> TowerGains(const BuildingBase& building) {
  const auto row = [&](int level) -> const Row& {
    // Levels count from 1 and rows from 0, so level 3 reads row 2.
    return DefenseTower_DataGetter::GetDataBySameID(building.g_BuildID(), level - 1);
  };
  const Row &now = row(building.g_BuildLevel()), &next = row(building.g_BuildLevel() + 1);
  std::vector<Gain> gains;
  const auto add = [&](const char* icon, TextName label, float change) {
    // Smaller changes would show as 0 with one decimal, so they get no line. The last field tells
    // a gain from a loss.
    if (std::abs(change) > 0.05f)
      gains.push_back(
          {icon, LanguageMgr::GetNewTranstion(label), Format("{0:+0.#;-0.#;0}", RoundDecimal(change, 1)), change > 0});
  };
  add("icons/bow", texts::t12::attack, float(next.ATK - now.ATK));
  // Compared as shots, not as cooldown, so that faster is a plus: AtkCD from 2 to 1.25 goes from 5
  // to 8 and shows +3.
  add("icons/stopwatch", texts::t12::speed, Speed(next) - Speed(now));
  const auto before = EffectOf(now), after = EffectOf(next);
  // An effect that first comes with the next level has nothing to be compared with and gets no
  // line.
  if (before && after) add(after->icon, after->name, after->value - before->value);
  const int places = building.g_NextDataLvInfo()->WorkerNum - building.m_MonkeyNum();
  add("icons/people", texts::t12::guards, float(places));
  return gains;
}

} // namespace Orbek
