// Sails from one chapter to another while its bar runs.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct JumpScenePanelData : UIDataBase {
  int chapterID = 1;
};

class JumpScenePanel : public UIWindow<JumpScenePanelData> {
public:
  Ref<Image> Fill_img, icon_img;
  Ref<SceneObject> FillLih_Trans; // the light at the end of the bar
  Ref<Text> ChapterNum_Text, Desc_Text;
  FIELDS_AFTER(UIBase, Fill_img, icon_img, FillLih_Trans, ChapterNum_Text, Desc_Text)

  void OnShow() override;
  void OnFrame() override;

private:
  void LoadScene();
  bool m_startLoad_ = false;
  float curLoadedValue_ = 0;
};

} // namespace Orbek
