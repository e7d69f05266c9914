// Where a playing clip is.
#pragma once
#include "engine/motion/clip.h"

namespace ember {

class Playhead {
public:
  Playhead() = default;
  Playhead(std::shared_ptr<const Clips> from, const Clip& clip)
      : loop(clip.loop), from_(std::move(from)), clip_(&clip) {}

  float speed = 1; // also 0 and negative
  bool loop = false;

  explicit operator bool() const { return clip_ != nullptr; }
  const Clip* operator->() const { return clip_; }
  const Clip& operator*() const { return *clip_; }
  float Length() const { return clip_ ? clip_->length : 0; }
  // In a loop the time grows past the length.
  double Time() const { return time_; }
  void SetTime(double time) { time_ = time; }
  double NormalisedTime() const { return Length() > 0 ? time_ / Length() : 0; }
  void SetNormalisedTime(double time) { time_ = time * Length(); }

  // Goes on by this many seconds at its speed and adds the name of each event on the way, exactly once a pass. False
  // when it has come to its end.
  bool Advance(double seconds, std::vector<std::string_view>& passed);

private:
  std::shared_ptr<const Clips> from_; // keeps the clip
  const Clip* clip_ = nullptr;
  double time_ = 0;
};

} // namespace ember
