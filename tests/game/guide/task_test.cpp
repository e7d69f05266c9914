// The chapter's tasks: what counts, what is on show, what is paid.
#include "game/cave/cave.h"
#include "game/combat/monster_controller.h"
#include "game/guide/task_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "tests/game/island.h"

namespace Orbek {
namespace {

struct TaskList : Island {
  TaskList() {
    tables["Task"] = R"([
      {"ID": 1, "Stage": 1, "TaskType": 1, "TargetID": 1002, "TargetCount": 2, "RewardType": 9, "RewardCount": 5},
      {"ID": 2, "Stage": 1, "TaskType": 6, "TargetID": 9, "TargetCount": 10, "RewardType": 9, "RewardCount": 1},
      {"ID": 3, "Stage": 1, "TaskType": 7, "TargetCount": 1, "RewardType": 9, "RewardCount": 1},
      {"ID": 4, "Stage": 1, "TaskType": 2, "TargetID": 1002, "TargetNum": 1, "TargetCount": 1, "RewardType": 9, "RewardCount": 1},
      {"ID": 5, "Stage": 2, "TaskType": 8, "TargetID": 6, "TargetCount": 2, "RewardType": 9, "RewardCount": 1}])";
    tables["TaskStage"] =
        R"([{"ID": 1, "RewardType": 1, "RewardAmount": 20}, {"ID": 2, "RewardType": 1, "RewardAmount": 7}])";
    TaskMgr::OnTaskReady.Listen(listener, [this] { ++ready; });
  }
  void Open() {
    Begin();
    tasks = &Make("Tasks").Add<TaskMgr>();
    Run(0.1);
  }
  static std::vector<int> Shown() {
    std::vector<int> ids;
    for (auto& task : TaskMgr::GetCurTaskStage()->curTaskInfoList) ids.push_back(task->taskProperty->ID);
    return ids;
  }
  static TaskInfo& Shown(size_t place) { return *TaskMgr::GetCurTaskStage()->curTaskInfoList.at(place); }
  void Collect(int id) {
    const auto ids = Shown();
    tasks->OnTaskComplete(Shown(size_t(std::ranges::find(ids, id) - ids.begin())));
  }

  Span listener;
  Ref<TaskMgr> tasks;
  int ready = 0;
};

TEST_F(TaskList, TasksFollowWhatHappensAndPayInStages) {
  Open();
  EXPECT_EQ(Shown(), (std::vector{1, 2, 3}));
  Place(Hut, {6, 0, 0});
  Order(Hut, {-6, 0, 0});
  Run(1.1);
  EXPECT_EQ(Shown(0).curCount, 1) << "a site is no hut yet";
  tasks->OnTaskComplete(Shown(0));
  EXPECT_EQ(Shown(), (std::vector{1, 2, 3})) << "not done, not paid";
  BuildingMgr::Ins().OfID(Hut)[1]->QuickCreatComplete();
  Run(1.1);
  EXPECT_EQ(ready, 1);
  EXPECT_TRUE(TaskMgr::ShowRedPoint());

  Collect(1);
  EXPECT_EQ(GlobalFunction::GetProp(9), 5);
  EXPECT_EQ(Shown(), (std::vector{4, 2, 3}));
  EXPECT_TRUE(Shown(0).waitComplet) << "it was so already";
  EXPECT_EQ(Shown(1).curCount, 5) << "a reward is a gain, too";
  GlobalFunction::UseProp(9, 4, true);
  EXPECT_EQ(Shown(1).curCount, 5) << "spending neither adds nor takes away";
  GlobalFunction::AddProp(9, 5);
  EXPECT_EQ(Shown(1).curCount, 10);
  PlayerDataMgr::GetSeaRoverSave().InvadeBoNum = 2;
  Run(1.1);
  EXPECT_FALSE(tasks->CollectStage());
  for (int id : {4, 2, 3}) Collect(id);
  EXPECT_TRUE(Shown().empty());
  EXPECT_TRUE(tasks->CollectStage());
  EXPECT_FALSE(tasks->CollectStage());
  EXPECT_EQ(GlobalFunction::GetProp(1), 20);
  EXPECT_EQ(Shown(), std::vector{5});

  MonsterController::OnMonsterKilled(1);
  MonsterController::OnMonsterKilled(6);
  EXPECT_EQ(Shown(0).curCount, 1);
  MonsterController::OnMonsterKilled(6);
  Collect(5);
  EXPECT_TRUE(tasks->CollectStage());
  EXPECT_TRUE(TaskMgr::IsMaxStage());
  EXPECT_FALSE(TaskMgr::ShowRedPoint());
}

TEST_F(TaskList, WhatIsEarnedArrivesWholeInAFullStore) {
  tables["Task"] = R"([{"ID": 1, "Stage": 1, "TaskType": 1, "TargetID": 1002, "TargetCount": 1, "RewardType": 3,
                        "RewardCount": 30}])";
  Open();
  Place(Hut, {6, 0, 0});
  Place(Store, {-6, 0, 0});
  GlobalFunction::AddProp(Wood, 1000);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 50) << "what comes from work has to fit";
  Run(1.1);
  Collect(1);
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 80);
  Cave::Pay({Wood, 20});
  EXPECT_EQ(GlobalFunction::GetProp(Wood), 100);
}

TEST_F(TaskList, SavedTasksFollowTheTable) {
  Open();
  MonsterController::OnMonsterKilled(6);
  GlobalFunction::AddProp(9, 7);
  tables["Task"] = R"([
    {"ID": 9, "Stage": 1, "TaskType": 7, "TargetCount": 3, "RewardType": 9, "RewardCount": 1},
    {"ID": 1, "Stage": 1, "TaskType": 1, "TargetID": 1003, "TargetCount": 1, "RewardType": 9, "RewardCount": 5},
    {"ID": 2, "Stage": 1, "TaskType": 6, "TargetID": 9, "TargetCount": 6, "RewardType": 9, "RewardCount": 1}])";
  ForgetTables();
  Reload();
  tasks = &Make("Tasks").Add<TaskMgr>();
  Run(0.1);
  EXPECT_EQ(Shown(), (std::vector{1, 2, 3}));
  EXPECT_TRUE(Shown(1).waitComplet) << "the goal came nearer";
  EXPECT_EQ(TaskMgr::GetCurTaskStage()->taskTotalCount, 5);
  EXPECT_EQ(Shown(0).taskProperty->TargetID, Store);
}

} // namespace
} // namespace Orbek
