// What tweens can change on the interface:
//
//   Tween(*this).Fade(window, 1, 0.5f);                 an object fades with everything below it
//   Tween(*this).Color(text, red, 0.2f);
//   Tween(*this).Fill(bar, 0.7f, 0.4f);                 images and sliders
//   Tween(*this).SlideY(sheet, 0, 0.5f).From(-600);     where a rectangle hangs
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"

namespace ember {

inline Property ColorOf(Graphic& graphic) {
  return {graphic, "color", [&graphic] { return graphic.color; }, [&graphic](vec4 to) { graphic.color = to; }};
}
inline Property OpacityOf(Graphic& graphic) {
  Property color = ColorOf(graphic);
  color.parts = 8;
  return color;
}
inline Property OpacityOf(Group& group) {
  return {group, "opacity", [&group] { return group.opacity; }, [&group](float to) { group.opacity = to; }};
}
inline Property OpacityOf(SceneObject& object) { return OpacityOf(object.GetOrAdd<Group>()); }

inline Property FillOf(Image& image) {
  return {image, "fill", [&image] { return image.FillAmount(); }, [&image](float to) { image.SetFillAmount(to); }};
}
inline Property FillOf(Slider& slider) {
  return {slider, "fill", [&slider] { return slider.Get(); }, [&slider](float to) { slider.Set(to); }};
}

inline Property PlaceOf(AnObject object) {
  Rect* rect = Rect::Of(*object);
  if (!rect) throw std::invalid_argument((*object).Path() + " has no rectangle to slide");
  return {*object, "place", [rect] { return rect->AnchoredPosition(); },
          [rect](vec2 to) { rect->SetAnchoredPosition(to); }};
}

} // namespace ember
