// A picture. Parts of the kit stretch without bending their borders.
//
//   Image: {sprite: kit/btn-primary}
//   Image: {color: "#0E1F33B2"}                  a plain area
//   Image: {sprite: kit/bar-fill, way: across, fill: 0.3}
#pragma once
#include "engine/ui/graphic.h"

namespace ember {

class Image : public Graphic {
public:
  Image() { touch = true; }

  // "archive/name"; empty for a plain area of its colour.
  void SetSprite(std::string sprite) { sprite_ = std::move(sprite); }
  const std::string& SpriteName() const { return sprite_; }

  float FillAmount() const { return fill_; }
  void SetFillAmount(float amount) { fill_ = std::clamp(amount, 0.f, 1.f); }

  Fill::Way way = Fill::Way::All;
  bool backwards = false;
  float start = 0;        // round: degrees clockwise from the top
  bool keepShape = false; // as large as there is room for without bending the picture
  bool covers = false;    // keeps its shape, too, but leaves no gap: what sticks out is cut

  // Texels that may still be read in this frame. A window full of new pictures spreads them over some: it is still
  // growing then.
  static inline int64_t room = 0;

  void Paint(Painter& painter, const Painted& as) override;
  float Natural(int axis) const override;
  void Check(ContentCheck& check) override;
  FIELDS_AFTER(Graphic, sprite_, fill_, way, backwards, start, keepShape, covers)

private:
  const std::shared_ptr<const Sprite>& Picture() const;
  std::string sprite_;
  float fill_ = 1;
  mutable std::string loaded_; // the name that `picture_` belongs to
  mutable std::shared_ptr<const Sprite> picture_;
};

} // namespace ember
