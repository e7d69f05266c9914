// A late game: 300 villagers, 150 buildings, 1,500 wild nodes and some maps.
#include "engine/core/save_graph.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// FIELDS names what goes into the saved bytes. A member added to one of these structs must be
// added there too, or it is neither written nor read.
struct Plot {
  int use = 0, work = 0, taken = 0;
  bool paid = false;
  FIELDS(use, work, taken, paid)
};
struct Building {
  int id = 7, kind = 3, level = 1, health = 100, stock = 20, mainTrack = 1, minorTrack = 1, fire = 0;
  float x = 1.5f, z = 2.5f, burnt = 0, chosenX = 0, chosenZ = 0;
  bool placed = true, filled = true, done = true, frozen = false, burning = false;
  OrderedMap<int, int> materials{{3, 10}, {5, 20}};
  // Empty by default, like own below. MakeLateGame fills both, so that the bytes hold nested lists
  // and pointers too.
  std::optional<std::vector<Plot>> plots;
  std::shared_ptr<Plot> own;
  FIELDS(id, kind, level, health, stock, mainTrack, minorTrack, fire, x, z, burnt, chosenX, chosenZ, placed, filled,
         done, frozen, burning, materials, plots, own)
};
struct Villager {
  float x = 1, z = 2, food = 80, sleep = 70;
  int item = 3, amount = 5, work = 12, home = 7, job = 1, health = 100, look = 2;
  FIELDS(x, z, food, sleep, item, amount, work, home, job, health, look)
};
struct Tree {
  int kind = 1, left = 30, grown = 100;
  float x = 3, z = 4;
  bool seen = true;
  FIELDS(kind, left, grown, x, z, seen)
};
struct LateGame {
  std::vector<std::shared_ptr<Villager>> villagers;
  OrderedMap<int, std::shared_ptr<Building>> buildings;
  OrderedMap<std::string, Tree> trees;
  OrderedMap<int, int64_t> totals;
  FIELDS(villagers, buildings, trees, totals)
};

// The same game every time, without chance, so sizes and times can be compared between runs.
LateGame MakeLateGame() {
  LateGame game;
  // A new object for each entry. One object shared by all 300 would be a different graph from that
  // of a real game.
  for (int i = 0; i < 300; ++i) game.villagers.push_back(std::make_shared<Villager>());
  for (int i = 0; i < 150; ++i) {
    auto building = std::make_shared<Building>();
    // Makes the optional hold a list of four default plots.
    building->plots.emplace(4);
    building->own = std::make_shared<Plot>();
    game.buildings[i] = building;
  }
  // Indexing creates the tree. The key and left differ for each, while the rest keeps its
  // defaults.
  for (int i = 0; i < 1500; ++i) game.trees["tree_" + std::to_string(i)].left = i;
  for (int i = 0; i < 4000; ++i) game.totals[i] = i * 1000;
  return game;
}

void SaveLateGame(benchmark::State& state) {
  const LateGame game = MakeLateGame();
  for (auto _ : state) benchmark::DoNotOptimize(GraphToBytes(game));
  // Made once more after the loop, so that taking the size costs no measured time.
  state.counters["bytes"] = double(GraphToBytes(game).size());
}
BENCHMARK(SaveLateGame)->Unit(benchmark::kMicrosecond);

void LoadLateGame(benchmark::State& state) {
  const std::string bytes = GraphToBytes(MakeLateGame());
  // The loaded game is a temporary that ends within the pass, so the time includes freeing it.
  for (auto _ : state) benchmark::DoNotOptimize(GraphFromBytes<LateGame>(bytes));
}
BENCHMARK(LoadLateGame)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace ember
