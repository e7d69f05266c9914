/*
 * Moves the tasks of a stage from counting to ready to collected, all within the saved record.
 * Progress arrives in two ways: a timer reads the state of the island each second, while gained
 * resources and killed monsters come as events and are added up. For tasks on show both lead to
 * Recount, which marks a task as ready. OnTaskComplete then pays and puts the next task in its
 * place, and CollectStage pays for the whole stage and opens the following one. Past the last
 * stage GetCurTaskStage returns null, so its callers check for that first.
 */
#include "game/guide/task_mgr.h"
#include "engine/core/log.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(TaskMgr)
namespace {

constexpr size_t OnShow = 3; // tasks at a time

bool IsCounted(const Task_PropertyBase& task) { // from the state of the island, not from what happens
  return task.TaskType != int(TaskType::AddResource) && task.TaskType != int(TaskType::RepelPirates);
}

int64_t GetCurTaskCount(const Task_PropertyBase& task) {
  const auto& buildings = BuildingMgr::Ins().OfID(task.TargetID);
  const auto complete = [](const Ref<BuildingBase>& one) { return one->m_BuildComplete(); };
  int highest = 0, crew = 0;
  for (auto& one : buildings) {
    if (complete(one)) highest = std::max(highest, one->g_BuildLevel());
    // The fullest single building counts, not the sum: two buildings with crews of 2 and 3 give 3.
    crew = std::max(crew, int(one->_MonkeyGarr.size()));
  }
  switch (TaskType(task.TaskType)) {
  case TaskType::Build:
    return std::count_if(buildings.begin(), buildings.end(), complete);
  case TaskType::UpgradeBuild:
    // With a TargetNum of 1 the count is the highest level reached. Otherwise TargetCount is the
    // level wanted and the count is how many buildings have it: for level 3, buildings at 1, 3 and
    // 4 give 2. Target() makes the same distinction, so change both together.
    return task.TargetNum == 1 ? highest : std::count_if(buildings.begin(), buildings.end(), [&](auto& one) {
      return complete(one) && one->g_BuildLevel() >= task.TargetCount;
    });
  case TaskType::SendWorker:
    return crew;
  case TaskType::AddPeople:
    return int64_t(AIMgr::Ins()._AllAI.size());
  case TaskType::ResistPirates:
    return PlayerDataMgr::GetSeaRoverSave().InvadeBoNum - 1; // the next wave comes once one was driven off
  case TaskType::UnlockTechnology:
  case TaskType::UpgradeTechnology:
    return GameMgr::mUpTyData.Get(task.TargetID);
  default:
    return 0;
  }
}

// The empty owner makes a shared pointer that owns nothing, so letting go of the last one doesn't
// delete the row.
std::shared_ptr<const Task_PropertyBase> Row(const Task_PropertyBase& row) {
  return {std::shared_ptr<void>(), &row}; // tables stay for the whole run
}
bool Has(const std::vector<std::shared_ptr<TaskInfo>>& tasks, const TaskInfo& task) {
  return std::any_of(tasks.begin(), tasks.end(), [&](auto& one) { return one.get() == &task; });
}

} // namespace

// ---- the saved record ----

TaskSystemData& TaskMgr::GetCurCapterData() {
  return PlayerDataMgr::data->taskSystemDataDic[PlayerDataMgr::CurChapterID()];
}
TaskStage* TaskMgr::GetCurTaskStage() {
  TaskSystemData& tasks = GetCurCapterData();
  return tasks.taskStageDic.Find(tasks.curStageID);
}
// The table's size is taken as the last ID: with 10 stages, 10 is still a stage and 11 means that
// all are done.
bool TaskMgr::IsMaxStage() { return GetCurCapterData().curStageID > int(TaskStage_DataGetter::GetArray().size()); }
bool TaskMgr::ShowRedPoint() {
  const TaskStage* stage = GetCurTaskStage();
  if (!stage) return false;
  const bool all = stage->taskCompleteCount >= stage->taskTotalCount && !stage->isCollect;
  return all || std::any_of(stage->curTaskInfoList.begin(), stage->curTaskInfoList.end(),
                            [](auto& task) { return task->waitComplet; });
}
bool TaskMgr::Asks(TaskType type, int targetID) {
  const TaskStage* stage = GetCurTaskStage();
  return stage && std::ranges::any_of(stage->curTaskInfoList, [&](auto& task) {
           return !task->waitComplet && task->taskProperty->TaskType == int(type) &&
                  task->taskProperty->TargetID == targetID;
         });
}
// The number that GetCurTaskCount has to reach. For "two buildings at level 3" that is TargetNum,
// 2, and not the level.
int TaskMgr::Target(const Task_PropertyBase& task) {
  return task.TaskType == int(TaskType::UpgradeBuild) && task.TargetNum != 1 ? task.TargetNum : task.TargetCount;
}

