/*
 * Gathers what is reported between frames and hands it over in OnStep, so that touches, wheel,
 * keys and text stay the same for a whole frame. Touches queue in waiting_, and a step takes at
 * most one report of each finger.
 */
#include "engine/input/input.h"

namespace ember {

void Input::Report(int id, TouchPhase phase, vec2 position) {
  // Several moves between two frames are one.
  if (phase == TouchPhase::Moved && !waiting_.empty())
    for (auto last = waiting_.rbegin(); last != waiting_.rend(); ++last)
      if (last->id == id) {
        // Moving on past a Began or Ended would change the order of the finger's phases.
        if (last->phase != TouchPhase::Moved) break;
        last->position = position;
        return;
      }
  waiting_.push_back({id, position, phase});
}

void Input::ReportWheel(float notches, vec2 position) {
  nextWheel_ += notches;
  position_ = position;
}

bool Input::KeyPressed(const std::string& key) const {
  return std::find(keys_.begin(), keys_.end(), key) != keys_.end();
}

void Input::OnStep(Step) {
  std::erase_if(touches_, [](const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
  });
  for (Touch& touch : touches_) touch.phase = TouchPhase::Stationary;

  std::vector<int> served;
  std::erase_if(waiting_, [&](const Touch& next) {
    // Began and Ended reported together thus show as Began in this frame, Ended in the next, and
    // the touch is gone in the third.
    if (std::find(served.begin(), served.end(), next.id) != served.end()) return false; // its next phase waits a frame
    served.push_back(next.id);
    auto present = std::find_if(touches_.begin(), touches_.end(), [&](const Touch& t) { return t.id == next.id; });
    if (present != touches_.end()) *present = next;
    else if (next.phase == TouchPhase::Began) touches_.push_back(next);
    return true;
  });
  if (!touches_.empty()) position_ = touches_[0].position;

  wheel_ = std::exchange(nextWheel_, 0.f);
  keys_ = std::exchange(nextKeys_, {});
  typed_ = std::exchange(nextTyped_, {});
}

} // namespace ember
