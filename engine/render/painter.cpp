#include "engine/render/painter.h"
#include "engine/content/sprite.h"
#include "engine/core/log.h"
#include "engine/render/atlas.h"
#include "engine/ui/font_face.h"
#include <GLES3/gl3.h>

namespace ember {
namespace {

constexpr const char* VertexShader = R"(#version 300 es
layout(location = 0) in vec3 position; // x, y, w: depth doesn't matter
layout(location = 1) in vec2 spot;
layout(location = 2) in vec4 ink;
layout(location = 3) in float greyness;
out vec2 uv;
out vec4 color;
flat out float grey;
void main() {
  gl_Position = vec4(position.xy, 0.0, position.z);
  uv = spot;
  color = ink;
  grey = greyness;
})";

constexpr const char* FragmentShader = R"(#version 300 es
precision mediump float;
uniform sampler2D page;
in highp vec2 uv;
in vec4 color;
flat in float grey;
out vec4 result;
void main() {
  result = texture(page, uv) * color;
  if (grey > 0.0)
    result.rgb = vec3(dot(result.rgb, vec3(0.2126, 0.7152, 0.0722)) * 0.75) + result.a * vec3(0.17, 0.19, 0.20);
})";

unsigned Compile(unsigned kind, const char* source) {
  const unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  int fine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
  if (!fine) {
    char text[1000] = "";
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    LogError(std::string("The painter's shader doesn't compile: ") + text);
  }
  return shader;
}

struct Corner {
  vec3 position; // in clip space without depth: x, y, w
  vec2 uv;
  vec4 color; // multiplied by alpha
};

struct Vertex {
  vec3 position;
  vec2 uv;
  uint8_t color[4];
  float grey;
};

struct GlyphKey {
  int face;
  uint32_t glyph;
  int size, outline; // 1/64 pixels
  int shift;         // quarters of a pixel to the right
  bool operator==(const GlyphKey&) const = default;
};
struct GlyphHash {
  size_t operator()(const GlyphKey& key) const {
    uint64_t hash = uint64_t(key.glyph) << 32 ^ uint64_t(key.size) << 12 ^ uint64_t(key.outline) << 4 ^
                    uint64_t(key.face) << 2 ^ uint64_t(key.shift);
    hash *= 0x9E3779B97F4A7C15;
    return hash ^ hash >> 32;
  }
};
struct StoredGlyph {
  Atlas::Place place;
  vec2 corner{0}, size{0}; // top left from the origin, in pixels
};

struct StoredSprite {
  std::weak_ptr<const Sprite> sprite; // keeps the address from being used again
  Atlas::Place place;
};

vec3 Flat(const vec4& v) { return {v.x, v.y, v.w}; }
vec4 Multiplied(const Look& look) { return {vec3(look.color) * look.color.a, look.glow ? 0 : look.color.a}; }

// Half the size, each texel the mean of four.
std::vector<uint8_t> Halve(const std::vector<uint8_t>& from, ivec2& size) {
  const ivec2 half = (size + 1) / 2;
  std::vector<uint8_t> to(size_t(half.x) * size_t(half.y) * 4);
  for (int y = 0; y < half.y; ++y)
    for (int x = 0; x < half.x; ++x)
      for (int channel = 0; channel < 4; ++channel) {
        const auto at = [&](int right, int down) {
          const int column = std::min(x * 2 + right, size.x - 1), row = std::min(y * 2 + down, size.y - 1);
          return int(from[size_t(row * size.x + column) * 4 + size_t(channel)]);
        };
        to[size_t(y * half.x + x) * 4 + size_t(channel)] = uint8_t((at(0, 0) + at(1, 0) + at(0, 1) + at(1, 1) + 2) / 4);
      }
  size = half;
  return to;
}

} // namespace

