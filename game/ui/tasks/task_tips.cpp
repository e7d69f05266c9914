#include "game/ui/tasks/task_tips.h"
#include "engine/platform/publishing.h"
#include "engine/ui/canvas.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/main/screen_top.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/raid/monster_inbreak_panel.h"
#include "texts/18.h"

namespace Orbek {
COMPONENT(UITaskCompleteTips)
COMPONENT(UITaskCompleteClose)
COMPONENT(TaskNews)
namespace {

constexpr float Below = 48 + 46; // the top of the screen: room for who says it, and half the toast

// Nothing that good news would cover: no window or video, no guide's words, no raid's bar or banner.
bool RoomForNews() {
  const UIMgr& windows = UIMgr::Ins();
  const auto* raid = windows.GetUIByShowingUIDic<MonsterInbreakPanel>();
  return windows.GetShowUICount() == 0 && !Use<Publishing>().VideoRuns() && !GuideMgr::Leads() &&
         !UIMain::StepsAside() && !SeaRover::IsNear() && !(raid && raid->ShowsBanner());
}

} // namespace

void UITaskCompleteTips::Say(const std::string& text, bool complete) {
  const UITaskCompleteTipsData news{{}, text, complete};
  auto* open = UIMgr::Ins().GetUIByShowingUIDic<UITaskCompleteTips>();
  if (!open) return void(UIMgr::Ins().ShowUI<UITaskCompleteTips>(news));
  open->mPanelData = news;
  open->Pop();
}

void UITaskCompleteTips::Pop() {
  auto* item = PoolMgr::Ins().Spawn<UITaskCompleteClose>("TaskCompleteItem", &BaseMidPos->Object());
  if (!item) return;
  ++shown_;
  const float from = BaseRightPos->Where().LocalPosition().x - BaseMidPos->Where().LocalPosition().x;
  item->StartPop(mPanelData, from, [this] {
    if (--shown_ <= 0) ClosePanel();
  });
}

// What the task has brought may add a row to the counters while its news stands below them.
void UITaskCompleteTips::OnLate() {
  const float clear = ScreenTop::BelowAll() - Below - CanvasSize().y;
  BaseMidPos->SetAnchoredPosition({0, std::min(BaseRightPos->AnchoredPosition().y, clear)});
}

void UITaskCompleteClose::StartPop(const UITaskCompleteTipsData& news, float from, std::function<void()> then) {
  completeIcon->SetActive(news.complete);
  notCompleteIcon->SetActive(!news.complete);
  noticeText->Set(news.descStr);
  Where().SetLocalPosition({from, 0, 0});
  auto* group = Get<Group>();
  group->opacity = 1;
  pop_ = Sequence(*this);
  pop_.Unscaled(); // a window that stops the game may open below it
  pop_.Next().MoveLocalX(*this, 0, 0.3f).Ease(Ease::OutBounce);
  pop_.Wait(1.5f);
  pop_.Next().Fade(*group, 0, 1.5f).Ease(Ease::Linear);
  pop_.Then([this, then = std::move(then)] {
    then();
    PoolMgr::Ins().Despawn(&Object());
  });
}

// A hint answers a tap in a window, and lies over it. Good news gives way to whatever comes while it stands.
void UITaskCompleteClose::OnLate() {
  if (completeIcon->ActiveSelf() && !RoomForNews()) pop_.Complete();
}

void TaskNews::OnCreate() {
  TaskMgr::OnTaskReady.Listen(*this, [this] { news_ = true; });
}
void TaskNews::OnFrame() {
  if (!news_ || !RoomForNews()) return;
  news_ = false;
  if (TaskMgr::ShowRedPoint()) UITaskCompleteTips::Say(LanguageMgr::GetNewTranstion(texts::t18::ready), true);
}

} // namespace Orbek
