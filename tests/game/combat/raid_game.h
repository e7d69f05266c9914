// Raids on the first island, fought out with the real content.
#pragma once
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/scene/gm_wall.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"
#include "tests/game/veteran.h"

namespace Orbek {

// Prepares raids for the tests that derive from it: the constructor marks the guide as over, Put
// and Raise build the defence, and Night leads through the last minute of a day into the dark. A
// restart must be followed by Settle; Sail does this itself.
struct RaidGame : GameTest {
  using State = InvadeState_SeaRover;
  static constexpr int Tower = 1012, Barracks = 1013, Cannon = 1015, Catapult = 1022, Ballista = 1024,
                       Guardhouse = 1026;

  RaidGame() { Settle(); }
  void Settle() {
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Build_Tower)] = true;
    game.Run(2s);
  }
  void Sail(int chapter) {
    PlayerDataMgr::data->moduleRequest.curChapterID = chapter;
    game.Restart();
    Settle();
    BringAlong(chapter);
    if (BuildingMgr::Ins().OfKind(BuildFunType::HomeBuild).empty()) Put(1002, {-4, 0, 4}, 1, 0);
  }
  // Finished, at this level, with so many guards on their way; where there is room near that place.
  BuildingBase& Put(int kind, vec3 near, int level = 1, int guards = 1) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    const Ref<BuildingBase> building = all.m_CurrOperation;
    std::vector<vec3> places;
    for (float x = -10; x <= 10; ++x)
      for (float z = -6; z <= 9; ++z) places.push_back({x, 0, z});
    std::ranges::sort(places, {}, [&](vec3 at) { return glm::distance(at, near); });
    // Tries the nearest place first. The test for i == 0 makes sure that the building is moved at
    // least once before its position is judged; if no place fits, Affirem refuses.
    for (size_t i = 0; i < places.size() && (i == 0 || !building->m_CurrPosCanCreat()); ++i)
      building->SetCreatPos(places[i]);
    if (!all.Affirem()) throw std::runtime_error("there is no room");
    building->QuickCreatComplete();
    Raise(*building, level);
    for (; guards > 0; --guards) {
      AIMgr::Ins().Settle();
      EXPECT_TRUE(building->m_BuildInfoBase->AddMonskey());
    }
    return *building;
  }
  void Raise(BuildingBase& building, int level) {
    while (building.g_BuildLevel() < level) {
      building.UpLevelBuild();
      building.QuickCreatComplete();
    }
  }

  DayData& Day() { return GMData::Data().mDayData; }
  SeaRoverSave& Saved() { return PlayerDataMgr::GetSeaRoverSave(); }
  // The last minute before nightfall, then the night.
  void Night() {
    MonsterController::Ins().Init();
    // The day moves on by at least one and never stays below QuietNights(): if that were 3, day 0
    // would become day 3, and day 5 would become day 6.
    Day() = {true, 50, std::max(SeaRover::QuietNights(), Day().dayNum + 1)};
    game.Run(1.1s); // the clock has struck
    Day() = {false, 120, Day().dayNum};
  }
};

} // namespace Orbek
