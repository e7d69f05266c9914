#include "game/map/wild_mine.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/card_tables.h"
#include "game/tables/villager_tables.h"

namespace Orbek {
COMPONENT(WildMine)

int WildMine::MayGrow() const {
  if (wildMinesType == WildMinesType::_fruit) return std::numeric_limits<int>::max();
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  const auto& row = PZBResRecover_DataGetter::GetDataByID(lighthouse ? lighthouse->g_BuildLevel() : 1);
  return wildMinesType == WildMinesType::_wood ? row.canWoodNum : row.canStoneNum;
}

float WildMine::Holds(int resource) const {
  int sum = 0;
  for (const auto* gains : {&_PZBase->resId, &_PZBase->resIdComplete})
    for (size_t i = 0; i + 1 < gains->size(); i += 2) sum += (*gains)[i] == resource ? (*gains)[i + 1] : 0;
  return float(sum);
}

static int Durability(const PZBScenRes_PropertyBase& row) { return InputTestMgr::g_ResOne_hp() ? 1 : row.sumDur; }

void WildMine::SetData(MapRes& cell) {
  m_MapRes = &cell;
  _index_x = cell.m_GridIndexData.IndexX;
  _index_z = cell.m_GridIndexData.IndexY;
  index = Format("{0}={1}", _index_x, _index_z);
  _PZBase = &PZBScenRes_DataGetter::GetDataByID(cell.m_GridSetData.m_TableID);
  wildMinesType = WildMinesType(_PZBase->type);
  singleHp = std::max(1, Durability(*_PZBase) / std::max(1, int(showObj.size()) - 1));

  const MapViewMgr& view = MapViewMgr::Ins();
  const float toEdge = view.g_MaxSafetyDistance() - glm::distance(cell.m_MapGrid->m_GridPointPos, view.g_CenterPos());
  const bool onTheEdge = toEdge < .6f && MayGrow() > 0;
  isRepetition |= onTheEdge;
  resoData = &GMData::Data().mapResData[index];
  resoData->isRepetition = isRepetition;
  if (!resoData->IsCreate()) return cell.SetDestroy();

  if (CDMgr::Get_AllCD(index) <= 0) AdRestTreesNum();
  else resoData->isComplete = true;
  ResOnShow(resoData->durableNum);
  WMMgr::Ins().Register(*this, onTheEdge && wildMinesType != WildMinesType::_fruit);
}

void WildMine::ResOnShow(int durableNum) {
  if (showObj.empty()) return;
  const int last = int(showObj.size()) - 1;
  const int stage =
      durableNum >= Durability(*_PZBase) ? last : std::clamp(durableNum / singleHp, 0, std::max(0, last - 1));
  for (int i = 0; i <= last; ++i) showObj[size_t(i)]->SetActive(i == stage);
}

// ---- gathering ----

int WildMine::ToWorkNum(float strength, int resource, SceneObject*, int musicId) {
  if (resoData->isComplete) return 0;
  if (strength == 0) strength = MathToolss::_GetArrayValue(PZBCharacterID_DataGetter::GetDataByID(1).Collect, 1);
  WMMgr::OnStroke(*this);
  if (wildMinesType == WildMinesType::_stone) MusicMgr::Ins().PlyerKnock(Object());
  if (wildMinesType == WildMinesType::_wood) {
    const int sound = musicId > 0 ? PZBSpecialRole_DataGetter::GetDataByID(musicId).musicId : 0;
    MusicMgr::Ins().PlyerCutTree(Object(), sound > 0 ? sound : -1);
  }

  ++resoData->collectNum;
  const auto sumDur = float(Durability(*_PZBase));
  const float worn = std::min(strength, sumDur - float(resoData->durableNum));
  const auto gain = [&](const std::vector<int>& pairs, float share) {
    int sum = 0;
    for (size_t i = 0; i + 1 < pairs.size(); i += 2)
      if (pairs[i] == resource) sum += GetNum(resource, float(pairs[i + 1]) * share);
    return sum;
  };
  int num = 0;
  if (worn + float(resoData->durableNum) >= sumDur) {
    resoData->isComplete = true;
    CDMgr::Set_CDReplace(index, CD());
    num += gain(_PZBase->resIdComplete, 1);
    WMMgr::OnUsedUp(*this);
  }
  num += gain(_PZBase->resId, sumDur > 0 ? worn / sumDur : 0);
  resoData->durableNum += Truncate(strength);
  ResOnShow(resoData->durableNum);
  if (!resoData->isComplete) return num;
  if (isRepetition) WMMgr::Ins().WaitFor(*this);
  else SetOnDestroy();
  return num;
}

void WildMine::PlayAnim() {
  if (!shake_.Playing()) shake_ = Tween(*this).ShakeScale(m_ModelParent, .15f, .8f, 12, 45).Ease(Ease::OutBounce);
}

// ---- going and coming back ----

void WildMine::SetOnDestroy() {
  isRepetition = false;
  resoData->isComplete = true;
  Object().SetActive(false);
  m_MapRes->OnUseUp();
  WMMgr::Ins().Remove(*this);
}

void WildMine::ResRecover() {
  isRepetition = resoData->isRepetition = false;
  if (!resoData->isComplete) return;
  WMMgr::Ins().Remove(*this);
  m_MapRes->SetDestroy();
}

void WildMine::AdRestTreesNum() {
  resoData->isComplete = false;
  resoData->collectNum = resoData->durableNum = 0;
  ResOnShow(0);
}

bool WildMine::GrowBack() {
  if (!Object().Active()) return false;
  const bool fruit = wildMinesType == WildMinesType::_fruit;
  if (!fruit && !isRepetition) return true;
  const bool due = CDMgr::Get_AllCD(index) <= 0;
  int& grown = GMData::Data()._ResRecoverNum[_PZBase->type];
  if (grown >= MayGrow()) { // enough for this day or night
    if (due) CDMgr::Set_CDReplace(index, ruleRandom.Float(10, std::max(10.f, CD() / 2)));
    return false;
  }
  if (!due) return false;
  if (!fruit) ++grown;
  AdRestTreesNum();
  if (!showObj.empty()) Tween(*this).Scale(showObj[0], showObj[0]->transform.LocalScale(), .25f).From(0);
  return true;
}

} // namespace Orbek
