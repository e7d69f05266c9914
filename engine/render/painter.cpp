#include "engine/render/painter.h"
#include "engine/content/sprite.h"
#include "engine/render/atlas.h"
#include "engine/render/triangles.h"
#include "engine/text/font_face.h"

namespace ember {
namespace {

// Plain areas of more pixels than this are worth a call without a texture.
constexpr float LargeArea = 6000;

vec4 Multiplied(vec4 color, bool glow) { return {vec3(color) * color.a, glow ? 0 : color.a}; }
vec4 Greyed(vec4 multiplied) {
  const float light = glm::dot(vec3(multiplied), vec3(0.2126f, 0.7152f, 0.0722f)) * 0.75f;
  return {light + multiplied.a * vec3(0.17f, 0.19f, 0.20f), multiplied.a};
}

// Half the size, each texel the mean of four.
std::vector<uint8_t> Halve(const std::vector<uint8_t>& from, ivec2& size) {
  const ivec2 half = (size + 1) / 2;
  std::vector<uint8_t> to;
  to.reserve(size_t(half.x) * size_t(half.y) * 4);
  for (int y = 0; y < half.y; ++y)
    for (int x = 0; x < half.x; ++x)
      for (int channel = 0; channel < 4; ++channel) {
        const auto at = [&](int right, int down) {
          const int column = std::min(x * 2 + right, size.x - 1), row = std::min(y * 2 + down, size.y - 1);
          return int(from[size_t(row * size.x + column) * 4 + size_t(channel)]);
        };
        to.push_back(uint8_t((at(0, 0) + at(1, 0) + at(0, 1) + at(1, 1) + 2) / 4));
      }
  size = half;
  return to;
}

// The colour of a sliced sprite's middle when it has only one.
std::optional<vec4> PlainMiddle(const Sprite& sprite) {
  if (sprite.border == vec4(0)) return {};
  const ivec2 size = sprite.Texels();
  const ivec2 from(vec2(sprite.border.x, sprite.border.y) * sprite.density);
  const ivec2 to = size - ivec2(vec2(sprite.border.z, sprite.border.w) * sprite.density);
  const auto texel = [&](int x, int y) { return sprite.rgba.data() + size_t(y * size.x + x) * 4; };
  if (from.x >= to.x || from.y >= to.y) return {};
  const uint8_t* color = texel(from.x, from.y);
  for (int y = from.y; y < to.y; ++y)
    for (int x = from.x; x < to.x; ++x)
      if (!std::equal(color, color + 4, texel(x, y))) return {};
  return vec4(color[0], color[1], color[2], color[3]) / 255.f;
}

struct SpriteKey {
  const Sprite* sprite;
  int halvings;
  bool operator==(const SpriteKey&) const = default;
};
struct StoredSprite {
  std::weak_ptr<const Sprite> sprite; // keeps its address from being used again
  Atlas::Place place;
  std::optional<vec4> middle;
};

struct GlyphKey {
  int face;
  uint32_t glyph;
  int size, outline; // 1/64 pixels
  int shift;         // quarters of a pixel to the right
  bool operator==(const GlyphKey&) const = default;
};
struct StoredGlyph {
  Atlas::Place place;
  Area box; // in pixels, from its origin; empty for a space
};

struct Hash {
  size_t operator()(const SpriteKey& key) const {
    return std::hash<const void*>()(key.sprite) * 31 + size_t(key.halvings);
  }
  size_t operator()(const GlyphKey& key) const {
    uint64_t hash = uint64_t(key.glyph) << 32 ^ uint64_t(key.size) << 12 ^ uint64_t(key.outline) << 4 ^
                    uint64_t(key.face) << 2 ^ uint64_t(key.shift);
    hash *= 0x9E3779B97F4A7C15;
    return hash ^ hash >> 32;
  }
};

} // namespace

class Painter::Impl {
public:
  void Begin(const PainterView& view) {
    view_ = view;
    triangles_.KeepEdges(0);
    masks_.clear();
    if (std::exchange(ended_, false)) drawCalls_ = 0;
  }
  void End() {
    Flush();
    ended_ = true;
  }
  int DrawCalls() const { return drawCalls_; }

