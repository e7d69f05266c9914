// The next task, on the main screen: one that waits to be collected before all others.
#include "engine/core/format.h"
#include "game/guide/task_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/tasks/task_panel.h"

namespace Orbek {

class TaskPill : public Component {
public:
  Ref<SceneObject> Done, m_TaskRedPointObj;
  Ref<Image> Icon, Reward;
  Ref<Text> TaskText, TaskCount, Amount;
  FIELDS(Done, m_TaskRedPointObj, Icon, Reward, TaskText, TaskCount, Amount)

  void OnEnable() override { Show(); }
  void OnCreate() override {
    TaskMgr::OnTaskChange.Listen(*this, [this] { Show(); });
  }

private:
  void Show() {
    m_TaskRedPointObj->SetActive(TaskMgr::ShowRedPoint());
    const TaskStage* stage = TaskMgr::GetCurTaskStage();
    if (!stage || stage->curTaskInfoList.empty()) return;
    const auto& all = stage->curTaskInfoList;
    const auto ready = std::ranges::find_if(all, [](auto& task) { return task->waitComplet; });
    const TaskInfo& task = ready == all.end() ? *all[0] : **ready;
    Icon->SetSprite(UITaskPanelItem::Picture(*task.taskProperty));
    TaskText->Set(UITaskPanelItem::Description(*task.taskProperty));
    TaskCount->Set(Format("{0}/{1}", std::min<int64_t>(task.curCount, TaskMgr::Target(*task.taskProperty)),
                          TaskMgr::Target(*task.taskProperty)));
    Reward->SetSprite(GlobalFunction::GetSmallPropIcon(task.taskProperty->RewardType));
    Amount->Set(std::to_string(task.taskProperty->RewardCount));
    for (SceneObject* part : {Done.get(), &Reward->Object(), &Amount->Object()}) part->SetActive(task.waitComplet);
  }
};
COMPONENT(TaskPill)

} // namespace Orbek
