// Where a worker's tool hits, chips fly and one hears it. The clips of the monkey say when: `event .58 thump`.
#pragma once
#include "engine/world/particles.h"
#include "game/framework/orbek.h"

namespace Orbek {

class ToolBlows : public Component { // beside the figure's ClipPlayer
public:
  void OnClipEvent(const std::string& blow) override;

private:
  Ref<Particles> chips_;
};

} // namespace Orbek
