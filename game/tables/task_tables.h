// Tasks of a chapter, in stages.
#pragma once
#include "game/tables/table.h"

namespace Orbek {

// What a task asks for.
enum class TaskType : int {
  Build = 1,
  UpgradeBuild,
  UpgradeBuildMainEffici, // never done: no task asks for it
  SendWorker,
  AddPeople,
  AddResource,
  ResistPirates,
  RepelPirates,
  UnlockTechnology,
  UpgradeTechnology,
};

} // namespace Orbek

// Whole rows stand in saved games: new columns go to the end.
struct Task_PropertyBase {
  int ID = 0;
  int TaskType = 0;
  int TargetID = 0;                   // building, resource, monster or technology
  int TargetNum = 0, TargetCount = 0; // UpgradeBuild: so many buildings at this level
  int RewardType = 0, RewardCount = 0;
  int Stage = 0;
  FIELDS(ID, TaskType, TargetID, TargetNum, TargetCount, RewardType, RewardCount, Stage)
};
TABLE(Task, 3)

struct TaskStage_PropertyBase {
  int ID = 0;
  int RewardType = 0, RewardAmount = 0;
  FIELDS(ID, RewardType, RewardAmount)
};
TABLE(TaskStage, 3)

struct TaskType_PropertyBase {
  int ID = 0;
  TextId Desc;
  FIELDS(ID, Desc)
};
TABLE(TaskType, 3)
