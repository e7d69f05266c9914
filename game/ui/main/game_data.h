// How the villagers live, and what the island makes and uses up in a minute.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

// One of the things that they live on: plenty, just enough, too little.
class ServivalResItem : public Component {
public:
  int m_ItemTyoe = 0; // food, meals, health
  Ref<SceneObject> StateIcon01, StateIcon02, StateIcon03;
  Ref<Text> StateStr;
  FIELDS(m_ItemTyoe, StateIcon01, StateIcon02, StateIcon03, StateStr)
  void ShowItem();
};

// A resource, by its id. A tap leads to where it is made.
class ResCreatItemBase : public RowOf<int> {
public:
  Ref<Image> ResIcon;
  Ref<Text> CurrResNum, CreatResNum, CostResNum;
  Ref<Button> TipBtn; // there is a reason to worry
  Ref<SceneObject> ShowTipPos;
  FIELDS(ResIcon, CurrResNum, CreatResNum, CostResNum, TipBtn, ShowTipPos)
  void OnCreate() override;
  void Show() override;

private:
  void Explain();
};

class UIGameData : public UIBase {
public:
  Ref<Button> m_CloseBtnBig, m_CloseBtn, m_ServivalResTipBtn, m_ResCreatTipBtn;
  Ref<SceneObject> m_ServivalResItemParent, m_ServivalResTipStr, m_ResCreatItemParent, m_ResCreatTipStr;
  Rows<ResCreatItemBase> m_ResCreatItemCreatParent;
  Ref<Rect> Beach;       // below a short list
  Ref<SceneObject> Song; // the work song is in what the list says
  FIELDS_AFTER(UIBase, m_CloseBtnBig, m_CloseBtn, m_ServivalResTipBtn, m_ResCreatTipBtn, m_ServivalResItemParent,
               m_ServivalResTipStr, m_ResCreatItemParent, m_ResCreatTipStr, m_ResCreatItemCreatParent, Beach, Song)

  void OnInit() override;
  void OnShow() override;

private:
  void ShowPanel();
};

} // namespace Orbek
