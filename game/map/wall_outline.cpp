#include "game/map/wall_outline.h"
#include "engine/core/log.h"
#include "engine/core/random.h"

namespace Orbek {

ModelControlManager& ModelControlManager::Current() {
  static ModelControlManager none;
  return current_ ? *current_ : none;
}

void ModelControlManager::IsStart() {
  build_.Read(_QuadrangleBuildObj, "build area");
  safety_.Read(_QuadrangleObj, "walled area");
  outer_.Read(lisTrans, "land round the wall");
  current_ = this;
}

void ModelControlManager::Quadrangle::Read(const std::vector<Ref<SceneObject>>& markers, const char* name) {
  corners.clear();
  for (const auto& marker : markers) {
    const vec3 at = marker->transform.Position();
    const vec2 corner(at.x, at.z);
    if (std::find(corners.begin(), corners.end(), corner) == corners.end()) corners.push_back(corner);
  }
  min = max = vec2(0);
  if (!Sound()) return LogError(std::string("The wall's ") + name + " needs four corners.");
  corners.resize(4);
  min = max = corners[0];
  for (vec2 corner : corners) min = glm::min(min, corner), max = glm::max(max, corner);
}

bool ModelControlManager::InsideQuadrangle(vec2 a, vec2 b, vec2 c, vec2 d, vec2 point) {
  const auto side = [&](vec2 from, vec2 to) {
    const vec2 edge = to - from, way = point - from;
    return edge.x * way.y - edge.y * way.x;
  };
  const float first = side(d, a);
  return first * side(a, b) >= 0 && first * side(b, c) >= 0 && first * side(c, d) >= 0;
}
bool ModelControlManager::Quadrangle::Contains(vec2 point) const {
  // The bounds matter for points in line with an edge: to the test above they lie on it.
  return Sound() && glm::all(glm::greaterThanEqual(point, min)) && glm::all(glm::lessThanEqual(point, max)) &&
         InsideQuadrangle(corners[0], corners[1], corners[2], corners[3], point);
}

bool ModelControlManager::IsWallInsideBulid(vec3 point) const { return build_.Contains({point.x, point.z}); }
bool ModelControlManager::IsWallInside(vec3 point) const { return !safety_.Contains({point.x, point.z}); }
bool ModelControlManager::IsAllWallInside(vec3 point) const {
  return IsWallInside(point) && outer_.Contains({point.x, point.z});
}

vec3 ModelControlManager::GetRandomSaetyPos(const SceneObject* object) const {
  return {ruleRandom.Float(safety_.min.x + 1, safety_.max.x - 1), object ? object->transform.Position().y : 0,
          ruleRandom.Float(safety_.min.y + 1, safety_.max.y - 1)};
}
vec3 ModelControlManager::GetCreatePos(const SceneObject* object) const {
  constexpr int Draws = 200; // so many fail only where there is no such land
  for (int i = 0; outer_.Sound() && i < Draws; ++i) {
    const vec3 point(ruleRandom.Float(outer_.min.x, outer_.max.x), object ? object->transform.Position().y : 0,
                     ruleRandom.Float(outer_.min.y, outer_.max.y));
    if (IsAllWallInside(point)) return point;
  }
  return vec3(0);
}

} // namespace Orbek
