// What counts for an object and everything below it.
#pragma once
#include "engine/ui/rect.h"

namespace ember {

class Group : public Component {
public:
  float opacity = 1;
  bool interactable = true; // false: nothing below hears fingers, but it still covers what lies behind
  bool blocks = true;       // false: fingers go through to what lies behind
  bool ignoreParent = false;
  bool grey = false;
  // Whether the groups around an object let it hear fingers.
  static bool Awake(const SceneObject& object);
  FIELDS(opacity, interactable, blocks, ignoreParent, grey)
};

// Hides what reaches beyond the object's rectangle.
class Mask : public Component {};

} // namespace ember
