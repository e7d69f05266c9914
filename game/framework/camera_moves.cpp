#include "game/framework/camera_moves.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/world/touch_camera.h"

namespace Orbek {
namespace {

// Places on the screen, from 0 at the bottom.
constexpr float Middle = 0.5f, AboveWindows = 0.6f, BelowCounters = 0.72f;

std::optional<vec3> Seen(float up, float height = 0) {
  const auto camera = Camera::Main();
  return camera ? camera->ToGround(Use<Input>().ScreenSize() * vec2(0.5f, up), height) : std::nullopt;
}

// How the camera came where it is.
class Gliding : public Component {
public:
  Tween way;
  float chosen = 0;  // the player's own distance
  vec3 left{0};      // where it stood then
  bool near = false; // it has come nearer by itself
};

// To where the target is seen at that place of the screen, from the player's own distance or, if that is less, `near`.
// `choose` gives him another one.
Tween Glide(vec3 target, float up, float near = 0, float choose = 0) {
  const auto present = Seen(up, target.y);
  if (!present) return {};
  const auto camera = Camera::Main();
  Gliding& gliding = camera->Object().GetOrAdd<Gliding>();
  const TouchCamera* touch = camera->Get<TouchCamera>();
  const float now = touch ? touch->Zoom() : 0;
  if (!gliding.near && !gliding.way.Playing()) {
    gliding.chosen = now;
    gliding.left = camera->Where().Position();
  }
  if (choose > 0) gliding.chosen = choose;
  const float wanted = near > 0 ? std::min(near, gliding.chosen) : gliding.chosen;
  gliding.near = near > 0;
  gliding.way.Kill();
  const vec3 sight = *present - camera->Where().Position();
  return gliding.way = Tween(*camera).Move(camera, target - sight * (now > 0 ? wanted / now : 1), 0.5f);
}

} // namespace

void SetCameraMove(SceneObject& target, std::function<void()> then, float distance) {
  Glide(target.transform.Position(), Middle, 0, distance).Unscaled().Then(std::move(then));
}
void SetBuildCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target.transform.Position(), AboveWindows).Then(std::move(then));
}
void LookClosely(vec3 at, float up, float distance) { Glide(at, up, distance).Unscaled().Ease(Ease::OutCubic); }
void LookFromAfar() {
  const auto camera = Camera::Main();
  Gliding* gliding = camera ? camera->Get<Gliding>() : nullptr;
  if (!gliding || !std::exchange(gliding->near, false)) return;
  gliding->way.Kill();
  gliding->way = Tween(*camera).Move(camera, gliding->left, 0.5f).Unscaled();
}
void LookAtFire(vec3 fire, float distance) { Glide(fire, BelowCounters, 0, distance); }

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
