#include "game/villagers/states/states.h"
#include "engine/nav/nav.h"
#include "game/buildings/building_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/build_pos.h"
#include "game/villagers/loads.h"

namespace Orbek {

bool VillagerState::IsDay() { return GMData::Data().mDayData.isDayOrNight; }

void VillagerState::Go(MoveType type, vec3 to, vec3 facing, AIMoveDistanceType rule, bool& arrived) {
  owner.SetMove(
      type, to, facing, [&arrived] { arrived = true; }, rule);
}

void VillagerState::GoTo(MoveType type, BuildingBase& home, bool& arrived) {
  const auto doors = BuildPos::Of(home);
  const bool open = doors && Use<Navigation>().CanReach(Here(), doors->enter_pos);
  Go(type, open ? doors->enter_pos : home.GetMinimumGrid(Here()), home.Where().Position(),
     AIMoveDistanceType::buildTarget, arrived);
}

void VillagerState::GiveUpSite() {
  if (Data().build_Type != AIBuild_Type::garrison) owner.DisDwelling();
}

bool VillagerState::TakeOnWork() {
  AIData& data = Data();
  BuildingMgr& all = BuildingMgr::Ins();
  PutBack(owner); // what he has fetched for another site
  if (const auto [burns, building] = all.IsHaveNeedRepairBuild(); burns) {
    data._build_id = building->g_OnlyID();
    data.build_Type = AIBuild_Type::repair;
    Wish(FSMStateType::RepairBuild);
    return true;
  }
  if (const auto [wants, site] = all.IsHaveNeedBuild(); wants) {
    data.num = 0;
    data._build_id = site->g_OnlyID();
    data.build_Type = AIBuild_Type::build;
    owner.ExecuteState(false);
    return true;
  }
  return false;
}

} // namespace Orbek
