// Objects that go by themselves after a time.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Returns to its pool.
class AutoDespawn : public Component {
public:
  float DespawnTime = 10;
  FIELDS(DespawnTime)
  void SetDespawnTime(float time) { DespawnTime = time; }
  void OnEnable() override;
};

class AutoHide : public Component {
public:
  float hideTime = 1;
  FIELDS(hideTime)
  void OnShow();
  void OnHide();
  void SetHideTime(float time) { hideTime = time; }
  void OnFrame() override;

protected:
  float left_ = 0;
};

// Lets the countdown that runs end before another one begins.
class AutoHide_Alpha : public AutoHide {
public:
  AutoHide_Alpha() { hideTime = 3; }
  void OnShow();
};

// The same, or at a tap. The timer starts at 1: it stays for CloseTime - 1 seconds.
class CloseSelf : public Component {
public:
  Ref<Button> close;
  float CloseTime = 3;
  FIELDS(close, CloseTime)
  void OnStart() override;
  void OnFrame() override;

private:
  float timer_ = 1;
};

// Only there while the scene is being made.
class GameStarHide : public Component {
public:
  void OnStart() override;
};

// A shape that only the making of the scene needed.
class HideCollider : public Component {
public:
  void OnCreate() override;
};

} // namespace Orbek
