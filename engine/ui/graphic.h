// What an interface object shows: pictures, texts, and anything else that wants its place between them.
//
//   struct Spark : Graphic {
//     void Paint(Painter& painter, const Painted& as) override { painter.DrawRectangle(as.spot, as.Ink(color)); }
//   };
#pragma once
#include "engine/render/painter.h"
#include "engine/ui/rect.h"

namespace ember {

// How a graphic is to appear in this frame.
struct Painted {
  Spot spot; // its rectangle around its pivot, and where that lies in the world
  float opacity = 1;
  bool grey = false;
  Look Ink(vec4 color) const { return {{vec3(color), color.a * opacity}, grey}; }
};

class Graphic : public Component {
public:
  vec4 color{1};      // multiplied with what it shows; also as "#RRGGBB" or by name
  bool touch = false; // stops fingers, whether it can be seen or not
  float reach = 0;    // fingers count this far around it
  bool grey = false;

  float Opacity() const { return color.a; }
  void SetOpacity(float opacity) { color.a = opacity; }

  virtual void Paint(Painter& painter, const Painted& as) = 0;
  // The length its content would like to have: 0 across, 1 up. The width is settled when the height is asked for.
  virtual float Natural(int) const { return 0; }

  void OnCreate() override; // fills its parent when it has no rectangle
  FIELDS(color, touch, reach, grey)
};

} // namespace ember
