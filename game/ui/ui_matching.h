// Lines that join two things on the screen.
#pragma once
#include "engine/ui/image.h"
#include "game/tables/orbek.h"

namespace Orbek {

void StretchLine(Image& line, vec2 way); // from the middle of what it lies in

// A line that follows both, wherever they move.
class UIMatching : public Component {
public:
  Ref<Image> lineImagePre;
  Ref<SceneObject> _endPoint;
  FIELDS(lineImagePre, _endPoint)
  void OnFrame() override;
};

} // namespace Orbek
