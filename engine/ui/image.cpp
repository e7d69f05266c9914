/*
 * Draws a sprite, or a plain area where no name is set. A sprite is fetched when it is first
 * painted or measured and is charged to `room`; while that is used up, painting goes on with the
 * picture before it.
 */
#include "engine/ui/image.h"
#include "engine/content/check.h"
#include "engine/content/content.h"
#include "engine/content/read_ahead.h"
#include "engine/render/unseen.h"

namespace ember {

COMPONENT(Image)

const std::shared_ptr<const Sprite>& Image::Picture() const {
  // The name is noted even if no picture comes back, so a missing one is not asked for again.
  if (sprite_ != loaded_) {
    loaded_ = sprite_;
    picture_ = sprite_.empty() ? nullptr : Use<Content>().Sprite(sprite_);
    if (picture_) room -= int64_t(picture_->rgba.size()) / 4;
  }
  return picture_;
}

void Image::Check(ContentCheck& check) { check.Needs(sprite_, "sprite"); }

float Image::Natural(int axis) const {
  const auto& picture = Picture();
  return picture ? float(axis == 0 ? picture->width : picture->height) : 0;
}

void Image::Paint(Painter& painter, const Painted& as) {
  const bool ready = sprite_ == loaded_ || sprite_.empty() || framePictured || Use<ReadAhead>().Ready(sprite_);
  const auto& picture = ready && room > 0 ? Picture() : picture_; // the one before stays a little longer
  if (!picture) {
    if (sprite_.empty()) painter.DrawRectangle(as.spot, as.Ink(color));
    return;
  }
  Spot spot = as.spot;
  if (keepShape || covers) {
    const vec2 own(picture->width, picture->height), scale = spot.area.Size() / own;
    // A picture of 100 by 50 in a square of 200 becomes 200 by 100, or 400 by 200 when it covers.
    const vec2 size = own * (covers ? std::max(scale.x, scale.y) : std::min(scale.x, scale.y));
    vec2 corner = spot.area.Center() - size * 0.5f;
    // The bottom stays in sight; too much height is cut at the top.
    if (covers) corner.y = spot.area.min.y;
    spot.area = {corner, corner + size};
  }
  if (covers) painter.PushMask(as.spot);
  painter.Draw(picture, spot, as.Ink(color), {way, fill_, backwards, start});
  if (covers) painter.PopMask();
}

} // namespace ember
