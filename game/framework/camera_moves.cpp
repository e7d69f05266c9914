#include "game/framework/camera_moves.h"
#include "engine/input/input.h"
#include "engine/input/touch_camera.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"

namespace Orbek {
namespace {

// Places on the screen, from 0 at the bottom.
constexpr float Middle = 0.5f, AboveWindows = 0.6f, BelowCounters = 0.72f;

std::optional<vec3> Seen(float up, float height = 0) {
  const auto camera = Camera::Main();
  return camera ? camera->ToGround(Use<Input>().ScreenSize() * vec2(0.5f, up), height) : std::nullopt;
}

// Keeps its height.
Tween Glide(vec3 target, float up) {
  const auto present = Seen(up, target.y);
  if (!present) return {};
  const auto camera = Camera::Main();
  const vec3 way = target - *present;
  const vec3 from = camera->Where().Position();
  return Tween(*camera).Move(camera, {from.x + way.x, from.y, from.z + way.z}, 0.5f);
}

} // namespace

void SetCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target.transform.Position(), Middle).Unscaled().Then(std::move(then));
}
void SetBuildCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target.transform.Position(), AboveWindows).Then(std::move(then));
}
void LookAtFire(vec3 fire) { Glide(fire, BelowCounters); }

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
