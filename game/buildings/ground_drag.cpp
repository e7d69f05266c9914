/*
 * Moves an object along the ground while a finger holds it. A press decides whether it is caught,
 * and held_ remembers that until the release or End. In between, each call turns the finger into a
 * point on the ground for moveTo, and the TouchCamera is told that a drag is going on.
 */
#include "game/buildings/ground_drag.h"
#include "engine/physics/physics.h"
#include "engine/ui/pointer.h"
#include "engine/world/touch_camera.h"
#include "game/map/grid_map_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {
namespace {
constexpr float Edge = 0.2f; // of the screen
constexpr float CameraSpeed = 15;

bool Hits(const Camera& camera, vec2 finger, const SceneObject& object) {
  const auto hits =
      Use<Physics>().HitAll(camera.ToRay(finger), StaticValue::m_MaxRayDistance, LayerMask(StaticValue::m_BuildLayer));
  // Looks through everything the ray meets, so a building in front doesn't keep the finger from
  // catching this one.
  return std::any_of(hits.begin(), hits.end(), [&](auto& hit) { return &hit.Object() == &object; });
}
} // namespace

void GroundDrag::End() {
  const auto camera = Camera::Main();
  // With nothing held the camera's dragging state is left alone.
  auto* touch = held_ && camera ? camera->Get<TouchCamera>() : nullptr;
  if (touch) touch->SetDragging(false);
  held_ = false;
}

void GroundDrag::Follow(Component& dragged, const std::function<void(vec3)>& moveTo) {
  const auto& input = Use<Input>();
  const auto camera = Camera::Main();
  if (!camera) return;
  const vec2 finger = input.Position(), screen = input.ScreenSize();
  auto* touch = camera->Get<TouchCamera>();
  if (input.Pressed()) held_ = !Use<Pointers>().OverInterface() && Hits(*camera, finger, dragged.Object());
  if (!held_) return;
  if (input.Released()) return End();
  if (touch) touch->SetDragging(true);
  const auto ground = camera->ToGround(finger, GridMapMgr::Ins().m_MapY());
  if (!ground) return;
  const MapGrid* cell = GridMapMgr::Ins().GetMapGrid(*ground);
  // This returns before the edges are looked at, so the camera also stands still over such cells.
  if (!cell || (!anywhere && !cell->m_IsCanCreat)) return moveTo(dragged.Where().Position());
  moveTo(*ground);

  vec3 way(0);
  // On a screen 1000 wide the bands are up to 200 and from 800. In a corner both directions add
  // up.
  if (finger.x >= screen.x * (1 - Edge)) way.x += 1;
  if (finger.x <= screen.x * Edge) way.x -= 1;
  if (finger.y >= screen.y * (1 - Edge)) way.z -= 1;
  if (finger.y <= screen.y * Edge) way.z += 1;
  if (way == vec3(0)) return;
  Transform& eye = camera->Where();
  eye.SetPosition(eye.Position() + way * (CameraSpeed * dragged.InWorld().clock.Delta()));
}

} // namespace Orbek
