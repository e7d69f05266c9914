// The next task, on the main screen: one that waits to be collected before all others, and last what one can only wait
// for or may not build yet.
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/state/global_function.h"
#include "game/ui/cave/play_new_level.h"
#include "game/ui/tasks/task_panel.h"
#include "game/ui/tasks/way_to_task.h"
#include "texts/18.h"

namespace Orbek {

class TaskPill : public Component {
public:
  Ref<SceneObject> Done, m_TaskRedPointObj;
  Ref<Image> Icon, Reward;
  Ref<Text> TaskText, TaskCount, Amount;
  FIELDS(Done, m_TaskRedPointObj, Icon, Reward, TaskText, TaskCount, Amount)

  void OnEnable() override { Show(); }
  void OnCreate() override {
    Get<Button>()->clicked.Listen(*this, [] { Open(); });
    TaskMgr::OnTaskChange.Listen(*this, [this] { Show(); });
    Every(*this, 2, 2, [this] {
      if (!TaskMgr::GetCurTaskStage()) Show(); // the way to the next island changes without a task
    });
  }

private:
  static void Open() {
    if (TaskMgr::GetCurTaskStage()) return void(UIMgr::Ins().ShowUI<UITaskPanel>());
    if (auto* cave = UIMgr::Ins().ShowUI<PlayNewLevel>()) cave->ShowWayOn();
  }

  // All of a page are done and its chest waits, or there are no more.
  void ShowEnd(bool chest) {
    Icon->SetSprite(chest ? "icons/crate" : "icons/scroll");
    TaskText->Set(chest ? LanguageMgr::GetNewTranstion(texts::t18::all_done) : AfterAllTasks());
    Done->SetActive(chest);
    for (SceneObject* part : {&Reward->Object(), &Amount->Object()}) part->SetActive(false);
  }
  void Show() {
    m_TaskRedPointObj->SetActive(TaskMgr::ShowRedPoint());
    const TaskStage* stage = TaskMgr::GetCurTaskStage();
    const bool open = stage && !stage->curTaskInfoList.empty();
    TaskCount->Object().SetActive(open);
    if (!open) return ShowEnd(stage);
    const auto& all = stage->curTaskInfoList;
    const TaskInfo& task = **std::ranges::min_element(all, {}, [](auto& one) { return TurnOf(*one); });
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
