// Sails from one chapter to another while its bar runs.
#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct JumpScenePanelData : UIDataBase {
  int chapterID = 1;
  FIELDS(chapterID)
};

class JumpScenePanel : public UIWindow<JumpScenePanelData> {
public:
  Ref<Slider> Fill_img; // the bar
  Ref<Image> icon_img;
  Ref<Text> ChapterNum_Text, Desc_Text;
  FIELDS_AFTER(UIBase, Fill_img, icon_img, ChapterNum_Text, Desc_Text)

  void OnShow() override;
  void OnLate() override;

private:
  void LoadScene();
  bool m_startLoad_ = false;
  float curLoadedValue_ = 0;
};

} // namespace Orbek
