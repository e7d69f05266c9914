// The window of a building. It rises below it and says what it does, who works there and what its next level brings.
//
// Which one opens stands in the building's own template (`BuildInfoBase: {window: UICanteen}`). A kind of its own is a
// template that uses kit/building and says which values it shows; see building_value.h. More than values goes into a
// BuildingPanel.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_base.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct BuildingWindowData : UIDataBase {
  Ref<BuildingBase> m_BuildingBase;
  int kind = 0; // for scripts and templates, in its place: the first of these buildings
  FIELDS(kind)
};

class BuildingWindow : public UIWindow<BuildingWindowData> {
public:
  Ref<SceneObject> m_WindowTran; // rises
  Ref<Text> m_BuildName;
  Ref<Button> BigCloseBtn, m_CloseBtn;
  Maybe<Button> m_DestoryBtn, m_MoveBuildBtn;
  Maybe<Image> m_FrozenMask, m_FrozenIcon;
  FIELDS_AFTER(UIBase, mPanelData, m_WindowTran, m_BuildName, BigCloseBtn, m_CloseBtn, m_DestoryBtn, m_MoveBuildBtn,
               m_FrozenMask, m_FrozenIcon)

  BuildingWindow() { clearsView = true; }
  BuildingBase& Building() const { return *mPanelData.m_BuildingBase; }
  // "Canteen Lv. 2", as it stands on the ribbon.
  static std::string Title(const BuildingBase& building);
  void OnFrame() override;

protected:
  void OnInit() override;
  void OnShow() override;
  void OnHide() override;

private:
  void ShowPanel(); // name and frost
  void ShowTools(); // not during a raid
  void Rise();
  void Aim();     // the camera: the building, and how far it reaches, in the middle of what the sheet leaves free
  void Uncover(); // hides what stands before it, such as the lighthouse
  void DestroyBuild();
  void MoveBuild();
  std::vector<Ref<BuildInfoBase>> aside_; // hidden meanwhile
  std::optional<float> rest_;             // where the sheet stands
  float height_ = 0;                      // of the sheet when the camera was aimed
  bool tools_[2] = {};                    // whether this kind can be moved, and taken down
};

} // namespace Orbek
