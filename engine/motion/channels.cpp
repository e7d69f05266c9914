/*
 * Applies a key to an object itself: Active switches at 0.5, other channels do nothing.
 */
#include "engine/motion/rig.h"

namespace ember {

void SetChannel(SceneObject& object, Channel channel, const Key& value, const std::string&) {
  switch (channel) {
  case Channel::Active:
    object.SetActive(value.value.x > 0.5f);
    break;
  default:
    break;
  }
}

} // namespace ember
