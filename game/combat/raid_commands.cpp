// Raids for scripts.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/devtools/script_command.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

SCRIPT_COMMAND(raid, "[WAVE]", "night falls, and they come") {
  PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
  PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Build_Tower)] = true;
  auto& all = MonsterController::Ins();
  all.Init();
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  if (const int wave = std::atoi(arguments.c_str())) raid.InvadeBoNum = wave;
  DayData& day = GMData::Data().mDayData;
  day.isDayOrNight = false;
  day.dayCd = 120;
  raid.intervalDay = 0;
  raid.invadeState = InvadeState_SeaRover::InvadeDownTime;
}

SCRIPT_COMMAND(guards, "N", "so many stand on every tower at once") {
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
    for (int left = building->m_BuildInfoBase->Get<DefenseTower>() ? std::atoi(arguments.c_str()) : 0; left > 0;
         --left) {
      auto& guard = World::Get().Scene().AddChild("Guard").Add<AIFSMControl>();
      building->AddGarrAI(guard);
      building->m_BuildInfoBase->MsgAIBuildEnter(guard);
    }
}

} // namespace Orbek
