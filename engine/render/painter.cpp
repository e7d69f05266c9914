/*
 * Turns sprites, texts, rectangles and meshes into triangles that gather in one list before they
 * go to the driver. Painter forwards to an Impl that Begin makes once there is a drawing context;
 * until then the calls do nothing. Inside, a draw multiplies the view's matrix with the place it
 * is given, gives up early where nothing would show, asks the picture store for the texels it
 * needs and adds corners. Masks are edges in the same triangle list, remembered as a stack of
 * counts. Flush draws what has gathered, at End or when the picture store runs out of room.
 */
#include "engine/render/painter.h"
#include "engine/content/sprite.h"
#include "engine/render/picture_store.h"
#include "engine/render/triangles.h"
#include "engine/text/font_face.h"

namespace ember {
namespace {

// Plain areas of more pixels than this are worth a call without a texture.
constexpr float LargeArea = 6000;

// Colours are multiplied by their alpha here. A glowing one gets alpha 0, which in the usual
// blending of such colours dims nothing below: white at half opacity becomes .5, .5, .5 with alpha
// .5, or with alpha 0 when it glows.
vec4 Multiplied(vec4 color, bool glow) { return {vec3(color) * color.a, glow ? 0 : color.a}; }
// The bluish tint is scaled by alpha because the colour already is; opaque white becomes .92, .94,
// .95, and a glowing colour gets no tint.
vec4 Greyed(vec4 multiplied) {
  const float light = glm::dot(vec3(multiplied), vec3(0.2126f, 0.7152f, 0.0722f)) * 0.75f;
  return {light + multiplied.a * vec3(0.17f, 0.19f, 0.20f), multiplied.a};
}

} // namespace

class Painter::Impl {
public:
  void Begin(const PainterView& view) {
    view_ = view;
    triangles_.KeepEdges(0);
    masks_.clear();
    // Calls are counted from the first Begin after an End, so a second Begin without an End keeps
    // adding to the same count.
    if (std::exchange(ended_, false)) drawCalls_ = 0;
  }
  void End() {
    Flush();
    ended_ = true;
  }
  int DrawCalls() const { return drawCalls_; }

  void AddMask(const Spot& spot) {
    // Remembering the count from before lets RemoveMask drop exactly this mask's edges. Those of
    // outer masks stay in the list, so an inner mask is cut by them too.
    masks_.push_back(triangles_.Edges());
    triangles_.AddEdges(view_.viewProjection * spot.place, spot.area);
  }
  void RemoveMask() {
    // A PopMask without its PushMask is ignored.
    if (masks_.empty()) return;
    triangles_.KeepEdges(masks_.back());
    masks_.pop_back();
  }

