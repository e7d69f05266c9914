// A picture. Parts of the kit stretch without bending their borders.
//
//   Image: {sprite: kit/btn-primary}
//   Image: {color: dim}                          a plain area
//   Image: {sprite: kit/clock-sky, way: Round, fill: 0.3}
#pragma once
#include "engine/ui/graphic.h"

namespace ember {

class Image : public Graphic {
public:
  Image() { touch = true; }

  // "archive/name"; empty for a plain area of the colour.
  void SetSprite(const std::string& sprite);
  const std::string& SpriteName() const { return sprite_; }
  // A picture made at run time.
  void SetSprite(std::shared_ptr<const Sprite> sprite);
  // None shows nothing, unlike an empty name.
  void SetNativeSize();

  float FillAmount() const { return fill_; }
  void SetFillAmount(float amount) { fill_ = std::clamp(amount, 0.f, 1.f); }

  Fill::Way way = Fill::Way::All;
  bool backwards = false;
  float start = 0;
  bool keepShape = false; // as large as fits without bending the picture

  void Paint(Painter& painter, const Painted& as) override;
  float Content(int axis) const override;
  FIELDS_AFTER(Graphic, sprite_, fill_, way, backwards, start, keepShape)
  void Read(const Node& node, const ReadOptions& options) override;

private:
  const std::shared_ptr<const Sprite>& Picture() const;
  std::string sprite_;
  float fill_ = 1;
  mutable std::string loaded_;
  mutable std::shared_ptr<const Sprite> picture_;
};

} // namespace ember
