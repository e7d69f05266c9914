// Shows the pictures of an archive one after another on the object's image. Unless it loops, the object hides after
// the last one.
#pragma once
#include "engine/ui/image.h"

namespace ember {

class FrameAnimation : public Component {
public:
  std::string archive;
  float rate = 12; // pictures a second
  bool loop = true;
  Event<> ended;

  void Play(const std::string& archive);
  void OnEnable() override;
  void OnFrame() override;
  FIELDS(archive, rate, loop)

private:
  std::vector<std::string> pictures_;
  float time_ = 0;
  size_t shown_ = 0;
};

} // namespace ember
