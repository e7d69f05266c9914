// Fingers, mouse and keys, as they are in this frame. The mouse counts as a finger.
#pragma once
#include "engine/core/world.h"

namespace ember {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
  int id;
  vec2 position; // pixels from the bottom left
  TouchPhase phase;
};

class Input : public System {
public:
  static constexpr Step Steps[] = {Step::Input};
  void OnStep(Step) override;

  vec2 ScreenSize() const { return screenSize_; }
  void SetScreenSize(vec2 pixels) { screenSize_ = pixels; }

  const std::vector<Touch>& Touches() const { return touches_; }

  // The primary pointer: the first finger, or the mouse.
  bool Pressed() const { return Primary(TouchPhase::Began); }
  bool Released() const { return Primary(TouchPhase::Ended) || Primary(TouchPhase::Cancelled); }
  bool Held() const { return !touches_.empty() && !Released(); }
  vec2 Position() const { return position_; }

  float Wheel() const { return wheel_; }              // notches turned in this frame, up is positive
  bool KeyPressed(const std::string& key) const;      // "Space", "F1", "A" ...
  const std::string& Typed() const { return typed_; } // text entered in this frame; "\b" takes back a letter

  // What the window, a script or a test reports. A finger goes through one phase a frame, however fast it was.
  void Report(int id, TouchPhase phase, vec2 position);
  void ReportWheel(float notches, vec2 position);
  void ReportKey(std::string key) { nextKeys_.push_back(std::move(key)); }
  void ReportText(std::string_view text) { nextTyped_ += text; }

private:
  bool Primary(TouchPhase phase) const { return !touches_.empty() && touches_[0].phase == phase; }
  vec2 screenSize_{720, 1280}, position_{0};
  std::vector<Touch> touches_, waiting_;
  float wheel_ = 0, nextWheel_ = 0;
  std::vector<std::string> keys_, nextKeys_;
  std::string typed_, nextTyped_;
};

} // namespace ember
