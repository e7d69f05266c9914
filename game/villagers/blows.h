// What one hears and sees of work. The clips of monkeys tell when a blow lands: `event .6 hammer`.
#pragma once
#include "engine/world/particles.h"
#include "game/tables/orbek.h"

namespace Orbek {

class Blows : public Component {
public:
  Ref<SceneObject> Tool;  // where it happens
  Maybe<Particles> liang; // sparks: they fly with each blow as long as they are switched on, see AIAmControl
  FIELDS(Tool, liang)
  void OnClipEvent(const std::string& event) override;

private:
  Ref<Particles> chips_;
};

} // namespace Orbek
