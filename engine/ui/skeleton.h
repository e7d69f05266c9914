// A flat figure of the interface that moves, such as a treasure box. See figure.h for how it is written.
//
//   Skeleton: {figure: skeletons/box, play: idle}
//
// It stands with its origin on the pivot of its rectangle.
#pragma once
#include "engine/content/check.h"
#include "engine/core/event.h"
#include "engine/motion/motions.h"
#include "engine/motion/rig.h"
#include "engine/ui/figure.h"
#include "engine/ui/graphic.h"

namespace ember {

class Skeleton : public Graphic, public Poser, public PlaysClips {
public:
  std::string figure; // "archive/name"; see Load
  std::string play;   // loops from each activation on
  float speed = 1;
  FIELDS_AFTER(Graphic, figure, play, speed)

  // Exchanges the figure, which then stands still in its setup pose. The present one does nothing.
  void Load(const std::string& figure);
  void Load(std::shared_ptr<const Figure> made);

  bool Has(std::string_view clip);
  // From the beginning. Higher tracks are laid over lower ones; a clip that has ended keeps its last pose. `done` is
  // called once, when the next pass of any track ends.
  void Play(std::string_view clip, bool loop = false, std::function<void()> done = {}, int track = 0);
  // The track gives its parts back over this time.
  void Stop(int track, float seconds = 0);
  Event<const std::string&> events; // the named events of its clips

  void OnEnable() override;
  void Check(ContentCheck& check) override;
  void Paint(Painter& painter, const Painted& as) override;

  // ---- Poser ----
  int FindPart(std::string_view name) const override;
  void Pose(int part, vec3 move, quat turn, vec3 scale) override;
  void Set(int part, Channel channel, const Key& value, const std::string& name) override;
  std::shared_ptr<const Clips> OwnClips() const override;

private:
  struct Part {
    vec3 move{0}, scale{1};
    quat turn = NoRotation;
    vec4 color{1};
    bool shown = true;
    std::string sprite, loaded;
    std::shared_ptr<const Sprite> picture;
  };
  struct Track {
    int number;
    Playhead at;
    bool ended = false;
    unsigned entry = 0;
  };
  void Advance(float seconds) override;
  void Prepare(); // loads what the template named
  void ResetLooks();

  std::shared_ptr<const Figure> shape_;
  std::string loaded_;
  std::vector<Part> parts_;
  std::vector<Track> tracks_; // in order of their numbers
  unsigned entries_ = 0;
  std::vector<std::function<void()>> done_;
  Rig rig_;
};

} // namespace ember