  void Draw(const std::shared_ptr<const Sprite>& sprite, const Spot& spot, const Look& look, const Fill& fill) {
    const float amount = fill.way == Fill::Way::All ? 1 : glm::clamp(fill.amount, 0.f, 1.f);
    const vec2 room = spot.area.Size();
    const mat4 matrix = view_.viewProjection * spot.place;
    if (!sprite || look.color.a <= 0 || amount <= 0 || room.x <= 0 || room.y <= 0) return;
    if (!triangles_.Sees(matrix, spot.area)) return;

    const float pixels = PixelsPerUnit(matrix, spot.area.Center());
    const bool sliced = sprite->border != vec4(0);
    const vec2 stretch = sliced ? vec2(1) : room / vec2(sprite->width, sprite->height);
    // Texels per pixel decide how small a copy is used. With density 2, one pixel a unit and a
    // sprite squeezed to half its size, 2 / 1 / .5 = 4. The larger stretch counts, so the less
    // squeezed direction isn't blurred.
    const StoredSprite* stored = pictures_.Find(sprite, sprite->density / pixels / std::max(stretch.x, stretch.y));
    if (!stored) return;

    Area area = spot.area;
    Atlas::Place texture = stored->place;
    if (amount < 1 && fill.way != Fill::Way::Round) {
      const int axis = fill.way == Fill::Way::Up;
      const float borders = sliced ? sprite->border[axis] + sprite->border[axis + 2] : 0;
      // A sliced bar never gets shorter than its two borders, unless the room itself is: with room
      // 100, borders 30 and amount .1 it is 30 long, not 10.
      const float length = std::clamp(room[axis] * amount, std::min(borders, room[axis]), room[axis]);
      (fill.backwards ? area.min : area.max)[axis] += (fill.backwards ? 1.f : -1.f) * (room[axis] - length);
      if (!sliced) { // the picture's rows start at the top
        const float hidden = (texture.max - texture.min)[axis] * (1 - amount);
        // The texture must lose the same end as the area. Across from the right cuts the left end,
        // Up from below cuts the top, and both of these lie at the texture's minimum.
        if (fill.backwards == (axis == 0)) texture.min[axis] += hidden;
        else texture.max[axis] -= hidden;
      }
    }
    const auto draw = [&] {
      if (sliced) DrawSliced(*sprite, *stored, matrix, area, look, pixels);
      else Add(look, texture, matrix, area, Multiplied(look.color, look.glow));
    };
    if (amount == 1 || fill.way != Fill::Way::Round) return draw();

    const size_t edges = triangles_.Edges();
    // A backwards fill covers the same angle but ends at the start, so the loop below can go
    // clockwise in both cases.
    const float turn = amount * 360, from = fill.backwards ? fill.start - turn : fill.start;
    const vec2 center = area.Center();
    const auto at = [&](float degrees) {
      return center + vec2(std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees)));
    };
    for (float part = 0; part < turn; part += 180) { // a cut keeps at most half a turn
      triangles_.AddEdge(matrix, at(from + part), center);
      // The second edge is needed only when less than half a turn is left. For amount .75 the
      // first pass keeps 0 to 180 degrees with one edge, the second 180 to 270 with two.
      if (turn - part < 180) triangles_.AddEdge(matrix, center, at(from + turn));
      draw();
      // Takes away the cut's own edges and leaves those of the masks.
      triangles_.KeepEdges(edges);
    }
  }

  void Draw(const TextLayout& text, const Spot& spot, const TextInk& ink, const Look& look) {
    if (text.Glyphs().empty() || look.color.a <= 0) return;
    const mat4 matrix = view_.viewProjection * spot.place;
    // Text may run over its area, and glyphs reach beyond their lines, so the test for sight uses
    // an area widened by the overhang and one font size.
    const vec2 spill = glm::max(text.Size() - spot.area.Size(), vec2(0)) + text.FontSize();
    if (!triangles_.Sees(matrix, {spot.area.min - spill, spot.area.max + spill})) return;

    // Glyphs are made for the size that they have at rest; a growing window doesn't need new ones in each frame.
    const float pixels = PixelsPerUnit(matrix, spot.area.Center());
    // Rounds to the density times a power of two. At density 2, a size of 2.6 pixels a unit still
    // uses glyphs made for 2, while 3 uses those for 4.
    const float scale = view_.density * std::exp2(std::round(std::log2(pixels / view_.density)));
    const vec2 half = view_.pixels * 0.5f;
    // True when the clip w is 1 all over the text's plane, that is, without perspective. At rest
    // also means no turn and a size within .3 percent of the glyphs' own.
    const bool flat = glm::length(vec3(matrix[0].w, matrix[1].w, matrix[3].w - 1)) < 1e-5f;
    const vec2 steps = vec2(matrix[0].x, matrix[1].y) * half, slants = vec2(matrix[1].x, matrix[0].y) * half;
    const bool atRest = flat && glm::length(slants) < 1e-3f && glm::length(steps / scale - 1.f) < 3e-3f;

    const auto draw = [&](const TextLayout::Glyph& glyph, float width, vec4 color) {
      GlyphKey key{glyph.face->Id(), glyph.index, int(glyph.size * scale * 64 + 0.5f), int(width * scale * 64 + 0.5f),
                   0};
      const vec2 at = vec2(spot.area.min.x, spot.area.max.y) + glyph.position;
      vec2 pixel(0);
      if (atRest) { // sharp: on whole pixels, and across on quarters of them
        pixel = (vec2(matrix[3]) + 1.f) * half + at * steps;
        // For x = 10.3 this gives 41 quarters: pixel 10 and shift 1. For 10.9 it gives 44: pixel
        // 11 and shift 0. The shift is thus 0 to 3, and a glyph has at most four variants across.
        const float quarters = std::floor(pixel.x * 4 + 0.5f);
        pixel = {std::floor(quarters / 4), std::floor(pixel.y + 0.5f)};
        key.shift = int(quarters - pixel.x * 4);
      }
      // The pointer must be used up before the next Find, which may empty the page that this entry
      // lies on.
      const StoredGlyph* stored = pictures_.Find(*glyph.face, key);
      if (!stored || stored->box.Size().x <= 0) return;
      const auto [min, max] = stored->box;
      color = Multiplied(color, look.glow);
      // Glyph boxes are in pixels. At rest they are placed directly on the screen's pixels;
      // otherwise they are divided by the scale to get back to the units of the text.
      if (atRest) Add(look, stored->place, screenPixels_, {pixel + min, pixel + max}, color);
      else Add(look, stored->place, matrix, {at + min / scale, at + max / scale}, color);
    };
    screenPixels_ = glm::ortho(0.f, view_.pixels.x, 0.f, view_.pixels.y);
    const auto drawAll = [&](float width, const auto& colorOf) {
      for (auto& glyph : text.Glyphs())
        if (glyph.character < text.Shown()) draw(glyph, width, colorOf(glyph));
    };
    const vec4 opacity(1, 1, 1, look.color.a);
    // All outlines go first, so that none covers the letter next to it.
    if (ink.outline > 0) drawAll(ink.outline, [&](auto&) { return ink.outlineColor * opacity; });
    drawAll(0, [&](auto& glyph) { return glyph.color ? *glyph.color * opacity : look.color; });
  }

  void DrawRectangle(const Spot& spot, const Look& look) {
    const mat4 matrix = view_.viewProjection * spot.place;
    if (look.color.a <= 0 || !triangles_.Sees(matrix, spot.area)) return;
    const vec4 color = Multiplied(look.color, look.glow);
    // Greyed here in advance, since AddPlain chooses its ink by size and has none for grey.
    AddPlain(matrix, spot.area, look.grey ? Greyed(color) : color, PixelsPerUnit(matrix, spot.area.Center()));
  }

  void DrawMesh(std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                const std::shared_ptr<const Sprite>& sprite, const mat4& place, const Look& look) {
    if (look.color.a <= 0) return;
    const StoredSprite* stored = sprite ? pictures_.Find(sprite, 1) : nullptr;
    if (sprite && !stored) return;
    // Both corners are the white spot, so any uv ends up on white and the points' colours stay as
    // they are.
    const Atlas::Place texture = stored ? stored->place : Atlas::Place{0, Atlas::White(), Atlas::White()};
    const mat4 matrix = view_.viewProjection * place;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      Triangles::Corner corners[3];
      for (size_t j = 0; j < 3; ++j) {
        const MeshPoint& point = points[indices[i + j]];
        corners[j] = {WithoutDepth(matrix * vec4(point.position, 1)), glm::mix(texture.min, texture.max, point.uv),
                      Multiplied(point.color * look.color, look.glow)};
      }
      triangles_.Add(look.grey ? Ink::Grey
                     : stored  ? Ink::Textured
                               : Ink::Plain,
                     stored ? pictures_.Texture(texture.page) : AnyTexture(), corners);
    }
  }

