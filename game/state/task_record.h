// How far the player is with a chapter's tasks.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"
#include "game/tables/task_tables.h"

namespace Orbek {

struct TaskInfo {
  std::shared_ptr<const Task_PropertyBase> taskProperty; // the table's row when new, its own copy after loading
  int64_t curCount = 0;
  bool waitComplet = false; // done, waits to be collected
  bool collect = false;
  FIELDS(taskProperty, curCount, waitComplet, collect)
};

struct TaskStage {
  std::vector<std::shared_ptr<TaskInfo>> taskInfoList;
  std::vector<std::shared_ptr<TaskInfo>> curTaskInfoList; // those on show: the same tasks, not copies
  int taskTotalCount = 0, taskCompleteCount = 0;
  bool isCollect = false;
  FIELDS(taskInfoList, curTaskInfoList, taskTotalCount, taskCompleteCount, isCollect)
};

struct TaskSystemData {
  OrderedMap<int, TaskStage> taskStageDic;
  int curStageID = 1;
  FIELDS(taskStageDic, curStageID)
};

} // namespace Orbek
