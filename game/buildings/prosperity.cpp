// What the settlement is worth: its buildings and its power station.
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/defence_tables.h"

namespace Orbek {

void GlobalFunction::UpDataHonor() {
  UIMainData& saved = GMData::Data()._UIMainData;
  int sum = Const_DataGetter::Data().HonorInitNum + PowerStation_DataGetter::GetDataByID(saved.powerLev).AddPowerNum;
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
    if (const auto* level = building->g_DataLvInfo(); level && building->m_BuildComplete())
      sum += std::max(0, level->OfferHonorNum);
  saved.prosperity = sum;
  GameEventSystem::OnHonorChanange();
}

bool GlobalFunction::UseHonor(int prosperity) { return GMData::Data()._UIMainData.prosperity >= prosperity; }

} // namespace Orbek
