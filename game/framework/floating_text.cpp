/*
 * Floating words in two forms. The pooled ones share one routine, Pass, in which subclasses fill
 * in the stay and the leaving; the window one moves itself frame by frame and destroys its object.
 */
#include "game/framework/floating_text.h"
#include "engine/core/timers.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/camera.h"
#include "game/framework/camera_moves.h"
#include "game/framework/pool_mgr.h"

namespace Orbek {
COMPONENT(DialogWorld)
COMPONENT(FlutterText)
COMPONENT(UIFlutterText)

void PassingText::StartAnimate(const std::string& msgStr) {
  msgLabel->Set(msgStr);
  // Ends a pass still under way; otherwise its end would despawn the object in the middle of the
  // new one.
  StopAnimate();
  Run(Pass());
}
void PassingText::Death(const std::string& msgStr) {
  CD_TIME = 1.2f;
  UP_HEIGHT = 45;
  StartAnimate(msgStr);
}
void PassingText::StopAnimate() { StopRoutines(); }

Routine PassingText::Pass() {
  // The previous pass left a pooled object faded to 0.
  for (Graphic* part : Object().GetAllBelow<Graphic>()) part->SetOpacity(1);
  // Only the width starts at 0, so it unfolds sideways.
  Tween(*this).Scale(*this, size_, FADE_TIME).From({0, size_.y, 0}).Ease(Ease::OutBack);
  co_await Seconds(FADE_TIME);
  co_await Stay();
  for (Graphic* part : Object().GetAllBelow<Graphic>()) Tween(*this).Fade(*part, 0, FADE_TIME).Ease(Ease::InCubic);
  // Comes before the wait, so that the rise and the fade share the same FADE_TIME.
  Leave();
  co_await Seconds(FADE_TIME);
  PoolMgr::Ins().Despawn(&Object());
}

Routine DialogWorld::Stay() { co_await Seconds(CD_TIME); }
void DialogWorld::OnFrame() {
  if (!move_pos) return;
  msgBackground->Object().SetActive(move_pos->Active());
  if (move_pos->Active()) Where().SetPosition(move_pos->transform.Position());
  const auto camera = Camera::Main(); // from nearby it would fill the screen
  const float away = camera ? glm::distance(camera->Where().Position(), Where().Position()) : NearView;
  // At half of NearView it has half its size; beyond NearView it stays at 1.
  msgBackground->Where().SetLocalScale(std::min(1.f, away / NearView));
}

Routine FlutterText::Stay() { co_return; }
void FlutterText::Leave() { Tween(*this).MoveBy(*this, {0, UP_HEIGHT * Size().y, 0}, FADE_TIME); }

void UIFlutterText::OnCreate() {
  After(*this, 1, [this] { Object().Destroy(); });
}
void UIFlutterText::OnFrame() {
  const float passed = InWorld().clock.Delta();
  Where().SetPosition(Where().Position() + Where().Up() * (speed_ * passed));
  // One phase at a time: speed 5 falls by 30 a second, so it rises for about 0.17 s, then hangs
  // for 0.7 s, then fades.
  if (speed_ > 0) speed_ = std::max(0.f, speed_ - 30 * passed);
  else if (hold_ > 0) hold_ -= passed;
  else alpha_ = std::max(0.f, alpha_ - 0.6f * passed);
  text->SetOpacity(alpha_);
}

} // namespace Orbek
