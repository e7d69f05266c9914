#include "game/production/bonfire.h"
#include "engine/world/model.h"
#include "game/buildings/building_mgr.h"
#include "game/production/porters.h"
#include "game/production/production_build_info.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(NewBonfire)

int NewBonfire::g_NeedCreatNum() const {
  return std::max(0, g_CurrRealNeedNum() - g_SaveData()->Batch().m_SaveTempMatNum);
}
float NewBonfire::g_CurrCreatTime() const { return g_SaveData()->Batch().m_CoalCreatTime; }
void NewBonfire::AddCoalMat(int _Num) {
  g_SaveData()->Batch().m_SaveTempMatNum += _Num;
  ProductionBuildInfo::OnYield(g_BuildingBase(), Where().Position(), m_NeedMatID(), _Num);
}

// A load always burns to its end; then the next one catches fire, or it goes out.
void NewBonfire::OnBuildUpData() {
  if (g_NeedCreatNum() > 0 && GlobalFunction::GetProp(m_NeedMatID()) > 0)
    if (auto* porters = Get<Porters>())
      porters->Send(m_NeedMatID(), [this](int load) {
        if (g_SaveData()) AddCoalMat(load);
      });
  S_CoalBuild& fire = g_SaveData()->Batch();
  if (fire.m_IsCreat && (fire.m_CoalCreatTime += InWorld().clock.Delta()) >= Burns) {
    fire.m_CoalCreatTime = 0;
    fire.m_IsCreat = false;
  }
  if (!fire.m_IsCreat && fire.m_SaveTempMatNum >= g_CurrRealNeedNum()) {
    fire.m_SaveTempMatNum -= g_CurrRealNeedNum();
    fire.m_IsCreat = true;
  }
  SetFire(fire.m_IsCreat);
}

void NewBonfire::SetFire(bool isfire) {
  SceneObject* level = g_CurrShowModel();
  if (Model* model = level ? level->Get<Model>() : nullptr) model->fire = isfire ? 1 : 0;
}

void NewBonfire::ShowRadius(bool show) {
  if (!NewBonfireRadius) return;
  NewBonfireRadius->SetActive(show);
  if (m_DataLvInfo()) NewBonfireRadius->transform.SetLocalScale(float(m_DataLvInfo()->SafetyDistance));
}
void NewBonfire::OnCreate() {
  BuildInfoBase::OnCreate();
  BuildingMgr::OnSelectPattern.Listen(*this, [this](bool places) {
    if (m_BuildIsRun()) ShowRadius(places);
  });
}
void NewBonfire::StartSelectPos() {
  BuildInfoBase::StartSelectPos();
  ShowRadius(true);
}
void NewBonfire::OnCreatSave() {
  BuildInfoBase::OnCreatSave();
  ShowRadius(false);
}
void NewBonfire::OnLick() {
  BuildInfoBase::OnLick();
  ShowRadius(true);
}
void NewBonfire::OnCloseSelect() {
  BuildInfoBase::OnCloseSelect();
  ShowRadius(false);
}

} // namespace Orbek
