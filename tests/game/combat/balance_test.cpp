// Whether raids are as hard as they should be. RAIDS=1 prints how each of them went:
//
//   RAIDS=1 build/tests --gtest_filter='RaidBalance*'
#include "game/tables/raid_tables.h"
#include "tests/game/combat/raid_game.h"

namespace Orbek {
namespace {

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
    Outcome out;
    out.raiders = Saved().maxMonsterCount;
    const GMWall& wall = GMWall::Ins();
    for (; Saved().invadeState == State::beginInvade && out.seconds < 120; out.seconds += 0.1f) {
      out.gate = std::min(out.gate, float(wall.gateHp) / float(wall.allHp));
      out.lighthouse = std::min(out.lighthouse, float(lighthouse.g_CurrHP()) / float(lighthouse.g_MaxHP()));
      game.Run(0.1s);
    }
    out.held = !Saved().isWin && out.seconds < 120;
    if (std::getenv("RAIDS"))
      std::printf("wave %2d: %2d raiders, %s after %3.0f s, gate %3.0f %%, lighthouse %3.0f %%, fallen %d\n",
                  defence.wave, out.raiders, out.held ? "held" : "LOST", double(out.seconds), double(out.gate * 100),
                  double(out.lighthouse * 100), fallen);
    return out;
  }
  int fallen = 0; // soldiers
};

// Places near the gate; the barracks stands behind them.
constexpr vec3 A{3, 0, 8}, B{-3, 0, 5}, C{3, 0, 6}, D{-5, 0, 3}, E{5, 0, 3}, F{-4, 0, 2}, G{6, 0, 0}, Camp{-8, 0, 2};
constexpr int Tower = RaidGame::Tower, Barracks = RaidGame::Barracks, Cannon = RaidGame::Cannon,
              Catapult = RaidGame::Catapult, Ballista = RaidGame::Ballista;

// What somebody has by then who follows the tasks.
const Defence Followed[] = {
    {1, 1, {{Tower, A, 1, 1}}},
    {2, 2, {{Tower, A, 2, 2}}},
    {3, 2, {{Tower, A, 2, 2}, {Tower, B, 1, 1}}},
    {4, 2, {{Tower, A, 2, 2}, {Tower, B, 2, 2}}},
    {5, 3, {{Tower, A, 2, 2}, {Tower, B, 2, 2}, {Cannon, C, 1, 1}}},
    {7, 3, {{Tower, A, 3, 2}, {Tower, B, 3, 2}, {Tower, D, 2, 2}, {Cannon, C, 2, 1}}},
    {10, 3, {{Tower, A, 3, 2}, {Tower, B, 3, 2}, {Tower, D, 3, 2}, {Cannon, C, 2, 1}, {Cannon, E, 2, 1}}},
};

TEST_F(RaidBalance, Print) {
  const char* which = std::getenv("RAIDS");
  if (!which) GTEST_SKIP();
  Fight(Followed[std::atoi(which)]);
}

} // namespace
} // namespace Orbek
