/*
 * Maps the object's anchors into the free area, on enabling and when Set changes it.
 */
#include "engine/ui/safe_area.h"
#include "engine/ui/rect.h"

namespace ember {
COMPONENT(SafeArea)

void SafeArea::Set(Area parts) {
  free_ = parts;
  changed_();
}

void SafeArea::OnEnable() {
  // Kept once, since Fit overwrites the anchors it comes from.
  if (!own_) own_ = Rect::Of(Object())->Anchors();
  Fit();
  changed_.Listen(*this, [this] { Fit(); });
}
void SafeArea::Fit() {
  Rect::Of(Object())->MoveAnchors(
      {glm::mix(free_.min, free_.max, own_->min), glm::mix(free_.min, free_.max, own_->max)});
}

} // namespace ember
