#include "game/tables/building_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/raid_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/task_tables.h"
#include "game/tables/technology_tables.h"

namespace ember::check {

void Tasks(Report& report) {
  using enum Orbek::TaskType;
  for (int chapter = 1; chapter <= 3; ++chapter) {
    std::set<int> filled;
    const auto& boat = DBuildingLevelInfo_DataGetter::GetArray(chapter);
    Rows<Task_DataGetter>(report, chapter, [&](const Task_PropertyBase& row, const Subject& subject) {
      const auto type = Orbek::TaskType(row.TaskType);
      filled.insert(row.Stage);
      subject.Rule(Has<TaskStage_DataGetter>(row.Stage, chapter), "Stage names no stage");
      subject.Rule(row.TaskType >= 1 && row.TaskType <= 10, "TaskType should be 1 to 10");
      subject.Rule(type != UpgradeBuildMainEffici, "tasks of kind 3 are never done");
      subject.Rule(type != UpgradeBuild || row.TargetNum > 0, "TargetNum should say how many buildings");
      subject.Rule(row.TargetCount > 0, "TargetCount should be at least 1");
      subject.Resource("RewardType", row.RewardType, chapter);
      subject.Rule(row.RewardType != Orbek::StaticValue::MapFragPropID, "map pieces (14) can't be won like this");
      subject.Rule(row.RewardCount > 0, "RewardCount should be above 0");
      if (type == Build || type == UpgradeBuild || type == SendWorker || type == AddPeople)
        subject.Building("TargetID", row.TargetID, type == UpgradeBuild ? row.TargetCount : 1, chapter);
      if (type == Build || type == UpgradeBuild) { // as many as the boat ever allows
        const int wanted = type == Build ? row.TargetCount : row.TargetNum;
        int allowed =
            row.TargetID == Orbek::StaticValue::m_LightBuildID || row.TargetID == Orbek::StaticValue::m_BaseBoatBuildID;
        for (auto& level : boat)
          for (size_t i = 0; i + 1 < level.unlockBuildIdNum.size(); i += 2)
            if (level.unlockBuildIdNum[i] == row.TargetID) allowed = std::max(allowed, level.unlockBuildIdNum[i + 1]);
        subject.Rule(wanted <= allowed, "asks for " + std::to_string(wanted) + " buildings, but only " +
                                            std::to_string(allowed) + " may stand");
      }
      if (type == AddResource) subject.Resource("TargetID", row.TargetID, chapter);
      if (type == RepelPirates)
        subject.Rule(Has<Monsters_DataGetter>(row.TargetID, chapter), "TargetID names no raider");
      if (type == UnlockTechnology || type == UpgradeTechnology)
        subject.Rule(Has<PZBTey_DataGetter>(row.TargetID), "TargetID names no technology");
      if (type == UnlockTechnology)
        subject.Rule(row.TargetNum <= 1 && row.TargetCount <= 1, "TargetNum and TargetCount should be at most 1");
    });
    int stage = 0;
    Rows<TaskStage_DataGetter>(report, chapter, [&](const TaskStage_PropertyBase& row, const Subject& subject) {
      subject.Rule(row.ID == ++stage, "the stages should follow each other from 1");
      subject.Rule(filled.contains(row.ID), "there is no task of this stage");
      subject.Resource("RewardType", row.RewardType, chapter);
    });
    int kind = 0;
    Rows<TaskType_DataGetter>(report, chapter, [&](const TaskType_PropertyBase& row, const Subject& subject) {
      subject.Rule(row.ID == ++kind, "the kinds should follow each other, 1 to 10");
      subject.Text("Desc", row.Desc);
    });
    if (kind != 10) report.Say("TaskType", chapter, "should have ten rows");
  }
}

} // namespace ember::check
