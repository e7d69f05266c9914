// Whether raids are as hard as they should be. RAIDS=WAVE prints how one of them goes:
//
//   for wave in $(seq 30); do RAIDS=$wave build/tests --gtest_filter='RaidBalance.Print'; done
#include "engine/core/files.h"
#include "engine/core/random.h"
#include "engine/platform/unbiased_clock.h"
#include "game/tables/raid_tables.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

const char* const Asked = std::getenv("RAIDS");

struct Post {
  int kind;
  vec3 at;
  int level, guards;
};
struct Defence {
  int wave, lighthouse;
  std::vector<Post> posts;
};

struct RaidBalance : RaidGame {
  struct Outcome {
    bool held = true;
    float gate = 1, lighthouse = 1, seconds = 0; // what is left of them; how long it took
    int raiders = 0;
  };
  Outcome Fight(const Defence& defence) {
    BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
    Raise(lighthouse, defence.lighthouse);
    game.Run(0.3s);
    for (const Post& post : defence.posts) Put(post.kind, post.at, post.level, post.guards);
    game.Run(25s); // they take their posts
    Saved().InvadeBoNum = defence.wave;
    Saved().intervalDay = 1;
    Night();
    game.Run(0.5s);
    return Watch();
  }
  Outcome Watch() { // the raid that has begun
    const BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
    Outcome out;
    out.raiders = Saved().maxMonsterCount;
    const int wave = Saved().InvadeBoNum;
    const GMWall& wall = GMWall::Ins();
    for (; Saved().invadeState == State::beginInvade && out.seconds < 120; out.seconds += 0.1f) {
      out.gate = std::min(out.gate, float(wall.gateHp) / float(wall.allHp));
      out.lighthouse = std::min(out.lighthouse, float(lighthouse.g_CurrHP()) / float(lighthouse.g_MaxHP()));
      game.Run(0.1s);
    }
    out.held = !Saved().isWin && out.seconds < 120;
    if (Asked)
      std::printf("island %d, wave %2d: %2d raiders, %s after %3.0f s, gate %3.0f %%, lighthouse %3.0f %%\n",
                  PlayerDataMgr::CurChapterID(), wave, out.raiders, out.held ? "held" : "LOST", double(out.seconds),
                  double(out.gate * 100), double(out.lighthouse * 100));
    return out;
  }
};

// What somebody who follows the tasks has when this wave comes: the middle of what the player program had (it prints
// its towers with each landing), for lives of a fortnight and for five hours on end.
Defence Followed(int wave, int chapter = 1) {
  constexpr int Tower = RaidGame::Tower, Barracks = RaidGame::Barracks, Guardhouse = RaidGame::Guardhouse,
                Cannon = RaidGame::Cannon, Catapult = RaidGame::Catapult, Ballista = RaidGame::Ballista;
  constexpr vec3 Left{-4, 0, 7}, Right{4, 0, 7}, Camp{5, 0, 2};
  using Waves = std::initializer_list<int>;
  const auto since = [&](Waves first, Waves later) {
    return int(std::ranges::count_if(chapter > 1 ? later : first, [&](int from) { return wave >= from; }));
  };
  const int level = since({1, 2, 7, 10, 19}, {1, 4, 6, 9, 14}), places = level < 2 ? 1 : level < 4 ? 2 : 3;
  Defence all{wave, since({1, 2, 6, 9, 14}, {1, 1, 5, 7, 11}), {}};
  const auto add = [&](int kind, int count, vec3 at, int level, int guards) {
    for (; count > 0; --count) all.posts.push_back({kind, at, std::max(1, level), guards});
  };
  add(Tower, since({1, 3, 5, 12}, {1, 4, 5, 9}), Right, level, places);
  add(Cannon, since({5, 12, 18}, {6, 9, 16}), Left, level - 1, 1);
  add(Guardhouse, since({}, {4, 6, 9}), Camp, level - 1, std::max(1, places - 1));
  add(Barracks, since({4, 15}, {4, 13}), Camp, level - 1, std::max(1, level - 1));
  add(Catapult, since({11, 20}, {9, 16}), Left, level - 2, 1);
  add(Ballista, since({15, 18}, {13, 16}), Right, level - 2, 1);
  return all;
}
// Who never does more than the first task: one small tower.
Defence Neglected(int wave) { return {wave, wave > 1 ? 2 : 1, {{RaidGame::Tower, {3, 0, 8}, 1, 1}}}; }

// CHAPTER=2 is on the second island; COLD=1 with a bonfire that is out, so that towers freeze. RAIDS=12 the raid of
// wave 12 against somebody who follows the tasks, RAIDS=-3 the third against one who doesn't.
struct Print : RaidBalance {
  void TestBody() override {
    const char* chapter = std::getenv("CHAPTER");
    const int island = chapter ? std::atoi(chapter) : 1;
    if (island > 1) Sail(island);
    if (std::getenv("COLD")) Put(1033, {-8, 0, -4}, 1, 0);
    const int wave = std::atoi(Asked);
    Fight(wave > 0 ? Followed(wave, island) : Neglected(-wave));
  }
};

