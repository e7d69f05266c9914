// The one way through an interface, for drawing and for fingers: from back to front, with what groups, masks and
// disabled buttons mean for everything below them.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/group.h"

namespace ember {

struct Surroundings {
  float opacity = 1;
  bool grey = false;
  bool blocks = true; // stops fingers
  bool awake = true;  // hears them
};

// The visitor has:
//   void Visit(Rect&, Graphic&, const Surroundings&)
//   bool PushMask(Rect&), void PopMask()               false: nothing below is of interest
template <class Visitor> void WalkInterface(SceneObject& object, Surroundings around, Visitor& visitor) {
  if (!object.ActiveSelf()) return;
  bool masked = false;
  if (Rect* rect = Rect::Of(object)) {
    const Rect::Parts& parts = rect->GetParts();
    if (const Group* group = parts.group; group && group->Enabled()) {
      if (group->ignoreParent) around = {};
      around.opacity *= group->opacity;
      around.grey |= group->grey;
      around.blocks &= group->blocks;
      around.awake &= group->interactable;
    }
    if (const Button* button = parts.button)
      around.grey |= button->grey || (button->greys && !button->interactable) || button->Waits();
    if (parts.mask && parts.mask->Enabled()) {
      masked = true;
      if (!visitor.PushMask(*rect)) return;
    }
    for (Graphic* graphic : parts.graphics)
      if (graphic->Running()) visitor.Visit(*rect, *graphic, around);
  }
  for (int i = 0; i < object.ChildCount(); ++i) WalkInterface(*object.Child(i), around, visitor);
  if (masked) visitor.PopMask();
}

} // namespace ember
