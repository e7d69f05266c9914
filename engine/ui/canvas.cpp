/*
 * Measures, projects and draws canvases, both flat ones that fill the screen and those that stand
 * in the world. View yields the matrix from world to clip space, which serves for painting and,
 * solved backwards, for finding the point under a pointer. Canvases enlist with the Interface
 * while enabled. In the draw step it sorts the outermost ones and paints them back to front; in
 * other steps it refits them after a change of screen size and turns signs to the camera.
 */
#include "engine/ui/canvas.h"
#include "engine/input/input.h"
#include "engine/render/unseen.h"
#include "engine/render/world_renderer.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"
#include "engine/ui/walk.h"
#include "engine/world/camera.h"

namespace ember {

COMPONENT(Canvas)

// ---- sizes and points ----

vec2 CanvasSize(vec2 screen) {
  if (screen.x <= 0 || screen.y <= 0) return DesignSize;
  // The canvas has the screen's shape and is never smaller than the design. With a design of 1000
  // by 500, a screen of 3000 by 1000 gives 1500 by 500, and one of 1000 by 1000 gives 1000 by
  // 1000.
  if (screen.y * DesignSize.x < screen.x * DesignSize.y) return {screen.x * DesignSize.y / screen.y, DesignSize.y};
  return {DesignSize.x, screen.y * DesignSize.x / screen.x};
}
vec2 CanvasSize() { return CanvasSize(Use<Input>().ScreenSize()); }
vec2 ScreenToCanvas(vec2 pixels) { return pixels * CanvasSize() / Use<Input>().ScreenSize(); }

std::optional<vec2> OnPlane(const mat4& seen, vec2 view) {
  // The local point whose projection is `view`: two linear equations.
  const vec4 x = seen[0], y = seen[1], o = seen[3];
  // Each equation is clip.x = view.x * clip.w, likewise for y, sorted by the local x and y. The z
  // column is left out because the point lies at local z = 0.
  const float a = x.x - view.x * x.w, b = y.x - view.x * y.w, c = view.x * o.w - o.x;
  const float d = x.y - view.y * x.w, e = y.y - view.y * y.w, f = view.y * o.w - o.y;
  const float determinant = a * e - b * d;
  // The plane is seen edge-on, or the matrix is the zero one that View returns without a camera.
  if (std::abs(determinant) < 1e-12f) return {};
  const vec2 local = vec2(c * e - b * f, a * f - c * d) / determinant;
  if (x.w * local.x + y.w * local.y + o.w <= 0) return {}; // behind the viewer
  return local;
}

// From the screen's corner at (0, 0) to (-1, -1), from the opposite one to (1, 1).
vec2 ScreenToView(vec2 pixels) { return pixels / Use<Input>().ScreenSize() * 2.f - 1.f; }

std::optional<vec3> ScreenToPlane(const Rect& rect, vec2 pixels) {
  const Canvas* canvas = rect.Object().GetAbove<Canvas>();
  if (!canvas) return {};
  const auto local = OnPlane(canvas->View() * rect.Where().Matrix(), ScreenToView(pixels));
  if (!local) return {};
  return rect.Where().ToWorld({*local, 0});
}

vec2 ToScreen(const Rect& on, vec3 world) {
  const Canvas* canvas = on.Object().GetAbove<Canvas>();
  if (!canvas) return vec2(0);
  const vec4 seen = canvas->View() * vec4(world, 1);
  return (vec2(seen) / seen.w + 1.f) * 0.5f * Use<Input>().ScreenSize();
}
Area CanvasArea(const Rect& rect) {
  const auto corner = [&](vec2 at) { return ScreenToCanvas(ToScreen(rect, rect.Where().ToWorld({at, 0}))); };
  return {corner(rect.LocalArea().min), corner(rect.LocalArea().max)};
}

// ---- canvases ----

// From nearer or farther away a sign in the world keeps the size on the screen that it has at these distances.
constexpr float Nearest = 38, Farthest = 54;

mat4 Canvas::View() const {
  if (world) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return mat4(0);
    const vec3 at = Where().Position();
    const float away = std::max(camera->ToScreen(at).z, 1.f);
    // Scaled about the canvas's own position, so it grows in place. At 76 the factor is 76 / 54,
    // about 1.4, and it looks as large as at 54; at 19 it is 0.5, as large as at 38; in between it
    // is 1.
    const mat4 sized = glm::scale(glm::translate(mat4(1), at), vec3(away / std::clamp(away, Nearest, Farthest)));
    return camera->ProjectionMatrix() * camera->ViewMatrix() * glm::translate(sized, -at);
  }
  // In the canvas's own units x = size.x / 2 lands on 1, the edge of the screen.
  const vec2 size = CanvasSize();
  // Flat, but not quite: models in a window keep their front and back.
  return glm::scale(mat4(1), vec3(2 / size.x, 2 / size.y, -1 / 4000.f)) * glm::inverse(Where().Matrix());
}