// Fights once more the raids that `./play --player 5h --raids FOLDER` has kept: RAIDS=FOLDER, or FOLDER/1-10;
// SEED=2 throws other dice. Its name for the filter is RaidBalance.Again.
struct Again : RaidBalance {
  void TestBody() override {
    const Path folder = Asked;
    std::map<double, Path> raids; // by the seconds played; the clock only goes forward
    const auto add = [&](const Path& raid) {
      raids[std::atof(ReadFile(raid / "seconds").value_or("").c_str())] = raid;
    };
    if (std::filesystem::exists(folder / "seconds")) add(folder);
    else
      for (auto& one : std::filesystem::directory_iterator(folder)) add(one.path());
    for (auto& kept : raids) {
      const double at = kept.first;
      const Path& raid = kept.second;
      game.Restart(
          [&] {
            std::filesystem::remove_all(PersistentFolder());
            std::filesystem::copy(raid, PersistentFolder());
          },
          [&](World& world) { world.Use<UnbiasedClock>().FollowFrames(world.clock.Date().Plus(at)); });
      BuildingBase& lighthouse = *BuildingMgr::Ins().m_LightHouseBuild;
      lighthouse.m_BuildInfoBase->AddHP(lighthouse.g_MaxHP()); // tables may have changed
      if (const char* seed = std::getenv("SEED")) ruleRandom.Seed(uint32_t(std::atoi(seed)));
      if (game.RunUntil([&] { return Saved().invadeState == State::beginInvade; })) Watch();
    }
  }
};

// These two are tools that expect nothing: one of them joins the tests only when it is asked for.
template <class Tool> bool Offer(const char* name) {
  return testing::RegisterTest("RaidBalance", name, nullptr, nullptr, __FILE__, __LINE__,
                               []() -> RaidBalance* { return new Tool; });
}
[[maybe_unused]] const bool offered =
    Asked && (std::filesystem::is_directory(Asked) ? Offer<Again>("Again") : Offer<Print>("Print"));

TEST_F(RaidBalance, TheFirstRaidIsHeldNarrowly) {
  const Outcome first = Fight(Followed(1));
  EXPECT_TRUE(first.held);
  EXPECT_GT(first.gate, 0.15f);
  EXPECT_LT(first.gate, 0.8f);
}
TEST_F(RaidBalance, TheFirstRaidIsHeldWhereverTheTowerStands) {
  EXPECT_TRUE(Fight({1, 1, {{RaidGame::Tower, {-8, 0, 0}, 1, 1}}}).held);
}
TEST_F(RaidBalance, WhoNeglectsTheDefenceLosesTheThird) { EXPECT_FALSE(Fight(Neglected(3)).held); }
TEST_F(RaidBalance, TheLastWaveCanBeHeld) { EXPECT_TRUE(Fight(Followed(30)).held); }

struct EveryWeapon : RaidBalance, testing::WithParamInterface<std::pair<int, int>> {};
TEST_P(EveryWeapon, HoldsTheFourthRaidAlone) {
  const auto [kind, guards] = GetParam();
  EXPECT_TRUE(Fight({4, 3, {{RaidGame::Tower, {-6, 0, 0}, 1, 0}, {kind, {4, 0, 7}, 3, guards}}}).held);
}
INSTANTIATE_TEST_SUITE_P(All, EveryWeapon,
                         testing::Values(std::pair(RaidGame::Tower, 2), std::pair(RaidGame::Barracks, 3),
                                         std::pair(RaidGame::Cannon, 1), std::pair(RaidGame::Catapult, 1),
                                         std::pair(RaidGame::Ballista, 1)));

struct RaidsOfEachIsland : RaidBalance, testing::WithParamInterface<std::tuple<int, int>> {};
TEST_P(RaidsOfEachIsland, AreHeldButNotWithEase) {
  const auto [chapter, wave] = GetParam();
  if (chapter > 1) Sail(chapter);
  const Outcome raid = Fight(Followed(wave, chapter));
  EXPECT_TRUE(raid.held);
  EXPECT_LT(raid.gate, 0.9f);
}
INSTANTIATE_TEST_SUITE_P(All, RaidsOfEachIsland,
                         testing::Combine(testing::Values(1, 2, 3), testing::Values(1, 10, 30)));

struct LaterIslands : RaidBalance, testing::WithParamInterface<int> {};
TEST_P(LaterIslands, PunishNeglectInTheFifthRaid) {
  Sail(GetParam());
  EXPECT_FALSE(Fight(Neglected(5)).held);
}
INSTANTIATE_TEST_SUITE_P(All, LaterIslands, testing::Values(2, 3));

} // namespace
} // namespace Orbek
