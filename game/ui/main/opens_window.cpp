/*
 * Ties a button to a window: the click reports event, if one is given, then opens window by name.
 * Check complains about a name that is no component type.
 */
#include "game/ui/main/opens_window.h"
#include "engine/content/check.h"
#include "engine/ui/button.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"

namespace Orbek {
COMPONENT(OpensWindow)

void OpensWindow::OnCreate() {
  Button* button = GetBelow<Button>(true);
  if (!button) button = Object().GetAbove<Button>();
  button->clicked.Listen(*this, [this] {
    if (!event.empty()) SDK_AD_Mgr::SendData(event);
    UIMgr::Ins().ShowUI(window);
  });
}
void OpensWindow::Check(ContentCheck& check) {
  if (!FindComponentType(window)) check.Complain("there is no window \"" + window + "\"");
}

} // namespace Orbek
