/*
 * Turns a task or a lacking good into the place where the player can act on it: a building's
 * window, the build menu, another window, or a hint that says why not yet. The public functions
 * weigh the buildings that stand and hand the chosen one to Visit, or a kind to BuildNew when
 * there is none. TurnOf draws on similar checks to put tasks in order. Nothing is stored between
 * calls, so the answer follows the state of the island.
 */
#include "game/ui/tasks/way_to_task.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/next_level_order.h"
#include "game/cave/cave.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include "game/ui/build/build_menu.h"
#include "game/ui/buildings/worker_row.h"
#include "game/ui/ideas/new_tey.h"
#include "game/ui/tasks/task_tips.h"
#include "texts/1.h"
#include "texts/10.h"
#include "texts/18.h"
#include "texts/57.h"

namespace Orbek {
namespace {

void Hint(TextName text) { UITaskCompleteTips::Say(LanguageMgr::GetNewTranstion(text), false); }

// Of those that are wanted the most advanced: finished ones before sites.
BuildingBase* Best(int kind, const std::function<int(BuildingBase&)>& worth) {
  BuildingBase* best = nullptr;
  // A worth below 0 means not wanted. Of equals the first is kept, and with nothing wanted the
  // result is null.
  int most = -1;
  for (const auto& one : BuildingMgr::Ins().OfID(kind))
    if (const int now = worth(*one); now > most) most = now, best = one.get();
  return best;
}

void CloseWindows() { UIMgr::Ins().HideAllUI_oftenShow(); }

void Visit(BuildingBase& building, TaskType type) {
  // This has to come first, or the window that the tap opens would be closed again.
  CloseWindows();
  building.OnPlayerLickBuild();
  UIBase* open = UIMgr::Ins().GetUIByAllUIDic(building.m_BuildInfoBase->window);
  const bool marks = type == TaskType::UpgradeBuild || type == TaskType::SendWorker;
  if (marks && open && UIMgr::Ins().IsOpen(open->Object().name)) open->ShowTaskEffect(int(type));
}

void BuildNew(int kind) {
  // Both refusals come before CloseWindows, so the hint lies over the window in which the player
  // tapped.
  if (!GlobalFunction::GetBuildUnlock(kind)) return UITaskCompleteTips::Say(BuildCreatItem::WhatItNeeds(kind), false);
  if (BuildingMgr::Ins().IsHaveBuildCreating()) return Hint(texts::t10::one_site);
  CloseWindows();
  if (auto* menu = UIMgr::Ins().ShowUI<UIBuCreat>()) menu->ShowCreateBtnPartic(kind);
}

// What nobody makes yet can't be gathered.
int MissingMaker(int good) {
  // Stays 0 when no kind makes the good, and 0 is also the answer as soon as one maker stands,
  // even as a site. So 0 doesn't promise that Maker finds one. Otherwise the first such kind in
  // the table is given.
  int maker = 0;
  for (const auto& row : DBuildingInfo_DataGetter::GetArray()) {
    if (row.SavePropID != good) continue;
    if (!BuildingMgr::Ins().OfID(row.ID).empty()) return 0;
    if (!maker) maker = row.ID;
  }
  return maker;
}

// Of those that make it the one that needs the player most: a deserted one before one with room, then the lowest level.
BuildingBase* Maker(int good) {
  BuildingBase* best = nullptr;
  const auto need = [](const BuildingBase& one) {
    const int workers = one.m_BuildInfoBase->g_CurrMonkeyNum();
    // Compared from left to right, smaller first: finished, without workers, with room, low. A
    // deserted one of level 5 goes before a staffed one of level 2.
    return std::tuple(!one.m_BuildComplete(), workers > 0, workers >= BuildPeopleItem::Places(one), one.g_BuildLevel());
  };
  for (const auto& row : DBuildingInfo_DataGetter::GetArray())
    if (row.SavePropID == good)
      for (const auto& one : BuildingMgr::Ins().OfID(row.ID))
        if (!best || need(*one) < need(*best)) best = one.get();
  return best;
}

// The lowest of those whose next level can be paid.
BuildingBase* NextToRaise(int kind) {
  return Best(kind, [](BuildingBase& one) {
    constexpr int Highest = 1000;
    // Level 3 is worth 997 and level 7 is worth 993, so the lower wins. Levels must not pass 1000,
    // or they would count as refused.
    return MayUpgrade(one) == Refusal::None ? Highest - one.g_BuildLevel() : -1;
  });
}

// The highest that isn't there yet; and one that isn't on its way, unless those that are will do.
BuildingBase* NextFor(const Task_PropertyBase& raise) {
  const auto there = [&](const BuildingBase& one) { return one.g_BuildLevel() >= raise.TargetCount; };
  const auto soon = std::ranges::count_if(BuildingMgr::Ins().OfID(raise.TargetID), [&](auto& one) {
    return there(*one) || (one->g_BuildLevel() + 1 == raise.TargetCount && !one->m_IsFillEndurance());
  });
  const bool enough = soon >= raise.TargetNum;
  return Best(raise.TargetID, [&](BuildingBase& one) {
    constexpr int First = 1000;
    // Say level 5 is asked for, with A at 5, B rising from 4 and C idle at 3: soon is 2. If three
    // are wanted, C gets 1003 and beats B's 4; if two will do, B gets 1004 and beats C's 3. Levels
    // must stay well below First for this.
    return there(one) ? -1 : one.g_BuildLevel() + (one.m_IsFillEndurance() != enough ? First : 0);
  });
}

// To more beds: in another home or a larger one, of this kind before others.
void WayToBeds(int kind) {
  using State = BuildCreatItem::State;
  std::vector<int> homes{kind};
  for (const auto* row : CatcheTable::m_BuildOrder)
    if (row->ID != kind && row->BuildFunction == int(BuildFunType::HomeBuild)) homes.push_back(row->ID);
  // Within one kind a new home goes before a larger one. The second loop settles for a home that
  // can't be raised right now.
  for (int home : homes) {
    const State state = BuildCreatItem::StateOf(home);
    if (state == State::CanCreat || state == State::Short) return BuildNew(home);
    if (BuildingBase* building = NextToRaise(home)) return Visit(*building, TaskType::UpgradeBuild);
  }
  for (int home : homes)
    if (BuildingBase* building = Best(home, [](BuildingBase& one) { return one.g_isMaxLevel() ? -1 : 0; }))
      return Visit(*building, TaskType::UpgradeBuild); // its window says what is missing, or how long it takes
  // No home is left that could grow, so BuildNew opens the menu or says what stands in the way.
  BuildNew(kind);
}

bool CanBegin(const Task_PropertyBase& task) {
  switch (TaskType(task.TaskType)) {
  case TaskType::Build:
  case TaskType::AddPeople:
    return GlobalFunction::GetBuildUnlock(task.TargetID);
  case TaskType::UpgradeBuild:
  case TaskType::SendWorker:
    return Best(task.TargetID, [](BuildingBase& one) { return one.m_BuildComplete() ? 0 : -1; });
  case TaskType::AddResource:
    return !MissingMaker(task.TargetID);
  default:
    return true;
  }
}

void Open(const char* window) {
  CloseWindows();
  UIMgr::Ins().ShowUI(window);
}

} // namespace

bool HasWay(const Task_PropertyBase& task) {
  return task.TaskType != int(TaskType::ResistPirates) && task.TaskType != int(TaskType::RepelPirates);
}

int TurnOf(const TaskInfo& task) {
  // Asked before HasWay, so a raid task that is done goes to the front with 0 and not to the end
  // with 3.
  if (task.waitComplet) return 0;
  if (!HasWay(*task.taskProperty)) return 3;
  return CanBegin(*task.taskProperty) ? 1 : 2;
}

void WayToTask(const Task_PropertyBase& task) {
  BuildingBase* building = nullptr;
  const TaskType type = TaskType(task.TaskType);
  switch (type) {
  case TaskType::Build: // a site of that kind may be waiting
    building = Best(task.TargetID, [](BuildingBase& one) { return one.m_BuildComplete() ? -1 : 0; });
    return building ? Visit(*building, type) : BuildNew(task.TargetID);
  case TaskType::AddPeople: // they need beds; the signal fire fills them
    return BuildingMgr::Ins().g_MaxPeopleAdd() >= task.TargetCount ? Open("UISearchPop") : WayToBeds(task.TargetID);
  case TaskType::UpgradeBuild:
    building = NextFor(task);
    return building ? Visit(*building, type) : BuildNew(task.TargetID);
  case TaskType::SendWorker:
    // A finished one with 3 workers is worth 4, an empty one 1 and a site 0, so a site is visited
    // only when none is finished.
    building = Best(task.TargetID,
                    [](BuildingBase& one) { return one.m_BuildComplete() ? 1 + int(one._MonkeyGarr.size()) : 0; });
    return building ? Visit(*building, type) : BuildNew(task.TargetID);
  case TaskType::AddResource:
    if (const int maker = MissingMaker(task.TargetID)) return BuildNew(maker);
    building = Maker(task.TargetID);
    // Maker puts deserted ones in front, so if this one has workers, no finished maker is without
    // them, and the general window has to do.
    if (building && building->m_BuildComplete() && building->m_BuildInfoBase->g_CurrMonkeyNum() == 0)
      return Visit(*building, TaskType::SendWorker);
    return Open("UIGameData");
  case TaskType::UnlockTechnology:
  case TaskType::UpgradeTechnology:
    CloseWindows();
    if (auto* ideas = UIMgr::Ins().ShowUI<A_NewTey>()) ideas->Select(task.TargetID);
    return;
  default:
    return;
  }
}

void WayToGood(int good) {
  if (const int kind = MissingMaker(good)) {
    // For a locked kind BuildNew would say what is needed without naming the building, so the
    // longer sentence is put together here.
    if (GlobalFunction::GetBuildUnlock(kind)) return BuildNew(kind);
    const auto& name = DBuildingInfo_DataGetter::GetDataByID(kind).Name;
    return UITaskCompleteTips::Say(LanguageMgr::GetNewTranstion(texts::t1::tells, LanguageMgr::GetNewTranstion(name),
                                                                BuildCreatItem::WhatItNeeds(kind)),
                                   false);
  }
  BuildingBase* maker = Maker(good);
  // MissingMaker gave 0 and yet nothing stands, so no building makes this good; its own
  // description is shown instead.
  if (!maker) return ShowGameTip(LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(good).des));
  const bool room = maker->m_BuildInfoBase->g_CurrMonkeyNum() < BuildPeopleItem::Places(*maker);
  Visit(*maker, room ? TaskType::SendWorker : TaskType::UpgradeBuild);
}

bool MayRaise(int kind) { return NextToRaise(kind); }
void WayToRaise(int kind) {
  // Chooses by the same rule as MayRaise. With nothing to raise, the call does nothing and the
  // windows stay open.
  if (BuildingBase* building = NextToRaise(kind)) Visit(*building, TaskType::UpgradeBuild);
}

std::string AfterAllTasks() {
  // The first that applies wins: a waiting island, then leave to sail, then what is lacking, and
  // the closing words if Cave::Lacks is empty.
  if (const int island = Cave::Waiting())
    return LanguageMgr::GetNewTranstion(texts::t57::waits, LanguageMgr::GetNewTranstion(51, island));
  if (Cave::MaySail()) return LanguageMgr::GetNewTranstion(texts::t57::may_sail);
  const std::string lacks = Cave::Lacks();
  return lacks.empty() ? LanguageMgr::GetNewTranstion(texts::t18::no_more) : lacks;
}

} // namespace Orbek
