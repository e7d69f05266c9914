// A plain collection of the heroes. Here their pieces raise them, level by level.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

enum class CardType { Unlock, NotUnlock, WaitUnlock }; // here, could come, has no place to work yet

class CardItem : public RowOf<int> { // a hero, by its id
public:
  Ref<Image> Item_img, npc_img;
  Ref<Text> lv_Text, tips_Text, progress_Text;
  Ref<Slider> progress_Obj;
  Ref<SceneObject> lock_img, tips_obj, green_Obj;
  Ref<Button> up_Btn;
  FIELDS(Item_img, npc_img, lv_Text, tips_Text, progress_Text, progress_Obj, lock_img, tips_obj, green_Obj, up_Btn)
  void OnCreate() override;
  void Show() override;
};

class UICard : public UIBase {
public:
  Ref<Button> close_Btn;
  Rows<CardItem> titleUnlock_Obj, titleNotUnlock_Obj, titleWaitUnlock_Obj;
  Ref<SceneObject> tips_Obj; // more about one of them
  Ref<CardItem> Shown;
  Ref<Button> closeTp_Btn, up_Btn;
  Ref<Text> titleTop_Text, titleTips_Text, skAdd_Text;
  FIELDS_AFTER(UIBase, close_Btn, titleUnlock_Obj, titleNotUnlock_Obj, titleWaitUnlock_Obj, tips_Obj, Shown,
               closeTp_Btn, up_Btn, titleTop_Text, titleTips_Text, skAdd_Text)

  void SetCardTips(int id);
  void OnInit() override;
  void OnShow() override;

private:
  void ShowAll();
  void UpLevel();
};

} // namespace Orbek
