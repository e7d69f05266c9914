/*
 * Files the main and minor efficiency steps of each building by level, then works out for each
 * stage its last level and how many levels it has. Both public calls go through FileWhere, one for
 * the warehouse trade and one for the rest. The stage maps are then rebuilt from everything filed
 * so far, so after the second call they cover both groups.
 */
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "game/buildings/catche_table.h"
#include "game/tables/efficiency_tables.h"

namespace Orbek {
namespace {

using Steps = OrderedMap<int, const BuildEfficiencyCommonData*>;

Steps File(const EfficiencyTracks& tracks, EfficiencyTracks::Steps table, const char* side) {
  const char* kind = tracks.trade == EfficiencyTrade::WareHouse ? "仓库"
                     : tracks.trade == EfficiencyTrade::Fishing ? "食物建筑"
                                                                : "建筑";
  Steps steps;
  // The steps point into this array, so it must outlive them. Of two rows with the same level the
  // first stays.
  for (const auto& row : table(-1).DataArray)
    if (steps.Contains(row.Level)) LogError(Format("{0}：{1}的{2}效率配置有问题", kind, tracks.building, side));
    else steps.Set(row.Level, &row);
  return steps;
}

void FileWhere(bool stores) {
  for (const EfficiencyTracks& tracks : EfficiencyTracks::All()) {
    if ((tracks.trade == EfficiencyTrade::WareHouse) != stores) continue;
    CatcheTable::m_BuildMainEfficiencyDataDic.Set(tracks.building, File(tracks, tracks.main, "主"));
    CatcheTable::m_BuildMinorEfficiencyDataDic.Set(tracks.building, File(tracks, tracks.minor, "次"));
  }
}

} // namespace

void CatcheTable::FoodBuildCatcheInit() {
  FileWhere(false);
  CatcheEfficiencyTargetLevel();
}
void CatcheTable::WareHouseCatcheInit() {
  FileWhere(true);
  CatcheEfficiencyTargetLevel();
}

void CatcheTable::CatcheEfficiencyTargetLevel() {
  const auto count = [](const ByLevel<const BuildEfficiencyCommonData*>& all, ByLevel<int>& last,
                        ByLevel<int>& length) {
    last.clear();
    length.clear();
    for (auto& [building, steps] : all)
      for (auto& [level, step] : steps) {
        if (level <= 0) continue;
        // With levels 1 to 3 in stage 1 and levels 4 and 5 in stage 2, the last steps are 3 and 5
        // and the lengths 3 and 2.
        int& target = last[building][step->LevelStage];
        target = std::max(target, level);
        ++length[building][step->LevelStage];
      }
  };
  count(m_BuildMinorEfficiencyDataDic, m_MinorLevelToTarget, m_MinorLevelToLvLenght);
  count(m_BuildMainEfficiencyDataDic, m_MainLevelToTarget, m_MainLevelToLvLenght);
}

} // namespace Orbek
