// Clips: what moves when. One format for models, windows and 2D figures.
#pragma once
#include "engine/core/fields.h"
#include "engine/core/maths.h"
#include <memory>

namespace ember {

// What a track changes on its target.
enum class Channel : int { Move, Turn, Scale, Active, Color, Opacity, Sprite, Fill, Parameter };
NAMES(Channel, Move, Turn, Scale, Active, Color, Opacity, Sprite, Fill, Parameter)

struct Key {
  float time = 0;
  // Move: offset from the resting place; Turn: degrees from the resting pose; Scale: factors; Active: 0 or 1;
  // Color: red to alpha; the rest in x.
  vec4 value{0};
  std::string name = {}; // Sprite
  FIELDS(time, value, name)
};

struct Track {
  std::string part; // a part of the model, or the path of an object below; empty for the animated object itself
  Channel channel = Channel::Move;
  std::string parameter = {}; // Parameter: the material's name for it
  std::vector<Key> keys = {}; // in order of time
  FIELDS(part, channel, parameter, keys)
};

struct ClipEvent {
  float time = 0;
  std::string name; // handed to Component::OnClipEvent
  FIELDS(time, name)
};

// Values are eased from key to key; Active and Sprite jump. In a loop the last key leads back to the first one.
struct Clip {
  std::string name;
  float length = 1;
  bool loop = true;
  std::vector<Track> tracks = {};
  std::vector<ClipEvent> events = {}; // in order of time
  FIELDS(name, length, loop, tracks, events)
};
using Clips = std::vector<Clip>;

// The eased value at a time within the clip.
vec4 ValueAt(const Track& track, const Clip& clip, float time);
// The key that has begun last, for values that jump.
const Key& KeyAt(const Track& track, float time);

// Something whose parts a clip can move without their being objects, such as a model. A component implements it.
class Poser {
public:
  virtual ~Poser() = default;
  virtual int FindPart(std::string_view name) const = 0; // -1: none
  // Offsets from the part's resting place.
  virtual void Pose(int part, vec3 move, quat turn, vec3 scale) = 0;
  // The clips that came with it. Parts are looked up again when this changes.
  virtual std::shared_ptr<const Clips> OwnClips() const = 0;
  // Everything but its place: colour, opacity, sprite, parameters ... `name` is the track's parameter.
  virtual void Set(int /*part*/, Channel, const Key& /*value*/, const std::string& /*name*/) {}
  // Whether anyone looks: poses that nobody sees may be left out.
  virtual bool Seen() const { return true; }
};

} // namespace ember
