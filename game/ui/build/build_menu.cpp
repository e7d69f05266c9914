/*
 * Fills the build menu and starts new buildings from it. StateOf puts a kind of building into one
 * of four states by the boat's level, the number already there and what the player can pay. The
 * menu orders its rows by that state, and a row shows or hides its parts by it. UIBuCreat fills
 * the list anew on the two upgrade events, but only refreshes its rows when goods change. A task's
 * wish takes the highlight from the first affordable entry; showing the menu clears it, so it has
 * to be made afterwards.
 */
#include "game/ui/build/build_menu.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/put_building.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/ui/tasks/way_to_task.h"
#include "texts/10.h"
#include "texts/128.h"

namespace Orbek {
COMPONENT(BuildCreatItem)
COMPONENT(UIBuCreat)
namespace {

// How many of each building the boat's level allows, by building id. Without a boat the limits of
// level 1 apply.
const CatcheTable::Mats& Unlocked() {
  const auto& boat = BuildingMgr::Ins().m_BoatBuild;
  return CatcheTable::GetUnlockBuild(boat ? boat->g_BuildLevel() : 1);
}
// A new building starts at level 1, so that row holds its price in honor. Without such a row it
// costs none.
int HonorFor(int building) {
  const auto* level = CatcheTable::GetBuildLvData(building, 1);
  return level ? level->HonorNum : 0;
}

} // namespace

// ---- one building ----

BuildCreatItem::State BuildCreatItem::StateOf(int building) {
  // The order matters: only a building that has an entry here has a limit to compare with below.
  // With a limit of 2, the second one standing turns the state to Most.
  if (!Unlocked().Contains(building)) return State::Locked;
  const auto& all = BuildingMgr::Ins();
  if (all.GetBuildNum(building) >= Unlocked().Get(building)) return State::Most;
  const bool enough =
      GlobalFunction::UseHonor(HonorFor(building)) && GlobalFunction::UseProp(all.GetCreatMats(building), false);
  return enough ? State::CanCreat : State::Short;
}

std::string BuildCreatItem::WhatItNeeds(int building) {
  const std::string boat = LanguageMgr::GetNewTranstion(BuildingMgr::Ins().m_BoatBuild->m_DataInfo().Name);
  const int level = CatcheTable::m_UnlockBuildLvData.Get(building, 1);
  return LanguageMgr::GetNewTranstion(texts::t128::needs_building, boat, level);
}

void BuildCreatItem::OnCreate() {
  m_CreatBtn->clicked.Listen(*this, [this] { CreatBuild(); });
  Raise->clicked.Listen(*this, [this] { WayToRaise(item); });
}

// Writes the whole row from a freshly asked state, so it can be repeated whenever goods change. A
// locked building has no limit yet and is counted against 1, as in "0/1".
void BuildCreatItem::Show() {
  const State state = StateOf(item);
  const bool open = state == State::CanCreat || state == State::Short;
  const auto& row = DBuildingInfo_DataGetter::GetDataByID(item);

  m_BuildName->Set(LanguageMgr::GetNewTranstion(row.Name) + Format("<size=23><color=soft>  {0}/{1}</color></size>",
                                                                   BuildingMgr::Ins().GetBuildNum(item),
                                                                   Unlocked().Get(item, 1)));
  m_BuildDes->Set(LanguageMgr::GetNewTranstion(row.Des));
  m_BuildDes->Object().SetActive(open);
  m_BuildIcon->SetSprite(row.IconFolder + "/" + row.Icon);
  m_BuildIcon->grey = state == State::Locked;

  m_UnlcokObj->SetActive(state == State::Locked);
  m_UnlcokDes->Set(LanguageMgr::GetNewTranstion(texts::t10::boat_level, CatcheTable::m_UnlockBuildLvData.Get(item, 1)));
  m_MaxTipObj->SetActive(state == State::Most);
  Raise->Object().SetActive(state == State::Most && MayRaise(item));
  Costs->SetActive(open);
  const auto costs = Price::Of(BuildingMgr::Ins().GetCreatMats(item), HonorFor(item));
  m_MatsParent.Fill(costs);
  Free->SetActive(costs.empty());
  m_CreatBtn->Object().SetActive(open);
  // When something is short the button is grey but still there, since pressing it tells what is
  // missing.
  m_CreatBtn->grey = state != State::CanCreat;
}

void BuildCreatItem::SetFirst(bool first) {
  m_CreatBtn->Get<Image>()->SetSprite(first ? "kit/btn-primary" : "kit/btn-confirm");
}

// Asks for the state again at the press and stops at the first obstacle, each with its own
// message: another site, the limit, honor, then materials. Honor comes before the general test
// because Short alone doesn't say which of the two is lacking.
void BuildCreatItem::CreatBuild() {
  if (BuildingMgr::Ins().IsHaveBuildCreating()) return ShowGameTip(texts::t10::one_site);
  const State state = StateOf(item);
  if (state == State::Most) return ShowGameTip(texts::t10::most);
  if (!GlobalFunction::UseHonor(HonorFor(item))) return ShowHonorTip();
  if (state != State::CanCreat) return Price::TellShort(m_MatsParent);
  const auto& row = DBuildingInfo_DataGetter::GetDataByID(item);
  auto& all = BuildingMgr::Ins();
  // This one building also needs a free place of its size on its terrain, so that is checked while
  // the menu is still open.
  if (item == StaticValue::m_IronBuildID && !all.HaveBuildPos(row.Xnum, row.Znum, MapGridType(row.CreatTerrain)))
    return ShowGameTip(texts::t10::no_iron);
  UIMgr::Ins().HideUI<UIBuCreat>();
  all.CreatBuild(item);
}

// ---- the menu ----

void UIBuCreat::OnInit() { ClosedBy({m_CloseBtnBig, m_CloseBtn}); }

void UIBuCreat::OnShow() {
  Object().MoveLast();
  Want(0);
  ShowPanel();
  m_scrollRect->SetVerticalPosition(1);
  // Goods only move a building between CanCreat and Short, which share a group. The order
  // therefore stays right, and new prices and a new highlight are enough.
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int, int) {
    m_ItemParent.Refresh();
    ChooseFirst();
  });
  BuildingMgr::OnBuildUplevelStartCallBack.Listen(Showing(), [this](BuildingBase&) { ShowPanel(); });
  BuildingMgr::OnBuildUplevelCallBack.Listen(Showing(), [this](BuildingBase&) { ShowPanel(); });
}

