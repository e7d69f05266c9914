// What can happen to a building: blows, fire, plunder and frost.
#include "engine/core/rounding.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {

// ---- hit points and fire ----

int BuildInfoBase::g_CurrHP() const { return m_BuildingBase->g_CurrHP(); }
int BuildInfoBase::g_MaxHP() const { return m_BuildingBase->g_MaxHP(); }
bool BuildInfoBase::IsFire() const { return g_SaveData() && g_SaveData()->m_IsFire; }

void BuildInfoBase::SetCurrHP(int hp) {
  if (!g_SaveData()) return;
  if (hp <= 0) SetFire(true);
  else if (hp >= g_MaxHP()) SetFire(false);
  m_BuildingBase->SetCurrHP(std::clamp(hp, 0, g_MaxHP()));
  ShowFire(IsFire());
}

// Tells of every assignment, also when nothing changes.
void BuildInfoBase::SetFire(bool fire) {
  g_SaveData()->m_IsFire = fire;
  if (fire) {
    OnBuildFire();
    GameEventSystem::OnBuildFire(*this);
  } else {
    OnBuildFireRecover();
    GameEventSystem::OnBuildNotFire(*this);
  }
}

void BuildInfoBase::ShowFire(bool show) {
  auto& pool = PoolMgr::Ins();
  if (!show && fireEff) pool.Despawn(fireEff.get());
  const auto& size = m_DataInfo().TriggerSize;
  const bool tower = size.size() > 1 && size[1] > 4; // flames for a roof would burn inside it
  if (show && !fireEff) fireEff = pool.Spwan(tower ? "towerFire" : "buildFire", &Object(), Where().Position());
}

void BuildInfoBase::LeesenHP(int _Att) {
  if (!g_SaveData()) return;
  const int lost = std::min(_Att, g_CurrHP());
  SetCurrHP(g_CurrHP() - lost);
  BuildingMgr::OnBuildHurt(*m_BuildingBase, lost);
  if (IsCanPilfer())
    Pilfer(std::max(1, Truncate(float(lost) / float(std::max(1, g_MaxHP())) * float(g_SaveData()->m_SetTargerPilfer))));
}

// ---- plunder ----

void BuildInfoBase::SetTarget(int _TargetNum) {
  g_SaveData()->m_SetTargerPilfer = _TargetNum;
  g_SaveData()->m_CurrPilferNum = 0;
}
int BuildInfoBase::m_CanPilferNum() const { return g_SaveData()->m_SetTargerPilfer - g_SaveData()->m_CurrPilferNum; }
bool BuildInfoBase::IsCanPilfer() const { return m_BuildIsRun() && !IsFire() && m_DataInfo().canAttacked > 0; }
bool BuildInfoBase::IsCanPilfer2() const {
  return m_BuildIsRun() && !IsFire() && (m_DataInfo().canAttacked > 0 || GetCurrSaveRes() > 0);
}
void BuildInfoBase::Pilfer(int _Num) {
  _Num = std::min(_Num, m_CanPilferNum());
  g_SaveData()->m_CurrPilferNum += _Num;
  LessenCurrSaveRes(_Num);
}

// ---- frost ----

bool BuildInfoBase::g_isFrozen() const { return g_SaveData() && g_SaveData()->g_isFrozen; }
float BuildInfoBase::Frost(size_t effect) const {
  const auto& effects = m_DataInfo().ThawEfficiency;
  return g_isFrozen() && effect < effects.size() ? effects[effect] : 0;
}
void BuildInfoBase::SetFrozen(bool frozen) {
  if (!g_SaveData() || frozen == g_isFrozen()) return;
  g_SaveData()->g_isFrozen = frozen;
  LogInfo("建筑温度  加成"); // it is no error
  ShowFrost(frozen);
  if (frozen) OnFrozen();
  else OnNotFrozen();
}

void BuildInfoBase::ShowFrost(bool show) {
  auto& pool = PoolMgr::Ins();
  if (!show && frostEff) pool.Despawn(frostEff.get());
  if (show && !frostEff)
    frostEff = pool.Spwan(m_DataInfo().Xnum > 2 ? "buildFrost3" : "buildFrost2", &Object(), Where().Position());
  if (m_BuildModelParent)
    for (Model* model : m_BuildModelParent->GetAllBelow<Model>(true))
      model->OwnMaterial().Set("_frost", show ? 1.f : 0.f);
}

} // namespace Orbek
