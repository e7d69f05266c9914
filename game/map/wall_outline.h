// The settlement's outline at the present level of its wall: where one may build, what lies behind the wall, and the
// land round it. Three convex quadrangles, each by its corners in order.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class ModelControlManager : public Owner {
public:
  // The corners' markers. The wall fills them for each of its levels and then calls IsStart.
  std::vector<Ref<SceneObject>> _QuadrangleBuildObj, _QuadrangleObj, lisTrans; // build area, walled area, outer land
  vec3 gate{0};                                                                // the way out of the settlement
  // From here on this is the outline that the whole game asks.
  void IsStart();
  // Of the wall that stands; one without any area when there is none.
  static ModelControlManager& Current();

  bool IsWallInsideBulid(vec3 point) const; // one may build there
  bool IsWallInside(vec3 point) const;      // true OUTSIDE the walled area
  bool IsAllWallInside(vec3 point) const;   // outside the wall, but still on the land round it
  static bool InsideQuadrangle(vec2 a, vec2 b, vec2 c, vec2 d, vec2 point);

  // At the height of the object, or 0 without one.
  vec3 GetRandomSaetyPos(const SceneObject* object = nullptr) const; // behind the wall
  // On the land round the wall; zero when there is none.
  vec3 GetCreatePos(const SceneObject* object = nullptr) const;

private:
  struct Quadrangle {
    std::vector<vec2> corners;
    vec2 min{0}, max{0};
    void Read(const std::vector<Ref<SceneObject>>& markers, const char* name);
    bool Sound() const { return corners.size() >= 4; }
    bool Contains(vec2 point) const;
  };
  Quadrangle build_, safety_, outer_;
  inline static Ref<ModelControlManager> current_;
};

} // namespace Orbek
