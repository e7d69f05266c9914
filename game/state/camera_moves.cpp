#include "engine/input/input.h"
#include "engine/input/touch_camera.h"
#include "engine/motion/tween.h"
#include "game/state/global_function.h"

namespace Orbek {
namespace {

// Keeps its height. `up` is the target's place on the screen, from 0 at the bottom.
Tween Glide(SceneObject& target, float up) {
  const auto camera = Camera::Main();
  if (!camera) return {};
  const auto present = camera->ToGround(Use<Input>().ScreenSize() * vec2(0.5f, up));
  if (!present) return {};
  const vec3 way = target.transform.Position() - *present;
  const vec3 from = camera->Where().Position();
  return Tween(*camera).Move(camera, {from.x + way.x, from.y, from.z + way.z}, 0.5f);
}

} // namespace

void GlobalFunction::SetCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target, 0.5f).Unscaled().Then(std::move(then));
}
void GlobalFunction::SetBuildCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target, 0.6f).Then(std::move(then));
}

void GlobalFunction::StopCamera(bool stop) {
  const auto camera = Camera::Main();
  if (TouchCamera* touch = camera ? camera->Get<TouchCamera>() : nullptr) touch->SetDragging(stop);
}

} // namespace Orbek
