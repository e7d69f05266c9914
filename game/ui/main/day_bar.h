// The clock of the main screen. A tap on it tells what the night brings.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

class DayBar : public Component {
public:
  Ref<Button> day_bar_btn;
  Ref<SceneObject> Sky; // turns: noon at 0, midnight at 180 degrees
  Ref<Image> day_bar;
  Ref<Text> day_cd;
  Ref<SceneObject> day_obj;      // the shade of the night, over the whole screen
  Ref<SceneObject> DAY_TIPS_Obj; // what the night brings
  Ref<Text> tipsday1_Text, tipsday2_Text, wz_Text;
  Ref<Button> OK_Button, x_btn, DAY_TIPS_close_Btn;
  FIELDS(day_bar_btn, Sky, day_bar, day_cd, day_obj, DAY_TIPS_Obj, tipsday1_Text, tipsday2_Text, wz_Text, OK_Button,
         x_btn, DAY_TIPS_close_Btn)

  void OnCreate() override;

private:
  void Show();
  void Explain();
};

} // namespace Orbek
