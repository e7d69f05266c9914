// What one sees while a rewarded video runs, on devices without a publisher.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class VideoCard : public UIBase {
public:
  Ref<Slider> Bar;
  Ref<Button> Close_Btn;
  FIELDS_AFTER(UIBase, Bar, Close_Btn)

  void OnInit() override;
  void OnShow() override;
  void OnFrame() override;

private:
  double began_ = 0;
};

} // namespace Orbek
