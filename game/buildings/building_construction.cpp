// How buildings come to be: materials, then labour; upgrades; and repairs.
#include "engine/core/rounding.h"
#include "game/buildings/build_creat_show.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/framework/camera_moves.h"
#include "game/framework/game_config.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/state/adv_buff.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {
constexpr float Second = 1;        // between two strokes of work, and between two looks for helpers
constexpr int LongestRepair = 900; // seconds of one helper, however strong the building is
} // namespace

// ---- confirmed ----

void BuildingBase::AffirmCreat(const Mats* _CreatMatsDic) {
  drag_.End();
  m_BuildSave = BuildingMgr::CreatBuildSave(g_BuildID(), 1, Where().Position());
  m_BuildSave->m_IsCreatPos = true;
  if (_CreatMatsDic) m_BuildSave->m_CreatMatsDic = *_CreatMatsDic;
  CalculateMats();
  CheckFillMats();
  StopCamera(false);
  if (PlayerDataMgr::IsOnGuide()) // nothing needs to be hauled
    for (auto& [material, amount] : Mats(m_CreatBuildMinorMatsTemp)) FillMats(material, amount);
  RecoverGrid();
  BuildingMgr::Ins().AffiremCreat(*this);
  SetPlacing(false);
  m_BuildInfoBase->OnCreatStart();
  ShowDiJi();
  if (m_BuildingEffect) m_BuildingEffect->ShowAffirmEf();
}

// What the present phase needs, or, of a building that stands, its next level.
void BuildingBase::CalculateMats() {
  const int level = m_BuildComplete() ? g_BuildLevel() + 1 : 1;
  m_MainMatsTemp = CatcheTable::GetBuildMainMats(g_BuildID(), level);
  const Mats& minor = CatcheTable::GetBuildMinorMats(g_BuildID(), level);
  if (m_BuildComplete()) {
    m_CreatBuildMinorMatsTemp = minor;
    return;
  }
  if (!m_BuildSave->m_CreatMatsDic) m_BuildSave->m_CreatMatsDic = minor;
  m_CreatBuildMinorMatsTemp = *m_BuildSave->m_CreatMatsDic;
}

// ---- materials ----

BuildingBase::Mats BuildingBase::AllMats() const {
  Mats all = m_MainMatsTemp;
  for (auto& [id, number] : m_CreatBuildMinorMatsTemp) all[id] += number;
  return all;
}

int BuildingBase::FillMats(int _Id, int _Num) {
  if (!m_BuildSave || m_IsFillMats()) return _Num;
  const int* need = m_CreatBuildMinorMatsTemp.Find(_Id);
  if (!need) return LogError("Drelk---填入了不需要的材料"), _Num;
  int& have = m_BuildSave->m_FillMaterials[_Id];
  const int rest = _Num + have - *need;
  have = std::min(_Num + have, *need);
  if (rest >= 0) CheckFillMats();
  ShowDiJi();
  m_OnFillMatChanage();
  return rest < 0 ? -1 : rest;
}

void BuildingBase::CheckFillMats() {
  for (auto& [material, amount] : m_CreatBuildMinorMatsTemp)
    if (!m_CurrFillMats().Contains(material) || m_CurrFillMats().Get(material) < amount) return;
  m_BuildSave->m_IsFillMaterial = true;
  m_OnFillMat();
}

int BuildingBase::GetAINum(int _Id) const {
  int sum = 0;
  for (auto& villager : _MonkeyHelp())
    if (villager->aIData->_id == _Id) sum += villager->aIData->num;
  for (auto& hand : m_NpcHelp())
    if (hand->_MatsID == _Id) sum += hand->_build_carry_Num;
  return sum;
}
int BuildingBase::GetBuidNum(int _Id) const {
  if (m_IsFillMats()) return 0; // also when an update has made it dearer since, or it already counts for its next level
  return m_CreatBuildMinorMatsTemp.Get(_Id) - m_CurrFillMats().Get(_Id) - GetAINum(_Id);
}
bool BuildingBase::IsAddTempFillMats(int _Id) const { return GetBuidNum(_Id) <= 0; }
int BuildingBase::GetTempFillMatsID() const {
  for (auto& [material, amount] : m_CreatBuildMinorMatsTemp)
    if (GetBuidNum(material) > 0) return material;
  return -1;
}