private:
  void Flush() {
    // Must come before NextTurn: the gathered triangles still refer to places in the pages.
    drawCalls_ += triangles_.Draw();
    pictures_.NextTurn(); // nothing waits for its pages now
  }

  // How many pixels of the screen a unit takes at a point.
  float PixelsPerUnit(const mat4& matrix, vec2 point) const {
    // Clip space runs from -1 to 1, hence the half. The lower limit on w avoids a division by
    // zero.
    const auto pixel = [&](vec2 p) {
      const vec4 clip = matrix * vec4(p, 0, 1);
      return vec2(clip) / std::max(clip.w, 1e-6f) * 0.5f * view_.pixels;
    };
    const vec2 here = pixel(point);
    // The larger of both directions, and never zero, because callers divide by it or take its
    // logarithm.
    return std::max(
        {glm::length(pixel(point + vec2(1, 0)) - here), glm::length(pixel(point + vec2(0, 1)) - here), 1e-3f});
  }

  void Add(const Look& look, const Atlas::Place& texture, const mat4& matrix, const Area& area, vec4 color) {
    triangles_.Add(look.grey ? Ink::Grey : Ink::Textured, pictures_.Texture(texture.page), matrix, area, texture.min,
                   texture.max, color);
  }
  void AddPlain(const mat4& matrix, const Area& area, vec4 color, float pixels) {
    // An area of 100 by 50 units at one pixel a unit, 5000 pixels, uses the white spot of a
    // texture and can share a call with its neighbours; at two pixels a unit it covers 20,000 and
    // goes without.
    const bool large = area.Size().x * area.Size().y * pixels * pixels > LargeArea;
    triangles_.Add(large ? Ink::Plain : Ink::Textured, AnyTexture(), matrix, area, Atlas::White(), Atlas::White(),
                   color);
  }
  unsigned AnyTexture() const { // all have a white spot
    return triangles_.LastTexture() ? triangles_.LastTexture() : pictures_.Texture(0);
  }

  void DrawSliced(const Sprite& sprite, const StoredSprite& stored, const mat4& matrix, const Area& area,
                  const Look& look, float pixels) {
    const vec4 border = sprite.border; // left, top, right, bottom
    const vec2 room = area.Size(), size(sprite.width, sprite.height);
    // Borders of 20 and 20 in a room of 30 shrink by .75 to 15 each, in both directions alike,
    // which leaves no middle column.
    const float shrink =
        std::min({1.f, room.x / std::max(border.x + border.z, 1e-3f), room.y / std::max(border.y + border.w, 1e-3f)});
    const vec4 kept = border * shrink;
    const float x[] = {area.min.x, area.min.x + kept.x, area.max.x - kept.z, area.max.x};
    const float y[] = {area.max.y, area.max.y - kept.y, area.min.y + kept.w, area.min.y};
    // Taken from the full borders, not the shrunk ones: a shrunk border still shows its whole
    // picture.
    const float u[] = {0, border.x / size.x, 1 - border.z / size.x, 1};
    const float v[] = {0, border.y / size.y, 1 - border.w / size.y, 1};
    const vec4 color = Multiplied(look.color, look.glow);
    const vec2 min = stored.place.min, texture = stored.place.max - min;
    for (int cell : {0, 1, 2, 3, 5, 6, 7, 8, 4}) { // the middle last: it may need a call of its own
      const int column = cell % 3, row = cell / 3;
      const Area part{{x[column], y[row + 1]}, {x[column + 1], y[row]}};
      if (part.Size().x < 1e-4f || part.Size().y < 1e-4f) continue;
      if (cell == 4 && stored.middle) {
        const vec4 middle = *stored.middle * color;
        AddPlain(matrix, part, look.grey ? Greyed(middle) : middle, pixels);
      } else
        Add(look,
            {stored.place.page, min + texture * vec2(u[column], v[row]),
             min + texture * vec2(u[column + 1], v[row + 1])},
            matrix, part, color);
    }
  }

  PainterView view_;
  mat4 screenPixels_{1};
  Triangles triangles_;
  // Declared after the triangles that its callback draws. Any Find may run that callback, so
  // corners are added only once Find has returned.
  PictureStore pictures_{[this] { Flush(); }};
  std::vector<size_t> masks_; // how many edges there were before each
  int drawCalls_ = 0;
  bool ended_ = true;
};