  void AddMask(const Spot& spot) {
    masks_.push_back(triangles_.Edges());
    triangles_.AddEdges(view_.viewProjection * spot.place, spot.area);
  }
  void RemoveMask() {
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
    const StoredSprite* stored = Find(sprite, sprite->density / pixels / std::max(stretch.x, stretch.y));
    if (!stored) return;

    Area area = spot.area;
    Atlas::Place texture = stored->place;
    if (amount < 1 && fill.way != Fill::Way::Round) {
      const int axis = fill.way == Fill::Way::Up;
      const float borders = sliced ? sprite->border[axis] + sprite->border[axis + 2] : 0;
      const float length = std::clamp(room[axis] * amount, std::min(borders, room[axis]), room[axis]);
      (fill.backwards ? area.min : area.max)[axis] += (fill.backwards ? 1.f : -1.f) * (room[axis] - length);
      if (!sliced) { // the picture's rows start at the top
        const float hidden = (texture.max - texture.min)[axis] * (1 - amount);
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
    const float turn = amount * 360, from = fill.backwards ? fill.start - turn : fill.start;
    const vec2 center = area.Center();
    const auto at = [&](float degrees) {
      return center + vec2(std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees)));
    };
    for (float part = 0; part < turn; part += 180) { // a cut keeps at most half a turn
      triangles_.AddEdge(matrix, at(from + part), center);
      if (turn - part < 180) triangles_.AddEdge(matrix, center, at(from + turn));
      draw();
      triangles_.KeepEdges(edges);
    }
  }

  void Draw(const TextLayout& text, const Spot& spot, const TextInk& ink, const Look& look) {
    if (text.Glyphs().empty() || look.color.a <= 0) return;
    const mat4 matrix = view_.viewProjection * spot.place;
    const vec2 spill = glm::max(text.Size() - spot.area.Size(), vec2(0)) + text.FontSize();
    if (!triangles_.Sees(matrix, {spot.area.min - spill, spot.area.max + spill})) return;

    // Glyphs are made for the size that they have at rest; a growing window doesn't need new ones in each frame.
    const float pixels = PixelsPerUnit(matrix, spot.area.Center());
    const float scale = view_.density * std::exp2(std::round(std::log2(pixels / view_.density)));
    const vec2 half = view_.pixels * 0.5f;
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
        const float quarters = std::floor(pixel.x * 4 + 0.5f);
        pixel = {std::floor(quarters / 4), std::floor(pixel.y + 0.5f)};
        key.shift = int(quarters - pixel.x * 4);
      }
      const StoredGlyph* stored = Find(*glyph.face, key);
      if (!stored || stored->box.Size().x <= 0) return;
      const auto [min, max] = stored->box;
      color = Multiplied(color, look.glow);
      if (atRest) Add(look, stored->place, screenPixels_, {pixel + min, pixel + max}, color);
      else Add(look, stored->place, matrix, {at + min / scale, at + max / scale}, color);
    };
    screenPixels_ = glm::ortho(0.f, view_.pixels.x, 0.f, view_.pixels.y);
    const auto drawAll = [&](float width, const auto& colorOf) {
      for (auto& glyph : text.Glyphs())
        if (glyph.character < text.Shown()) draw(glyph, width, colorOf(glyph));
    };
    const vec4 opacity(1, 1, 1, look.color.a);
    if (ink.outline > 0) drawAll(ink.outline, [&](auto&) { return ink.outlineColor * opacity; });
    drawAll(0, [&](auto& glyph) { return glyph.color ? *glyph.color * opacity : look.color; });
  }

  void DrawRectangle(const Spot& spot, const Look& look) {
    const mat4 matrix = view_.viewProjection * spot.place;
    if (look.color.a <= 0 || !triangles_.Sees(matrix, spot.area)) return;
    const vec4 color = Multiplied(look.color, look.glow);
    AddPlain(matrix, spot.area, look.grey ? Greyed(color) : color, PixelsPerUnit(matrix, spot.area.Center()));
  }

  void DrawMesh(std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                const std::shared_ptr<const Sprite>& sprite, const mat4& place, const Look& look) {
    if (look.color.a <= 0) return;
    const StoredSprite* stored = sprite ? Find(sprite, 1) : nullptr;
    if (sprite && !stored) return;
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
                     stored ? atlas_.Texture(texture.page) : AnyTexture(), corners);
    }
  }

