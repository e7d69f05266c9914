#include "game/scene/iron_collider.h"
#include "game/framework/language_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tips.h"
#include "texts/10.h"

namespace Orbek {
COMPONENT(IronCollider)

void IronCollider::OnCreate() {
  RaycastMgr::tapped.Listen(*this, [this](SceneObject& tapped) {
    if (&tapped == &Object()) ShowGameTip(LanguageMgr::GetNewTranstion(texts::t10::iron_here));
  });
}

} // namespace Orbek
