/*
 * Small self-running motions. Some advance by the frame's time, some hand a looping tween to the
 * engine, and others count down to the next clip or copy the camera's direction. Random lengths
 * come from `lookRandom`.
 */
#include "game/framework/idle_motion.h"
#include "engine/core/random.h"
#include "engine/core/timers.h"
#include "engine/world/camera.h"

namespace Orbek {
COMPONENT(SelfRotate)
COMPONENT(RotateWithInterval)
COMPONENT(ComAnima)
COMPONENT(Effect_IocnMove)
COMPONENT(UpDownAnim)
COMPONENT(PlayOnecAnim)
COMPONENT(SwitchTwoAnimation)
COMPONENT(LookAtCamera)
COMPONENT(PricePosUI)

void SelfRotate::OnFrame() {
  const Clock& clock = InWorld().clock;
  Where().Turn(DirVector3 * (RoateSpeed * (always ? clock.UnscaledDelta() : clock.Delta())));
}

void RotateWithInterval::OnStart() { interval_ = lookRandom.Float(minInterTime, maxInterTime); }
void RotateWithInterval::OnFrame() {
  if (!startRoate) return;
  const float passed = InWorld().clock.Delta();
  time_ += passed;
  // One interval of turning, one of rest: with 0.6 s drawn it turns until 0.6, rests until 1.2,
  // then draws again.
  if (time_ <= interval_) Where().Turn(DirVector3 * (RoateSpeed * passed));
  else if (time_ > 2 * interval_) {
    time_ = 0;
    interval_ = lookRandom.Float(minInterTime, maxInterTime);
  }
}

void ComAnima::OnFrame() {
  const float passed = InWorld().clock.Delta();
  if (isRotat) Where().Turn({0, 0, speed_rotat * passed});
  if (!isScale) return;
  // The default 15 * 0.02 makes 0.3 a second, so going from 0.8 to 1.2 takes about 1.3 s.
  const vec3 scale = Where().LocalScale() + vec3(speed_scale * 0.02f * passed);
  Where().SetLocalScale(scale);
  // The sign is set, not flipped: if the scale is still outside the range a frame later, a flip
  // would send it the wrong way.
  if (scale.x > max_min.x) speed_scale = -std::abs(speed_scale);
  else if (scale.x < max_min.y) speed_scale = std::abs(speed_scale);
}

void Effect_IocnMove::ObjMoEffect(SceneObject& icon) {
  tween_ = Tween(*this);
  switch (effectType) {
  case EffectType::Rotate:
    tween_.Turn(icon, {0, 0, 5}, 3).From({0, 0, -5}).BackAndForth();
    break;
  case EffectType::Scale:
    tween_.Scale(icon, 0.8f, 0.5f).From(1.2f).BackAndForth();
    break;
  case EffectType::Rotate360:
    tween_.Spin(icon, {0, 0, 360}, 20).Loop();
    break;
  case EffectType::yunScale:
    tween_.Scale(icon, 0.9f, 0.5f).From(1.1f).BackAndForth();
    break;
  }
  tween_.Ease(Ease::Linear);
}
void Effect_IocnMove::Paues(bool isPause) {
  // A repeated call with the same state changes nothing.
  if (paused_ == isPause) return;
  paused_ = isPause;
  if (!isPause) return tween_.Resume();
  tween_.Pause();
  // Keeps the icon from resting at whatever size the pulse had reached.
  if (Icon) Icon->transform.SetLocalScale(1);
}

void UpDownAnim::OnStart() {
  // The random delay and duration keep neighbouring objects from bobbing in step.
  After(*this, lookRandom.Float(0, 1.5f), [this] {
    const float y = Where().LocalPosition().y;
    Tween(*this).MoveLocalY(*this, y + 0.5f, lookRandom.Float(1, 2)).Ease(Ease::Linear).BackAndForth();
  });
}

void PlayOnecAnim::SetNextPlayTime() { wait_ = lookRandom.Float(8, 16); }
void PlayOnecAnim::PlayAnimation() {
  if (auto* player = Get<ClipPlayer>()) player->Play(m_animName);
}
void PlayOnecAnim::OnFrame() {
  // Without a name the wait doesn't run down. Init sets it to 0, so the first play comes as soon
  // as time passes, later ones after 8 to 16 s.
  if (m_animName.empty() || (wait_ -= InWorld().clock.Delta()) >= 0) return;
  PlayAnimation();
  SetNextPlayTime();
}

void SwitchTwoAnimation::Init(const std::string& idleClipName, const std::string& attackClipName) {
  idle_ = idleClipName;
  attack_ = attackClipName;
  auto* player = Get<ClipPlayer>();
  // A later Init only swaps the names; the clip that plays and its countdown go on, and the next
  // switch uses the new ones.
  if (started_ || !player || attack_.empty()) return;
  started_ = true;
  left_ = lookRandom.Float(4, 8);
  player->Play(idle_);
}
void SwitchTwoAnimation::OnFrame() {
  auto* player = started_ ? Get<ClipPlayer>() : nullptr;
  if (!player || (left_ -= InWorld().clock.Delta()) >= 0) return;
  attacking_ = !attacking_;
  player->Play(attacking_ ? attack_ : idle_);
  // A strike lasts exactly its clip's length, idling a random 4 to 8 s.
  left_ = attacking_ ? player->Of(attack_).Length() : lookRandom.Float(4, 8);
}
void SwitchTwoAnimation::StopAnimation() {
  if (auto* player = Get<ClipPlayer>()) player->Stop();
}

void LookAtCamera::OnEnable() {
  // Taken only on enabling, so later turns of the camera aren't followed.
  if (auto camera = Camera::Main()) Where().SetForward(camera->Where().Forward());
}
void PricePosUI::OnLate() {
  if (auto camera = Camera::Main()) Where().SetRotation(camera->Where().Rotation());
}

} // namespace Orbek
