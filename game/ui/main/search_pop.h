// The signal fire: calls one more villager, and after that a whole house full for a video or diamonds.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class UISearchPop : public UIBase {
public:
  Ref<Button> close_Btn, close2_Btn, com_btn, AD_btn, ExpDome_btn;
  Ref<SceneObject> Cooldown; // while the fire burns down
  Ref<Image> bar_Img;
  Ref<Text> cd_Text, SURV_Text, deTips_text, dm_text;
  Ref<SceneObject> One, Full; // what it brings
  FIELDS_AFTER(UIBase, close_Btn, close2_Btn, com_btn, AD_btn, ExpDome_btn, Cooldown, bar_Img, cd_Text, SURV_Text,
               deTips_text, dm_text, One, Full)

  void OnInit() override;
  void OnShow() override;

private:
  void ShowPanel();
  void Search();
  void Watch();
  void Pay();
  static void FillHouses();
};

} // namespace Orbek
