// What somebody on the island says, in a bubble over his head. It lies before all signs, can be read from any distance,
// and stays on the screen as long as he does.
#pragma once
#include "game/framework/floating_text.h"

namespace Orbek {

class DialogWorld : public PassingText {
public:
  Ref<SceneObject> tail; // of the bubble: it points at him
  FIELDS_AFTER(PassingText, tail)
  Ref<SceneObject> move_pos; // who speaks

  static bool Seen(const SceneObject& speaker); // he is on the screen, beside the buttons
  void Say(SceneObject& speaker, const std::string& words);
  bool Near(const SceneObject& other) const; // two bubbles there would lie on each other
  bool Covers(const DialogWorld& other) const;
  bool interrupts = false; // he has walked to somebody who speaks: one doesn't see what he says
  void OnLate() override;

private:
  Routine Stay() override;
};

} // namespace Orbek
