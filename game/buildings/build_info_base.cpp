#include "game/buildings/build_info_base.h"
#include "engine/motion/tween.h"
#include "game/buildings/build_part.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/start/game_entry.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(BuildInfoBase)

S_Build* BuildInfoBase::g_SaveData() const { return m_BuildingBase ? m_BuildingBase->m_BuildSave : nullptr; }
const DBuildingInfo_PropertyBase& BuildInfoBase::m_DataInfo() const { return m_BuildingBase->m_DataInfo(); }
const DBuildingLevelInfo_PropertyBase* BuildInfoBase::m_DataLvInfo() const { return m_BuildingBase->g_DataLvInfo(); }
bool BuildInfoBase::m_BuildIsRun() const { return m_BuildingBase && m_BuildingBase->m_BuildIsRun(); }

// ---- a building's life ----

void BuildInfoBase::OnCreate() {
  if (!buildAnima) return;
  buildAnima->wrap = Wrap::Loop;
  buildAnima->Play("idle");
}

void BuildInfoBase::OnStart() {
  SceneObject* obstacles = g_ObParent();
  if (obstacles && g_SaveData()) Tween(*this).Scale(*obstacles, 1, 0.2f).From(0).Ease(Ease::Linear);
  const GameEntry* entry = GameEntry::Present();
  if (!entry) return;
  const int chapter = PlayerDataMgr::CurChapterID();
  const Material& colors = chapter == 2 ? entry->mtChapter2 : chapter == 3 ? entry->mtChapter3 : entry->mtChapter1;
  if (!colors.paint.empty())
    for (Model* model : m_BuildModelParent->GetAllBelow<Model>(true)) model->OwnMaterial().CopyFrom(colors);
}

void BuildInfoBase::OnFrame() {
  OnUpdate();
  if (!m_BuildIsRun()) return;
  const float passed = InWorld().clock.Delta();
  OnBuildUpData();
  for (BuildPart* part : parts_) part->OnWork(passed);
  tint_.Step(passed);
  FroZenUpData();
}

void BuildInfoBase::SetData(BuildingBase& owner) {
  g_IsDestory = false;
  m_BuildingBase = &owner;
  parts_.clear();
  for (auto& component : Object().Components())
    if (auto* part = dynamic_cast<BuildPart*>(component.get())) parts_.push_back(part);
  if (g_SaveData()) {
    OnCreatSave();
    ShowFire(IsFire());
  } else {
    StartSelectPos();
    if (SceneObject* obstacles = g_ObParent()) obstacles->SetActive(false);
  }
}

void BuildInfoBase::OnCreatSave() {
  ShowModel();
  if (m_DataInfo().FrozenTime <= 0) return;
  ShowFrost(g_isFrozen());
  if (g_isFrozen()) OnFrozen();
  else OnNotFrozen();
}
void BuildInfoBase::OnCreatComplete() {
  ShowModel();
  for (BuildPart* part : parts_) part->OnRun();
  if (m_BuildingBase->m_isDefault) return;
  PopUp();
  MusicMgr::Ins().PlayMusicEff(SoundType::jz_UpLvComplete);
}
void BuildInfoBase::OnAiInitComplete() {
  if (m_BuildIsRun())
    for (BuildPart* part : parts_) part->OnRun();
}
void BuildInfoBase::OnLevelUpComplete() {
  ShowModel();
  for (BuildPart* part : parts_) part->OnPlace();
  PopUp();
  MusicMgr::Ins().PlayMusicEff(SoundType::jz_UpLvComplete);
}

void BuildInfoBase::OnDestory() {
  g_IsDestory = true;
  tint_.Stop();
  for (int left = g_CurrMonkeyNum(); left > 0; --left) ReomveMonskey();
  FreeHelpers();
  ShowFire(false);
  for (BuildPart* part : parts_) part->OnEnd();
  m_BuildingBase = nullptr;
  auto& pool = PoolMgr::Ins();
  pool.Despawn(pool.Spwan("BuildDestoryEff", nullptr, Where().Position()), 3);
  MusicMgr::Ins().PlayMusicEff(SoundType::Build_Destroy);
  pool.Despawn(&Object());
}

// ---- looks ----

std::vector<SceneObject*> BuildInfoBase::Models() const {
  std::vector<SceneObject*> models;
  for (int i = 0; m_BuildModelParent && i < m_BuildModelParent->ChildCount(); ++i)
    if (SceneObject* child = m_BuildModelParent->Child(i); child->name.find("lv") != std::string::npos)
      models.push_back(child);
  return models;
}
// Asked for in every frame, so it builds no list.
SceneObject* BuildInfoBase::g_CurrShowModel() const {
  SceneObject* model = nullptr;
  int left = std::max(1, m_BuildingBase->g_BuildLevel());
  for (int i = 0; m_BuildModelParent && i < m_BuildModelParent->ChildCount() && left > 0; ++i)
    if (SceneObject* child = m_BuildModelParent->Child(i); child->name.find("lv") != std::string::npos)
      model = child, --left;
  return model;
}
void BuildInfoBase::ShowModel() {
  const SceneObject* shown = g_CurrShowModel();
  for (SceneObject* model : Models()) model->SetActive(model == shown);
  if (SceneObject* obstacles = g_ObParent()) obstacles->SetActive(true);
}

