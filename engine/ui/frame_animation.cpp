/*
 * Shows the sprites of an archive one after another, in the order of their names, on the image
 * beside it.
 */
#include "engine/ui/frame_animation.h"
#include "engine/content/content.h"

namespace ember {

COMPONENT(FrameAnimation)

void FrameAnimation::Play(const std::string& from) {
  archive = from;
  pictures_ = archive.empty() ? std::vector<std::string>() : Use<Content>().All(archive, "sprite");
  std::sort(pictures_.begin(), pictures_.end());
  time_ = 0;
  // No picture has this index, so `OnFrame` sets the first one at once.
  shown_ = -1;
  OnFrame();
}

void FrameAnimation::OnEnable() { Play(archive); }

void FrameAnimation::OnFrame() {
  Image* image = Get<Image>();
  const int count = int(pictures_.size());
  if (!image || count == 0 || (!loop && shown_ == count - 1)) return;
  // At a rate of 10, a time of 0.25 gives picture 2.
  const int picture = int(time_ * rate);
  time_ += InWorld().clock.Delta();
  const int next = loop ? picture % count : std::min(picture, count - 1);
  if (next == shown_) return;
  shown_ = next;
  image->SetSprite(archive + "/" + pictures_[size_t(next)]);
  if (!loop && next == count - 1) ended();
}

} // namespace ember
