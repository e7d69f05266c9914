// What hangs in the air over somebody. Figures are drawn as high as the ground is where they stand, though everybody
// walks on a plain; this follows them up the hill.
#include "engine/core/object.h"
#include "engine/world/ground.h"
#include "game/tables/orbek.h"

namespace Orbek {

class OverGround : public Component {
public:
  void OnCreate() override { rest_ = Where().LocalPosition(); }
  void OnLate() override {
    Where().SetLocalPosition(rest_);
    Where().SetPosition(AboveGround(Where().Position()));
  }

private:
  vec3 rest_{0};
};
COMPONENT(OverGround)

} // namespace Orbek
