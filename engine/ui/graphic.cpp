/*
 * Makes sure at creation that a graphic has a rectangle to be painted in.
 */
#include "engine/ui/graphic.h"

namespace ember {

void Graphic::OnCreate() {
  if (!Rect::Of(Object())) Object().Add<Rect>().Fill();
}

} // namespace ember
