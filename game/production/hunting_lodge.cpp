#include "game/production/hunting_lodge.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_base.h"
#include "game/scene/gm_wall.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/tables/world_tables.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/build_pos.h"

namespace Orbek {
COMPONENT(GoHuntingInfo)
namespace {
constexpr float Rests = 1; // seconds between two hunts

float Bag(const DBuildingLevelInfo_PropertyBase& level) {
  return Round2(1 + GameMgr::GetTyBuff(TyType::Prey)) * float(level.WorkerBagNum);
}
} // namespace

// ---- formulas ----

float GoHuntingInfo::g_CurrBagAddFloat() const { return Bag(*m_DataLvInfo()); }
int GoHuntingInfo::BagAt(const DBuildingLevelInfo_PropertyBase& level) const { return Truncate(Bag(level)); }
int GoHuntingInfo::StrengthAt(const DBuildingLevelInfo_PropertyBase& level) const {
  return Truncate(Round2(Card() + 1 + GameMgr::GetTyBuff(TyType::Hunting)) * level.WorkerArrack);
}
float GoHuntingInfo::g_CreatFoodForNum(int hunters) const {
  const float day = PZBDayNight_DataGetter::GetDataByIndex(0).Proportion;
  if (!m_DataLvInfo() || day <= 0) return 0;
  return 2 * g_CurrBagAddFloat() * float(hunters) / day * Const_DataGetter::Data().GoHuntingTimeLong;
}
float GoHuntingInfo::PerMinute(int hunters) const {
  const float trip = Const_DataGetter::Data().GoHuntingTimeLong;
  return trip > 0 ? 60 / trip * g_CreatFoodForNum(hunters) : 0;
}

// ---- hunters ----

void GoHuntingInfo::MsgAIBuildEnter(AIFSMControl& hunter) {
  ProductionBuildInfo::MsgAIBuildEnter(hunter);
  Forget(hunter);
  hunter.aIData->SetItemID(StaticValue::RouPropID);
  hunter.isHuntingHome = hunter.isHuntingGoHomeTime = false;
  hunter.aIData->HP = hunter.aIAttribute.HP();
  if (hunter._eatValue <= 1 && AIMgr::Ins().GetCanteenInfo()) hunter.Wish(FSMStateType::Rest);
  else hunterAi.push_back({&hunter});
}

void GoHuntingInfo::OnBuildUpData() {
  const float passed = InWorld().clock.Delta();
  std::erase_if(hunterAi, [](auto& hunter) { return !hunter.ai; });
  for (Hunter& hunter : hunterAi) {
    if (hunter.inside < 0 || (hunter.inside += passed) < Rests) continue;
    AIFSMControl& ai = *hunter.ai;
    ai.LockAnimal = GlobalFunction::GetAnimals(GMWall::Ins().Gate->transform.Position());
    if (!ai.LockAnimal) continue; // none is left; perhaps later
    if (const auto door = BuildPos::Of(g_BuildingBase()))
      ai.Where().SetPosition({door->end_pos.x, ai.Where().Position().y, door->end_pos.z});
    ai.Wish(FSMStateType::GoHunting);
    hunter.inside = -1;
  }

  // At two moments of the day everybody is called home, and brings a full bag: also who set out anew when the game was
  // started again.
  const auto& rule = Const_DataGetter::Data();
  const DayData& day = GMData::Data().mDayData;
  const int clock = Truncate(day.dayCd);
  const auto calls = [&](int at) { return at >= 1 && at == clock; };
  if (!day.isDayOrNight || (!calls(rule.hunterCarTime1) && !calls(rule.hunterCarTime2))) return;
  for (Hunter& hunter : hunterAi) {
    if (hunter.ai->mFSMStateType() != FSMStateType::GoHunting) continue;
    hunter.ai->isHuntingGoHomeTime = true;
    hunter.ai->Wish(FSMStateType::ChangeBuild);
  }
}

void GoHuntingInfo::MsgAIBuildOuit(AIFSMControl& hunter, bool isHave, std::function<void()> mOuit, RestType need) {
  const bool hunts = hunter.mFSMStateType() == FSMStateType::GoHunting && hunter.isHuntingHome;
  if (!isHave || (need == RestType::eat && hunts)) return; // first he brings home what he has
  Forget(hunter);
  if (mOuit) mOuit();
}
void GoHuntingInfo::MsgAIBuildDeath(AIFSMControl& hunter) { Forget(hunter); }
void GoHuntingInfo::OnRemoveGarrAI(AIFSMControl& hunter) { Forget(hunter); }
void GoHuntingInfo::Forget(const AIFSMControl& hunter) {
  std::erase_if(hunterAi, [&](auto& one) { return one.ai == &hunter; });
}

} // namespace Orbek
