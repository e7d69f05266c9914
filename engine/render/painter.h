// Draws flat things: sprites, texts, rectangles and small meshes. It knows no objects; what is drawn later lies above.
//
//   painter.Begin({camera, pixels, density});
//   painter.Draw(sprite, {.area = {{0, 0}, {200, 88}}, .place = matrix});
//   painter.End();
//
// Without a drawing context all of it is allowed and does nothing.
#pragma once
#include "engine/core/area.h"
#include "engine/core/maths.h"
#include "engine/core/world.h"
#include "engine/text/text_layout.h"
#include <memory>
#include <span>
#include <vector>

namespace ember {

struct Sprite;

// Through which camera a section is seen.
struct PainterView {
  mat4 viewProjection{1};
  vec2 pixels{720, 1280}; // size of the picture
  float density = 1;      // pixels of a canvas unit at rest; texts of this size are drawn sharply
};

// How the colours of a sprite, text or mesh reach the screen.
struct Look {
  vec4 color{1}; // multiplied; its alpha is the opacity
  bool grey = false;
  bool glow = false; // adds its light to what lies below
};

// Which part of a picture is shown.
struct Fill {
  enum class Way { All, Across, Up, Round };
  Way way = Way::All;
  float amount = 1;       // 0 to 1
  bool backwards = false; // from the right, from the top, or against the clock
  float start = 0;        // Round: degrees clockwise from the top
};
NAMES(Fill::Way, All, Across, Up, Round)

// Where something is drawn: an area of a plane, and where that plane hangs.
struct Spot {
  Area area;
  mat4 place{1};
};

struct MeshPoint {
  vec3 position;
  vec2 uv{0}; // 0 to 1 over the sprite, from its top left
  vec4 color{1};
};

class Painter : public System {
public:
  static constexpr std::array<Step, 0> Steps{};
  void OnStep(Step) override {}

  Painter();
  ~Painter() override;

  // A section is drawn at its end, above what is on the screen, without a depth test.
  void Begin(const PainterView& view);
  void End();

  // Sprites with borders are cut in nine: the borders keep their size, or shrink evenly when there is no room. A bar
  // of such a sprite keeps its round ends while it fills.
  void Draw(const std::shared_ptr<const Sprite>& sprite, const Spot& spot, const Look& look = {},
            const Fill& fill = {});
  // The layout must have been made for this area. Coloured tags go before the colour of the look, not its opacity.
  void Draw(const TextLayout& text, const Spot& spot, const TextInk& ink = {}, const Look& look = {});
  void DrawRectangle(const Spot& spot, const Look& look);
  // Three indices a triangle. Without a sprite the colours stand alone.
  void DrawMesh(std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                const std::shared_ptr<const Sprite>& sprite, const mat4& place, const Look& look = {});

  // Until the matching PopMask only what lies inside is drawn. Masks may be turned, and lie in one another.
  void PushMask(const Spot& spot);
  void PopMask();

  int DrawCalls() const; // of the last section

private:
  class Impl;
  std::unique_ptr<Impl> impl_;
};

} // namespace ember
