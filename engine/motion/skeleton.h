// A figure of the interface made of flat pieces on bones, such as a treasure box.
//
//   Skeleton: {figure: skeletons/box, play: idle}
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/motion/playhead.h"

namespace ember {

class Skeleton : public Component {
public:
  std::string figure; // archive/name
  std::string play;   // loops from each activation on
  float speed = 1;
  FIELDS(figure, play, speed)

  void Load(const std::string& figure);
  // `done` is called once, at the end of the next pass of any track.
  void Play(std::string_view clip, bool loop = false, std::function<void()> done = {}, int track = 0);
  bool Has(std::string_view clip) const;
  // Goes back to the setup pose over this time.
  void Stop(int track, float seconds = 0);
  void StopAll(); // at once; the pose stays
  void SetupPose();
  Event<const std::string&> events; // the named events of its clips
};

} // namespace ember
