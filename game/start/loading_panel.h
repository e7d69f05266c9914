// The first thing that one sees: a bar that runs while the chapter loads.
#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class LoadingPanel : public UIBase {
public:
  Ref<Text> LoadingStr, load_text;
  Ref<Slider> Imagebar_Img; // the rope, with its flame
  FIELDS_AFTER(UIBase, LoadingStr, load_text, Imagebar_Img)

  void StartLoading(); // the last step of the start-up
  void OnFrame() override;

private:
  void Show(float percent);
  Ref<SceneLoad> op_;
  bool beginLoding_ = false;
  float persent_ = 0;
};

} // namespace Orbek
