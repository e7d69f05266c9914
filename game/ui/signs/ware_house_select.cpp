#include "game/ui/signs/ware_house_select.h"
#include "engine/input/input.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/camera_moves.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/wall_outline.h"
#include "game/tables/static_value.h"
#include "game/ui/guide/novic_guide_panel.h"

namespace Orbek {
COMPONENT(WareHouseResSelect)
COMPONENT(WareHouseSelectWUI)
namespace {
constexpr float Planting = 1.2f; // seconds for which the planted flag stays

// In front of the building, where one sees the flag; on a shore or behind a neighbour, on a side that is free land.
vec3 Beside(const BuildingBase& building) {
  const float x = float(building.m_Xnum()) / 2 + 1, z = float(building.m_Znum()) / 2 + 1;
  const vec3 middle = building.Where().Position(), front(0, 0, z);
  const auto worth = [&](vec3 side) {
    const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(middle + side);
    return !cell || cell->m_MapGridType() != MapGridType::Ground ? 0 : cell->g_isOccupy() ? 1 : 2;
  };
  const vec3 sides[] = {front, {x, 0, 0}, {-x, 0, 0}, -front};
  return middle + *std::ranges::max_element(sides, {}, worth);
}

// The guide's window says it, also long after the guide.
void ShowHint() {
  auto* guide = UIMgr::Ins().ShowUI<NovicGuidePanel>();
  if (!guide) return;
  guide->HideThisPanelAllUI();
  guide->Guid_rallyPos(true);
}
void EndHint() {
  auto* guide = UIMgr::Ins().GetUIByShowingUIDic<NovicGuidePanel>();
  if (!guide) return;
  guide->Guid_rallyPos(false);
  UIMgr::Ins().HideUI<NovicGuidePanel>();
}
} // namespace

void WareHouseResSelect::ShowSelect(WareHouseBuildingInfo& store) {
  CloseWareHouseSelectObj();
  open_ = PoolMgr::Ins().Spawn<WareHouseResSelect>("ResSelect", &BuildingMgr::Ins().Object());
  if (!open_) return;
  open_->m_WareHouseBuildingInfo = &store;
  open_->drag_.anywhere = true;
  const BuildingBase& building = store.g_BuildingBase();
  open_->SetCreatPos(store.g_SaveData()->m_IsSelectPos ? store.m_CurrSelectPos() : Beside(building));
  if (auto* buttons = WorldUIMgr::Need(open_->m_WareHouseSelectWUI, "WareHouseSelectWUI", *open_->m_ShowUIPos, true))
    buttons->SetData(*open_, WareHouseBuildingInfo::g_ToolIconName(building.g_BuildID()));
  BuildingMgr::Ins().SetSelectPattern(true);
  if (!store.g_SaveData()->m_IsSelectPos) ShowHint(); // the first time
  SetBuildCameraMove(open_->Object());
}
void WareHouseResSelect::CloseWareHouseSelectObj() {
  if (open_) open_->CloseSelect();
}

void WareHouseResSelect::SetCreatPos(vec3 place) {
  const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(place);
  if (!cell) return LogError("Drelk---设置的地方不在地图内!!!");
  Where().SetPosition(cell->m_GridPointPos);
}

bool WareHouseResSelect::Fits() const {
  const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(Where().Position());
  const bool outside = cell && ModelControlManager::Current().IsWallInside(cell->m_GridPointPos);
  return cell && cell->m_MapGridType() != MapGridType::Water && (cell->m_IsUse || !outside);
}

void WareHouseResSelect::OnFrame() {
  if (planted_) return;
  if (!m_WareHouseBuildingInfo || !m_WareHouseBuildingInfo->g_SaveData()) return CloseSelect();
  if (Use<Input>().Pressed()) {
    const auto button = Use<Pointers>().ButtonUnder();
    if (Use<Pointers>().Heard() && (!button || button->layer != StaticValue::m_BuildLayer)) return CloseSelect();
    grip_.reset();
  }
  drag_.Follow(*this, [this](vec3 point) {
    EndHint();
    if (!grip_) grip_ = Where().Position() - point;
    SetCreatPos(point + *grip_);
  });
  Ring->OwnMaterial().Set("_Color", Fits() ? vec4(1, 1, 1, 0) : GridMapMgr::Ins().m_NotCanCreatMat);
}

void WareHouseResSelect::AffirmPos() {
  m_WareHouseBuildingInfo->SetSelectPos(Where().Position());
  planted_ = true;
  LetGo();
  m_ResSelectAni->Play("plant");
  m_ResSelectEff->SetActive(true);
  PoolMgr::Ins().Despawn(&Object(), Planting);
}
void WareHouseResSelect::CloseSelect() {
  LetGo();
  PoolMgr::Ins().Despawn(&Object());
}
void WareHouseResSelect::LetGo() {
  open_ = nullptr;
  EndHint();
  drag_.End();
  WorldUIMgr::Drop(m_WareHouseSelectWUI);
  BuildingMgr::Ins().SetSelectPattern(false);
}
void WareHouseResSelect::OnDestroy() { WorldUIMgr::Drop(m_WareHouseSelectWUI); }

void WareHouseSelectWUI::SetData(WareHouseResSelect& flag, const std::string& tool) {
  m_Tool->SetSprite(tool);
  flag_ = &flag;
  const auto bind = [&](Button& button, void (WareHouseResSelect::*act)()) {
    button.clicked.Listen(flag, [&flag, act] { (flag.*act)(); });
  };
  bind(*m_CancleBtn, &WareHouseResSelect::CloseSelect);
  bind(*m_AffiremBtn, &WareHouseResSelect::AffirmPos);
}

// The flag grows as the camera comes nearer, the bubble doesn't: no fixed distance would keep them apart.
void WareHouseSelectWUI::OnUpdate() {
  if (!flag_) return;
  m_AffiremBtn->interactable = flag_->Fits();
  Pin->transform.SetLocalPosition(vec3(OnCanvas(flag_->m_FlagTop->transform.Position()), 0) - Where().LocalPosition());
}

} // namespace Orbek
