// "Somebody will come!": a word that pops up and fades.
#pragma once
#include "engine/ui/image.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class UIPopAnim : public UIBase {
public:
  float alpha0 = 0, alphaSpeed = 0.9f; // a second
  Ref<Group> cg;
  Ref<SceneObject> textBg_Obj;
  FIELDS_AFTER(UIBase, alpha0, alphaSpeed, cg, textBg_Obj)

  void OnShow() override;
  void OnFrame() override;

private:
  bool isShow_ = false;
};

} // namespace Orbek
