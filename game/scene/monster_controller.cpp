#include "game/scene/monster_controller.h"
#include "engine/nav/nav.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/devtools/input_test_mgr.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"

namespace Orbek {
COMPONENT(SeaRover)
COMPONENT(MonsterController)

void SeaRover::OnInit() {
  const SeaRoverSave& saved = PlayerDataMgr::GetSeaRoverSave();
  const auto& way = MonsterController::Ins().RoverGoPortPath;
  switch (saved.invadeState) {
  case InvadeState_SeaRover::gotoPort:
  case InvadeState_SeaRover::waitInvade:
  case InvadeState_SeaRover::beginInvade:
  case InvadeState_SeaRover::waitMReturn:
  case InvadeState_SeaRover::InvadeOver_outPort:
    Where().SetPosition({saved.curPos_x, 0, saved.curPos_Z});
    break;
  default:
    if (!way.empty()) Where().SetPosition(way[0]->transform.Position());
  }
  if (way.size() > 1) Where().LookAtLevel(way[1]->transform.Position());
}

void MonsterController::OnStart() {
  BuildingMgr::OnBuildHurt.Listen(*this, [this](BuildingBase& building, int lost) {
    CreateWoundNum(*building.m_BarUIPos, AiStype::Dog, lost, false); // clear of its bar
  });
  if (!PlayerDataMgr::IsOnGuide() && PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower)) {
    Init();
    GameMgr::Ins().gameBegin = true;
  }
}

void MonsterController::Init() {
  if (std::exchange(begun_, true)) return;
  // Nobody raids before a certain building stands; in the first chapter it must have grown, too.
  const auto& unlock = Const_DataGetter::Data().UnlockInvade;
  const BuildingMgr& buildings = BuildingMgr::Ins();
  const bool awake = unlock.size() > 1 && buildings.GetBuildNum(unlock[0]) > 0 &&
                     (PlayerDataMgr::CurChapterID() > 1 || buildings.GetBuildLv(unlock[0], unlock[1]));
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  if (!awake || !GMData::Data().mDayData.isDayOrNight || raid.intervalDay >= 1)
    raid.invadeState = InvadeState_SeaRover::toDay;
  if (raid.invadeState == InvadeState_SeaRover::waitMReturn) {
    PlayerDataMgr::GetMonsterList().clear();
    raid.invadeState = InvadeState_SeaRover::InvadeOver_outPort;
  }
  Invadeing();
}

void MonsterController::Invadeing() {
  if (!seaRover)
    if (SceneObject* ship = AssetMgr::Ins().LoadGameobj("searover")) seaRover = ship->Get<SeaRover>();
  if (seaRover) seaRover->OnInit();
}

MonsterController::Places MonsterController::createPosList() const {
  const int levels = createPos ? createPos->ChildCount() : 0;
  if (levels == 0) return {};
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  return createPos->Child(std::clamp(lighthouse ? lighthouse->g_BuildLevel() : 1, 1, levels) - 1)->Children();
}

void MonsterController::SetUiParent(SceneObject& ui) { ui.SetParent(MapCWMgr::Ins().Object()); }

void MonsterController::CreateWoundNum(SceneObject& pos, AiStype type, int num, bool crit) {
  const vec3 at = pos.transform.Position() + vec3(0, type == AiStype::Dog ? 1 : 0, 0);
  if (auto* text = PoolMgr::Ins().Spawn<WoundedText>("WoundedText", &MapCWMgr::Ins().Object(), at))
    text->SetText(type, std::to_string(num), crit);
}

bool MonsterController::CheckPointOnNavArea(vec3 center, vec3& result, float maxDis) {
  const auto found = Use<Navigation>().Nearest(center, maxDis);
  result = found.value_or(center);
  return found.has_value();
}

} // namespace Orbek
