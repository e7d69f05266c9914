// Asks before a building comes down.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/buildings/building_base.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct UIDestoryBuildData : UIDataBase {
  Ref<BuildingBase> m_BuildingBase;
  Ref<UIBase> m_OpenUIBase; // the window that asks; it closes, too
};

class UIDestoryBuild : public UIWindow<UIDestoryBuildData> {
public:
  Ref<Text> m_BuildName, m_DestoryDes;
  Ref<Image> m_BuildIcon;
  Ref<Button> m_CloseBigBtn, m_CloseBtn, m_CancleBtn, m_AffirmBtn;
  FIELDS_AFTER(UIBase, m_BuildName, m_DestoryDes, m_BuildIcon, m_CloseBigBtn, m_CloseBtn, m_CancleBtn, m_AffirmBtn)

protected:
  void OnInit() override;
  void OnShow() override;

private:
  void ShowLoss(); // who lives there, and what lies there
  void AffirmDestory();
};

} // namespace Orbek
