#include "game/production/build_efficiency.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "game/buildings/catche_table.h"
#include "game/framework/game_event_system.h"
#include "game/production/canteen.h"
#include "game/state/global_function.h"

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

// The steps are filed when the first track of a chapter is asked for.
BuildEfficiency::BuildEfficiency(BuildingBase& building, Side side) : side(side), m_BuildingBase(&building) {
  if (!CatcheTable::m_BuildMainEfficiencyDataDic.empty()) return;
  CatcheTable::FoodBuildCatcheInit();
  CatcheTable::WareHouseCatcheInit();
}

bool BuildEfficiency::Exists() const { return !Steps(side, m_BuildingBase->g_BuildID()).empty(); }
int& BuildEfficiency::Level() const {
  S_Build& saved = *m_BuildingBase->m_BuildSave;
  return side == Main ? saved.m_MainEfficientLv : saved.m_MinorEfficientLv;
}
int BuildEfficiency::g_EfficientLv() const { return m_BuildingBase && m_BuildingBase->m_BuildSave ? Level() : 0; }
const BuildEfficiencyCommonData& BuildEfficiency::Step(int level) const {
  static const BuildEfficiencyCommonData none;
  const auto* step = Steps(side, m_BuildingBase->g_BuildID()).Get(level);
  return step ? *step : none;
}
bool BuildEfficiency::g_EffIsMaxLv() const {
  return !Steps(side, m_BuildingBase->g_BuildID()).Contains(g_EfficientLv() + 1);
}
int BuildEfficiency::MostAt(const DBuildingLevelInfo_PropertyBase* level) const {
  return !level ? 0 : side == Main ? level->MainMaxLv : level->MinorMaxLv;
}
int BuildEfficiency::g_EffMaxLv() const { return MostAt(m_BuildingBase->g_DataLvInfo()); }
int BuildEfficiency::g_BefireEffMaxLv() const {
  const int before = m_BuildingBase->g_BuildLevel() - 1;
  return before < 1 ? 0 : MostAt(CatcheTable::GetBuildLvData(m_BuildingBase->g_BuildID(), before));
}
int BuildEfficiency::g_EffLvLenght() const {
  return Rows(side == Main ? CatcheTable::m_MainLevelToLvLenght : CatcheTable::m_MinorLevelToLvLenght,
              m_BuildingBase->g_BuildID())
      .Get(g_MainCommonData().LevelStage);
}
int BuildEfficiency::StageEnd(int stage) const {
  return Rows(side == Main ? CatcheTable::m_MainLevelToTarget : CatcheTable::m_MinorLevelToTarget,
              m_BuildingBase->g_BuildID())
      .Get(stage);
}
const BuildEfficiencyCommonData& BuildEfficiency::g_MainCommonData() const { return Step(g_EfficientLv()); }
const BuildEfficiencyCommonData& BuildEfficiency::g_TargetMainCommonData() const {
  const int stage = g_MainCommonData().LevelStage;
  const bool reached = StageEnd(stage) == g_EfficientLv() && !g_EffIsMaxLv();
  return Step(StageEnd(reached ? stage + 1 : stage));
}

// Full when the building allows no more. A track begins at its first step, so the first stage counts from there.
float BuildEfficiency::StageDone() const {
  const int level = g_EfficientLv(), length = g_EffLvLenght(), first = g_StageStartLv() == 0;
  if (level == g_EffMaxLv() || length == 0) return 1;
  if (level < 1 || level == g_StageEndLv()) return 0; // the next stage is the target by then
  return float(level - g_StageStartLv() - first) / float(length - first);
}

// Each table has only its own columns, so all of them can be added up.
BuildEfficiency::Gain BuildEfficiency::UpTo(int level) const {
  Gain gain;
  for (int i = 0; i <= level; ++i) {
    const BuildEfficiencyCommonData& step = Step(i);
    for (float adds : {step.AddNum, step.AddFood, step.AddATT, step.AddRecoverNum, step.AddHungerNum,
                       step.ReduceRecoverTime, step.BagNum, step.BagCapacity, step.AddTiLiNum, step.AddCreatTime,
                       step.ReduceMakeTime, step.LessenTime, step.LessonTime})
      gain.value += std::max(0.f, adds);
    const Extra extra = ExtraOf(step);
    if (extra.factor > 0) gain.value *= extra.factor;
    gain.count += extra.count;
  }
  return gain;
}
BuildEfficiency::Extra BuildEfficiency::ExtraOf(const BuildEfficiencyCommonData& step) {
  return {std::max({0.f, step.MulNum, step.MulFood, step.MulATT}),
          std::max({0, step.AddStation, step.AddVegetable, step.AddDrugNum})};
}

void BuildEfficiency::UpEffLv() {
  if (!m_BuildingBase || !m_BuildingBase->m_BuildSave) return;
  if (g_EffIsMaxLv())
    return LogError(Format(side == Main ? "{0}主效率已是最高等級不能再升級" : "{0}次效率已是最高等級不能再升級",
                           m_BuildingBase->g_BuildID()));
  ++Level();
  const bool home = m_BuildingBase->m_BuildFunType() == BuildFunType::HomeBuild;
  if (g_MainCommonData().AddStation > 0)
    home ? m_BuildingBase->m_OnHomeMaxPeopleChanage() : m_BuildingBase->m_OnMonkeyNumChanange();
  if (auto* canteen = dynamic_cast<CanteenInfo*>(m_BuildingBase->m_BuildInfoBase.get());
      canteen && g_MainCommonData().AddVegetable > 0)
    canteen->m_OnVegetableNumChanage();
  m_OnUpLvComplete();
  if (side == Main) GameEventSystem::m_OnBuildMianefficiencyChanage(*m_BuildingBase, *this);
}

Refusal MayUpgrade(const BuildEfficiency& track) {
  if (track.g_EffIsMaxLv()) return Refusal::Top;
  if (track.g_EfficientLv() >= track.g_EffMaxLv()) return Refusal::First; // the building's own next level
  const auto& step = track.g_MainCommonData();
  return GlobalFunction::UseProp(step.UpLvMatID, step.UpLvMatNum, false) ? Refusal::None : Refusal::Goods;
}

Refusal OrderUpgrade(BuildEfficiency& track) {
  const Refusal refusal = MayUpgrade(track);
  if (refusal != Refusal::None) return refusal;
  GlobalFunction::UseProp(track.g_MainCommonData().UpLvMatID, track.g_MainCommonData().UpLvMatNum, true);
  track.UpEffLv();
  return refusal;
}

} // namespace Orbek
