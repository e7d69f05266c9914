// Effects: smoke, sparks, leaves, confetti and the like. They are authored as text (content/effects).
#pragma once
#include "engine/content/check.h"
#include "engine/core/object.h"
#include "engine/render/fleck.h"
#include <deque>

namespace ember {

NAMES(Fleck::Shape, Soft, Disc, Square, Star, Leaf, Ring, Drop, Streak)

// A stream of flecks. Pairs are ranges from which each fleck draws its own.
struct Emitter {
  Fleck::Shape shape = Fleck::Soft;
  float rate = 0;              // flecks a second
  int burst = 0;               // flecks at once, at the beginning
  float delay = 0, length = 0; // when it begins, and for how long it streams; 0: as long as the effect plays
  vec2 life{1, 1};             // seconds
  vec3 from{0}, area{0};       // where flecks begin: a place, and how far around it
  vec3 direction{0, 1, 0};
  float spread = 0; // degrees round the direction
  vec2 speed{0, 0};
  float drag = 0;
  vec3 pull{0};                               // acceleration: gravity, wind
  vec2 size{.1f, .1f};                        // at the beginning and at the end
  float vary = .3f;                           // how much sizes differ
  std::vector<std::string> colors{"#ffffff"}; // over a life; the last two digits are the opacity
  std::vector<std::string> tints;             // each fleck takes one of them, on top
  vec2 turn{0, 0}, spin{0, 0};                // degrees; degrees a second
  float sway = 0;                             // how far it swings to the sides
  float glow = 0;                             // 1: adds light
  bool lying = false;                         // flecks lie on the ground
  bool trail = false;                         // flecks stay where they began when the object moves on
  FIELDS(shape, rate, burst, delay, length, life, from, area, direction, spread, speed, drag, pull, size, vary, colors,
         tints, turn, spin, sway, glow, lying, trail)

  std::vector<vec4> linear, linearTints; // for drawing
};

struct ParticleEffect {
  float length = 0; // seconds; 0: until it is stopped
  std::vector<Emitter> emitters;
  FIELDS(length, emitters)
  float Longest() const; // life of any fleck
};

// Stands in the world, or between the elements of a window.
class Particles : public Component {
public:
  std::string effect;        // a missing one is skipped
  bool playOnStart = true;   // with each activation
  std::optional<float> size; // of the whole effect, in units of its object: 1 in the world, 100 in a window
  float speed = 1;

  // All of them with the particles on every object below.
  void Play();                              // from the start, or on after a pause
  void Stop();                              // no new flecks; those that fly end their life
  void Clear();                             // nothing is left at once
  void Pause();                             // until Play
  void Restart();                           // from the start in any case
  bool Playing() const { return playing_; } // until the last fleck has gone

  void SetEffect(const std::string& name);
  void SetEffect(ParticleEffect made); // by code

  // What is to be seen now, in the world.
  void Collect(std::vector<Fleck>& flecks) const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  FIELDS(effect, playOnStart, size, speed)
  void Check(ContentCheck& check) override { check.Needs(effect, "effect", "effects"); }

private:
  template <class Call> void All(const Call& call);
  void Begin();
  void Collect(const Emitter& emitter, float number, std::vector<Fleck>& flecks) const;
  vec3 Began(float age) const; // where the object was then
  std::shared_ptr<const ParticleEffect> loaded_;
  float age_ = 0, end_ = 0; // no flecks begin after the end
  float seed_ = 0;
  bool playing_ = false, paused_ = false;
  bool flat_ = false; // in a window
  std::deque<std::pair<float, vec3>> way_;
};

} // namespace ember
