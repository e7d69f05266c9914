#pragma once
#include "engine/content/check.h"
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Sets one model beside the other along a line of points, such as the stakes of a wall. Walkers go round it.
class ModelRow : public Component {
public:
  std::string model;     // as wide as `step` along its x; its outer side is z
  std::string post;      // for corners and ends
  Ref<SceneObject> line; // the points are its children
  Ref<SceneObject> gap;  // nothing stands within `gapWidth` of its middle
  float step = 1, gapWidth = 3;
  FIELDS(model, post, line, gap, step, gapWidth)

  void OnCreate() override;
  void Check(ContentCheck& check) override {
    check.Needs(model, "mesh", "models");
    check.Needs(post, "mesh", "models");
  }

private:
  void Put(const std::string& piece, vec3 at, vec3 way, float stretch);
};

} // namespace Orbek
