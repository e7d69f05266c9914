#include "game/buildings/lighthouse.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/buildings/building_base.h"
#include "game/buildings/catche_table.h"
#include "game/framework/camera_moves.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/npc_move.h"

namespace Orbek {
COMPONENT(LightHouseBuild)

namespace {
constexpr float LightSpeed = 1;  // intensity a second
constexpr float Farther = 0.2f;  // how much the light's size grows with each level
constexpr double Throwing = 0.4; // seconds until the wood is in the fire
} // namespace

// ---- its life ----

void LightHouseBuild::SetData(BuildingBase& owner) {
  BuildInfoBase::SetData(owner);
  SetViewDistance();
  ShowFires();
  g_MapGrid = GridMapMgr::Ins().GetMapGrid(Where().Position());
  After(*this, 0.5, [this] {
    if (m_PointLight) LookAtFire(m_PointLight->Where().Position());
  });
}

void LightHouseBuild::OnLevelUpComplete() {
  BuildInfoBase::OnLevelUpComplete();
  WMMgr::Ins().ResRecover();
  EditorMapMgr::Ins().SetResOnUpLv();
  SetViewDistance();
  ShowFires();
}

void LightHouseBuild::OnBuildUpData() {
  UpDataFire();
  if (!m_PointLight) return;
  const bool dark = !GMData::Data().mDayData.isDayOrNight;
  const float target = dark && m_CurrShowSafeLv() > 0 ? 1 : 0;
  m_PointLight->intensity = MoveTowards(m_PointLight->intensity, target, LightSpeed * InWorld().clock.Delta());
}

// ---- what it sees ----

int LightHouseBuild::m_ViewDistance() const { return m_DataLvInfo() ? m_DataLvInfo()->ViewDistance : 0; }

void LightHouseBuild::SetViewDistance() {
  const auto* row = m_DataLvInfo();
  if (!row) return;
  auto& view = MapViewMgr::Ins();
  view.Init(Where().Position());
  view.SetViewDistance(row->ViewDistance, row->DenseCloud, row->CreatDistance);
  view.SetSafetyDistance(m_SafetyDistance(), m_ShowSafetyDistance());
  view.SetMoveDistance(row->ShotDistance);
}
void LightHouseBuild::SetGrid() {
  if (m_DataLvInfo()) MapViewMgr::Ins().SetGrid(m_DataLvInfo()->CreatDistance + 8);
}

// ---- the fire ----

int LightHouseBuild::m_MinSafeLv() const { return PlayerDataMgr::CurChapterID() == 1 ? 0 : -2; }
int LightHouseBuild::m_CurrShowSafeLv() const { return g_SaveData()->m_BuildLv + g_SaveData()->m_LessLevelFire; }
FireStateType LightHouseBuild::g_FireStateType() const {
  if (g_SaveData()->m_IsOpenFire) return FireStateType::BigFire;
  return m_CurrShowSafeLv() > m_MinSafeLv() ? FireStateType::MinFire : FireStateType::HideFire;
}

namespace {
// By the fire's level: nothing when it is out, little while it dies, then that of the levels.
template <class T>
T Lit(const LightHouseBuild& house, T DBuildingLevelInfo_PropertyBase::*column, int last, int least) {
  const int level = house.m_CurrShowSafeLv();
  if (level <= house.m_MinSafeLv()) return 0;
  if (level <= 0) return T(level < 0 ? last : least);
  const auto* row = house.g_SaveData()->m_LessLevelFire > 0 ? house.m_DataLvInfo()
                                                            : CatcheTable::GetBuildLvData(house.m_DataInfo().ID, level);
  return row ? row->*column : 0;
}
} // namespace

int LightHouseBuild::m_SafetyDistance() const {
  const auto& values = Const_DataGetter::Data();
  return Lit(*this, &DBuildingLevelInfo_PropertyBase::SafetyDistance, values.LightHouseLvFu1Safe,
             values.LightHouseLv0Safe);
}
float LightHouseBuild::m_ShowSafetyDistance() const {
  const auto& values = Const_DataGetter::Data();
  return Lit(*this, &DBuildingLevelInfo_PropertyBase::LightCloud, values.LightHouseLvFu1ShowSafe,
             values.LightHouseLv0ShowSafe);
}

void LightHouseBuild::OnOneGotoSnow() {
  S_Build& record = *g_SaveData();
  record.m_FullMatNumForFire = 0;
  record.m_IsOpenFire = false;
  record.m_LessLevelFire = m_MinSafeLv() - record.m_BuildLv + 1;
  MapViewMgr::Ins().SetSafetyDistance(m_SafetyDistance(), m_ShowSafetyDistance());
  ShowFires();
}

void LightHouseBuild::ShowFires() {
  const FireStateType state = g_FireStateType();
  for (auto& fire : m_BigFire) fire->SetActive(state == FireStateType::BigFire);
  for (auto& fire : m_MiniFire) fire->SetActive(state == FireStateType::MinFire);
  const size_t level = size_t(std::max(g_SaveData()->m_BuildLv, 1) - 1);
  if (!m_PointLight || level >= m_BigFire.size()) return;
  m_PointLight->Where().SetPosition(m_BigFire[level]->transform.Position() + vec3(0, 0.5f, 0));
  m_PointLight->size = 2 + Farther * float(level);
}

// An open fire burns for a while, and goes on only with enough fuel.
void LightHouseBuild::UpDataFire() {
  S_Build& record = *g_SaveData();
  record.m_CurrFireTime += InWorld().clock.Delta();
  if (!record.m_IsOpenFire || record.m_CurrFireTime < m_DataInfo().MaxFireTime) return;
  record.m_CurrFireTime = 0;
  if (g_NeedMatNum() <= 0) return;
  record.m_IsOpenFire = false;
  ShowFires();
}

// ---- fuel ----

int LightHouseBuild::g_NeedMatID() const { return m_DataLvInfo() ? m_DataLvInfo()->FirePropID : 0; }
int LightHouseBuild::g_NeedMaxMatNum() const {
  if (PlayerDataMgr::IsOnGuide() || !m_DataLvInfo()) return 0;
  return Truncate((DayPhase().bonfire + 1) * float(m_DataLvInfo()->FireCost));
}
int LightHouseBuild::g_FullMatNumForFire() const { return g_SaveData()->m_FullMatNumForFire; }
int LightHouseBuild::g_NeedMatNum() const { return g_NeedMaxMatNum() - g_FullMatNumForFire(); }
void LightHouseBuild::AddMat(int t_Num) {
  g_SaveData()->m_FullMatNumForFire += t_Num;
  m_OnAddMat(t_Num);
}

void LightHouseBuild::MsgAIBuildEnter(AIFSMControl& villager) {
  BuildInfoBase::MsgAIBuildEnter(villager);
  villager.Wish(FSMStateType::bonfire);
  villager.m_lightHouseBuild = this;
  villager.aIData->SetItemID(g_NeedMatID()); // anything else he drops
  isBonfire = false;
  villager.isParaBolInti = villager.aIData->num <= 0;
  if (villager.isParaBolInti) return;
  After(*this, Throwing, [this, who = Ref(&villager)] {
    if (who) AddMat(std::exchange(who->aIData->num, 0));
  });
  After(*this, Throwing + Const_DataGetter::Data().carrySpeed + 0.2, [who = Ref(&villager)] {
    if (!who) return;
    who->isParaBolInti = true;
  });
}
void LightHouseBuild::MsgAIBuildOuit(AIFSMControl&, bool isHave, std::function<void()> mOuit, RestType) {
  if (isHave && mOuit) mOuit();
}

void LightHouseBuild::Hamal(AIFSMControl& keeper) {
  if (g_NeedMatNum() <= 0) return;
  keeper.m_lightHouseBuild = this;
  keeper.EnterHamalState(
      g_NeedMatID(), {},
      [who = Ref(&keeper)] {
        if (!who) return;
        who->aIData->num = who->errand._Hamal_num;
        who->Wish(FSMStateType::ChangeBuild);
      },
      0.3f);
}
bool LightHouseBuild::NpcHamal(NpcMove&, int _Need_num) {
  const vec3 here = Where().Position();
  return isBonfire = g_NeedMatNum() > 0 && !GlobalFunction::GetCanGetWareHouse(g_NeedMatID(), _Need_num, here) &&
                     !GlobalFunction::GetCanGetWareHouse(g_NeedMatID(), here);
}
void LightHouseBuild::NpcToAddWood(NpcMove& Npc, int WoodNum) {
  Npc.StopMove();
  After(*this, Throwing, [this, WoodNum, who = Ref(&Npc)] {
    AddMat(WoodNum);
    if (who) who->Wish(NpcFSMStateType::None);
  });
}

} // namespace Orbek
