/*
 * Takes a window from its first set-up to its closing. Init prepares two paused sequences, one for
 * opening and one for closing; Show and Hide stop one and restart the other. Each Show also starts
 * a new span in showing_, which Hide ends, so listeners tied to it last for one opening only.
 */
#include "game/framework/ui_base.h"
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "engine/ui/rect.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/particles.h"
#include "game/framework/game_event_system.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/tables/task_tables.h"

namespace Orbek {

void UIBase::Init() {
  InitUIAnimation();
  OnInit();
  GameEventSystem::OnMapChanage.Listen(*this, [this](int map) { OnMapChanage(map); });
}

SceneObject& UIBase::Panel() const {
  SceneObject* panel = Object().Child("Panel");
  return panel ? *panel : Object();
}

// Windows open and close on unscaled time: some of them stop the game while they do.
void UIBase::InitUIAnimation() {
  if (animType == UIAnimType::DoNothing) return;
  Group& group = Object().GetOrAdd<Group>();
  animCanvasGroup_ = &group;
  group.blocks = true;
  group.ignoreParent = false;

  // By default a map change runs this again, perhaps in mid-motion, so a running sequence is
  // completed before it is replaced.
  for (Sequence* running : {&showSeq_, &hideSeq_})
    if (running->Playing()) running->Complete();
  showSeq_ = Sequence(*this);
  hideSeq_ = Sequence(*this);
  showSeq_.Unscaled();
  hideSeq_.Unscaled();
  SceneObject& panel = Panel();
  Rect& rect = *Rect::Of(panel);
  // Kept from the first run only: later the panel may lie off screen, and that place would be
  // taken for the open one.
  if (!open_) open_ = rect.AnchoredPosition();
  const vec2 open = *open_;
  switch (animType) {
  case UIAnimType::DoScale: // a swing in, and back without one
    showSeq_.With().Scale(panel, 1, animPlayTime).From(0.8f).Ease(Ease::OutBack);
    hideSeq_.With().Scale(panel, 0.8f, animPlayTime).Ease(Ease::OutExpo);
    break;
  case UIAnimType::DoHoriz: {
    // A width of 600 gives an x of -602.
    const float away = -(rect.Width() + 2);
    showSeq_.With().SlideX(rect, open.x, animPlayTime).Ease(Ease::OutExpo);
    hideSeq_.With().SlideX(rect, away, animPlayTime).Ease(Ease::OutExpo);
    // SlideX is given only its end, so a hidden window is put outside first; otherwise its first
    // opening would have no way to go.
    if (!Object().Active()) rect.SetAnchoredPosition({away, open.y});
    break;
  }
  case UIAnimType::DoVertl: {
    const float away = -(rect.Height() + 2); // sheets come from below
    showSeq_.With().SlideY(rect, open.y, animPlayTime).Ease(Ease::OutExpo);
    hideSeq_.With().SlideY(rect, away, animPlayTime).Ease(Ease::OutExpo);
    if (!Object().Active()) rect.SetAnchoredPosition({open.x, away});
    break;
  }
  // DoFade needs no motion of its own: the fade below is added for every animated window.
  default:
    break;
  }
  showSeq_.With().Fade(group, 1, animPlayTime).From(0).Ease(Ease::OutExpo);
  hideSeq_.With().Fade(group, 0, animPlayTime).Ease(Ease::OutExpo);
  hideSeq_.Then([this] { Object().SetActive(false); });
  showSeq_.Pause();
  hideSeq_.Pause();
}

void UIBase::Show(const UIDataBase* data) {
  closing_ = false;
  if (animType != UIAnimType::DoNothing) {
    // A closing that still runs must stop, or its last step would switch off the window just shown
    // again.
    hideSeq_.Pause();
    showSeq_.Restart();
    animCanvasGroup_->interactable = true;
  }
  MusicMgr::Ins().PlayMusicEff(SoundType::open_UI);
  Object().SetActive(true);
  // The span and the record must be ready before OnShow, which may listen on Showing() and read
  // mPanelData. With null data a UIWindow keeps its last record.
  showing_ = std::make_unique<Span>();
  Take(data);
  OnShow();
}

void UIBase::Hide(const std::function<void()>& action) {
  closing_ = true;
  if (animType != UIAnimType::DoNothing) {
    showSeq_.Pause();
    hideSeq_.Restart();
    animCanvasGroup_->interactable = false; // a second tap would pay a reward twice
  }
  MusicMgr::Ins().PlayMusicEff(SoundType::close_UI);
  showing_->End();
  try {
    OnHide();
    if (action) action();
  } catch (...) { LogException("closing " + Object().name); } // it closes all the same
  // Animated windows are switched off at the end of hideSeq_ instead, once the closing has been
  // seen.
  if (animType == UIAnimType::DoNothing) OnHideDoNothing();
  if (taskParticTrans_) PoolMgr::Ins().Despawn(taskParticTrans_.get());
}

void UIBase::PreLoad() {
  Object().SetActive(false);
  OnPreLoad();
}

void UIBase::ClosePanel(std::function<void()> action) { UIMgr::Ins().HideUI(Object().name, action); }
void UIBase::ClosedBy(std::initializer_list<Ref<Button>> buttons) {
  for (const Ref<Button>& button : buttons) button->clicked.Listen(*this, [this] { ClosePanel(); });
}

// Hangs a pooled hint effect on the button that the task means. An earlier hint goes back before a
// new one is spawned.
void UIBase::ShowTaskEffect(int taskType) {
  Ref<SceneObject> button;
  std::string effect = "TaskUIdianji_Litter";
  switch (TaskType(taskType)) {
  case TaskType::UpgradeBuild:
    button = buildLevUpBtnTrans;
    if (isSpec) effect = "TaskUIdianji";
    break;
  case TaskType::UpgradeBuildMainEffici:
    button = buildMainEffBtnTrans;
    effect = "TaskUIdianji";
    break;
  case TaskType::SendWorker:
    button = buildAddWorkerTrans;
    break;
  default:
    return LogError("Wrong Type");
  }
  if (!button) return;
  if (taskParticTrans_) PoolMgr::Ins().Despawn(taskParticTrans_.get());
  taskParticTrans_ = PoolMgr::Ins().Spawn(effect, button.get());
  if (!taskParticTrans_) return;
  taskParticTrans_->transform.Reset();
  // Tied to this showing, so listeners don't gather from one opening to the next. The reference is
  // emptied as the effect goes back, so a second click finds nothing to return.
  button->GetAbove<Button>()->clicked.Listen(Showing(), [this] { // found
    if (taskParticTrans_) PoolMgr::Ins().Despawn(std::exchange(taskParticTrans_, nullptr).get());
  });
  if (auto* particles = taskParticTrans_->GetBelow<Particles>()) particles->Play();
}

} // namespace Orbek
