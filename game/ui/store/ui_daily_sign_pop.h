// The month at a glance: a few diamonds a day, and a missed day can be caught up with.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class SignButton : public RowOf<int> { // a day
public:
  Ref<SceneObject> Bg2, Resign, ClaimedMask; // it is today, it was missed, it is signed
  Ref<Text> Date;
  FIELDS(Bg2, Resign, ClaimedMask, Date)
  void Show() override;
};

class UIDailySignPop : public UIBase {
public:
  Ref<Button> _closeBtn1, _closeBtn2, _signBtn, _resignBtn;
  Rows<SignButton> _signButtonParent;
  FIELDS_AFTER(UIBase, _closeBtn1, _closeBtn2, _signBtn, _resignBtn, _signButtonParent)

  void OnInit() override;
  void OnShow() override;
  void OnFrame() override;

private:
  void ResetPanel();
  void Got();
  int shownDay_ = 0;
};

} // namespace Orbek
