// Which building a finger means.
#include "engine/physics/physics.h"
#include "engine/ui/pointer.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/state/static_value.h"

namespace Orbek {
namespace {

constexpr float TapDistance = 20; // pixels; a longer way is a drag

// How far beside a building's middle a finger is on the screen, in pixels. Buildings stand close, and the box of one
// covers what stands behind it: whose middle is nearest is meant.
float Aside(vec2 finger, const Camera& camera, const Collider& box) {
  const vec3 middle = box.Where().Position() + box.center, up(0, box.size.y, 0);
  const vec2 low = camera.ToScreen(middle - up * .3f), way = vec2(camera.ToScreen(middle + up * .1f)) - low;
  const float part = glm::clamp(glm::dot(finger - low, way) / std::max(1.f, glm::dot(way, way)), 0.f, 1.f);
  return glm::distance(finger, low + way * part);
}

} // namespace

void BuildingMgr::BuildLickUpData() {
  const auto& input = Use<Input>();
  const auto& pointers = Use<Pointers>();
  if (input.Pressed()) {
    m_IsLickUI = pointers.OverInterface();
    // The buttons that belong to placing lie on the buildings' layer; any other one ends it.
    const auto button = m_IsSelectPattern && m_IsLickUI ? pointers.ButtonUnder() : std::nullopt;
    if (button && button->layer != StaticValue::m_BuildLayer && button->tag != TagMgr::GetTag(TagType::Monster))
      Cancle();
    m_CurrLickBuild = nullptr;
    monsterBoxAward = nullptr;
    m_MouseDownPos = input.Position();
    const auto camera = Camera::Main();
    if (!camera) return;
    float least = 1e9f;
    for (auto& hit : Use<Physics>().HitAll(camera->ToRay(m_MouseDownPos), StaticValue::m_MaxRayDistance,
                                           TagMgr::Mask(LayerType::Buildings) | TagMgr::Mask(LayerType::MonsterBox))) {
      if (hit.Object().tag == TagMgr::GetTag(TagType::MonsterBox)) {
        monsterBoxAward = &hit.Object();
        break;
      }
      auto* building = hit.Object().Get<BuildingBase>();
      const float aside = Aside(m_MouseDownPos, *camera, *hit.collider);
      if (building && aside < least) least = aside, m_CurrLickBuild = building;
    }
  }
  if (!input.Released()) return;
  const auto building = std::exchange(m_CurrLickBuild, nullptr);
  const auto box = std::exchange(monsterBoxAward, nullptr);
  if (std::exchange(m_IsLickUI, false)) return;
  if (box) RaycastMgr::tapped(*box);
  else if (building && glm::distance(input.Position(), m_MouseDownPos) <= TapDistance) building->OnPlayerLickBuild();
}

} // namespace Orbek
