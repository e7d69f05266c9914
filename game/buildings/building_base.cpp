#include "game/buildings/building_base.h"
#include "engine/physics/physics.h"
#include "game/buildings/build_creat_show.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/framework/camera_moves.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/state/game_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(BuildingBase)

namespace {
const DBuildingInfo_PropertyBase nothing;

template <class T> std::vector<Ref<T>> Helpers(const std::vector<Ref<T>>& people, const BuildingBase& site) {
  std::vector<Ref<T>> found;
  std::ranges::copy_if(people, std::back_inserter(found), [&](auto& one) { return one && one->Helps(site); });
  return found;
}
} // namespace

BuildingBase::BuildingBase() : dataInfo_(&nothing) {}
BuildingBase::~BuildingBase() = default;

// ---- set-up ----

void BuildingBase::SetData(S_Build& _Build) {
  m_BuildSave = &_Build;
  SetData(_Build.m_BuildID, {_Build.m_CreatPosX, GridMapMgr::Ins().m_MapY(), _Build.m_CreatPosZ}, _Build.m_BuildLv,
          false, true, false);
  CalculateMats();
  SetPlacing(false);
  ShowDiJi();
}

void BuildingBase::SetData(int _BuildID, vec3 _CreatPos, int _Lv, bool _isCanDrag, bool _isMoveScebe, bool _isDefault) {
  dataInfo_ = &DBuildingInfo_DataGetter::GetDataByID(_BuildID);
  dataLvInfo_ = CatcheTable::GetBuildLvData(_BuildID, _Lv);
  m_isDefault = _isDefault;
  m_isCanDrag = _isCanDrag;
  Where().SetPosition(_CreatPos);
  m_BuildInfoBase = CreatBuildInfo(dataInfo_->PreName);
  m_BuildInfoBase->SetData(*this);

  if (!select_) select_ = std::make_unique<BuildGridSelectControl>(GridMapMgr::Ins().g_GridMapData());
  select_->SetSelectType(g_CreatTerrain(), DisregardsTerrain());
  RecoverGrid();
  if (!m_BuildSave) SetPlacing(true);
  if (!_isMoveScebe) StopCamera(true);

  Collider& box = Object().GetOrAdd<Collider>();
  const auto three = [](const std::vector<float>& list) {
    return list.size() == 3 ? vec3(list[0], list[1], list[2]) : vec3(0);
  };
  box.center = three(dataInfo_->TriggerCenter);
  box.size = three(dataInfo_->TriggerSize);
}

BuildInfoBase* BuildingBase::CreatBuildInfo(const std::string& _PreName) {
  return PoolMgr::Ins().Spawn<BuildInfoBase>(_PreName, m_BuildParent.get(), m_BuildParent->transform.Position());
}

// Bobs while it looks for its place.
void BuildingBase::SetPlacing(bool placing) {
  if (m_Animator) {
    m_Animator->SetEnabled(placing);
    if (placing) m_Animator->Play("NotBuildAni");
  }
  if (!placing && m_BuildParent) m_BuildParent->transform.SetLocalPosition(vec3(0));
}

void BuildingBase::RecoverGrid() {
  select_->UpdateSelect(Where().Position(), m_Xnum(), m_Znum());
  const auto point = select_->GetSelectPoint();
  if (!point || (m_BuildSave && !select_->IsCanOccupy())) return;
  Where().SetPosition(*point);
  if (!m_BuildSave) return;
  m_BuildSave->m_CreatPosX = point->x;
  m_BuildSave->m_CreatPosZ = point->z;
  select_->OccupyCurrGrid();
}

// ---- what it is ----

const DBuildingLevelInfo_PropertyBase* BuildingBase::g_NextDataLvInfo() const {
  const auto* next = CatcheTable::GetBuildLvData(g_BuildID(), g_BuildLevel() + 1);
  return next ? next : dataLvInfo_;
}
bool BuildingBase::g_isMaxLevel() const { return !CatcheTable::ContainLevel(g_BuildID(), g_BuildLevel() + 1); }
int BuildingBase::g_MaxLevel() const { return CatcheTable::BuildMaxLv(g_BuildID()); }
MapGridType BuildingBase::g_CreatTerrain() const {
  return InputTestMgr::g_Debug_CloseCreatBuild() ? MapGridType::Ground : MapGridType(m_DataInfo().CreatTerrain);
}
bool BuildingBase::g_BuildIsWareHouse() const { return KindOf(m_BuildFunType()).gathers; }
int BuildingBase::m_MaterialID() const { return g_BuildIsWareHouse() ? m_DataInfo().SavePropID : -1; }
int BuildingBase::wildMinesType() const {
  return g_BuildIsWareHouse() ? PZBMainRes_DataGetter::GetDataByID(m_MaterialID()).type : 0;
}
const BuildingBase::Mats& BuildingBase::m_CurrFillMats() const {
  static const Mats none;
  return m_BuildSave ? m_BuildSave->m_FillMaterials : none;
}
void BuildingBase::SetCurrHP(int hp) {
  m_BuildSave->m_CurrHP = hp;
  m_OnHPChanage();
}

// ---- every frame ----

