// The base of things in the world that can be pressed and picked: they pop up a little.
#pragma once
#include "engine/core/log.h"
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/tables/orbek.h"

namespace Orbek {

class Btn2D3D : public Component, public ClickHandler, public PressHandler {
public:
  vec3 Vec{1.1f, 1, 1.1f}; // how far it pops
  bool isOnPick = false;   // picked when the pop is over
  FIELDS(Vec, isOnPick)

  void OnClick(const Pointer&) override { LogInfo("OnPointerClick" + Object().name); }
  void OnDown(const Pointer&) override { LogInfo("OnPointerDown"); }
  void OnUp(const Pointer&) override { LogInfo("OnPointerUp"); }
  virtual void OnPick() {}
  virtual void OnPickOther() {}
  virtual void OnEnter(SceneObject&) {}
  virtual void OnStay(SceneObject&) {}
  virtual void OnExit(SceneObject&) {}
  using PressHandler::OnExit; // a finger's

  void DOScale() { // a second call during the pop picks at once
    if (pop_.Playing()) OnPick();
    else Pop(isOnPick);
  }
  void DOScale(bool) { // never picks
    if (!pop_.Playing()) Pop(false);
  }

private:
  void Pop(bool pick) {
    pop_ = Tween(*this).Scale(*this, Vec, 0.2f).From(1).Ease(Ease::Linear).Then([this, pick] {
      Where().SetLocalScale(1);
      if (pick) OnPick();
    });
  }
  Tween pop_;
};

} // namespace Orbek