private:
  void Flush() {
    drawCalls_ += triangles_.Draw();
    atlas_.NextTurn(); // nothing waits for its pages now
  }

  // How many pixels of the screen a unit takes at a point.
  float PixelsPerUnit(const mat4& matrix, vec2 point) const {
    const auto pixel = [&](vec2 p) {
      const vec4 clip = matrix * vec4(p, 0, 1);
      return vec2(clip) / std::max(clip.w, 1e-6f) * 0.5f * view_.pixels;
    };
    const vec2 here = pixel(point);
    return std::max(
        {glm::length(pixel(point + vec2(1, 0)) - here), glm::length(pixel(point + vec2(0, 1)) - here), 1e-3f});
  }

  void Add(const Look& look, const Atlas::Place& texture, const mat4& matrix, const Area& area, vec4 color) {
    triangles_.Add(look.grey ? Ink::Grey : Ink::Textured, atlas_.Texture(texture.page), matrix, area, texture.min,
                   texture.max, color);
  }
  void AddPlain(const mat4& matrix, const Area& area, vec4 color, float pixels) {
    const bool large = area.Size().x * area.Size().y * pixels * pixels > LargeArea;
    triangles_.Add(large ? Ink::Plain : Ink::Textured, AnyTexture(), matrix, area, Atlas::White(), Atlas::White(),
                   color);
  }
  unsigned AnyTexture() const { // all have a white spot
    return triangles_.LastTexture() ? triangles_.LastTexture() : atlas_.Texture(0);
  }

  void DrawSliced(const Sprite& sprite, const StoredSprite& stored, const mat4& matrix, const Area& area,
                  const Look& look, float pixels) {
    const vec4 border = sprite.border; // left, top, right, bottom
    const vec2 room = area.Size(), size(sprite.width, sprite.height);
    const float shrink =
        std::min({1.f, room.x / std::max(border.x + border.z, 1e-3f), room.y / std::max(border.y + border.w, 1e-3f)});
    const vec4 kept = border * shrink;
    const float x[] = {area.min.x, area.min.x + kept.x, area.max.x - kept.z, area.max.x};
    const float y[] = {area.max.y, area.max.y - kept.y, area.min.y + kept.w, area.min.y};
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

  std::optional<Atlas::Place> Pack(const std::vector<uint8_t>& rgba, ivec2 size) {
    const auto emptied = [this](int page) {
      std::erase_if(sprites_, [=](auto& entry) { return entry.second.place.page == page; });
      std::erase_if(glyphs_, [=](auto& entry) { return entry.second.place.page == page; });
    };
    if (auto place = atlas_.Add(rgba.data(), size, emptied)) return place;
    Flush();
    return atlas_.Add(rgba.data(), size, emptied);
  }

  // Sprites that are drawn small are kept small too: they would flicker otherwise.
  const StoredSprite* Find(const std::shared_ptr<const Sprite>& sprite, float texelsPerPixel) {
    const int halvings = std::clamp(int(std::log2(std::max(texelsPerPixel, 1.f)) + 0.05f), 0, 5);
    const SpriteKey key{sprite.get(), halvings};
    if (auto found = sprites_.find(key); found != sprites_.end()) {
      atlas_.Use(found->second.place.page);
      return &found->second;
    }
    ivec2 size = sprite->Texels();
    if (sprite->rgba.size() != size_t(size.x) * size_t(size.y) * 4) return nullptr;
    vec2 exact(size);
    std::vector<uint8_t> halved;
    for (int i = 0; i < halvings; ++i, exact *= 0.5f) halved = Halve(i == 0 ? sprite->rgba : halved, size);
    auto place = Pack(halvings == 0 ? sprite->rgba : halved, size);
    if (!place) return nullptr;
    place->max = place->min + (place->max - place->min) * exact / vec2(size); // an odd size leaves half a texel over
    return &sprites_.emplace(key, StoredSprite{sprite, *place, PlainMiddle(*sprite)}).first->second;
  }

  const StoredGlyph* Find(const FontFace& face, const GlyphKey& key) {
    if (auto found = glyphs_.find(key); found != glyphs_.end()) {
      atlas_.Use(found->second.place.page);
      return &found->second;
    }
    const FontFace::Picture picture =
        face.Draw(key.glyph, float(key.size) / 64, float(key.shift) / 4, float(key.outline) / 64);
    StoredGlyph glyph;
    if (!picture.coverage.empty()) {
      std::vector<uint8_t> rgba;
      rgba.reserve(picture.coverage.size() * 4);
      for (uint8_t coverage : picture.coverage) rgba.insert(rgba.end(), 4, coverage);
      const auto place = Pack(rgba, {picture.width, picture.height});
      if (!place) return nullptr;
      glyph = {*place, {{picture.left, picture.top - picture.height}, {picture.left + picture.width, picture.top}}};
    }
    return &glyphs_.emplace(key, glyph).first->second;
  }

  PainterView view_;
  mat4 screenPixels_{1};
  Triangles triangles_;
  Atlas atlas_;
  std::vector<size_t> masks_; // how many edges there were before each
  std::unordered_map<SpriteKey, StoredSprite, Hash> sprites_;
  std::unordered_map<GlyphKey, StoredGlyph, Hash> glyphs_;
  int drawCalls_ = 0;
  bool ended_ = true;
};

Painter::Painter() = default;
Painter::~Painter() = default;

void Painter::Begin(const PainterView& view) {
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