void BuildingBase::OnFrame() {
  if (m_BuildSave) {
    UpDataFillEndurance();
    ShowCreatUpdate();
  } else if (select_) {
    ShowCells(Where().Position());
    if (fits_ != m_CurrPosCanCreat()) m_BuildInfoBase->ShowFits(fits_ = !fits_);
    if (m_isCanDrag) drag_.Follow(*this, [this](vec3 point) { SetCreatPos(point); });
  }
  // Where cells open for building only after it has come, it gets its own now.
  if (std::exchange(recover_, false) && select_) RecoverGrid();
}

// ---- placing ----

void BuildingBase::ShowCells(vec3 around) {
  GridMapMgr::Ins().OpenShowGrid(around, g_CreatTerrain());
  GridMapMgr::Ins().OpenShowBuildGrid(select_->m_CurrShowGrid());
}

void BuildingBase::Snap(Transform& moved, vec3 to) {
  select_->UpdateSelect(to, m_Xnum(), m_Znum());
  const auto point = select_->GetSelectPoint();
  if (!point) return;
  moved.SetPosition(*point);
  if (SamePoint(*point, m_CurrSelectCenter)) return;
  m_CurrSelectCenter = *point;
  MusicMgr::Ins().PlayMusicEff_NotOverlay(SoundType::jz_MoveBuild);
}

void BuildingBase::CancleCreat() {
  drag_.End();
  BuildingMgr::Ins().CancleCreat(*this);
  select_->CancleOccupyCurrGrid();
  StopCamera(false);
  PoolMgr::Ins().Despawn(&m_BuildInfoBase->Object());
  PoolMgr::Ins().Despawn(&Object());
}

void BuildingBase::DestroyBuild() {
  if (!m_BuildSave) return;
  for (auto& hero : m_NpcHelp()) hero->Wish(NpcFSMStateType::None);
  HideDiJi();
  S_Build last = *m_BuildSave; // the manager removes the record, and others still ask for it
  m_BuildSave = &last;
  BuildingMgr::Ins().OnBuildDestory(*this);
  select_->CancleOccupyCurrGrid();
  m_BuildInfoBase->OnDestory();
  m_BuildSave = nullptr;
  m_OnDestory();
  PoolMgr::Ins().Despawn(&Object());
}

// ---- moving ----

void BuildingBase::MoveBuild() { BuildingMgr::Ins().MoveBuild(*this); }
void BuildingBase::OnStartMoveBuild() {
  m_BuildInfoBase->OnStartMoveBuild();
  m_OnStartMoveBuild();
}
void BuildingBase::OnCompleteMoveBuild() {
  m_BuildInfoBase->OnCompleteMoveBuild();
  if (auto& warning = m_BuildInfoBase->preparePilferEff) warning->transform.SetPosition(Where().Position());
  m_OnCompleteMoveBuild();
}
void BuildingBase::OnCloseMoveBuild() {
  m_BuildInfoBase->OnCloseMoveBuild();
  m_OnCloseMoveBuild();
}

// ---- taps ----

void BuildingBase::OnPlayerLickBuild() {
  if (!m_BuildSave || BuildingMgr::Ins().g_IsSelectPattern()) return;
  SetBuildCameraMove(Object());
  auto& music = MusicMgr::Ins();
  if (!m_BuildComplete()) {
    music.PlayMusicEff(SoundType::jz_JianZaoZhong, &music.buildMusic());
    BuildingMgr::OnBuildOpen(*this);
  } else if (m_BuildInfoBase->IsFire()) {
    BuildingMgr::OnBuildOpen(*this); // which says only that it burns
  } else {
    music.PlayMusicEff(m_DataInfo().MusicID, &music.buildMusic());
    m_BuildInfoBase->OnLick();
  }
}

// ---- villagers ----

BuildingBase::Villagers BuildingBase::_MonkeyHelp() const { return Helpers(AIMgr::Ins()._AllAI, *this); }
std::vector<Ref<NpcMove>> BuildingBase::m_NpcHelp() const { return Helpers(AIMgr::Ins().npcLit, *this); }

void BuildingBase::AddGarrAI(AIFSMControl& chrAI) {
  _MonkeyGarr.push_back(&chrAI);
  m_BuildInfoBase->OnAddGarrAI(chrAI);
  m_OnGraMonkeyChanange();
}
void BuildingBase::OnRemoveGarrAI(AIFSMControl& chrAI, bool isAction) {
  GameMgr::RemoveNpcUseNum(chrAI);
  if (std::erase(_MonkeyGarr, Ref(&chrAI)) == 0) return;
  chrAI.AddMode(AIMode_Type::mIntiMode);
  m_BuildInfoBase->OnRemoveGarrAI(chrAI);
  if (isAction) chrAI.OnRemoveBuild();
  else chrAI.DisDwelling();
  chrAI.aIData->num = 0; // what he has gathered; what he has fetched is back in the stores
  m_OnGraMonkeyChanange();
}
void BuildingBase::OnAIBuildEnter(AIFSMControl& chrAI) { m_BuildInfoBase->MsgAIBuildEnter(chrAI); }
void BuildingBase::MsgAIBuildOuit(AIFSMControl& _chrAI, bool isHave, std::function<void()> mOuit, RestType restType) {
  m_BuildInfoBase->MsgAIBuildOuit(_chrAI, isHave, std::move(mOuit), restType);
}
void BuildingBase::MsgAIBuildDeath(AIFSMControl& _chrAI) {
  m_BuildInfoBase->MsgAIBuildDeath(_chrAI);
  std::erase(_MonkeyGarr, Ref(&_chrAI));
}

} // namespace Orbek
