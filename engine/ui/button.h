// Something to press. It shrinks under the finger and acts on release.
//
//   button->clicked.Listen(*this, [this] { Buy(); });
//   button->clicked();                    // raised from code, whatever the button's state
#pragma once
#include "engine/ui/pointer.h"

namespace ember {

class Button : public Component, public PressHandler, public ClickHandler {
public:
  Event<> clicked;

  bool interactable = true; // false: greyed, and clicks don't count
  bool greys = true;        // whether it shows that
  float shrink = 0.9f;      // its scale under the finger; 1 for none
  bool repeats = false;     // held, it clicks on: after half a second, then ten times a second
  bool grey = false;        // looks as if it couldn't be pressed; a tap still counts, to say why

  bool careful = false; // spends what one would miss: no second tap that was meant for something else counts

  // Whether it lies where something else has just been tapped, and waits a moment.
  bool Waits() const { return careful && TappedElse(); }
  // Itself and every group around it.
  bool Interactable() const;

  void OnDown(const Pointer&) override;
  void OnUp(const Pointer&) override;
  void OnExit(const Pointer&) override;
  void OnClick(const Pointer&) override;
  void OnFrame() override;
  void OnDisable() override;
  FIELDS(interactable, greys, shrink, repeats, grey, careful)

private:
  bool TappedElse() const;
  void SpringBack();
  void Repeat();
  void Click();
  bool held_ = false, repeated_ = false;
  double nextClick_ = 0;
  vec3 rest_{1}; // its scale when nobody touches it
  enum { Resting, Shrinking, Springing } state_ = Resting;
  float time_ = 0, from_ = 1; // part of the resting scale at the start of the movement
  float now_ = 1;
};

} // namespace ember
