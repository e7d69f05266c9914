// Saving a late game: 300 villagers, 150 buildings, 1,500 trees and rocks, three chapters begun.
#include "engine/core/save_graph.h"
#include "engine/core/temporary_folder.h"
#include "game/state/player_data.h"
#include <benchmark/benchmark.h>

namespace Orbek {
namespace {

PlayerData LateGame() {
  PlayerData game;
  for (int chapter = 1; chapter <= 3; ++chapter) {
    AyDataInfo& island = game.ayData[chapter];
    // Chapter 1 gets the full numbers, the others a quarter, rounded down: 75 villagers, 37
    // buildings and 375 nodes each. Together that makes 450, 224 and 2,250.
    const int share = chapter == 1 ? 1 : 4; // the others are younger
    for (int i = 0; i < 300 / share; ++i) {
      auto villager = std::make_shared<AIData>();
      villager->x = float(i);
      villager->HP = 100;
      villager->_build_id = i;
      island._UIMainData.popMonkey.push_back(villager);
    }
    for (int i = 0; i < 150 / share; ++i) {
      S_Build& building = game.S_BuildSaveDic[chapter][i];
      building.m_OnlyID = i;
      building.m_CurrHP = 500;
      building.m_FillMaterials = {{3, 40}, {4, 20}};
      building.workPlaces.resize(4);
    }
    for (int i = 0; i < 1500 / share; ++i)
      island.mapResData[std::to_string(i % 90) + "_" + std::to_string(i / 90)].id = i;
    for (int i = 1; i < 25; ++i) island.mBasicItems_total.Set(i, i * 1000);
    // Indexing alone is enough to create an empty entry for the chapter, as in the line below.
    game.taskSystemDataDic[chapter];
    game.ChapterData_Lz[chapter];
  }
  for (int card = 1001; card <= 1022; ++card) game.dicCardItem_ID_LV_Debris[card].id = card;
  return game;
}

void WriteSavedGame(benchmark::State& state) { // what the main thread does
  const PlayerData game = LateGame();
  for (auto _ : state) benchmark::DoNotOptimize(GraphToBytes(game));
  state.counters["bytes"] = double(GraphToBytes(game).size());
}
BENCHMARK(WriteSavedGame)->Unit(benchmark::kMillisecond);

// The same data as in WriteSavedGame, so the difference between the two is the cost of the file.
// Every pass writes to the same path.
void WriteSavedGameToDisk(benchmark::State& state) {
  TemporaryFolder folder;
  const PlayerData game = LateGame();
  for (auto _ : state) WriteGraph(folder.path / "PlayerData.data", game);
}
BENCHMARK(WriteSavedGameToDisk)->Unit(benchmark::kMillisecond);

void ReadSavedGame(benchmark::State& state) {
  // The bytes are made before the loop, so only reading is timed, along with freeing the game that
  // each pass reads.
  const std::string bytes = GraphToBytes(LateGame());
  for (auto _ : state) benchmark::DoNotOptimize(GraphFromBytes<PlayerData>(bytes));
}
BENCHMARK(ReadSavedGame)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Orbek
