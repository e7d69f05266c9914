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
  float chosen = 0;     // the player's own distance
  vec3 left{0};         // where it stood then
  bool stepped = false; // it has come nearer, or gone back, by itself
};

struct Bounds {
  float least = 0, most = std::numeric_limits<float>::max();
};

// To where the target is seen at that place of the screen, from the player's own distance or the nearest one within
// these bounds. `choose` gives him another one.
Tween Glide(vec3 target, float up, std::optional<Bounds> bounds = {}, float choose = 0) {
  const auto present = Seen(up, target.y);
  if (!present) return {};
  const auto camera = Camera::Main();
  Gliding& gliding = camera->Object().GetOrAdd<Gliding>();
  const TouchCamera* touch = camera->Get<TouchCamera>();
  const float now = touch ? touch->Zoom() : 0;
  if (!gliding.stepped && !gliding.way.Playing()) {
    gliding.chosen = now;
    gliding.left = camera->Where().Position();
  }
  if (choose > 0) gliding.chosen = choose;
  const float wanted = bounds ? std::clamp(gliding.chosen, bounds->least, bounds->most) : gliding.chosen;
  gliding.stepped = bounds.has_value();
  gliding.way.Kill();
  const vec3 sight = *present - camera->Where().Position();
  return gliding.way = Tween(*camera).Move(camera, target - sight * (now > 0 ? wanted / now : 1), 0.5f);
}

} // namespace

void SetCameraMove(SceneObject& target, std::function<void()> then, float distance) {
  Glide(target.transform.Position(), Middle, {}, distance).Unscaled().Then(std::move(then));
}
void SetBuildCameraMove(SceneObject& target, std::function<void()> then) {
  Glide(target.transform.Position(), AboveWindows).Then(std::move(then));
}
void LookClosely(vec3 at, float up, float distance) {
  Glide(at, up, Bounds{.most = distance}).Unscaled().Ease(Ease::OutCubic);
}
void LookRound(vec3 at, float radius, float covered) {
  const float up = (1 + covered) / 2;
  const auto camera = Camera::Main();
  const auto* touch = camera ? camera->Get<TouchCamera>() : nullptr;
  const auto present = Seen(up, at.y);
  if (!touch || !present) return;
  const auto seen = [turn = glm::inverse(camera->Where().Rotation())](vec3 way) { return turn * way; };
  const vec3 sight = seen(*present - camera->Where().Position());
  const vec2 screen = Use<Input>().ScreenSize();
  const float high = std::tan(glm::radians(camera->fieldOfView / 2)), low = (2 * covered - 1) * high,
              wide = high * screen.x / screen.y;
  float farther = 0; // than now, so many times, until each point of the circle is within the picture's free part
  for (float angle = 0; angle < 6.28f; angle += 0.26f) {
    const vec3 edge = seen(radius * vec3(std::sin(angle), 0, std::cos(angle)));
    farther = std::max({farther, (std::abs(edge.x) / wide - edge.z) / sight.z,
                        (edge.y - high * edge.z) / (high * sight.z - sight.y),
                        (low * edge.z - edge.y) / (sight.y - low * sight.z)});
  }
  Glide(at, up, Bounds{.least = farther * touch->Zoom()}).Unscaled().Ease(Ease::OutCubic);
}
void LookBack() {
  const auto camera = Camera::Main();
  Gliding* gliding = camera ? camera->Get<Gliding>() : nullptr;
  if (!gliding || !std::exchange(gliding->stepped, false)) return;
  gliding->way.Kill();
  gliding->way = Tween(*camera).Move(camera, gliding->left, 0.5f).Unscaled();
}
void LookAtFire(vec3 fire, float distance) { Glide(fire, BelowCounters, {}, distance); }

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
