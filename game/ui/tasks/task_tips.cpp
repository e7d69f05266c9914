#include "game/ui/tasks/task_tips.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/raid/monster_inbreak_panel.h"
#include "texts/18.h"

namespace Orbek {
COMPONENT(UITaskCompleteTips)
COMPONENT(UITaskCompleteClose)
COMPONENT(TaskNews)

void UITaskCompleteTips::Say(const std::string& text, bool complete) {
  const UITaskCompleteTipsData news{{}, text, complete};
  auto* open = UIMgr::Ins().GetUIByShowingUIDic<UITaskCompleteTips>();
  if (!open) return void(UIMgr::Ins().ShowUI<UITaskCompleteTips>(news));
  open->mPanelData = news;
  open->Pop();
}

void UITaskCompleteTips::Pop() {
  auto* item = PoolMgr::Ins().Spawn<UITaskCompleteClose>("TaskCompleteItem", &Object());
  if (!item) return;
  ++shown_;
  const auto at = [&](const Ref<Rect>& rect) { return vec2(rect->Where().LocalPosition()); };
  item->StartPop(mPanelData, at(BaseRightPos), at(BaseMidPos), [this] {
    if (--shown_ <= 0) ClosePanel();
  });
}

void UITaskCompleteClose::StartPop(const UITaskCompleteTipsData& news, vec2 from, vec2 to, std::function<void()> then) {
  completeIcon->SetActive(news.complete);
  notCompleteIcon->SetActive(!news.complete);
  noticeText->Set(news.descStr);
  Where().SetLocalPosition({from, 0});
  auto* group = Get<Group>();
  group->opacity = 1;
  Sequence pop(*this);
  pop.Unscaled(); // a window that stops the game may open below it
  pop.Next().MoveLocalX(*this, to.x, 0.3f).Ease(Ease::OutBounce);
  pop.Wait(1.5f);
  pop.Next().Fade(*group, 0, 1.5f).Ease(Ease::Linear);
  pop.Then([this, then = std::move(then)] {
    then();
    PoolMgr::Ins().Despawn(&Object());
  });
}

void TaskNews::OnCreate() {
  TaskMgr::OnTaskReady.Listen(*this, [this] { news_ = true; });
}
void TaskNews::OnFrame() {
  if (!news_ || GuideMgr::Leads() || SeaRover::IsNear() || UIMgr::Ins().GetShowUICount() > 0) return;
  const auto* raid = UIMgr::Ins().GetUIByShowingUIDic<MonsterInbreakPanel>();
  if (raid && raid->ShowsBanner()) return; // nor over a raid's bar: they would cover each other
  news_ = false;
  if (TaskMgr::ShowRedPoint()) UITaskCompleteTips::Say(LanguageMgr::GetNewTranstion(texts::t18::ready), true);
}

} // namespace Orbek
