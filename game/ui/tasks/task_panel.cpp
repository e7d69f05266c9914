/*
 * Fills the task list, its progress bar and its chest, and pays out what is done. A change of
 * tasks leads to FlashItem, which settles who stands in which row, fills the rows and then draws
 * the progress; that order counts, because the chest is offered only once the rows are empty. A
 * row hands its finished task to TaskMgr. While the chest opens, opens_ holds the list back until
 * the animation has run.
 */
#include "game/ui/tasks/task_panel.h"
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "game/combat/sea_rover.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_tables.h"
#include "game/tables/raid_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/technology_tables.h"
#include "game/ui/store/open_chest.h"
#include "game/ui/store/ui_res_eff.h"
#include "game/ui/tasks/way_to_task.h"
#include "texts/17.h"
#include "texts/18.h"

namespace Orbek {
COMPONENT(UITaskPanel)
COMPONENT(UITaskPanelItem)
namespace {

// When the raiders come whom the task asks for, in words. Nothing if the next ones are others.
std::string NextRaid(const Task_PropertyBase& task) {
  const auto& raiders = PlayerDataMgr::GetCurMonsterInvasion().monsterType; // kind, number, kind, number ...
  bool wanted = TaskType(task.TaskType) == TaskType::ResistPirates;
  // A kind with the number 0 doesn't count, and a last kind without its number is passed over.
  for (size_t i = 0; i + 1 < raiders.size(); i += 2) wanted |= raiders[i] == task.TargetID && raiders[i + 1] > 0;
  const auto nights = SeaRover::NightsLeft();
  if (!wanted || !nights) return "";
  if (*nights == 0) return LanguageMgr::GetNewTranstion(texts::t18::tonight);
  if (*nights == 1) return LanguageMgr::GetNewTranstion(texts::t18::tomorrow);
  return LanguageMgr::GetNewTranstion(texts::t18::in_nights, *nights);
}

} // namespace

// ---- a task ----

std::string UITaskPanelItem::Description(const Task_PropertyBase& task) {
  // The arguments fill the sentence of the task's type in the order given, so the cases below must
  // match the texts in the table.
  const auto say = [&](const auto&... what) {
    return LanguageMgr::GetNewTranstion(TaskType_DataGetter::GetDataByID(task.TaskType).Desc, what...);
  };
  const auto name = [](const std::vector<int>& text) { return LanguageMgr::GetNewTranstion(text); };
  const auto building = [&] { return name(DBuildingInfo_DataGetter::GetDataByID(task.TargetID).Name); };
  switch (TaskType(task.TaskType)) {
  case TaskType::Build:
  case TaskType::SendWorker:
    return say(task.TargetCount, building());
  case TaskType::UpgradeBuild:
    // TargetNum is how many buildings, TargetCount the level. A single building gets a sentence
    // that leaves out the number.
    if (task.TargetNum == 1) return LanguageMgr::GetNewTranstion(texts::t17::raise, building(), task.TargetCount);
    return say(task.TargetNum, building(), task.TargetCount);
  case TaskType::AddResource:
    return say(task.TargetCount, name(PZBMainRes_DataGetter::GetDataByID(task.TargetID).name));
  case TaskType::RepelPirates:
    return say(task.TargetCount, name(Monsters_DataGetter::GetDataByID(task.TargetID).Name));
  case TaskType::UnlockTechnology:
  case TaskType::UpgradeTechnology:
    return say(name(PZBTey_DataGetter::GetDataByID(task.TargetID).Name), task.TargetCount);
  default:
    return say(task.TargetCount);
  }
}

std::string UITaskPanelItem::Picture(const Task_PropertyBase& task) {
  switch (TaskType(task.TaskType)) {
  case TaskType::AddPeople:
    return "props_bigicon/icon_21";
  case TaskType::ResistPirates:
    return "props_bigicon/icon_22";
  case TaskType::RepelPirates:
    return "props_bigicon/icon_23";
  case TaskType::AddResource:
    return GlobalFunction::GetBigPropIcon(task.TargetID);
  case TaskType::UnlockTechnology:
  case TaskType::UpgradeTechnology:
    return "ty_iocn/" + PZBTey_DataGetter::GetDataByID(task.TargetID).imgUnlock;
  // From here on TargetID is taken for a kind of building; a type whose target is something else
  // needs a case above.
  default: {
    const auto& building = DBuildingInfo_DataGetter::GetDataByID(task.TargetID);
    return building.IconFolder + "/" + building.Icon;
  }
  }
}

void UITaskPanelItem::OnCreate() {
  CompleteBtn->clicked.Listen(*this, [this] { Collect(); });
  NotCompleteBtn->clicked.Listen(*this, [this] {
    constexpr double Collecting = 0.5; // a second tap meant the task that had been here
    // since_ starts at -1, so a row's first task answers at once. If another takes its place at
    // second 20.0, taps count again after 20.5.
    if (InWorld().clock.UnscaledNow() > since_ + Collecting) WayToTask(*item->taskProperty);
  });
}

void UITaskPanelItem::Show() {
  const Task_PropertyBase& task = *item->taskProperty;
  // The old pointer is only compared, not followed, as its task may be gone by now.
  if (const auto before = std::exchange(shown_, item.get()); before && before != shown_)
    since_ = InWorld().clock.UnscaledNow();
  const bool ready = item->waitComplet && !item->collect;
  CompleteGreenObj->SetActive(ready);
  CompleteObj->SetActive(ready);
  NotCompleteObj->SetActive(!ready && !item->collect);
  Collected->SetActive(item->collect);
  NotCompleteBtn->Object().SetActive(HasWay(task));
  When->Set(HasWay(task) ? "" : NextRaid(task));
  const int target = TaskMgr::Target(task);
  CompleteCountText->Set(Format("{0}/{0}", target));
  NotCompleteCountText->Set(Format("{0}/{1}", item->curCount, target));
  TaskDescText->Set(Description(task));
  TargetIconImg->SetSprite(Picture(task));
  // The name has room for one digit, so types from 9 up share a picture: 12 gives
  // task_smallicon09.
  TaskTypeImg->SetSprite(Format("TaskTypeIcon/task_smallicon0{0}", std::min(task.TaskType, 9)));
  RewardIconImg->SetSprite(GlobalFunction::GetSmallPropIcon(task.RewardType));
  RewardAmountText->Set(std::to_string(task.RewardCount));
}

void UITaskPanelItem::Collect() {
  MusicMgr::Ins().PlayMusicEff(SoundType::Task_GetMini);
  const Task_PropertyBase& task = *item->taskProperty;
  UIResEff::SetEffShow(task.RewardType, task.RewardCount, &CompleteBtn->Object());
  static constexpr int Milestones[] = {100, 202, 301, 402, 502, 601};
  if (PlayerDataMgr::CurChapterID() == 1 && std::ranges::count(Milestones, task.ID))
    SDK_AD_Mgr::SetEvent("task_1_" + std::to_string(task.ID));
  // The temporary shared_ptr keeps the task alive until the call returns, even if the refilled row
  // lets go of it.
  TaskMgr::Ins().OnTaskComplete(*std::shared_ptr(item)); // the row may stand for the next one at once
}

// ---- the window ----

void UITaskPanel::OnInit() {
  ClosedBy({Close1_Btn, Close2_Btn});
  for (Button* open : {TreasureBox_Btn.get(), TreasureBox2_Btn.get()}) // who sees a chest taps the chest
    open->clicked.Listen(*this, [this] { OpenChest(); });
  TreasureBox1_Btn->clicked.Listen(*this, [this] { ShowStageReward(!StageReward_Obj->Active()); });
  StageReward_Btn->clicked.Listen(*this, [this] { ShowStageReward(false); });
}

void UITaskPanel::OnShow() {
  ShowStageReward(false);
  // With shown_ empty, Arrange takes the whole list afresh, sorted by turn.
  shown_.clear();
  collected_.clear();
  FlashItem();
  TaskMgr::OnTaskChange.Listen(Showing(), [this] { FlashItem(); });
  MusicMgr::Ins().PlayMusicEff(SoundType::open_task);
}

void UITaskPanel::FlashItem() {
  if (opens_) return; // the next list waits until one has seen what the chest held
  Arrange();
  Item_trans.Fill(shown_);
  FlashTaskProgram();
}

// Nothing moves under the finger: the next task comes where one was collected, or its stamp stays there.
void UITaskPanel::Arrange() {
  constexpr double Stamp = 1; // seconds
  const double now = InWorld().clock.UnscaledNow();
  const TaskStage* stage = TaskMgr::GetCurTaskStage();
  auto next = stage ? stage->curTaskInfoList : decltype(shown_)();
  std::ranges::stable_sort(next, {}, [](auto& task) { return TurnOf(*task); });
  std::erase_if(next, [&](auto& task) { return std::ranges::count(shown_, task) > 0; });
  const auto gone = [&](const std::shared_ptr<TaskInfo>& task) {
    if (!task->collect) return false;
    // try_emplace keeps the first time, so later passes measure from when the collected task was
    // first noticed, and the timer brings the pass in which its stamp is over. Noticed at 10.0, it
    // may give up its place from 11.0 on.
    const auto [since, isNew] = collected_.try_emplace(task.get(), now);
    if (isNew)
      After(
          Showing(), Stamp, [this] { FlashItem(); }, TimeKind::Unscaled);
    return now >= since->second + Stamp;
  };
  // True for no rows too, which is how the list gets filled on opening. When the last stamp is
  // over, the rows become whatever waits, perhaps nothing. next is emptied so that the loop below
  // hands out no task twice.
  if (std::ranges::all_of(shown_, gone)) shown_ = std::exchange(next, {});
  // The number of rows stays the same here: a newcomer needs a place that was given up, and takes
  // it in order of turn.
  for (auto& task : shown_)
    if (!next.empty() && gone(task)) task = next.front(), next.erase(next.begin());
}

void UITaskPanel::FlashTaskProgram() {
  const TaskStage* stage = TaskMgr::GetCurTaskStage();
  const int done = stage ? stage->taskCompleteCount : 0, all = stage ? stage->taskTotalCount : 0;
  const float part = all > 0 ? float(done) / float(all) : 0;
  // At 5 of 5 the rows may still show stamps; the chest waits until they are cleared.
  const bool complete = all > 0 && done >= all && shown_.empty();
  TaskCount_Text->Set(Format("{0}/{1}", done, all));
  Program_img->Set(part);
  const float way = programCountTrans->Above()->Width() - programCountTrans->Width();
  // Measured from the middle: in a bar of 400 with a counter of 80, way is 320, so a quarter done
  // gives -80, and the ends are -160 and 160.
  programCountTrans->SetAnchoredPosition({way * (part - 0.5f), programCountTrans->AnchoredPosition().y});
  LanguageMgr::SetTranstion(CompleRewardDesc_Text.get(), complete ? texts::t18::all_done : texts::t18::reward);
  TreasureBox1_Obj->SetActive(!complete && stage);
  TreasureBox2_Obj->SetActive(complete);
}

void UITaskPanel::ShowStageReward(bool show) {
  StageReward_Obj->SetActive(show && !TaskMgr::IsMaxStage());
  if (!StageReward_Obj->Active()) return;
  const auto& reward = TaskStage_DataGetter::GetDataByID(TaskMgr::GetCurCapterData().curStageID);
  StageRewardIcon_Img->SetSprite(GlobalFunction::GetSmallPropIcon(reward.RewardType));
  StageRewardAmount_Text->Set(std::to_string(reward.RewardAmount));
}

void UITaskPanel::OpenChest() {
  // Looked up before CollectStage, which may move curStageID on. The callback keeps a reference,
  // so the table row has to outlive the animation.
  const auto& reward = TaskStage_DataGetter::GetDataByID(TaskMgr::GetCurCapterData().curStageID);
  // Set before CollectStage, since a change of tasks announced in there would refill the rows at
  // once. The callback clears it before its own FlashItem, which would otherwise turn back.
  opens_ = true;
  if (!TaskMgr::Ins().CollectStage()) return void(opens_ = false);
  ShowStageReward(false);
  TreasureBox_Btn->Object().SetActive(false);
  Orbek::OpenChest(*this, *Chest, [this, &reward] {
    opens_ = false;
    UIResEff::SetEffShow(reward.RewardType, reward.RewardAmount);
    MusicMgr::Ins().PlayMusicEff(SoundType::Task_GetBig);
    TreasureBox_Btn->Object().SetActive(true);
    if (!TaskMgr::GetCurTaskStage()) return ClosePanel(); // that was the last list
    FlashItem();
  });
}

} // namespace Orbek
