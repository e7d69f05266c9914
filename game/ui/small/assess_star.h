// Asks whether the player likes the game. Developers open it; nothing in play does yet.
#pragma once
#include "engine/ui/button.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class UIAssessStar : public UIBase {
public:
  Ref<Button> BG_Btn, Close_Btn, GoAss_Btn, NotAss_Btn;
  FIELDS_AFTER(UIBase, BG_Btn, Close_Btn, GoAss_Btn, NotAss_Btn)

  // Not again on the same day, nor after a yes or four times no; and only who has played for a while can tell.
  static bool IsMayAssess(); // nothing in play asks
  void OnInit() override;
  void OnShow() override;
};

} // namespace Orbek
