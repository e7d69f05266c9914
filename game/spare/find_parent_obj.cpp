/*
 * Finds near floors by calculation: the object's position is clamped to each floor's box in that
 * floor's own space, then the distance is measured in the world.
 */
#include "game/spare/find_parent_obj.h"
#include "engine/core/log.h"
#include "game/framework/tag_mgr.h"

namespace Orbek {
COMPONENT(FindParentObj)

void FindParentObj::Probe() const {
  const vec3 here = Where().Position();
  for (const Collider* floor : InWorld().Scene().GetAllBelow<Collider>()) {
    if (floor->Object().layer != int(LayerType::Floor) || floor->Object().tag != "FloorTg") continue;
    const vec3 half =
        floor->shape == ColliderShape::Box ? floor->size / 2.f : vec3(floor->radius, floor->height / 2, floor->radius);
    const vec3 inside = floor->Where().ToLocal(here);
    // A point inside the box stays as it is, which makes its distance 0.
    const vec3 nearest = glm::clamp(inside, floor->center - half, floor->center + half);
    if (glm::distance(floor->Where().ToWorld(nearest), here) <= radius) LogInfo("检测到物体" + floor->Object().name);
  }
}

} // namespace Orbek