bool BuildingBase::CanGoOn() const {
  const int id = GetTempFillMatsID();
  if (id == -1) return true;
  const int load = std::min(AIAttribute().GetBpaNum(id), GetBuidNum(id));
  return GlobalFunction::GetCanGetWareHouse(id, load, Where().Position()) ||
         WMMgr::Ins().IsCollection(WildMinesType(PZBMainRes_DataGetter::GetDataByID(id).type));
}

// ---- labour ----

int BuildingBase::m_CreatEndurance() const {
  if (!m_BuildComplete()) return dataLvInfo_ ? dataLvInfo_->BuildLabor : 0;
  const auto* next = CatcheTable::GetBuildLvData(g_BuildID(), g_BuildLevel() + 1);
  return next ? next->BuildLabor : 0;
}

void BuildingBase::AddEdurance(int _Edurance) {
  if (!m_BuildSave) return;
  if (m_IsFillEndurance()) return LogInfo("Drelk---该建筑无需再填入劳动力");
  if (_Edurance <= 0) return;
  m_BuildSave->m_CurrEndurance += _Edurance;
  if (m_CurrEndurance() >= m_CreatEndurance()) OnFillEndurance();
  m_OnFillEduranceChanage();
}

void BuildingBase::OnFillEndurance() {
  m_BuildSave->m_IsFillEndurance = true;
  m_OnFillEdurance();
  if (m_BuildComplete()) {
    OnCompleteUpLevel();
  } else {
    m_BuildSave->m_BuildComplete = true;
    CalculateMats();
    m_BuildInfoBase->OnCreatComplete();
    BuildingMgr::Ins().SentBuildCreatEvent(*this);
  }
  ShowDiJi();
  m_BuildInfoBase->SetCurrHP(g_MaxHP());
  FreeHelpers();
  if (m_BuildingEffect) m_BuildingEffect->ShowUpLevelEf();
}

void BuildingBase::FreeHelpers() {
  for (auto& villager : _MonkeyHelp()) {
    villager->DisDwelling();
    villager->Wish(FSMStateType::Idle);
  }
}

void BuildingBase::QuickCreatComplete() {
  if (!m_BuildSave) return;
  if (!m_IsFillMats())
    for (auto& [material, amount] : Mats(m_CreatBuildMinorMatsTemp)) FillMats(material, amount);
  if (m_IsFillEndurance()) return;
  if (m_CreatEndurance() > 0) AddEdurance(m_CreatEndurance());
  else OnFillEndurance();
}
void BuildingBase::Debug_CreatComplete() {
  if (GameConfig::IsDebugModel()) QuickCreatComplete();
}

// ---- upgrades ----

void BuildingBase::UpLevelBuild() {
  if (!m_BuildComplete() || !m_IsFillEndurance() || g_isMaxLevel()) return;
  MusicMgr::Ins().PlayMusicEff(SoundType::confirm_up_build);
  m_BuildInfoBase->OnLevelUpStart();
  m_BuildSave->m_FillMaterials = m_CreatBuildMinorMatsTemp;
  m_BuildSave->m_CurrEndurance = 0;
  m_BuildSave->m_IsFillEndurance = false;
  m_BuildSave->m_IsFillMaterial = true;
  ShowDiJi();
  BuildingMgr::Ins().SentBuildUplevelStartEvent(*this);
  m_OnUpLvStart();
}

void BuildingBase::OnCompleteUpLevel() {
  m_BuildSave->m_BuildLv += 1;
  dataLvInfo_ = CatcheTable::GetBuildLvData(g_BuildID(), g_BuildLevel());
  CalculateMats();
  m_BuildInfoBase->OnLevelUpComplete();
  BuildingMgr::Ins().SentBuildUplevelEvent(*this);
  m_OnUpLvComplete();
}

