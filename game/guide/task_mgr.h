// The chapter's tasks: three at a time, in stages. Counts how far they are, and pays.
#pragma once
#include "engine/core/event.h"
#include "game/framework/singleton.h"
#include "game/state/task_record.h"

namespace Orbek {

class TaskMgr : public Singleton<TaskMgr> {
public:
  // Static, so that listeners need not wait for the chapter.
  inline static Event<> OnTaskReady;  // one more can be collected
  inline static Event<> OnTaskChange; // others are on show, or one has come further

  static TaskSystemData& GetCurCapterData();
  static TaskStage* GetCurTaskStage(); // null once all stages are done
  static bool IsMaxStage();
  static bool ShowRedPoint();                    // something waits to be collected
  static bool Asks(TaskType type, int targetID); // one on show that isn't done yet
  // What a task asks for in the end; its row shows it behind the slash.
  static int Target(const Task_PropertyBase& task);

  // ---- counting; whatever can be asked from the island is asked every second ----
  void CheckTaskComplete();
  void AttackRepelPirates(int monsterId);

  // ---- collecting ----
  void OnTaskComplete(TaskInfo& taskInfo);
  bool CollectStage(); // its reward, once all its tasks are collected; the next stage opens
  void TaskReward(int rewardType, int rewardAmount);

  void OnStart() override;

private:
  void Init();
  void AddTaskStage(int taskStageID);
  void CheckTaskChange(TaskStage& stage);
  void CheckAddTaskType(TaskType type, int targetID, int64_t amount);
  void Recount(TaskInfo& task);
};

} // namespace Orbek
