// Plays the clips of the models on and below its object, or clips of its own that move the objects below:
//
//   ClipPlayer: {clip: idle}           plays from each activation on
//   ClipPlayer:
//     clips: |
//       clip open 1.2 once
//         Left turn 0 0 0 0  1.2 0 90 0
//         event 1.2 opened
//
// Events go to OnClipEvent of the components on the same object. After a run the last pose stays.
#pragma once
#include "engine/content/check.h"
#include "engine/motion/motions.h"
#include "engine/motion/rig.h"

namespace ember {

enum class Wrap : int { AsAuthored, Once, Loop };
NAMES(Wrap, AsAuthored, Once, Loop)

class ClipPlayer : public Component, public PlaysClips {
public:
  std::string clip;  // the default one
  std::string clips; // its own, as text
  Wrap wrap = Wrap::AsAuthored;
  FIELDS(clip, clips, wrap)

  bool Has(std::string_view name);
  // Goes on from the time that was set, and from the beginning after a run. A clip that isn't there does nothing.
  void Play(std::string_view name);
  void Play() { Play(clip); }
  void CrossFade(std::string_view name, float seconds = 0.3f);
  void Stop();
  bool Playing() const { return playing_ >= 0; }
  bool Playing(std::string_view name) const;
  // Time, speed and wrapping of a clip, whether it plays or not. Changing those of a missing one is harmless.
  Playhead& Of(std::string_view name);

  void Check(ContentCheck& check) override {
    if (!clip.empty() && !Has(clip)) check.Complain("there is no clip \"" + clip + "\" here; name another");
  }
  void OnEnable() override;
  void Read(const Node& node, const ReadOptions& options) override;

private:
  struct Head {
    std::string name;
    Playhead at;
  };
  void Advance(float seconds) override;
  int Place(std::string_view name); // among the heads; -1: there is no such clip
  Playhead Find(std::string_view name) const;
  void Start(int place);

  Rig rig_;
  bool attached_ = false;
  std::deque<Head> heads_; // stay where they are, whatever is added
  int playing_ = -1;
  unsigned run_ = 0; // grows whenever something else plays
  Playhead none_;
};

} // namespace ember
