#include "game/framework/camera_moves.h"
#include "engine/input/input.h"
#include "engine/input/touch_camera.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"

namespace Orbek {
namespace {

// Places on the screen, from 0 at the bottom.
constexpr float Middle = 0.5f, AboveWindows = 0.6f;

std::optional<vec3> Seen(float up) {
  const auto camera = Camera::Main();
  return camera ? camera->ToGround(Use<Input>().ScreenSize() * vec2(0.5f, up)) : std::nullopt;
}

// Keeps its height.
Tween Glide(SceneObject& target, float up) {
  const auto present = Seen(up);
  if (!present) return {};
  const auto camera = Camera::Main();
  const vec3 way = target.transform.Position() - *present;
  const vec3 from = camera->Where().Position();
  return Tween(*camera).Move(camera, {from.x + way.x, from.y, from.z + way.z}, 0.5f);
}

} // namespace

void SetCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target, Middle).Unscaled().Then(std::move(then));
}
void SetBuildCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target, AboveWindows).Then(std::move(then));
}

void StopCamera(bool stop) {
  const auto camera = Camera::Main();
  if (TouchCamera* touch = camera ? camera->Get<TouchCamera>() : nullptr) touch->SetDragging(stop);
}

vec3 CalcScreenCenterPosOnPanel() { return Seen(Middle).value_or(vec3(0)); }
vec3 CalcScreenBuildOnPanelPos() { return Seen(AboveWindows).value_or(vec3(0)); }

vec2 GetScreenPos(vec3 targetPos) {
  const auto camera = Camera::Main();
  return camera ? ScreenToCanvas(camera->ToScreen(targetPos)) : vec2(0);
}
void SetScreenPos(vec3 targetPos, Rect& img) { img.SetAnchoredPosition(GetScreenPos(targetPos)); }

} // namespace Orbek
