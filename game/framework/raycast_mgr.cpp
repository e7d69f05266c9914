#include "game/framework/raycast_mgr.h"
#include "engine/ui/pointer.h"
#include "engine/world/camera.h"
#include "game/framework/music_mgr.h"
#include "game/framework/tag_mgr.h"

namespace Orbek {
COMPONENT(RaycastMgr)

void RaycastMgr::OnFrame() {
  const auto& touches = Use<Input>().Touches();
  if (touches.empty()) return;
  const Touch& touch = touches.front();
  const double now = InWorld().clock.Now();
  if (touch.phase == TouchPhase::Began) {
    mouseMoved_ = Use<Pointers>().OverInterface();
    enterVec2_ = touch.position;
    enterTime_ = now;
  } else if (touch.phase == TouchPhase::Moved) {
    if (glm::distance(touch.position, enterVec2_) > fingerMoveDistance) mouseMoved_ = true;
  } else if (touch.phase == TouchPhase::Ended && !mouseMoved_ && now - enterTime_ <= clickTime)
    ShootPointRay(touch.position);
}

void RaycastMgr::ShootPointRay(vec2 point) {
  const auto camera = Camera::Main();
  if (!camera) return;
  const auto hit = Use<Physics>().Hit(camera->ToRay(point), 300,
                                      TagMgr::Mask(LayerType::clickBox) | TagMgr::Mask(LayerType::advItem));
  if (hit) HandleCompareTag(hit->Object());
}

void RaycastMgr::HandleCompareTag(SceneObject& hit) {
  if (hit.tag == TagMgr::GetTag(TagType::guolan)) MusicMgr::Ins().PlayMusicEff(SoundType::Scene_Fruit);
  tapped(hit);
}

} // namespace Orbek