class Painter::Impl {
public:
  Impl() {
    program_ = glCreateProgram();
    for (auto [kind, source] : {std::pair(GL_VERTEX_SHADER, VertexShader), {GL_FRAGMENT_SHADER, FragmentShader}}) {
      const unsigned shader = Compile(unsigned(kind), source);
      glAttachShader(program_, shader);
      glDeleteShader(shader);
    }
    glLinkProgram(program_);
    glGenVertexArrays(1, &layout_);
    glGenBuffers(2, buffers_);
    glBindVertexArray(layout_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    const auto field = [](unsigned place, int count, unsigned type, size_t offset) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                            reinterpret_cast<const void*>(offset));
    };
    field(0, 3, GL_FLOAT, offsetof(Vertex, position));
    field(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    field(3, 1, GL_FLOAT, offsetof(Vertex, grey));
    glBindVertexArray(0);
  }
  ~Impl() {
    glDeleteProgram(program_);
    glDeleteVertexArrays(1, &layout_);
    glDeleteBuffers(2, buffers_);
  }

  void Begin(const PainterView& view) {
    view_ = view;
    edges_.clear();
    masks_.clear();
    drawCalls_ = 0;
    atlas_.NextTurn();
  }

  void Flush() {
    if (indices_.empty()) return;
    glBindVertexArray(layout_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices_.size() * sizeof(uint32_t)), indices_.data(),
                 GL_STREAM_DRAW);
    glUseProgram(program_);
    glActiveTexture(GL_TEXTURE0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (size_t i = 0; i < batches_.size(); ++i) {
      const size_t end = i + 1 < batches_.size() ? batches_[i + 1].first : indices_.size();
      glBindTexture(GL_TEXTURE_2D, atlas_.Texture(batches_[i].page));
      glDrawElements(GL_TRIANGLES, GLsizei(end - batches_[i].first), GL_UNSIGNED_INT,
                     reinterpret_cast<const void*>(batches_[i].first * sizeof(uint32_t)));
      ++drawCalls_;
    }
    glDisable(GL_BLEND);
    glBindVertexArray(0);
    vertices_.clear();
    indices_.clear();
    batches_.clear();
  }

  // ---- masks and fills: everything is cut by lines, seen as planes through the eye ----

  // Keeps what lies to the left of the way from a to b.
  void AddEdge(const mat4& matrix, vec2 a, vec2 b) {
    const vec3 origin = Flat(matrix[3]), x = Flat(matrix[0]), y = Flat(matrix[1]);
    const float side = glm::dot(glm::cross(x, y), origin); // negative when seen from behind
    vec3 edge = glm::cross(origin + x * a.x + y * a.y, origin + x * b.x + y * b.y) * (side < 0 ? -1.f : 1.f);
    const float length = glm::length(vec2(edge));
    edges_.push_back(side == 0 || length == 0 ? vec3(0, 0, -1) : edge / length);
  }
  void AddMask(const Spot& spot) {
    masks_.push_back(edges_.size());
    const mat4 matrix = view_.viewProjection * spot.place;
    const auto [min, max] = spot.area;
    const vec2 corners[] = {min, {max.x, min.y}, max, {min.x, max.y}};
    for (int i = 0; i < 4; ++i) AddEdge(matrix, corners[i], corners[(i + 1) % 4]);
  }
  void RemoveMask() {
    if (masks_.empty()) return;
    edges_.resize(masks_.back());
    masks_.pop_back();
  }

  // Whether anything of an area may be seen.
  bool Sees(const mat4& matrix, const Area& area) const {
    vec3 corners[4];
    for (int i = 0; i < 4; ++i)
      corners[i] = Flat(matrix * vec4(i & 1 ? area.max.x : area.min.x, i & 2 ? area.max.y : area.min.y, 0, 1));
    const auto outside = [&](vec3 edge) {
      return std::all_of(std::begin(corners), std::end(corners),
                         [&](vec3 corner) { return glm::dot(edge, corner) < 0; });
    };
    for (vec3 side : {vec3(1, 0, 1), vec3(-1, 0, 1), vec3(0, 1, 1), vec3(0, -1, 1)})
      if (outside(side)) return false;
    return std::none_of(edges_.begin(), edges_.end(), outside);
  }

