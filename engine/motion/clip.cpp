#include "engine/motion/clip.h"
#include "engine/motion/playhead.h"

namespace ember {

const Key& KeyAt(const Track& track, float time) {
  size_t place = 0;
  while (place + 1 < track.keys.size() && track.keys[place + 1].time <= time) ++place;
  return track.keys[place];
}

vec4 ValueAt(const Track& track, const Clip& clip, float time) {
  const Key& a = KeyAt(track, time);
  const bool last = &a == &track.keys.back();
  if (time <= a.time || (last && !clip.loop)) return a.value;
  const Key& b = last ? track.keys.front() : *(&a + 1);
  const float end = last ? clip.length : b.time;
  if (end <= a.time) return a.value;
  const float t = (time - a.time) / (end - a.time);
  return a.value + (b.value - a.value) * (t * t * (3 - 2 * t));
}

bool Playhead::Advance(double seconds, std::vector<std::string_view>& passed) {
  const double length = Length(), before = time_;
  if (!clip_ || length <= 0) return false;
  double now = before + seconds * speed;
  const bool ended = !loop && (speed < 0 ? now <= 0 : speed > 0 && now >= length);
  time_ = ended ? (speed < 0 ? 0 : length) : now;
  if (clip_->events.empty() || now == before) return !ended;

  // Between two frames lie the events from the earlier time up to, but not at, the later one: so none that falls on
  // the border is passed twice or never. Those at the very end count as shortly before it.
  const double last = length * (1 - 1e-9);
  if (ended) now = time_;
  const auto [low, high] = std::minmax(before, now);
  const auto add = [&, low = low, high = high](int64_t pass, const ClipEvent& event) {
    const double at = double(pass) * length + std::min(double(event.time), last);
    if (at >= low && at < high) passed.push_back(event.name);
  };
  const auto first = int64_t(std::floor(before / length)), final = int64_t(std::floor(now / length));
  if (speed > 0)
    for (int64_t pass = first; pass <= final; ++pass)
      for (auto& event : clip_->events) add(pass, event);
  else
    for (int64_t pass = first; pass >= final; --pass)
      for (size_t i = clip_->events.size(); i-- > 0;) add(pass, clip_->events[i]);
  return !ended;
}

} // namespace ember