// ---- a chapter begins ----

void TaskMgr::OnStart() { // all buildings and villagers shall be there
  After(*this, 0, [this] { Init(); });
}

void TaskMgr::Init() {
  // No stage under the current ID means that none was opened yet or that all were done.
  // AddTaskStage opens it if the table has it, so a stage added to the table later still opens for
  // an old save.
  if (TaskStage* stage = GetCurTaskStage()) CheckTaskChange(*stage);
  else AddTaskStage(GetCurCapterData().curStageID);
  // Only gains count, and spending takes nothing back: 30 gained and 20 spent leave the task at
  // 30.
  GameEventSystem::m_OnResMatChanage.Listen(*this, [this](int id, int change) {
    if (change > 0) CheckAddTaskType(TaskType::AddResource, id, change);
  });
  MonsterController::OnMonsterKilled.Listen(*this, [this](int kind) { AttackRepelPirates(kind); });
  Every(*this, 1, 1, [this] { CheckTaskComplete(); });
  OnTaskChange();
}

void TaskMgr::AddTaskStage(int taskStageID) {
  TaskSystemData& tasks = GetCurCapterData();
  // A stage that is already there isn't filled again, which would double its tasks. An ID beyond
  // the table leaves the record as it is.
  if (tasks.taskStageDic.Contains(taskStageID) || taskStageID > int(TaskStage_DataGetter::GetArray().size())) return;
  TaskStage& stage = tasks.taskStageDic[taskStageID];
  for (const auto& row : Task_DataGetter::GetArray())
    if (row.Stage == taskStageID) stage.taskInfoList.push_back(std::make_shared<TaskInfo>(TaskInfo{Row(row)}));
  stage.taskTotalCount = int(stage.taskInfoList.size());
  // Both lists share the same TaskInfo objects, so progress made in one is seen in the other. The
  // minimum keeps the range valid for a stage with fewer than three tasks.
  stage.curTaskInfoList = {stage.taskInfoList.begin(),
                           stage.taskInfoList.begin() + long(std::min(OnShow, stage.taskInfoList.size()))};
  tasks.curStageID = taskStageID;
  // The island may already fulfil some of the tasks. This needs curStageID to be set, as it looks
  // up the current stage by it.
  CheckTaskComplete();
}

// The table may have changed since the game was saved.
void TaskMgr::CheckTaskChange(TaskStage& stage) {
  for (const auto& row : Task_DataGetter::GetArray()) {
    if (row.Stage != GetCurCapterData().curStageID) continue;
    const auto known = std::find_if(stage.taskInfoList.begin(), stage.taskInfoList.end(),
                                    [&](auto& task) { return task->taskProperty && task->taskProperty->ID == row.ID; });
    if (known == stage.taskInfoList.end()) {
      auto task = std::make_shared<TaskInfo>(TaskInfo{Row(row)});
      if (stage.curTaskInfoList.size() < OnShow) stage.curTaskInfoList.push_back(task);
      // At the front, so that OnTaskComplete, which searches from there, picks it before older
      // tasks that still wait.
      stage.taskInfoList.insert(stage.taskInfoList.begin(), std::move(task));
      ++stage.taskTotalCount;
    } else if (TaskInfo& task = **known; !task.collect) {
      // A count made for another type or target means nothing now and starts again. If only the
      // amount changed it is kept, and ready is decided anew: 10 of 10 becomes 10 of 20 and is no
      // longer ready.
      const auto before = std::exchange(task.taskProperty, Row(row));
      if (before->TaskType != row.TaskType || before->TargetID != row.TargetID) task.curCount = 0;
      task.waitComplet = task.curCount >= Target(row);
    }
  }
}

