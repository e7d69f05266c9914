/*
 * Regroups the flat rows of the building, level, cost, placement and card tables into maps keyed
 * by building and level, copy or star, so that play can look things up directly. Init runs the
 * four indexing steps, and each clears the maps it fills, so it can run again with another
 * chapter. The levels come first because the unlocks are read from the boat's level rows. Several
 * maps hold pointers to table rows, which must therefore stay in place as long as the maps are
 * used. Mistakes in the tables are logged and loading goes on.
 */
#include "game/buildings/catche_table.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "game/tables/building_kind.h"
#include "game/tables/static_value.h"
#include <algorithm>
#include <charconv>

namespace Orbek {
namespace {

// Resource and amount in turns; zeros don't count, and a resource may be named twice.
void Fold(const std::vector<int>& pairs, CatcheTable::Mats& into, const char* mistake) {
  // Zeros go before the pairing: {7, 20, 0, 0, 7, 5} becomes {7, 20, 7, 5} and adds up to 25 of
  // resource 7.
  std::vector<int> whole;
  std::copy_if(pairs.begin(), pairs.end(), std::back_inserter(whole), [](int number) { return number != 0; });
  // An empty list is reported as well. With an odd count the last number has no partner, and the
  // loop below leaves it out.
  if (whole.empty() || whole.size() % 2) LogError(mistake);
  for (size_t i = 0; i + 1 < whole.size(); i += 2) into[whole[i]] += whole[i + 1];
}

template <class T> const T& Look(const CatcheTable::ByLevel<T>& all, int building, int level) {
  // Shared by all misses of one type, so the returned reference stays valid when the building or
  // level is unknown. For maps of pointers it is null.
  static const T none{};
  const auto* levels = all.Find(building);
  const T* found = levels ? levels->Find(level) : nullptr;
  return found ? *found : none;
}

std::optional<int> Number(std::string_view text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text has to be a number: "12a" and an empty text give nothing instead of 12 or 0.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

// "12_30". What doesn't read counts as 0.
GridIndexData Cell(const std::string& text, int row) {
  GridIndexData cell;
  // "1_2_3" still reads as 1 and 3, and "12" sets only IndexX, but both are reported.
  bool sound = std::count(text.begin(), text.end(), '_') == 1;
  const size_t first = text.find('_'), last = text.rfind('_');
  const auto read = [&](std::string_view part, int& into) {
    const auto number = Number(part);
    into = number.value_or(0);
    sound = sound && number;
  };
  read(std::string_view(text).substr(0, first), cell.IndexX);
  if (last != text.npos) read(std::string_view(text).substr(last + 1), cell.IndexY);
  if (!sound) LogError(Format("Drelk---建筑创建设置表配置表:{0}有错误", row));
  return cell;
}

} // namespace

void CatcheTable::Init() {
  IndexLevels();
  IndexUnlocks();
  IndexPlaces();
  IndexCards();
  m_BuildMainEfficiencyDataDic.clear();
  m_BuildMinorEfficiencyDataDic.clear();
}

void CatcheTable::IndexLevels() {
  m_BuildOrder.clear();
  m_BuildLvDatas.clear();
  m_BuildMainMats.clear();
  m_BuildMinorMats.clear();
  Stores::keptInStores.clear();
  for (const auto& row : DBuildingInfo_DataGetter::GetArray()) {
    if (row.CreatOrder > 0) m_BuildOrder.push_back(&row);
    if (m_BuildLvDatas.Contains(row.ID)) LogError(Format("建筑配置表有误，建筑：{0}的数据有多条", row.ID));
    // Naming the entry creates it empty. The level rows below use that to tell a known building
    // from an unknown one.
    m_BuildLvDatas[row.ID];
    if (KindOf(BuildFunType(row.BuildFunction)).store && !Stores::Keep(row.SavePropID))
      Stores::keptInStores.push_back(row.SavePropID);
  }
  // Stable, so buildings with the same CreatOrder keep the order of their table.
  std::stable_sort(m_BuildOrder.begin(), m_BuildOrder.end(),
                   [](auto* a, auto* b) { return a->CreatOrder < b->CreatOrder; });

  for (const auto& row : DBuildingLevelInfo_DataGetter::GetArray()) {
    // The first row of a level wins; a later one is logged and doesn't replace it.
    if (auto* levels = m_BuildLvDatas.Find(row.BuildID); !levels)
      LogError(Format("建筑等级配置表有误，出现位置建筑ID：{0}", row.BuildID));
    else if (levels->Contains(row.Level))
      LogError(Format("建筑等级配置表有误，建筑：{0}的等级{1}数据有多条", row.BuildID, row.Level));
    else levels->Set(row.Level, &row);
    Fold(row.MainConsume, m_BuildMainMats[row.BuildID][row.Level], "建筑升级材料配置有问题！");
    Fold(row.MinorConsume, m_BuildMinorMats[row.BuildID][row.Level], "建筑次要材料配置有问题！");
  }
}

void CatcheTable::IndexUnlocks() {
  m_UnlockBuildData.clear();
  m_UnlockBuildLvData.clear();
  for (auto& [level, row] : m_BuildLvDatas[StaticValue::m_BaseBoatBuildID]) {
    auto& allowed = m_UnlockBuildData[level];
    for (size_t i = 0; i + 1 < row->unlockBuildIdNum.size(); i += 2) {
      const int building = row->unlockBuildIdNum[i];
      allowed.Set(building, row->unlockBuildIdNum[i + 1]);
      // Only the first level that names a building is kept, so this relies on the loop reaching
      // the boat's lower levels first.
      if (!m_UnlockBuildLvData.Contains(building)) m_UnlockBuildLvData.Set(building, level);
    }
  }
  // The position in CreatCost is the number of copies that stand. {1, 0, 1.5} files factors for 0
  // and 2 copies and none for 1.
  m_BuildCreatCost.clear();
  for (const auto& row : DBuildCreatCost_DataGetter::GetArray())
    for (size_t copies = 0; copies < row.CreatCost.size(); ++copies)
      if (row.CreatCost[copies] > 0) m_BuildCreatCost[row.ID].Set(int(copies), row.CreatCost[copies]);
}

void CatcheTable::IndexPlaces() {
  m_BuildCreatSetData.clear();
  m_BuildCreatAtMapSetData.clear();
  for (const auto& row : DBuildCreatSetting_DataGetter::GetArray()) {
    // Rows with the same building and copy add their cells to one list. A cell of "0" is skipped
    // without a report.
    auto& cells = m_BuildCreatSetData[row.BuildID][row.BuildNum];
    for (const std::string& cell : row.OccupyGrid)
      if (cell != "0") cells.push_back(Cell(cell, row.ID));
    if (row.IsCreat > 0) m_BuildCreatAtMapSetData[row.BuildID].Set(row.BuildNum, cells);
  }
}

void CatcheTable::IndexCards() {
  m_RoleStarLvDic.clear();
  m_CardRewardDic.clear();
  for (const auto& row : DRoleAdvanceLv_DataGetter::GetArray()) {
    auto& stars = m_RoleStarLvDic[row.ID];
    if (stars.Contains(row.StarLv)) LogError("Drelk---人物星级表配置有误，出现重复星级");
    else stars.Set(row.StarLv, &row);
  }
  for (const auto& row : PZBCardReward_DataGetter::GetArray()) m_CardRewardDic[row.resId].push_back(&row);
}

const DBuildingLevelInfo_PropertyBase* CatcheTable::GetBuildLvData(int buildId, int level) {
  return Look(m_BuildLvDatas, buildId, level);
}
int CatcheTable::BuildMaxLv(int buildId) {
  const auto* levels = m_BuildLvDatas.Find(buildId);
  // Counts the filed levels, so it equals the highest level only when they run from 1 without
  // gaps.
  return levels ? int(levels->size()) : 0;
}
const CatcheTable::Mats& CatcheTable::GetBuildMainMats(int buildId, int level) {
  return Look(m_BuildMainMats, buildId, level);
}
const CatcheTable::Mats& CatcheTable::GetBuildMinorMats(int buildId, int level) {
  return Look(m_BuildMinorMats, buildId, level);
}
const CatcheTable::Mats& CatcheTable::GetUnlockBuild(int level) {
  // Unlike the getters above, a miss is logged here before the empty map is returned.
  static const Mats none;
  const Mats* allowed = m_UnlockBuildData.Find(level);
  if (!allowed) LogError("该等级没有对应的解锁信息");
  return allowed ? *allowed : none;
}

} // namespace Orbek