// First what can be built, then what the island has enough of, then what is still locked.
void UIBuCreat::ShowPanel() {
  using State = BuildCreatItem::State;
  // Within a group the table's order is kept. If it lists A at its limit, B short, C locked and D
  // affordable, the menu shows B, D, A, C.
  std::vector<int> groups[3];
  for (const auto* row : CatcheTable::m_BuildOrder) {
    const State state = BuildCreatItem::StateOf(row->ID);
    groups[state == State::Locked ? 2 : state == State::Most ? 1 : 0].push_back(row->ID);
  }
  std::vector<int> all;
  for (const auto& group : groups) all.insert(all.end(), group.begin(), group.end());
  m_ItemParent.Fill(all);
  m_LightHouseBuildItem->ShowItem();
  ChooseFirst();
}

// One yellow button: what a task wishes, or else the first that can be paid, from the boat down.
void UIBuCreat::ChooseFirst() {
  // A wished building that is listed keeps the boat from being chosen and gets the highlight even
  // if it can't be paid. Otherwise a boat that can be upgraded takes it, and the rows get it only
  // if the boat didn't.
  bool chosen = !m_ItemParent.Find(wanted_) && m_LightHouseBuildItem->CanUpgrade();
  m_LightHouseBuildItem->SetFirst(chosen);
  for (BuildCreatItem* entry : m_ItemParent.All()) {
    const bool first = wanted_ && m_ItemParent.Find(wanted_)
                           ? entry->item == wanted_
                           : !chosen && BuildCreatItem::StateOf(entry->item) == BuildCreatItem::State::CanCreat;
    entry->SetFirst(first);
    chosen |= first;
  }
}

Button* UIBuCreat::GetItemBuildBtn(int building) {
  BuildCreatItem* entry = m_ItemParent.Find(building);
  if (!entry) return nullptr;
  m_scrollRect->Reveal(*Rect::Of(entry->Object()));
  return entry->m_CreatBtn.get();
}

// Want comes before the new mark is spawned, because it removes the mark of an earlier wish. A
// building that isn't listed leaves the earlier wish as it was.
void UIBuCreat::ShowCreateBtnPartic(int building) {
  Button* button = GetItemBuildBtn(building);
  if (!button) return;
  Want(building);
  ChooseFirst();
  mark_ = PoolMgr::Ins().Spawn("TaskUIdianji", &button->Object());
  if (mark_) mark_->transform.Reset();
}

// Sets the wish and gives its old mark back to the pool; 0 means no wish.
void UIBuCreat::Want(int building) {
  wanted_ = building;
  if (mark_) PoolMgr::Ins().Despawn(mark_.get());
  mark_ = nullptr;
}

} // namespace Orbek
