#include "engine/ui/safe_area.h"
#include "engine/ui/rect.h"

namespace ember {
COMPONENT(SafeArea)

void SafeArea::Set(Area parts) {
  free_ = parts;
  changed_();
}

void SafeArea::OnEnable() {
  Fit();
  changed_.Listen(*this, [this] { Fit(); });
}
void SafeArea::Fit() { Rect::Of(Object())->SetAnchors(free_.min, free_.max); }

} // namespace ember
