// Effects: smoke, sparks, leaves, confetti and the like. They are authored as text (content/effects).
#pragma once
#include "engine/core/object.h"
#include "engine/render/world_renderer.h"

namespace ember {

struct ParticleEffect;

// Stands in the world, or between the elements of a window, which then draws its flecks.
class Particles : public Component {
public:
  std::string effect;      // a missing one is skipped
  bool playOnStart = true; // with each activation
  float size = 1;          // in units of the world; in a window, of the canvas
  float speed = 1;
  vec4 color{1};

  // All of them with the particles on every object below.
  void Play();  // from the start, or on after a pause
  void Stop();  // no new flecks; those that fly end their life
  void Clear(); // nothing is left at once
  void Pause();
  void Restart() { Clear(), Play(); }
  bool Playing() const { return playing_; } // until the last fleck has gone

  void SetEffect(const std::string& name);

  // What is to be seen now, in the object's own space.
  void Collect(std::vector<Fleck>& flecks) const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  FIELDS(effect, playOnStart, size, speed, color)

private:
  std::shared_ptr<const ParticleEffect> loaded_;
  double age_ = 0, stoppedAt_ = -1;
  bool playing_ = false, paused_ = false;
};

} // namespace ember
