#include "game/ui/small/pop_anim.h"

namespace Orbek {
COMPONENT(UIPopAnim)

void UIPopAnim::OnShow() {
  cg->opacity = 1;
  isShow_ = true;
  textBg_Obj->transform.SetLocalScale(1);
  Sequence pop(*this);
  pop.Next().Scale(textBg_Obj, 1.2f, 0.3f).Ease(Ease::OutBack);
  pop.Next().Scale(textBg_Obj, 1, 0.5f).Ease(Ease::OutBack);
  pop.Then([this] { isShow_ = false; });
}

void UIPopAnim::OnFrame() {
  if (isShow_) return;
  cg->opacity -= alphaSpeed * InWorld().clock.Delta();
  if (cg->opacity > 0.15f) return;
  isShow_ = true;
  cg->opacity = alpha0;
  ClosePanel();
}

} // namespace Orbek
