/*
 * Turns the time played into an index into the archive's sprites, and starts from the first again
 * whenever the object is enabled.
 */
#include "game/spare/frame_animation.h"
#include "engine/content/content.h"

namespace ember {

COMPONENT(FrameAnimation)

void FrameAnimation::Play(const std::string& from) {
  archive = from;
  pictures_ = archive.empty() ? std::vector<std::string>() : Use<Content>().All(archive, "sprite");
  // Names sort as text, so "a10" comes before "a2".
  std::sort(pictures_.begin(), pictures_.end());
  time_ = 0;
  // No valid index, so the OnFrame below sets the first picture.
  shown_ = pictures_.size();
  OnFrame();
}

void FrameAnimation::OnEnable() { Play(archive); }

void FrameAnimation::OnFrame() {
  Image* image = Get<Image>();
  if (!image || pictures_.empty()) return;
  size_t picture = size_t(time_ * rate);
  time_ += InWorld().clock.Delta();
  if (!loop && picture >= pictures_.size()) {
    ended();
    return Object().SetActive(false);
  }
  picture %= pictures_.size();
  if (picture != shown_) image->SetSprite(archive + "/" + pictures_[picture]);
  shown_ = picture;
}

} // namespace ember
