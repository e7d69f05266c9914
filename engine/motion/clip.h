// Clips: what moves when. One format for models, windows and 2D figures.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/maths.h"

namespace ember {

// What a track changes on its target.
enum class Channel : int { Move, Turn, Scale, Active, Color, Opacity, Sprite, Fill, Parameter };
NAMES(Channel, Move, Turn, Scale, Active, Color, Opacity, Sprite, Fill, Parameter)

struct Key {
  float time = 0;
  vec4 value{0};    // Move, Scale: units; Turn: degrees; Active: 0 or 1; the rest in x or as colour
  std::string name; // Sprite
  FIELDS(time, value, name)
};

struct Track {
  std::string part; // a part of the model, or the path of an object below; empty for the animated object itself
  Channel channel = Channel::Move;
  std::string parameter; // Parameter: the material's name for it
  bool stepped = false;  // jumps from key to key; otherwise keys are eased
  std::vector<Key> keys;
  FIELDS(part, channel, parameter, stepped, keys)
};

struct ClipEvent {
  float time = 0;
  std::string name; // handed to Component::OnClipEvent
  FIELDS(time, name)
};

struct Clip {
  std::string name;
  float length = 1;
  bool loop = false;
  std::vector<Track> tracks;
  std::vector<ClipEvent> events;
  FIELDS(name, length, loop, tracks, events)
};

// Something whose parts a clip can move without their being objects, such as a model.
class Poser {
public:
  virtual ~Poser() = default;
  virtual int FindPart(std::string_view name) const = 0; // -1: none
  // Offsets from the part's resting place.
  virtual void Pose(int part, vec3 move, quat turn, vec3 scale) = 0;
  // The clips that came with it.
  virtual const std::vector<Clip>& Clips() const = 0;
};

} // namespace ember