// Defined here, where Impl is complete, as the unique_ptr in the header can't delete it otherwise.
Painter::Painter() = default;
Painter::~Painter() = default;

void Painter::Begin(const PainterView& view) {
  // Tried again at each Begin until a context is there.
  if (!impl_ && gl::Ready()) impl_ = std::make_unique<Impl>(); // none without a drawing context
  if (impl_) impl_->Begin(view);
}
void Painter::End() {
  if (impl_) impl_->End();
}
void Painter::Draw(const std::shared_ptr<const Sprite>& sprite, const Spot& spot, const Look& look, const Fill& fill) {
  if (impl_) impl_->Draw(sprite, spot, look, fill);
}
void Painter::Draw(const TextLayout& text, const Spot& spot, const TextInk& ink, const Look& look) {
  if (impl_) impl_->Draw(text, spot, ink, look);
}
void Painter::DrawRectangle(const Spot& spot, const Look& look) {
  if (impl_) impl_->DrawRectangle(spot, look);
}
void Painter::DrawMesh(std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                       const std::shared_ptr<const Sprite>& sprite, const mat4& place, const Look& look) {
  if (impl_) impl_->DrawMesh(points, indices, sprite, place, look);
}
void Painter::PushMask(const Spot& spot) {
  if (impl_) impl_->AddMask(spot);
}
void Painter::PopMask() {
  if (impl_) impl_->RemoveMask();
}
int Painter::DrawCalls() const { return impl_ ? impl_->DrawCalls() : 0; }

} // namespace ember
