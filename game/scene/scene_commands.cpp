// What scripts can do with the island beyond its buildings.
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/buildings/put_building.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/start/game_command.h"
#include "game/state/cd_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include <cstdio>

namespace Orbek {

GAME_COMMAND(basket, "X,Z", "somebody forgets a fruit basket there") {
  vec3 at(0);
  // What can't be read stays 0: "12" alone gives x 12 and z 0. Height stays 0 too, as places count
  // it from the ground.
  std::sscanf(arguments.c_str(), "%f,%f", &at.x, &at.z);
  CDMgr::Set_CDReplace("guolanShowCD", 60);
  MapCWMgr::Ins().SetGuoLan(at);
}
GAME_COMMAND(chest, "X,Z", "a chest washes ashore there") {
  vec3 at(0);
  std::sscanf(arguments.c_str(), "%f,%f", &at.x, &at.z);
  AyDataInfo& saved = GMData::Data();
  saved.advBoxData.id = -1;
  // Fills in two kinds only when the save names none; a list that is already there is kept.
  if (saved.mRes_Id.empty()) saved.mRes_Id = {StaticValue::RouPropID, StaticValue::WoodPropID};
  MapCWMgr::Ins().SetAdvBox(at);
}
GAME_COMMAND(luckybox, "", "the lucky box comes down") { MapCWMgr::Ins().SetLuckyBox(); }
GAME_COMMAND(gate, "open|closed|AMOUNT", "turns it, or takes so many hit points off") {
  GMWall& wall = GMWall::Ins();
  // Only these two exact words turn the gate. All else goes through atoi, so "25" takes off 25 and
  // a mistyped word counts as 0.
  if (arguments == "open" || arguments == "closed") wall.OpenCloseFoors = arguments == "open";
  else wall.Injured(std::atoi(arguments.c_str()));
}

GAME_COMMAND(fuel, "AMOUNT", "feeds the lighthouse's fire") {
  BuildingMgr::Ins().m_LightHouseBuildInfo->AddMat(std::atoi(arguments.c_str()));
}
GAME_COMMAND(lighthouse, "LEVEL", "raises it, and the wall with it") {
  const Ref<PutBuilding> lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  // One level a round: from level 2, "4" runs it twice. It relies on both calls together raising
  // g_BuildLevel. A number at or below the present level changes nothing, so this can't lower the
  // lighthouse.
  while (lighthouse->g_BuildLevel() < std::atoi(arguments.c_str()) && !lighthouse->g_isMaxLevel()) {
    lighthouse->UpLevelBuild();
    lighthouse->QuickCreatComplete();
  }
}

} // namespace Orbek