// It swings up; its chimney and lamps follow, as far as they burn.
void BuildInfoBase::PopUp() {
  if (!m_BuildModelParent) return;
  if (!aside_) Tween(*this).Scale(m_BuildModelParent, 1, 0.35f).From(0.7f).Ease(Ease::OutBack);
  const auto light = [this](float part) {
    for (Model* model : m_BuildModelParent->GetAllBelow<Model>(true)) model->kindled = part;
  };
  light(0);
  Tween(*this).Value(0, 1, 0.6f, light).Delay(0.5f);
}

void BuildInfoBase::OnLick() {
  if (const GameEntry* entry = GameEntry::Present()) tint_.Start(*m_BuildModelParent, entry->m_SelectBuildMatColor);
  BuildingMgr::OnBuildOpen(*m_BuildingBase);
}
void BuildInfoBase::OnCloseSelect() {
  MusicMgr::Ins().FadeOut();
  tint_.Stop();
}
void BuildInfoBase::StepAside(bool aside) {
  aside_ = aside;
  if (!m_BuildModelParent) return;
  Tween(*this).Scale(m_BuildModelParent, aside ? 0 : 1, 0.3f).Ease(aside ? Ease::InBack : Ease::OutBack).Unscaled();
}
void BuildInfoBase::ShowFits(bool fits) {
  if (fits) tint_.Stop();
  else tint_.Start(*m_BuildModelParent, TintPulse::NoPlace);
}
void BuildInfoBase::OnStartMoveBuild() {
  if (const GameEntry* entry = GameEntry::Present()) tint_.Start(*m_BuildModelParent, entry->m_NotMoveBuildMatColor);
}
void BuildInfoBase::OnCompleteMoveBuild() {
  tint_.Stop();
  for (BuildPart* part : parts_) part->OnPlace();
  if (SceneObject* obstacles = g_ObParent()) Tween(*this).Scale(*obstacles, 1, 0.2f).From(0).Ease(Ease::Linear);
}

// ---- villagers ----

int BuildInfoBase::g_CurrMonkeyNum() const { return int(m_BuildingBase->_MonkeyGarr.size()); }

bool BuildInfoBase::AddMonskey() {
  if (std::ranges::any_of(parts_, &BuildPart::CallBack)) return true;
  if (!AIMgr::Ins().ISMonkeyNum(1)) return false;
  const bool sent = AIMgr::Ins().GetMonkey(*m_BuildingBase);
  if (!sent) LogError("不可能添加不成功，前置判断是否有问题");
  return sent;
}
bool BuildInfoBase::ReomveMonskey() { return AIMgr::Ins().RemoveGarr(*m_BuildingBase); }

void BuildInfoBase::RecoverMonkey() {
  for (int left = std::exchange(g_SaveData()->m_MonkeyNumToFire, 0); left > 0; --left) AddMonskey();
}

void BuildInfoBase::OnBuildFire() {
  if (const int workers = g_CurrMonkeyNum(); workers > 0) g_SaveData()->m_MonkeyNumToFire = workers;
  for (int left = g_CurrMonkeyNum(); left > 0; --left) ReomveMonskey();
  FreeHelpers();
}

void BuildInfoBase::FreeHelpers() {
  for (auto& villager : m_BuildingBase->_MonkeyHelp()) villager->OnRemoveBuild();
}

void BuildInfoBase::OnAddGarrAI(AIFSMControl& villager) {
  for (BuildPart* part : parts_) part->OnJoin(villager);
}
void BuildInfoBase::MsgAIBuildEnter(AIFSMControl& villager) {
  villager.AddMode(AIMode_Type::buildMode);
  for (BuildPart* part : parts_) part->OnEnter(villager);
}
void BuildInfoBase::MsgAIBuildOuit(AIFSMControl& villager, bool isHave, std::function<void()> mOuit, RestType need) {
  if (!isHave) return;
  for (BuildPart* part : parts_)
    if (part->OnLeave(villager, need, mOuit)) return;
}
void BuildInfoBase::OnRemoveGarrAI(AIFSMControl& villager) {
  for (BuildPart* part : parts_) part->OnGone(villager);
}
void BuildInfoBase::MsgAIBuildDeath(AIFSMControl& villager) {
  for (BuildPart* part : parts_) part->OnGone(villager);
}

} // namespace Orbek
