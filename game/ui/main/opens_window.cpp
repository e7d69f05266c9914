#include "game/ui/main/opens_window.h"
#include "engine/platform/publishing.h"
#include "engine/ui/button.h"
#include "game/framework/ui_mgr.h"

namespace Orbek {
COMPONENT(OpensWindow)

void OpensWindow::OnCreate() {
  Button* button = GetBelow<Button>(true);
  if (!button) button = Object().GetAbove<Button>();
  if (byItself)
    button->clicked.Listen(*this, [this] {
      if (!FindComponentType(window)) return;
      if (!event.empty()) Use<Publishing>().Send(event);
      UIMgr::Ins().ShowUI(window);
    });
}
void OpensWindow::OnEnable() {
  if (!FindComponentType(window)) Object().SetActive(false);
}

} // namespace Orbek
