#include "game/production/stock.h"
#include "engine/core/rounding.h"
#include "engine/world/model.h"
#include "game/guide/task_mgr.h"
#include "game/production/production_build_info.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(Stock)

const ProductionBuildInfo& Stock::Maker() const { return *Get<ProductionBuildInfo>(); }
bool Stock::IsFire() const { return Info().IsFire(); }
float Stock::g_CreatNumForMin() const { return Maker().g_CreatNumForMin(); }
float Stock::g_MaxCreatNumForMin() const { return Maker().g_MaxCreatNumForMin(); }
float Stock::g_CostNumForMin() const { return Maker().g_CostNumForMin(); }
int Stock::g_CostResID() const { return Maker().m_NeedMatID(); }

int Stock::m_MaterialID() const { return Info().m_DataInfo().SavePropID; }
int Stock::g_CurrSaveNum() const { return Info().g_SaveData() ? Info().g_SaveData()->m_MaterialNum : 0; }
int Stock::g_MaxSaveNum() const {
  const auto* level = Info().m_BuildIsRun() ? Info().m_DataLvInfo() : nullptr;
  return level ? level->WareHouseCap : 0;
}

int Stock::Room() const {
  const bool wanted = TaskMgr::Asks(TaskType::AddResource, m_MaterialID());
  return wanted ? std::numeric_limits<int>::max() : ISaveResBuildable::Room();
}

void Stock::AddMaterial(int, int num) {
  S_Build* record = Info().g_SaveData();
  if (!record) return;
  const int before = record->m_MaterialNum;
  record->m_MaterialNum = std::max(0, before + num);
  GlobalFunction::UpDataRes(m_MaterialID(), record->m_MaterialNum - before);
  m_OnMatNumChanage();
}
void Stock::UseMaterial(int num) {
  if (num > g_CurrSaveNum()) LogError("Drelk---仓库扣除材料过多");
  AddMaterial(m_MaterialID(), -num);
}
void Stock::OnWork(float) {
  SceneObject* level = Info().g_CurrShowModel();
  if (model_ == level && shown_ == g_CurrSaveNum()) return;
  model_ = level;
  shown_ = g_CurrSaveNum();
  Model* model = level ? level->Get<Model>() : nullptr;
  if (!model) return;
  const auto name = [](int pile) { return "pile" + std::to_string(pile); };
  int piles = 0;
  while (model->FindPart(name(piles + 1)) >= 0) ++piles;
  for (int pile = 1; pile <= piles; ++pile) // the first as soon as there is anything, the last when it is nearly full
    model->ShowParts(name(pile), shown_ * piles > g_MaxSaveNum() * (pile - 1));
}

} // namespace Orbek
