/*
 * Turns the first finger's touch into at most one tap event. OnFrame notes where and when the
 * touch began and rules it out once it strays, a second finger joins or it started over the
 * interface. When the finger lifts, ShootPointRay casts a ray, picks the hit thing that lies
 * nearest the finger on the screen, and HandleCompareTag hands it to the listeners of tapped.
 */
#include "game/framework/raycast_mgr.h"
#include "engine/ui/pointer.h"
#include "engine/world/camera.h"
#include "game/framework/music_mgr.h"
#include "game/framework/tag_mgr.h"

namespace Orbek {
COMPONENT(RaycastMgr)
namespace {

// How far beside a thing's middle a finger is on the screen, in pixels. Things stand close, and the box of one covers
// what stands behind it: whose middle is nearest is meant.
float Aside(vec2 finger, const Camera& camera, const Collider& box) {
  const vec3 middle = box.Where().Position() + box.center, up(0, box.size.y, 0);
  const vec2 low = camera.ToScreen(middle - up * .3f), way = vec2(camera.ToScreen(middle + up * .1f)) - low;
  // The finger is measured against a line from 20 to 60 percent of the box's height: for a box 10
  // high, from 3 below its middle to 1 above. The 1 in the divisor prevents a division by zero
  // when that line shrinks to a point.
  const float part = glm::clamp(glm::dot(finger - low, way) / std::max(1.f, glm::dot(way, way)), 0.f, 1.f);
  return glm::distance(finger, low + way * part);
}

} // namespace

void RaycastMgr::OnFrame() {
  const auto& touches = Use<Input>().Touches();
  if (touches.empty()) return;
  const Touch& touch = touches.front();
  const double now = InWorld().clock.Now();
  if (touch.phase == TouchPhase::Began) {
    mouseMoved_ = Use<Pointers>().OverInterface();
    enterVec2_ = touch.position;
    enterTime_ = now;
  }
  // Only a new touch resets this, so a finger that strays and comes back still makes no tap.
  if (touches.size() > 1 || glm::distance(touch.position, enterVec2_) > fingerMoveDistance) mouseMoved_ = true;
  if (touch.phase == TouchPhase::Ended && !mouseMoved_ && !asleep)
    ShootPointRay(touch.position, now - enterTime_ > clickTime);
}

void RaycastMgr::ShootPointRay(vec2 point, bool isLong) {
  const auto camera = Camera::Main();
  if (!camera) return;
  const uint32_t buildings = TagMgr::Mask(LayerType::Buildings), finds = TagMgr::Mask(LayerType::clickBox) |
                                                                         TagMgr::Mask(LayerType::advItem) |
                                                                         TagMgr::Mask(LayerType::MonsterBox);
  Ref<SceneObject> meant;
  float least = 1e9f;
  for (const RayHit& hit : Use<Physics>().HitAll(camera->ToRay(point), 300, isLong ? buildings : buildings | finds))
    if (const float aside = Aside(point, *camera, *hit.collider); aside < least) least = aside, meant = &hit.Object();
  if (meant) HandleCompareTag(*meant);
}

void RaycastMgr::HandleCompareTag(SceneObject& hit) {
  if (hit.tag == TagMgr::GetTag(TagType::guolan)) MusicMgr::Ins().PlayMusicEff(SoundType::Scene_Fruit);
  tapped(hit);
}

} // namespace Orbek
