// Loading all tables of a chapter, and look-ups in tables of different size.
#include "game/tables/box_tables.h"
#include "game/tables/building_tables.h"
#include "game/tables/card_tables.h"
#include "game/tables/constants.h"
#include "game/tables/defence_tables.h"
#include "game/tables/efficiency_tables.h"
#include "game/tables/offer_tables.h"
#include "game/tables/raid_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/stage_tables.h"
#include "game/tables/task_tables.h"
#include "game/tables/technology_tables.h"
#include "game/tables/villager_tables.h"
#include "game/tables/world_tables.h"
#include "tools/pack/tables/authored.h"
#include <benchmark/benchmark.h>

namespace ember {
namespace {

// Asking for the array is what makes a table load. The sum of the rows gives the calls a result
// that can't be optimised away.
template <class... Getter> size_t Load() { return (Getter::GetArray(1).size() + ...); }

// From the texts as the packer writes them.
void ReadWritten() {
  // Static, so the texts outlive both this call and ForgetTables. Each is written once, on the
  // first request for its asset.
  static std::map<std::string, std::string> texts;
  // Captured by value below, because the reader is called long after this function has returned.
  const auto authored = pack::AuthoredTables("content", [](const Node&, const std::string&) {});
  ReadTablesFrom([authored](const std::string& asset) {
    // isNew is true only the first time an asset is asked for. Later requests go straight to
    // ParseJson, so LoadTables measures parsing and not writing.
    auto [text, isNew] = texts.try_emplace(asset);
    if (isNew) text->second = pack::WriteTable(authored(asset));
    return ParseJson(text->second, asset);
  });
}

size_t LoadAll() {
  size_t rows =
      Load<DBuildingInfo_DataGetter, DBuildingLevelInfo_DataGetter, DBuildCreatCost_DataGetter,
           DBuildCreatSetting_DataGetter, DMainHomeEfficientLv_DataGetter, DefenseTower_DataGetter, PZBWall_DataGetter,
           PowerStation_DataGetter, PZBMainRes_DataGetter, PZBScenRes_DataGetter, PZBResRecover_DataGetter,
           Map_DataGetter, PZBDayNight_DataGetter, PZBMusic_DataGetter, LanguageConfig_DataGetter, GuideMsg_DataGetter,
           Monsters_DataGetter, MonsterInvasion_DataGetter, PZBAnimal_DataGetter, PZBShip_DataGetter,
           PZBCharacterID_DataGetter, PZBPlayerLiveID_DataGetter, PZBPlayerMode_DataGetter, PZB_PartTimeJob_DataGetter,
           PZBTey_DataGetter, PZBTeyLevel_DataGetter, PZBTechnologyMode_DataGetter, PZBSpecialRole_DataGetter,
           PZB_PlayJob_DataGetter, DRoleAdvanceLv_DataGetter, PZB_Skill_DataGetter, PZB_SkillLevel_DataGetter,
           PZB_Equip_DataGetter, PZB_EquipLevel_DataGetter, PZBBox_DataGetter, PZBCardPool_DataGetter,
           PZBCardReward_DataGetter, PZB_IntervalAdv_DataGetter, PZB_ResidentAdv_DataGetter, PZB_SpecialAdv_DataGetter,
           PZB_LuckyBox_DataGetter, PZB_LuckyBoxStage_DataGetter, Store_DataGetter, PZB_PlayLevel_DataGetter,
           PZB_PlayOnHook_DataGetter, PZB_PlayUnlock_DataGetter, Task_DataGetter, TaskStage_DataGetter,
           TaskType_DataGetter>();
  // The cards' levels are reached through a function of their own and not through Load. Each of
  // the 22 heroes must have a level 1, as the result is used unchecked.
  for (int hero = 1001; hero <= 1022; ++hero) rows += size_t(FindCardLevel(hero, 1)->ID);
  // Touches the constants, so that they are loaded too. The comparison adds at most 1.
  return rows + size_t(Const_DataGetter::Data().InitWoodNum > 0);
}

void LoadTables(benchmark::State& state) {
  ReadWritten();
  LoadAll(); // writes the texts
  for (auto _ : state) {
    // Without this the second pass would find every table in memory and measure nothing. Its own
    // cost is part of the result.
    ForgetTables();
    benchmark::DoNotOptimize(LoadAll());
  }
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond);

void FindRow(benchmark::State& state) {
  const auto rows = int(state.range(0));
  ForgetTables();
  // Answers for whatever asset is asked with the same made-up list, whose IDs run from 0 to rows -
  // 1.
  ReadTablesFrom([rows](const std::string&) {
    Node list;
    list.is = Node::Is::List;
    for (int i = 0; i < rows; ++i) list.items.emplace_back().Set("ID", Node(std::to_string(i)));
    return list;
  });
  int id = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(&PZBMusic_DataGetter::GetDataByID(id));
    // 7 has no common factor with 10 or 1000, so every row gets its turn before one repeats: with
    // 10 rows the order is 0, 7, 4, 1, 8, 5, 2, 9, 6, 3.
    id = (id + 7) % rows;
  }
  // The made-up rows mustn't stay behind for whoever reads the tables next.
  ForgetTables();
}
BENCHMARK(FindRow)->Arg(10)->Arg(1000);

} // namespace
} // namespace ember
