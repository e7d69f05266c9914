// Sounds that play from sources on objects.
//
//   auto chop = LoadSound("chop");
//   source->PlayOnce(chop, 0.6f);
//
// Only a game with a window opens the sound device. Without one every call works the same, in silence, and sounds take
// as long as they would.
#pragma once
#include "engine/audio/sound.h"
#include "engine/core/object.h"
#include "engine/core/world.h"

namespace ember {

// A packed sound by its name. A missing one is logged and gives none, which every source accepts.
std::shared_ptr<const Sound> LoadSound(const std::string& name);

class AudioSource : public Component {
public:
  std::shared_ptr<const Sound> clip;
  bool loop = false;
  // Heard from where the object stands, however it moves: at full strength up to `near`, not at all from `far` on.
  bool positional = false;
  float near = 12, far = 60;

  // Scales whatever the source plays, also what has begun.
  float Volume() const { return volume_; }
  void SetVolume(float volume) { volume_ = volume; }

  // Plays the clip from its start, in place of the clip that was playing.
  void Play(float pitch = 1);
  // Plays over whatever already sounds. This sound keeps its own volume and pitch; it never loops.
  void PlayOnce(std::shared_ptr<const Sound> sound, float volume = 1, float pitch = 1);
  void Stop();  // everything, as when the object becomes inactive
  void Pause(); // everything; Resume goes on at the same place
  void Resume();

  bool Playing() const; // something sounds now
  bool Free() const;    // nothing plays or waits to go on

  void OnDisable() override { Stop(); }
  FIELDS(loop, positional, near, far, volume_)

private:
  float volume_ = 1;
};

// Where positional sounds are heard: the object's place and turn. The newest active one counts.
class AudioListener : public Component {
public:
  void OnLate() override;
};

class Audio : public System {
public:
  static constexpr Step Steps[] = {Step::Layout}; // when everything has moved
  Audio();
  ~Audio() override;
  void OnStep(Step) override;

  // False when there is none. Call it once, before any sound plays.
  bool OpenDevice();
  // Silence while the game is in the background. What begins meanwhile is heard only if it loops, and afterwards.
  void Suspend(bool suspended);
  // How many sounds play or pause, for tests and the developer tools.
  size_t Count() const { return voices_.size(); }

private:
  friend class AudioSource;
  friend class AudioListener;
  struct Device;
  struct Voice;
  void Start(AudioSource& source, std::shared_ptr<const Sound> sound, float volume, float pitch, bool isClip);
  void Stop(const AudioSource& source, bool onlyClip);
  void SetPaused(const AudioSource& source, bool paused);

  std::unique_ptr<Device> device_;
  std::vector<std::unique_ptr<Voice>> voices_;
  bool suspended_ = false;
};

} // namespace ember
