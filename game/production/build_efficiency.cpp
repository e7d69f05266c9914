#include "game/production/build_efficiency.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "game/buildings/catche_table.h"
#include "game/framework/game_event_system.h"

namespace Orbek {
namespace {

template <class T> const OrderedMap<int, T>& Rows(const CatcheTable::ByLevel<T>& all, int building) {
  static const OrderedMap<int, T> none;
  const auto* rows = all.Find(building);
  return rows ? *rows : none;
}
const auto& Steps(BuildEfficiency::Side side, int building) {
  return Rows(side == BuildEfficiency::Main ? CatcheTable::m_BuildMainEfficiencyDataDic
                                            : CatcheTable::m_BuildMinorEfficiencyDataDic,
              building);
}

} // namespace

int& BuildEfficiency::Level() const {
  S_Build& saved = *m_BuildingBase->m_BuildSave;
  return side_ == Main ? saved.m_MainEfficientLv : saved.m_MinorEfficientLv;
}
int BuildEfficiency::g_EfficientLv() const { return m_BuildingBase && m_BuildingBase->m_BuildSave ? Level() : 0; }
const BuildEfficiencyCommonData& BuildEfficiency::Step(int level) const {
  static const BuildEfficiencyCommonData none;
  const auto* step = Steps(side_, m_BuildingBase->g_BuildID()).Find(level);
  return step ? *step : none;
}
bool BuildEfficiency::g_EffIsMaxLv() const {
  return !Steps(side_, m_BuildingBase->g_BuildID()).Contains(g_EfficientLv() + 1);
}
int BuildEfficiency::g_EffMaxLv() const {
  const auto* row = m_BuildingBase->g_DataLvInfo();
  return !row ? 0 : side_ == Main ? row->MainMaxLv : row->MinorMaxLv;
}
int BuildEfficiency::StageEnd(int stage) const {
  return Rows(side_ == Main ? CatcheTable::m_MainLevelToTarget : CatcheTable::m_MinorLevelToTarget,
              m_BuildingBase->g_BuildID())
      .Get(stage);
}
const BuildEfficiencyCommonData& BuildEfficiency::g_MainCommonData() const { return Step(g_EfficientLv()); }
const BuildEfficiencyCommonData& BuildEfficiency::g_TargetMainCommonData() const {
  const int stage = g_MainCommonData().LevelStage;
  const bool reached = StageEnd(stage) == g_EfficientLv() && !g_EffIsMaxLv();
  return Step(StageEnd(reached ? stage + 1 : stage));
}

// Each kind of building fills only its own columns, so all of them can be added up.
BuildEfficiency::Gain BuildEfficiency::UpTo(int level) const {
  Gain gain;
  for (int i = 0; i <= level; ++i) {
    const BuildEfficiencyCommonData& step = Step(i);
    for (float adds : {step.AddNum, step.BagCapacity, step.LessenTime, step.AddRecoverNum, step.ReduceRecoverTime,
                       step.ReduceMakeTime, step.HPNum})
      gain.value += std::max(0.f, adds);
    if (step.MulNum > 0) gain.value *= step.MulNum;
    for (int adds : {step.AddStation, step.AddBedNum, step.AddVegetableNum}) gain.count += std::max(0, adds);
  }
  return gain;
}

void BuildEfficiency::UpEffLv() {
  if (!m_BuildingBase || !m_BuildingBase->m_BuildSave) return;
  if (g_EffIsMaxLv())
    return LogError(Format(side_ == Main ? "{0}主效率已是最高等級不能再升級" : "{0}次效率已是最高等級不能再升級",
                           m_BuildingBase->g_BuildID()));
  ++Level();
  if (g_MainCommonData().AddStation > 0) m_BuildingBase->m_OnMonkeyNumChanange();
  if (g_MainCommonData().AddBedNum > 0) m_BuildingBase->m_OnHomeMaxPeopleChanage();
  m_OnUpLvComplete();
  if (side_ == Main) GameEventSystem::m_OnBuildMianefficiencyChanage(*m_BuildingBase, *this);
}

} // namespace Orbek
