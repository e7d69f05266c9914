// The tree of ideas: technologies, what each needs before it, and the next step of the chosen one.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/ui/price.h"

namespace Orbek {

// One idea in the tree.
class TeyItem : public Component {
public:
  int Leve_id = 1;                  // technology
  vec4 GrayColor{1}, GrayYellow{1}; // the line to the one before: not reached yet, reached
  Ref<Button> levelEnt_Btn;
  Ref<SceneObject> lock_obj, Gray_OBJ, yellow, blue;
  Ref<Image> icon_Img, Grayicon_Img, lineGray;
  Ref<Text> level_Text;
  FIELDS(Leve_id, GrayColor, GrayYellow, levelEnt_Btn, lock_obj, Gray_OBJ, yellow, blue, icon_Img, Grayicon_Img,
         lineGray, level_Text)

  bool isUnlock() const; // what it needs is known
  void SetShow(bool chosen);
  void DrawLine(const TeyItem& before);
};

class A_NewTey : public UIBase {
public:
  Ref<SceneObject> moveTeyTran;    // the tree
  Ref<SceneObject> Hint, Down_Obj; // nothing is chosen; the chosen one
  Ref<Image> DownLevel_img;
  Ref<Text> topDes_text, CenterDes_Text, DownLevel_Text, up_Text;
  Rows<Price> Costs;
  Ref<Button> Dim, Close_Btn, up_btn;
  Ref<SceneObject> uphide_obj;                              // it can't be paid, or something else comes first
  Ref<Text> Closed;                                         // what stands there
  Ref<SceneObject> fx_UInewtey_jiesuo, fx_UInewtey_shengji; // a new idea, a better one
  FIELDS_AFTER(UIBase, moveTeyTran, Hint, Down_Obj, DownLevel_img, topDes_text, CenterDes_Text, DownLevel_Text, up_Text,
               Costs, Dim, Close_Btn, up_btn, uphide_obj, Closed, fx_UInewtey_jiesuo, fx_UInewtey_shengji)

  void Select(int technology); // 0: none

protected:
  void OnInit() override;
  void OnShow() override;
  void OnHide() override;

private:
  void ShowAll();
  void SetDownShow();
  void Upgrade();
  std::vector<TeyItem*> TeyItems;
  int curTeyID = 0;
};

} // namespace Orbek
