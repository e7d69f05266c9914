// What can be built: the boat on top, whose level opens the rest, and below it everything else, what can be built first
// above what can't yet.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/ui/build/boat_card.h"
#include "game/ui/price.h"

namespace Orbek {

// One kind of building, by its id.
class BuildCreatItem : public RowOf<int> {
public:
  Ref<SceneObject> m_UnlcokObj, m_MaxTipObj, Costs, Free;
  Ref<Text> m_UnlcokDes, m_BuildName, m_BuildDes;
  Ref<Image> m_BuildIcon;
  Rows<Price> m_MatsParent;
  Ref<Button> m_CreatBtn, Raise; // there are enough, and one of them can have its next level
  FIELDS(m_UnlcokObj, m_MaxTipObj, Costs, Free, m_UnlcokDes, m_BuildName, m_BuildDes, m_BuildIcon, m_MatsParent,
         m_CreatBtn, Raise)

  enum class State { CanCreat, Short, Most, Locked };
  static State StateOf(int building);
  static std::string WhatItNeeds(int building); // before it may stand: the boat's level

  void Show() override;
  void SetFirst(bool first); // the one to press
  void OnCreate() override;

private:
  void CreatBuild();
};

class UIBuCreat : public UIBase {
public:
  Ref<Button> m_CloseBtnBig, m_CloseBtn;
  Ref<LightHouseBuildItem> m_LightHouseBuildItem;
  Ref<ScrollView> m_scrollRect;
  Rows<BuildCreatItem> m_ItemParent;
  FIELDS_AFTER(UIBase, m_CloseBtnBig, m_CloseBtn, m_LightHouseBuildItem, m_scrollRect, m_ItemParent)

  void OnInit() override;
  void OnShow() override;
  // For the guide and tasks: scrolls to a building and hands out its button; null when it isn't listed.
  Button* GetItemBuildBtn(int building);
  void ShowCreateBtnPartic(int building); // the same, with a mark on it: this one is wanted

private:
  void ShowPanel();
  void ChooseFirst();
  void Want(int building);
  int wanted_ = 0; // what a task asks for
  Ref<SceneObject> mark_;
};

} // namespace Orbek
