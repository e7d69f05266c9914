#include "game/ui/ui_matching.h"
#include "engine/core/object.h"

namespace Orbek {
COMPONENT(UIMatching)

void StretchLine(Image& line, vec2 way) {
  Rect& rect = *Rect::Of(line.Object());
  rect.SetWidth(glm::length(way));
  rect.SetAnchoredPosition(way / 2.f);
  line.Where().SetLocalEuler({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

void UIMatching::OnFrame() {
  if (_endPoint) StretchLine(*lineImagePre, vec2(Where().ToLocal(_endPoint->transform.Position())));
}

} // namespace Orbek
