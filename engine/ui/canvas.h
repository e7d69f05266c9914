// Where the interface hangs.
//
// The screen's canvases are 720 units wide or 1280 high, whichever leaves room for both, and 120 units are one unit of
// the world. A canvas in the world (`world: true`) belongs to a place there: it lies above all models and below the
// screen's canvases, turns to the main camera, and its buttons can be pressed.
#pragma once
#include "engine/ui/rect.h"

namespace ember {

inline constexpr vec2 DesignSize{720, 1280};
inline constexpr float UnitsPerWorldUnit = 120;

class Canvas : public Component {
public:
  int order = 0; // higher ones lie above
  bool world = false;
  bool faces = true; // in the world: turns to the camera

  // Canvas space to the screen: -1 to 1 from the bottom left.
  mat4 View() const;

  void OnAttach() override;
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(order, world, faces)
  void Read(const Node& node, const ReadOptions& options) override;

private:
  friend class Interface;
  void Fit();
};

// The size of the screen's canvases on a screen of this many pixels.
vec2 CanvasSize(vec2 screen);
vec2 CanvasSize();
// From the bottom left, both.
vec2 ScreenToCanvas(vec2 pixels);
// The world point under a pixel on the plane of a rectangle; none where that is seen from its edge.
std::optional<vec3> ScreenToPlane(const Rect& rect, vec2 pixels);
// For code that draws or seeks: -1 to 1 across the screen, and the point of a plane that is seen there.
vec2 ScreenToView(vec2 pixels);
std::optional<vec2> OnPlane(const mat4& planeToView, vec2 view);
// The pixel where a point of a rectangle's canvas is seen.
vec2 ToScreen(const Rect& on, vec3 world);
// Where an upright rectangle is seen, in canvas units from the bottom left.
Area CanvasArea(const Rect& rect);

class Interface : public System {
public:
  static constexpr Step Steps[] = {Step::Layout, Step::Draw};
  Interface();
  void OnStep(Step step) override;

  // Back to front.
  std::vector<Canvas*> Canvases() const;

private:
  friend class Canvas;
  void Draw();
  std::vector<Ref<Canvas>> canvases_;
  vec2 screen_{0};
};

} // namespace ember
