// What an absence pays. The figures are worked out by hand from the tables, and have to follow when those change.
#include "engine/platform/unbiased_clock.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/math_tools.h"
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/store/ui_outline.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

// A minute of one worker:
//   a field         7 food in 24 s, times 0.7 for the nights                         12.25 food
//   a lumber camp   9 logs in 9 s and 15 s of walking, times 0.6; room for 150       13.5 wood
//   a sawmill       3 planks of 6 logs in 14 s and the way to the camp; room for 80   more than the wood is enough for
//   a canteen       the four villagers eat 4 soups of 4 food in 4 minutes, times 0.7  -2.8 food
// Food comes at 4 a minute at least. The empty fire takes 10 logs. Two hours count, ten with the offline manager. Two
// fifths of all that are kept, as far as there is room, and 20 food at least; the window pays it twice.
struct Absence {
  const char* name;
  std::vector<const char*> village; // with one worker each
  int minutes;
  bool manager;
  int food, wood, planks;
  int woodInStore = 0;
};
constexpr const char *Field = "Cropland", *Camp = "LumberCamp", *Sawmill = "Sawmill", *Canteen = "Canteen";
const Absence Absences[] = {
    {"TooShort", {Field, Camp}, 9, false, 0, 0, 0},
    {"TheLeastFood", {}, 10, false, 2 * 20, 0, 0},                                  // 40 food: 16
    {"NobodyWorks", {}, 60, false, 2 * 96, 0, 0},                                   // 240 food
    {"TwentyMinutes", {Field, Camp}, 20, false, 2 * 98, 2 * 104, 0},                // 245 food, 260 wood
    {"LittleRoom", {Field, Camp}, 20, false, 2 * 98, 2 * 50, 0, 100},               // the same
    {"PeopleEat", {Field, Canteen}, 20, false, 2 * 76, 0, 0},                       // 189 food
    {"PlanksTakeWood", {Camp, Sawmill, Sawmill}, 20, false, 2 * 32, 2, 2 * 53},     // 260 wood: 133 planks, 2 left
    {"TwoHours", {Field, Camp}, 120, false, 2 * 588, 2 * 150, 0},                   // 1470 food, 1610 wood
    {"FiveHoursCountAsTwo", {Field}, 300, false, 2 * 588, 0, 0},                    // 1470 food
    {"FiveHoursWithTheManager", {Field}, 300, true, 2 * 1470, 0, 0},                // 3675 food
    {"ThreeDaysCountAsTenHours", {Field}, 3 * 24 * 60, true, 2 * 2940, 0, 0},       // 7350 food
};
void PrintTo(const Absence& absence, std::ostream* to) { *to << absence.name; }

struct Away : GameTest, testing::WithParamInterface<Absence> {};

TEST_P(Away, PaysWhatTheVillageMade) {
  const Absence& absence = GetParam();
  game.Run(8s); // four people have come
  for (const char* kind : absence.village) {
    ScriptCommand::Play("build", kind);
    ScriptCommand::Play("complete");
    ScriptCommand::Play("staff", std::string(kind) + " 1");
  }
  GlobalFunction::AddProp(StaticValue::WoodPropID, absence.woodInStore);
  BuildingMgr::Ins().m_LightHouseBuildInfo->g_SaveData()->m_FullMatNumForFire = 0;
  if (absence.manager) PlayerDataMgr::BuyOfflineAdmini();

  const DateTime back = TimeHelp::Now().Plus(60.0 * absence.minutes);
  game.Restart({}, [&](World& world) { world.Use<UnbiasedClock>().FollowFrames(back); });
  game.Run(3s);
  const auto stock = [] {
    return glm::ivec3(GlobalFunction::GetProp(StaticValue::RouPropID), GlobalFunction::GetProp(StaticValue::WoodPropID),
                      GlobalFunction::GetProp(StaticValue::AdvancedWoodPropID));
  };
  const glm::ivec3 before = stock();
  if (UIOutline* window = game.Showing<UIOutline>()) window->m_Getx2Btn->clicked();
  const glm::ivec3 paid = stock() - before;
  EXPECT_EQ(paid[0], absence.food);
  EXPECT_EQ(paid[1], absence.wood);
  EXPECT_EQ(paid[2], absence.planks);
}
INSTANTIATE_TEST_SUITE_P(Absences, Away, testing::ValuesIn(Absences), testing::PrintToStringParamName());

} // namespace
} // namespace Orbek
