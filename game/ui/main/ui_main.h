// The main screen: what one has at the top, what one does at the bottom, the island between them. Its parts have
// components of their own; here is what is left: the settlement's numbers, the build button, red dots, and what the
// guide shows and hides.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class UIMain : public UIBase {
public:
  Ref<Text> popLeis_Text, prosperity_Text;
  Ref<Button> prestige_bg;
  Ref<SceneObject> prestigeTips_Obj, UIhuoquG_Obj;
  Ref<Button> build_Btn;
  Ref<Image> CreatBuildIcon, CreatBuildBtnBG;
  Ref<Text> build_Text;
  Ref<Button> AddPop_btn, Btn01_btn, Store_btn, Chapter_btn, m_TaskPanelBtn;
  Ref<SceneObject> lock_obj, m_IllustratedLockObj, m_IllustratedRedPointObj;
  Ref<SceneObject> m_PeopleMgrTip, pop_obj, pop_Btn_red, Pop2_Obj, btnEffPop_obj, _signObj, _signRedSpot;
  Ref<SceneObject> map_obj, storeTip_obj; // one may sail on; a crate waits
  Ref<SceneObject> shopRed, redAddPop_Obj;
  Ref<Text> popCd_Text;
  Ref<SceneObject> Down_Obj, Adv_Obj, regularAdv_obj, DAY_TIPS_Obj;
  Ref<SceneObject> m_GetMultiItemParent, Bindong;
  Ref<Group> Aside;                                // everything but the diamonds
  Ref<SceneObject> Left, Needs, EFFAdv_Obj, Right; // the columns of buttons at the edges
  FIELDS_AFTER(UIBase, popLeis_Text, prosperity_Text, prestige_bg, prestigeTips_Obj, UIhuoquG_Obj, build_Btn,
               CreatBuildIcon, CreatBuildBtnBG, build_Text, AddPop_btn, Btn01_btn, Store_btn, Chapter_btn,
               m_TaskPanelBtn, lock_obj, m_IllustratedLockObj, m_IllustratedRedPointObj, m_PeopleMgrTip, pop_obj,
               pop_Btn_red, Pop2_Obj, btnEffPop_obj, _signObj, _signRedSpot, map_obj, storeTip_obj, shopRed,
               redAddPop_Obj, popCd_Text, Down_Obj, Adv_Obj, regularAdv_obj, DAY_TIPS_Obj, m_GetMultiItemParent,
               Bindong, Aside, Left, Needs, EFFAdv_Obj, Right)

  void OnInit() override;
  void OnShow() override;
  void OnFrame() override;
  void OnDestroy() override;
  static bool StepsAside(); // for a building that is placed or looked at

  // ---- what the guide shows and hides ----
  void HideDownUi();                                   // as its present step wants it
  void ShowBuildBtn() { Arrange(true, false, false); } // only what one builds with
  void ShowAllUI() { Arrange(true, true, true); }
  void HideDownUi_trig() { DAY_TIPS_Obj->SetActive(false); }
  void ShowTaskBtn() { m_TaskPanelBtn->Object().SetActive(true); }
  void ShowMapBtn() { Chapter_btn->Object().SetActive(true); }

  void ShowGetPropAni(int propId, int num); // flies to its counter
  SceneObject* PlaceOf(int resource) const; // where it is kept on the screen
  void OnPopBtn();                          // look here for newcomers

  // Ice over the edges of the screen, on the snow island. Nothing in play asks for it yet.
  void OpenBindong();
  void CloseBindong();

private:
  void OnMonkeyShow();
  void ShowProsperity();
  void ShowIdeas();
  void ShowCreatBtnState();
  void UpDateIllustratedBtn();
  void CheckMapTips();
  void CheckRedPoints();
  void Build();
  void Arrange(bool dock, bool signal, bool others);
  std::unique_ptr<Span> coming_; // buttons that appear one by one
  bool aside_ = false;
  int prosperity_ = -1; // as last shown
};

} // namespace Orbek
