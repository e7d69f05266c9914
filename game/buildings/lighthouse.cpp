/*
 * Runs the fire of the lighthouse. AddMat takes in fuel, g_NeedMatNum compares it with what the
 * hour and the level ask for, and the outcome is kept as m_IsOpenFire in the saved record. That
 * flag and the fire's level decide which flames show and how the light shines, while the safety
 * distances go by the level alone. OnBuildUpData rechecks the fire, resizes the small flames and
 * moves the light towards its goal. Villagers bring fuel through MsgAIBuildEnter and NpcToAddWood,
 * and both hand it over after a short throw.
 */
#include "game/buildings/lighthouse.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "engine/world/model.h"
#include "game/buildings/building_base.h"
#include "game/buildings/catche_table.h"
#include "game/framework/camera_moves.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/npc_move.h"

namespace Orbek {
COMPONENT(LightHouseBuild)

namespace {
constexpr float LightSpeed = 1;   // intensity and size a second
constexpr float Farther = 0.2f;   // how much the light's size grows with each level
constexpr float SmallLight = .6f; // of that size, while the fire burns small
constexpr float Flare = 2.5f;     // how bright it is for a moment when it flares up
constexpr double Throwing = 0.4;  // seconds until the wood is in the fire
constexpr double Cheering = 1.8;
} // namespace

// ---- its life ----

void LightHouseBuild::SetData(BuildingBase& owner) {
  BuildInfoBase::SetData(owner);
  SetViewDistance();
  SetFireForInit();
  g_MapGrid = GridMapMgr::Ins().GetMapGrid(Where().Position());
  After(*this, 0.5, [this] {
    if (m_PointLight) LookAtFire(m_PointLight->Where().Position(), PlayerDataMgr::IsOnGuide() ? NearView : 0);
  });
}

void LightHouseBuild::OnLevelUpComplete() {
  BuildInfoBase::OnLevelUpComplete();
  WMMgr::Ins().ResRecover();
  EditorMapMgr::Ins().SetResOnUpLv();
  SetViewDistance();
  // The fuel brought so far is kept, so only the difference to the new level's demand is missing.
  if (g_NeedMatNum() > 0) CloseFire(); // the new bowl wants to be filled
  else SetFireForInit();
}

void LightHouseBuild::OnBuildUpData() {
  UpDataFire();
  SizeSmallFire();
  LightUpData();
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
  // The saved flag alone makes the fire big; the level only chooses between small and hidden.
  if (g_SaveData()->m_IsOpenFire) return FireStateType::BigFire;
  return m_CurrShowSafeLv() > m_MinSafeLv() ? FireStateType::MinFire : FireStateType::HideFire;
}

namespace {
// By the fire's level: nothing when it is out, little while it dies, then that of the levels.
template <class T>
T Lit(const LightHouseBuild& house, T DBuildingLevelInfo_PropertyBase::*column, int last, int least) {
  // Outside chapter 1, level -2 gives 0, -1 gives `last`, 0 gives `least`, and from 1 on a table
  // row decides.
  const int level = house.m_CurrShowSafeLv();
  if (level <= house.m_MinSafeLv()) return 0;
  if (level <= 0) return T(level < 0 ? last : least);
  // A building of level 5 with m_LessLevelFire at -2 reads the row of level 3. When that value is
  // positive the building's own row is used, so no row above its level is needed.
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
  // Puts the fire one level above going out. For a building of level 3 outside chapter 1 this is
  // -2 - 3 + 1 = -4, and the level shown is 3 - 4 = -1.
  record.m_LessLevelFire = m_MinSafeLv() - record.m_BuildLv + 1;
  // Comes after the record is changed, because both distances are worked out from it.
  MapViewMgr::Ins().SetSafetyDistance(m_SafetyDistance(), m_ShowSafetyDistance());
  SetFireForInit();
}

void LightHouseBuild::OpenFire() {
  g_SaveData()->m_IsOpenFire = true;
  g_SaveData()->m_CurrFireTime = 0;
  SetFireForInit();
}
void LightHouseBuild::CloseFire() {
  g_SaveData()->m_IsOpenFire = false;
  g_SaveData()->m_CurrFireTime = 0;
  SetFireForInit();
}

void LightHouseBuild::SetFireForInit() {
  const FireStateType state = g_FireStateType();
  for (auto& fire : m_BigFire) fire->SetActive(state == FireStateType::BigFire);
  for (auto& fire : m_MiniFire) fire->SetActive(state == FireStateType::MinFire);
  // Level 1 belongs to the first big fire, and level 0 is treated like 1. The light goes just
  // above that fire even while it is hidden; past the end of the list it stays where it is.
  const size_t level = size_t(std::max(g_SaveData()->m_BuildLv, 1) - 1);
  if (m_PointLight && level < m_BigFire.size())
    m_PointLight->Where().SetPosition(m_BigFire[level]->transform.Position() + vec3(0, 0.5f, 0));
  SizeSmallFire();
}

// Each load makes it grow. It sinks when the hour asks for more.
void LightHouseBuild::SizeSmallFire() {
  // Half the fuel gives a size of 0.55 + 0.45 * 0.5 = 0.775. In the guide nothing is wanted, and
  // the 1 prevents a division by zero.
  const float part = float(g_FullMatNumForFire()) / float(std::max(1, g_NeedMaxMatNum()));
  for (auto& fire : m_MiniFire)
    if (Model* flames = fire->Get<Model>()) flames->fire = 0.55f + 0.45f * std::clamp(part, 0.f, 1.f);
}

// The big fire burns on for a while when more is wanted, and goes on only with enough fuel.
void LightHouseBuild::UpDataFire() {
  S_Build& record = *g_SaveData();
  record.m_CurrFireTime += InWorld().clock.Delta();
  const bool enough = g_NeedMatNum() <= 0;
  if (!record.m_IsOpenFire) {
    // The second condition matters when nothing is wanted: without any load the fire would
    // otherwise open by itself.
    if (enough && record.m_FullMatNumForFire > 0) OpenFire(); // less is wanted by day, and nothing in the guide
  } else if (record.m_CurrFireTime >= m_DataInfo().MaxFireTime) {
    // Fuel is checked once per round of MaxFireTime. If a round lasts 60 seconds and the demand
    // rises after 20, there are 40 left to bring more before the fire shrinks.
    record.m_CurrFireTime = 0;
    if (!enough) CloseFire();
  }
}

void LightHouseBuild::LightUpData() {
  if (!m_PointLight) return;
  const bool dark = !GMData::Data().mDayData.isDayOrNight, big = g_FireStateType() == FireStateType::BigFire;
  // At level 3 the size is 2 + 0.2 * 2 = 2.4, or 1.44 while the fire is small.
  const float size = (2 + Farther * float(g_SaveData()->m_BuildLv - 1)) * (big ? 1 : SmallLight);
  const float step = LightSpeed * InWorld().clock.Delta();
  // The light needs darkness and a level above 0, so a dying fire shows flames without it. After a
  // flare at night it sinks from 2.5 to 1 in a second and a half.
  m_PointLight->intensity = MoveTowards(m_PointLight->intensity, dark && m_CurrShowSafeLv() > 0 ? 1 : 0, step);
  m_PointLight->size = MoveTowards(m_PointLight->size, size, step);
}

// ---- fuel ----

int LightHouseBuild::g_NeedMatID() const { return m_DataLvInfo() ? m_DataLvInfo()->FirePropID : 0; }
int LightHouseBuild::g_NeedMaxMatNum() const { return WantedAt(DayTime()); }
int LightHouseBuild::WantedAt(DayTimest hour) const {
  if (PlayerDataMgr::IsOnGuide() || !m_DataLvInfo()) return 0;
  // The hour's bonfire value is an extra share: 0.5 with a FireCost of 30 asks for 45. Fractions
  // are dropped.
  return Truncate((PZBDayNight_DataGetter::GetDataByID(int(hour)).bonfire + 1) * float(m_DataLvInfo()->FireCost));
}
int LightHouseBuild::g_FullMatNumForFire() const { return g_SaveData()->m_FullMatNumForFire; }
int LightHouseBuild::g_NeedMatNum() const { return g_NeedMaxMatNum() - g_FullMatNumForFire(); }
bool LightHouseBuild::AddMat(int t_Num) {
  // Has to be read before the fuel rises, since only the load that closes the gap may cause a
  // flare. If 5 are missing, two loads of 3 return false and then true, and a third returns false
  // again.
  const bool lacked = g_NeedMatNum() > 0;
  g_SaveData()->m_FullMatNumForFire += t_Num;
  m_OnAddMat(t_Num);
  if (!lacked || g_NeedMatNum() > 0) return SetFireForInit(), false;
  OpenFire();
  if (m_PointLight) m_PointLight->intensity = Flare;
  m_OnFlare();
  return true;
}

bool LightHouseBuild::WantsWorkers(const BuildingBase& building) {
  const auto* fire = dynamic_cast<const LightHouseBuild*>(building.m_BuildInfoBase.get());
  return !fire || fire->g_NeedMatNum() > 0;
}

void LightHouseBuild::MsgAIBuildEnter(AIFSMControl& villager) {
  BuildInfoBase::MsgAIBuildEnter(villager);
  villager.Wish(FSMStateType::bonfire);
  villager.m_lightHouseBuild = this;
  villager.aIData->SetItemID(g_NeedMatID()); // anything else he drops
  isBonfire = false;
  // Marks him as done here. Without a load that is so at once, otherwise only after the throw and
  // the pause that follows it.
  villager.isParaBolInti = villager.aIData->num <= 0;
  if (villager.isParaBolInti) return;
  villager.Play(AAnimeType::release);
  // The villager may be gone when a timer ends, so both callbacks check him first. If he is gone
  // before the throw ends, his load doesn't reach the fire.
  After(*this, Throwing, [this, who = Ref(&villager)] {
    if (!who) return;
    if (who->AIModeControl) who->AIModeControl->SetHildTool();
    // Empties his hands in the same step that feeds the fire, so the load can't count twice.
    const bool flared = AddMat(std::exchange(who->aIData->num, 0));
    if (flared && who->aIAmControl) who->aIAmControl->PlayAnimation("cheer");
    else who->Play(AAnimeType::_idle);
    After(*this, flared ? Cheering : Const_DataGetter::Data().carrySpeed + 0.2, [who] {
      if (who) who->isParaBolInti = true;
    });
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
        // Puts the amount of the errand where MsgAIBuildEnter looks for his load.
        who->aIData->num = who->errand._Hamal_num;
        who->Wish(FSMStateType::ChangeBuild);
      },
      0.3f);
}
bool LightHouseBuild::NpcHamal(NpcMove&, int _Need_num) {
  const vec3 here = Where().Position();
  // Also stores the answer in isBonfire. It is true only when fuel is lacking and neither search
  // finds a store, the one for the needed amount or the one without an amount.
  return isBonfire = g_NeedMatNum() > 0 && !GlobalFunction::GetCanGetWareHouse(g_NeedMatID(), _Need_num, here) &&
                     !GlobalFunction::GetCanGetWareHouse(g_NeedMatID(), here);
}
void LightHouseBuild::NpcToAddWood(NpcMove& Npc, int WoodNum) {
  Npc.StopMove();
  // What he carries and the fire's fuel change together at the end of the throw. If he is gone by
  // then, neither changes.
  After(*this, Throwing, [this, WoodNum, who = Ref(&Npc)] {
    if (!who) return;
    who->_build_carry_Num -= WoodNum; // until now it was his, also for a saved game
    AddMat(WoodNum);
    if (who->AIModeControl) who->AIModeControl->SetHildTool();
    who->Wish(NpcFSMStateType::None);
  });
}

} // namespace Orbek
