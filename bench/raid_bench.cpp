// A late night: 60 raiders at the gate, 12 towers, 60 villagers, 150 buildings. What a frame of it costs, drawn and
// not.
#include "engine/core/log.h"
#include "engine/platform/app.h"
#include "engine/platform/frame_times.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/scene/gm_wall.h"
#include "game/start/chapter_scene.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace Orbek {
namespace {

constexpr int Raiders = 60, Towers = 12, Villagers = 60, Buildings = 150;

AppOptions Options(AppOptions::Way way) {
  AppOptions options;
  options.way = way;
  return options;
}

// Plays the real game up to the middle of a raid. The order matters: chapter, guide, lighthouse,
// buildings, villagers, and only then the raiders.
struct Night {
  App app;
  explicit Night(AppOptions::Way way) : app(Options(way)) {
    PrintLogFrom(LogLevel::Exception);
    LoadScene("Main");
    while (!InChapter()) Run(0.1f);
    PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
    Run(2);
    auto& all = BuildingMgr::Ins();
    // Raised to its highest level before anything else is built, each level being finished at once
    // instead of waited for.
    while (!all.m_LightHouseBuild->g_isMaxLevel()) {
      all.m_LightHouseBuild->UpLevelBuild();
      all.m_LightHouseBuild->QuickCreatComplete();
    }
    // The first 12 are towers, the other 138 plain buildings. It stops early when a building can't
    // be made or placed, so the counter tells how many there really are.
    for (int i = 0; i < Buildings; ++i) {
      all.CreatBuild(i < Towers ? 1012 : 1002);
      const Ref<BuildingBase> building = all.m_CurrOperation;
      if (!building || !all.Affirem()) break;
      building->QuickCreatComplete();
      // A tower gets its monkey as soon as it stands, and one more villager is settled first so
      // that there is somebody to send.
      if (i < Towers) AIMgr::Ins().Settle(), building->m_BuildInfoBase->AddMonskey();
    }
    while (AIMgr::Ins()._AllAI.size() < Villagers) AIMgr::Ins().Settle();
    Run(30);
    GMData::Data().mDayData = {false, 120, 1};
    PlayerDataMgr::GetSeaRoverSave().invadeState = InvadeState_SeaRover::beginInvade;
    const auto& wave = PlayerDataMgr::GetCurMonsterInvasion();
    const auto places = MonsterController::Ins().createPosList();
    for (int i = 0; i < Raiders; ++i) {
      // Kinds 1 to 6 in turns make ten raiders of each, spread over the landing places in the same
      // way.
      auto save = std::make_shared<MonsterSave>(MonsterSave::Raider(1 + i % 6, wave));
      const vec3 at = places[size_t(i) % places.size()]->transform.Position();
      save->m_CreatPosX = at.x;
      save->m_CreatPosZ = at.z;
      // About a thousand million points of health, as for the gate below: nobody falls during the
      // measurement, and the load stays the same from first frame to last.
      MonsterController::Ins().CreateMonster(save)->AiInfo.curHp = 1 << 30; // the fight goes on
    }
    GMWall::Ins().gateHp = 1 << 30;
    // Gives the raiders time to come in and begin the fight.
    Run(8);
  }
  void Run(float seconds) {
    // Whole frames only: Run(2) is about 120 of them, and a rest shorter than a frame still takes
    // a full one.
    for (; seconds > 0; seconds -= 1 / 60.f) app.Frame();
  }
};

void FrameOfARaid(benchmark::State& state, AppOptions::Way way) {
  Night night(way);
  Use<FrameTimes>().Measure(1000); // or nobody sees the frames, and they aren't drawn
  for (int i = 0; i < 10; ++i) night.app.Frame();
  // The mean hides single slow frames, so the worst one is kept as well.
  double longest = 0;
  for (auto _ : state) {
    const auto began = std::chrono::steady_clock::now();
    night.app.Frame();
    longest = std::max(longest, std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count());
  }
  state.counters["longest, ms"] = longest * 1000;
  state.counters["raiders"] = double(MonsterController::Ins()._monsterAiList().size());
  state.counters["buildings"] = double(BuildingMgr::Ins().m_AllBuilds.size());
  state.counters["villagers"] = double(AIMgr::Ins()._AllAI.size());
}
// Headless gives the cost of the game's own work. What the run below takes beyond that is the
// price of drawing.
BENCHMARK_CAPTURE(FrameOfARaid, headless, AppOptions::Way::Headless)->Unit(benchmark::kMicrosecond);
// Ten seconds, on a driver that draws on all cores: the processor's time is that of all its threads.
BENCHMARK_CAPTURE(FrameOfARaid, drawn, AppOptions::Way::Offscreen)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime()
    ->Iterations(600);

} // namespace
} // namespace Orbek