void Canvas::Fit() {
  if (world) return;
  Rect::Of(Object())->SetSize(CanvasSize());
  // View takes this scale out again by the inverse matrix, so it alters the size in the world but
  // not the picture.
  Where().SetLocalScale(1 / UnitsPerWorldUnit);
}

void Canvas::OnAttach() {
  // Fit uses the Rect without asking whether there is one.
  if (!Rect::Of(Object())) Object().Add<Rect>();
}
void Canvas::Read(const Node& node, const ReadOptions& options) {
  Component::Read(node, options);
  Fit(); // inactive ones are measured too
}
void Canvas::OnEnable() {
  Fit();
  InWorld().Use<Pointers>();
  InWorld().Use<Interface>().canvases_.push_back(this);
}
void Canvas::OnDisable() {
  std::erase_if(InWorld().Use<Interface>().canvases_, [&](auto& canvas) { return canvas == this || !canvas; });
}

Interface::Interface() { Use<WorldRenderer>(); } // it draws first

std::vector<Canvas*> Interface::Canvases() const {
  std::vector<Canvas*> all;
  for (auto& canvas : canvases_) {
    const SceneObject* above = canvas ? canvas->Object().Parent() : nullptr;
    if (canvas && !(above && above->GetAbove<Canvas>())) all.push_back(canvas.get()); // inner ones are part of theirs
  }
  const Ref<Camera> camera = Camera::Main();
  const vec3 viewer = camera ? camera->Where().Position() : vec3(0);
  // World canvases come first and so lie beneath the flat ones. Among themselves they go by order,
  // then the farthest first; flat ones of equal order keep the sequence in which they were
  // enabled, thanks to the stable sort.
  std::stable_sort(all.begin(), all.end(), [&](const Canvas* a, const Canvas* b) {
    if (a->world != b->world) return a->world;
    if (a->order != b->order || !a->world) return a->order < b->order;
    return glm::distance(a->Where().Position(), viewer) > glm::distance(b->Where().Position(), viewer);
  });
  return all;
}

void Interface::OnStep(Step step) {
  if (step == Step::Draw) return Draw();
  const vec2 screen = Use<Input>().ScreenSize();
  const bool resized = std::exchange(screen_, screen) != screen;
  const Ref<Camera> camera = Camera::Main();
  for (auto& canvas : canvases_) {
    if (!canvas) continue;
    if (resized) canvas->Fit();
    // Turned against the camera's direction rather than towards its position, so such signs are
    // all parallel to the picture.
    if (canvas->world && canvas->faces && camera) canvas->Where().SetForward(-camera->Where().Forward());
  }
}

// ---- drawing ----
namespace {

struct Drawer {
  Painter& painter;
  void Visit(Rect& rect, Graphic& graphic, const Surroundings& around) {
    if (around.opacity <= 0) return;
    graphic.Paint(painter, {{rect.LocalArea(), rect.Where().Matrix()}, around.opacity, around.grey || graphic.grey});
  }
  bool PushMask(Rect& rect) {
    painter.PushMask({rect.LocalArea(), rect.Where().Matrix()});
    return true;
  }
  void PopMask() { painter.PopMask(); }
};

} // namespace

void Interface::Draw() {
  if (frameUnseen) return;
  constexpr int64_t TexelsAFrame = 300'000;
  // Set anew before anything is painted, so each drawn frame starts with the full allowance.
  Image::room = framePictured ? std::numeric_limits<int64_t>::max() : TexelsAFrame;
  Painter& painter = Use<Painter>();
  const vec2 pixels = Use<Input>().ScreenSize();
  for (Canvas* canvas : Canvases()) {
    // The last value is pixels per canvas unit: 2 for a screen 1000 high and a canvas of 500.
    // Width would give the same, as both have one shape.
    painter.Begin({canvas->View(), pixels, pixels.y / CanvasSize().y});
    Drawer drawer{painter};
    WalkInterface(canvas->Object(), {}, drawer);
  }
  painter.End(); // all at once: a new letter waits until whatever was drawn with its page is finished
}

} // namespace ember
