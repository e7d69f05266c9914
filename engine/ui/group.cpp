/*
 * Finds out whether fingers reach an object by asking the enabled groups from it upwards: the
 * first that is not interactable or ignores its parents decides.
 */
#include "engine/ui/group.h"

namespace ember {

COMPONENT(Group)
COMPONENT(Mask)

bool Group::Awake(const SceneObject& object) {
  for (const SceneObject* above = &object; above; above = above->Parent()) {
    const Rect* rect = Rect::Of(*above);
    const Group* group = rect ? rect->GetParts().group : nullptr;
    if (!group || !group->Enabled()) continue;
    if (!group->interactable) return false;
    if (group->ignoreParent) return true;
  }
  return true;
}

} // namespace ember