// ---- counting ----

void TaskMgr::Recount(TaskInfo& task) {
  const Task_PropertyBase& row = *task.taskProperty;
  // Once ready, a task stays so even if the building is lost again, and OnTaskReady is raised only
  // once for it.
  if (task.waitComplet) return;
  if (IsCounted(row)) task.curCount = GetCurTaskCount(row);
  if (task.curCount < Target(row)) return;
  task.waitComplet = true;
  OnTaskReady();
}

void TaskMgr::CheckTaskComplete() {
  TaskStage* stage = GetCurTaskStage();
  if (!stage) return;
  // Goes over a copy, because Recount raises OnTaskReady, and a listener that collects a task
  // changes the list itself.
  for (auto& task : std::vector(stage->curTaskInfoList)) Recount(*task);
  OnTaskChange();
}

void TaskMgr::CheckAddTaskType(TaskType type, int targetID, int64_t amount) {
  TaskStage* stage = GetCurTaskStage();
  if (!stage) return;
  const bool hidden = type == TaskType::RepelPirates; // count, too: it may be long until the next raid
  for (auto& task : std::vector(hidden ? stage->taskInfoList : stage->curTaskInfoList)) {
    const Task_PropertyBase& row = *task->taskProperty;
    if (task->waitComplet || task->collect || row.TaskType != int(type) || row.TargetID != targetID) continue;
    task->curCount += amount;
    // A hidden task only gathers its count. OnTaskComplete ends with CheckTaskComplete, so a task
    // that comes on show with 12 of 10 is ready at once.
    if (Has(stage->curTaskInfoList, *task)) Recount(*task);
  }
}
void TaskMgr::AttackRepelPirates(int monsterId) { CheckAddTaskType(TaskType::RepelPirates, monsterId, 1); }

// ---- collecting ----

void TaskMgr::OnTaskComplete(TaskInfo& taskInfo) {
  TaskStage* stage = GetCurTaskStage();
  if (!stage || !taskInfo.waitComplet) return;
  auto& shown = stage->curTaskInfoList;
  // A collected task has left the list, so a second call for it ends here and doesn't pay twice.
  if (!Has(shown, taskInfo)) return LogError("BUG: 完成任务错误： " + std::to_string(taskInfo.taskProperty->ID));
  taskInfo.collect = true;
  ++stage->taskCompleteCount;
  const Task_PropertyBase& row = *taskInfo.taskProperty;
  // The next one takes its place in the list.
  const auto place = std::find_if(shown.begin(), shown.end(), [&](auto& one) { return one.get() == &taskInfo; });
  const auto next = std::find_if(stage->taskInfoList.begin(), stage->taskInfoList.end(),
                                 [&](auto& task) { return !task->collect && !Has(shown, *task); });
  // With nothing left to show, the list gets shorter instead.
  if (next == stage->taskInfoList.end()) shown.erase(place);
  else *place = *next;
  TaskReward(row.RewardType, row.RewardCount);
  CheckTaskComplete();
}

bool TaskMgr::CollectStage() {
  TaskStage* stage = GetCurTaskStage();
  if (!stage || stage->isCollect || stage->taskCompleteCount < stage->taskTotalCount) return false;
  stage->isCollect = true;
  const auto& reward = TaskStage_DataGetter::GetDataByID(GetCurCapterData().curStageID);
  TaskReward(reward.RewardType, reward.RewardAmount);
  // The ID is raised even after the last stage. AddTaskStage then does nothing, and
  // GetCurTaskStage finds no stage from there on. The reward above has to be read before this.
  AddTaskStage(++GetCurCapterData().curStageID);
  OnTaskChange();
  return true;
}

void TaskMgr::TaskReward(int rewardType, int rewardAmount) { GlobalFunction::AddProp(rewardType, rewardAmount, true); }

} // namespace Orbek