// ---- work, second by second ----

float BuildingBase::BuildSpeed() const {
  float sum = 0;
  for (const Villagers& list : {_MonkeyGarr, _MonkeyHelp()})
    for (auto& villager : list)
      if (villager && villager->IsBuild()) sum += villager->aIAttribute._BuildSpeedNum();
  for (auto& hero : AIMgr::Ins().npcBuild)
    if (hero && hero->IsBuild(*this)) sum += hero->_BuildSpeedNum();
  return sum;
}
float BuildingBase::BuildFactor() const {
  const float guide = PlayerDataMgr::IsOnGuide() ? Const_DataGetter::Data().GuideAddEduranceRota - 1 : 0;
  return AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork) + GameMgr::GetTyBuff(TyType::BuildUP) + guide;
}
std::string BuildingBase::GetCurrBuildTimeStr() const {
  const float rate = RoundDecimal(BuildSpeed() * BuildFactor());
  if (rate <= 0) return "--";
  return GlobalFunction::GetTimeStr(Truncate(float(m_CreatEndurance() - m_CurrEndurance()) / rate));
}

// Repairs and construction share one second: while an unfinished building burns it passes twice as fast.
void BuildingBase::UpDataFillEndurance() {
  const auto secondIsOver = [&] {
    m_CurrBuildTime += InWorld().clock.Delta();
    if (m_CurrBuildTime < Second) return false;
    m_CurrBuildTime = 0;
    return true;
  };
  if (m_BuildInfoBase->IsFire() && secondIsOver())
    for (auto& villager : _MonkeyHelp()) {
      if (!m_BuildInfoBase->IsFire()) break;
      if (villager->IsRepair())
        m_BuildInfoBase->AddHP(std::max(villager->aIAttribute._repairNum(), g_MaxHP() / LongestRepair));
    }
  if (!m_IsFillMats() || m_IsFillEndurance()) return;
  if (m_CreatEndurance() <= 0) OnFillEndurance();
  else if (secondIsOver()) AddEdurance(labour_.Add(RoundDecimal(BuildSpeed() * BuildFactor())));
}

void BuildingBase::ShowCreatUpdate() {
  if (m_IsFillMats() && m_IsFillEndurance()) {
    isPopNum = false;
    return;
  }
  m_ShowCreatTime += InWorld().clock.Delta();
  if (m_ShowCreatTime < Second) return;
  m_ShowCreatTime = 0;
  isPopNum = _MonkeyHelp().empty() && m_NpcHelp().empty() && CanGoOn();
}

// ---- site and scaffold ----

void BuildingBase::ShowDiJi() {
  const bool building = m_BuildSave->m_IsCreatPos && !(m_IsFillMats() && m_IsFillEndurance());
  const bool site = building && !m_BuildComplete() && HasSite();
  const bool scaffold = building && !site;
  auto& pool = PoolMgr::Ins();
  const auto put = [&](auto& shown, bool wanted, const std::string& name) {
    using Show = std::remove_reference_t<decltype(*shown)>;
    if (shown && !wanted) pool.Despawn(&shown->Object());
    if (!wanted || shown) return false;
    shown = pool.Spawn<Show>(name, &Object(), Where().Position());
    return bool(shown);
  };
  put(m_BuildCreatShow, site, m_DataInfo().CreatBaseName);
  if (put(m_BuildUpLvShow, scaffold, m_BuildUpLvShowName())) m_BuildUpLvShow->ShowAni();
  if (m_BuildCreatShow) {
    if (m_IsFillMats()) m_BuildCreatShow->SetFullEdurance();
    else m_BuildCreatShow->SetFullMat();
  }
  m_BuildInfoBase->Object().SetActive(!site);
}

void BuildingBase::HideDiJi() {
  for (SceneObject* shown : {m_BuildCreatShow ? &m_BuildCreatShow->Object() : nullptr,
                             m_BuildUpLvShow ? &m_BuildUpLvShow->Object() : nullptr})
    if (shown) PoolMgr::Ins().Despawn(shown);
}

} // namespace Orbek