  void Emit(int page, std::span<const Corner> corners, bool grey) {
    for (vec3 edge : edges_) {
      float lowest = 1, highest = -1;
      for (auto& corner : corners) {
        const float distance = glm::dot(edge, corner.position);
        lowest = std::min(lowest, distance);
        highest = std::max(highest, distance);
      }
      if (highest <= 1e-6f) return;
      if (lowest >= -1e-6f) continue;
      auto& cut = cut_[corners.data() == cut_[0].data()];
      cut.clear();
      for (size_t i = 0; i < corners.size(); ++i) {
        const Corner &a = corners[i], &b = corners[(i + 1) % corners.size()];
        const float da = glm::dot(edge, a.position), db = glm::dot(edge, b.position);
        if (da >= 0) cut.push_back(a);
        if ((da < 0) != (db < 0)) {
          const float t = da / (da - db);
          cut.push_back({glm::mix(a.position, b.position, t), glm::mix(a.uv, b.uv, t), glm::mix(a.color, b.color, t)});
        }
      }
      corners = cut;
    }
    if (batches_.empty() || batches_.back().page != page) batches_.push_back({page, indices_.size()});
    const auto first = uint32_t(vertices_.size());
    for (auto& corner : corners) {
      Vertex vertex{corner.position, corner.uv, {}, grey ? 1.f : 0.f};
      for (int i = 0; i < 4; ++i) vertex.color[i] = uint8_t(glm::clamp(corner.color[i], 0.f, 1.f) * 255 + 0.5f);
      vertices_.push_back(vertex);
    }
    for (uint32_t i = 2; i < corners.size(); ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  }

  // `top` and `bottom` of the texture are those of the picture, whose rows start at the top.
  void EmitArea(int page, const mat4& matrix, const Area& area, vec2 uvTopLeft, vec2 uvBottomRight, vec4 color,
                bool grey) {
    const vec3 origin = Flat(matrix[3]), x = Flat(matrix[0]), y = Flat(matrix[1]);
    const auto at = [&](float px, float py) { return origin + x * px + y * py; };
    const Corner corners[] = {
        {at(area.min.x, area.min.y), {uvTopLeft.x, uvBottomRight.y}, color},
        {at(area.max.x, area.min.y), uvBottomRight, color},
        {at(area.max.x, area.max.y), {uvBottomRight.x, uvTopLeft.y}, color},
        {at(area.min.x, area.max.y), uvTopLeft, color},
    };
    Emit(page, corners, grey);
  }

  // ---- sprites ----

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

  std::optional<Atlas::Place> Add(const std::vector<uint8_t>& rgba, ivec2 size) {
    const auto emptied = [this](int page) {
      std::erase_if(sprites_, [=](auto& entry) { return entry.second.place.page == page; });
      std::erase_if(glyphs_, [=](auto& entry) { return entry.second.place.page == page; });
    };
    if (auto place = atlas_.Add(rgba.data(), size, emptied)) return place;
    Flush(); // so that nothing waits for what has to go
    atlas_.NextTurn();
    return atlas_.Add(rgba.data(), size, emptied);
  }

  // Where a sprite lies, small enough for this many texels a pixel: a sprite drawn small would flicker otherwise.
  const Atlas::Place* Find(const std::shared_ptr<const Sprite>& sprite, float texelsPerPixel) {
    const int halvings = std::clamp(int(std::log2(std::max(texelsPerPixel, 1.f)) + 0.05f), 0, 5);
    const std::pair key(sprite.get(), halvings);
    if (auto found = sprites_.find(key); found != sprites_.end()) {
      atlas_.Use(found->second.place.page);
      return &found->second.place;
    }
    ivec2 size = sprite->Texels();
    if (sprite->rgba.size() != size_t(size.x) * size_t(size.y) * 4) return nullptr;
    vec2 exact(size);
    std::vector<uint8_t> halved;
    for (int i = 0; i < halvings; ++i, exact *= 0.5f) halved = Halve(i == 0 ? sprite->rgba : halved, size);
    auto place = Add(halvings == 0 ? sprite->rgba : halved, size);
    if (!place) return nullptr;
    place->max = place->min + (place->max - place->min) * exact / vec2(size); // an odd size leaves half a texel over
    return &sprites_.emplace(key, StoredSprite{sprite, *place}).first->second.place;
  }

  void Draw(const std::shared_ptr<const Sprite>& sprite, const Spot& spot, const Look& look, const Fill& fill) {
    if (!sprite || look.color.a <= 0) return;
    Area area = spot.area;
    const float amount = fill.way == Fill::Way::All ? 1 : glm::clamp(fill.amount, 0.f, 1.f);
    if (amount <= 0 || area.Size().x <= 0 || area.Size().y <= 0) return;
    const mat4 matrix = view_.viewProjection * spot.place;
    if (!Sees(matrix, area)) return;
    const Atlas::Place* found =
        Find(sprite, sprite->density / PixelsPerUnit(matrix, area.Center()) *
                         (sprite->border == vec4(0) ? float(sprite->width) / area.Size().x : 1));
    if (!found) return;
    const Atlas::Place place = *found;
    const size_t edges = edges_.size();
    const bool sliced = sprite->border != vec4(0);
    if (amount < 1 && fill.way != Fill::Way::Round) {
      const int axis = fill.way == Fill::Way::Up;
      const float borders = sliced ? sprite->border[axis] + sprite->border[axis + 2] : 0;
      const float length = std::min(std::max(area.Size()[axis] * amount, borders), area.Size()[axis]);
      Area shown = area;
      if (fill.backwards) shown.min[axis] = area.max[axis] - length;
      else shown.max[axis] = area.min[axis] + length;
      if (sliced) area = shown;
      else if (axis == 0) {
        const float x = fill.backwards ? shown.min.x : shown.max.x;
        const vec2 low(x, area.min.y), high(x, area.max.y);
        fill.backwards ? AddEdge(matrix, high, low) : AddEdge(matrix, low, high);
      } else {
        const float y = fill.backwards ? shown.min.y : shown.max.y;
        const vec2 left(area.min.x, y), right(area.max.x, y);
        fill.backwards ? AddEdge(matrix, left, right) : AddEdge(matrix, right, left);
      }
    }
    const auto draw = [&] {
      if (sliced) EmitSliced(*sprite, place, matrix, area, Multiplied(look), look.grey);
      else EmitArea(place.page, matrix, area, place.min, place.max, Multiplied(look), look.grey);
    };
    if (amount < 1 && fill.way == Fill::Way::Round) { // in two parts, since a cut keeps at most half a turn
      const float turn = amount * 360, from = fill.backwards ? fill.start - turn : fill.start;
      const vec2 center = area.Center();
      const auto at = [&](float degrees) {
        return center + vec2(std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees)));
      };
      for (float part = 0; part < turn; part += 180) {
        AddEdge(matrix, at(from + part), center);
        if (turn - part < 180) AddEdge(matrix, center, at(from + turn));
        draw();
        edges_.resize(edges);
      }
    } else draw();
    edges_.resize(edges);
  }

  void EmitSliced(const Sprite& sprite, const Atlas::Place& place, const mat4& matrix, const Area& area, vec4 color,
                  bool grey) {
    const vec4 border = sprite.border; // left, top, right, bottom
    const vec2 room = area.Size();
    const float shrink =
        std::min({1.f, room.x / std::max(border.x + border.z, 1e-3f), room.y / std::max(border.y + border.w, 1e-3f)});
    const vec4 kept = border * shrink;
    const float x[] = {area.min.x, area.min.x + kept.x, area.max.x - kept.z, area.max.x};
    const float y[] = {area.max.y, area.max.y - kept.y, area.min.y + kept.w, area.min.y};
    const vec2 texture = place.max - place.min, size(sprite.width, sprite.height);
    const float u[] = {0, border.x / size.x, 1 - border.z / size.x, 1};
    const float v[] = {0, border.y / size.y, 1 - border.w / size.y, 1};
    for (int row = 0; row < 3; ++row)
      for (int column = 0; column < 3; ++column) {
        const Area cell{{x[column], y[row + 1]}, {x[column + 1], y[row]}};
        if (cell.Size().x > 1e-4f && cell.Size().y > 1e-4f)
          EmitArea(place.page, matrix, cell, place.min + texture * vec2(u[column], v[row]),
                   place.min + texture * vec2(u[column + 1], v[row + 1]), color, grey);
      }
  }

  // ---- texts ----

  const StoredGlyph* Find(const FontFace& face, const GlyphKey& key) {
    if (auto found = glyphs_.find(key); found != glyphs_.end()) {
      if (found->second.size.x > 0) atlas_.Use(found->second.place.page);
      return &found->second;
    }
    const FontFace::Picture picture =
        face.Draw(key.glyph, float(key.size) / 64, float(key.shift) / 4, float(key.outline) / 64);
    StoredGlyph glyph;
    if (picture.width > 0 && picture.height > 0) {
      std::vector<uint8_t> rgba;
      rgba.reserve(picture.coverage.size() * 4);
      for (uint8_t coverage : picture.coverage) rgba.insert(rgba.end(), 4, coverage);
      const auto place = Add(rgba, {picture.width, picture.height});
      if (!place) return nullptr;
      glyph = {*place, vec2(picture.left, picture.top), vec2(picture.width, picture.height)};
    }
    return &glyphs_.emplace(key, glyph).first->second;
  }

  void Draw(const TextLayout& text, const Spot& spot, const TextInk& ink, const Look& look) {
    if (text.Glyphs().empty() || look.color.a <= 0) return;
    const mat4 matrix = view_.viewProjection * spot.place;
    const vec2 spill = glm::max(text.Size() - spot.area.Size(), vec2(0)) + text.FontSize();
    if (!Sees(matrix, {spot.area.min - spill, spot.area.max + spill})) return;

    const vec2 corner(spot.area.min.x, spot.area.max.y);
    // Signs are drawn for the size that they have at rest; a moving window doesn't need new ones in each frame.
    const float scale = PixelsPerUnit(matrix, spot.area.Center());
    const float raster = view_.density * std::exp2(std::round(std::log2(scale / view_.density)));
    const vec3 right = Flat(matrix[0]), up = Flat(matrix[1]), origin = Flat(matrix[3]);
    const vec2 half = view_.pixels * 0.5f;
    const vec2 stretch = vec2(right.x, up.y) / origin.z * half;
    const bool sharp = right.z == 0 && up.z == 0 && std::abs(right.y / origin.z * half.y) < 1e-3f &&
                       std::abs(up.x / origin.z * half.x) < 1e-3f && std::abs(stretch.x / raster - 1) < 0.002f &&
                       std::abs(stretch.y / raster - 1) < 0.002f;

    const auto pass = [&](float outline, auto colorOf) {
      for (auto& glyph : text.Glyphs()) {
        if (glyph.character >= text.Shown()) continue;
        GlyphKey key{glyph.face->Id(), glyph.index, int(glyph.size * raster * 64 + 0.5f),
                     int(outline * raster * 64 + 0.5f), 0};
        const vec2 at = corner + glyph.position;
        vec2 pixel(0);
        if (sharp) { // on whole pixels, and across on quarters of them
          pixel = (vec2(origin) / origin.z + 1.f) * half + at * stretch;
          const float quarters = std::floor(pixel.x * 4 + 0.5f);
          pixel = {std::floor(quarters / 4), std::floor(pixel.y + 0.5f)};
          key.shift = int(quarters) - int(pixel.x) * 4;
        }
        const StoredGlyph* found = Find(*glyph.face, key);
        if (!found || found->size.x <= 0) continue;
        const vec4 color = colorOf(glyph) * look.color;
        const vec4 multiplied = Multiplied({color, look.grey, look.glow});
        const Area box{{found->corner.x, found->corner.y - found->size.y},
                       {found->corner.x + found->size.x, found->corner.y}};
        const Atlas::Place place = found->place;
        if (sharp) {
          mat4 toPixels(1);
          toPixels[0].x = 1 / half.x;
          toPixels[1].y = 1 / half.y;
          toPixels[3] = vec4(pixel / half - 1.f, 0, 1);
          EmitArea(place.page, toPixels, box, place.min, place.max, multiplied, look.grey);
        } else
          EmitArea(place.page, matrix, {at + box.min / raster, at + box.max / raster}, place.min, place.max, multiplied,
                   look.grey);
      }
    };
    if (ink.outline > 0) pass(ink.outline, [&](auto&) { return ink.outlineColor; });
    pass(0,
         [&](auto& glyph) { return glyph.color ? vec4(vec3(*glyph.color), glyph.color->a * ink.color.a) : ink.color; });
  }

  // ---- the rest ----

  void DrawRectangle(const Spot& spot, const Look& look) {
    const mat4 matrix = view_.viewProjection * spot.place;
    if (look.color.a <= 0 || !Sees(matrix, spot.area)) return;
    EmitArea(AnyPage(), matrix, spot.area, Atlas::White(), Atlas::White(), Multiplied(look), look.grey);
  }

  void DrawMesh(std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                const std::shared_ptr<const Sprite>& sprite, const mat4& place, const Look& look) {
    if (look.color.a <= 0) return;
    const Atlas::Place* found = sprite ? Find(sprite, 1) : nullptr;
    if (sprite && !found) return;
    const Atlas::Place texture = found ? *found : Atlas::Place{AnyPage(), Atlas::White(), Atlas::White()};
    const mat4 matrix = view_.viewProjection * place;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      Corner corners[3];
      for (size_t j = 0; j < 3; ++j) {
        const MeshPoint& point = points[indices[i + j]];
        corners[j] = {Flat(matrix * vec4(point.position, 1)), glm::mix(texture.min, texture.max, point.uv),
                      Multiplied({point.color * look.color, look.grey, look.glow})};
      }
      Emit(texture.page, corners, look.grey);
    }
  }

  int DrawCalls() const { return drawCalls_; }

private:
  int AnyPage() const { return batches_.empty() ? 0 : batches_.back().page; }

  struct Batch {
    int page;
    size_t first; // index
  };
  struct SpriteHash {
    size_t operator()(const std::pair<const Sprite*, int>& key) const {
      return std::hash<const void*>()(key.first) * 31 + size_t(key.second);
    }
  };

  unsigned program_ = 0, layout_ = 0, buffers_[2] = {};
  Atlas atlas_;
  PainterView view_;
  std::vector<vec3> edges_;
  std::vector<size_t> masks_; // how many edges there were before each
  std::vector<Corner> cut_[2];
  std::vector<Vertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<Batch> batches_;
  std::unordered_map<std::pair<const Sprite*, int>, StoredSprite, SpriteHash> sprites_;
  std::unordered_map<GlyphKey, StoredGlyph, GlyphHash> glyphs_;
  int drawCalls_ = 0;
};

Painter::Painter() = default;
Painter::~Painter() = default;

void Painter::Begin(const PainterView& view) {
  if (!impl_ && glGetString(GL_VERSION)) impl_ = std::make_unique<Impl>(); // none without a drawing context
  if (impl_) impl_->Begin(view);
}
void Painter::End() {
  if (impl_) impl_->Flush();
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
