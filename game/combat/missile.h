// Something that was shot. It follows its target, and when that is gone it flies on to where it was last.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class ArrowType : int { none, Straight, Parabola }; // flights

class Missile : public Component {
public:
  Ref<SceneObject> model; // a trail hangs below it
  FIELDS(model)

  ArrowType arrowType = ArrowType::Parabola;
  float speed = 14; // units a second
  void OnFrame() override;

protected:
  // Off it goes from where it is. On an arc it first looks so far above its aim.
  void Launch(vec3 aim, float above, const std::string& trail);
  void FlyOn(vec3 aim) { begin_ = true, aim_ = aim; }
  void End();                                  // back to the pool; its trail fades where it is
  virtual std::optional<vec3> Aim() const = 0; // none any more
  virtual void Arrive(vec3 at) = 0;

private:
  bool begin_ = false;
  vec3 aim_{0};
  Ref<SceneObject> trailing_;
};

} // namespace Orbek
