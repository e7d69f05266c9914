#include "engine/render/sea_painter.h"
#include "engine/render/noise.h"
#include "engine/render/world_shaders.h"

namespace ember {
namespace {

constexpr float Step = 2; // units between the grid's lines
constexpr ivec2 Cells(36, 48);

// Red: a web of light (distance between the two nearest of some points); green: soft noise. Both tile.
std::vector<uint8_t> MakeNoise(int size) {
  constexpr int Points = 9; // a side
  const auto tiling = [&](vec2 at, int cells) {
    const vec2 q = at * float(cells), cell = glm::floor(q);
    vec2 f = q - cell;
    f = f * f * (3.f - 2.f * f);
    const auto corner = [&](int x, int y) {
      return Hash(float((int(cell.x) + x) % cells), float((int(cell.y) + y) % cells), float(cells));
    };
    return glm::mix(glm::mix(corner(0, 0), corner(1, 0), f.x), glm::mix(corner(0, 1), corner(1, 1), f.x), f.y);
  };
  // Bent, or its hills would stand in rows.
  const auto bent = [](vec2 at) {
    return at + 1.f + .06f * vec2(std::sin(at.y * 12.566f), std::sin(at.x * 12.566f + 1));
  };
  std::array<vec2, Points * Points> points;
  for (int i = 0; i < Points * Points; ++i) {
    const float x = float(i % Points), y = float(i / Points);
    points[size_t(i)] = .1f + .8f * vec2(Hash(x, y, 1), Hash(x, y, 2));
  }
  std::vector<uint8_t> texels;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const vec2 at = vec2(x, y) / float(size), p = at * float(Points);
      float nearest = 9, second = 9;
      for (int j = -1; j <= 1; ++j)
        for (int i = -1; i <= 1; ++i) {
          const ivec2 cell(int(p.x) + i, int(p.y) + j), on = (cell + Points) % Points;
          const float distance = glm::length(vec2(cell) + points[size_t(on.y * Points + on.x)] - p);
          second = std::min(second, std::max(nearest, distance));
          nearest = std::min(nearest, distance);
        }
      const float web = 1 - std::clamp((second - nearest) * 2.6f, 0.f, 1.f);
      texels.insert(texels.end(), {uint8_t(255 * web * web),
                                   uint8_t(255 * (tiling(bent(at), 6) * .6f + tiling(bent(at), 13) * .4f)), 0, 255});
    }
  return texels;
}

} // namespace

SeaPainter::SeaPainter()
    : program_(
          WorldProgram("sea", "", {shaders::Light, shaders::SeaVertex}, {shaders::Fragment, shaders::SeaFragment})),
      noise_(ivec2(256), MakeNoise(256).data(), gl::Texture::Repeat) {
  std::vector<vec2> points;
  std::vector<uint16_t> triangles;
  for (int y = 0; y <= Cells.y; ++y)
    for (int x = 0; x <= Cells.x; ++x) {
      const int here = int(points.size()), next = here + Cells.x + 1; // in this row, and in the one after it
      points.push_back((vec2(x, y) - vec2(Cells) / 2.f) * Step);
      if (x == Cells.x || y == Cells.y) continue;
      for (int corner : {here, next, next + 1, here, next + 1, here + 1}) triangles.push_back(uint16_t(corner));
    }
  glBindVertexArray(array_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangles_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(uint16_t)), triangles.data(),
               GL_STATIC_DRAW);
  glBindBuffer(GL_ARRAY_BUFFER, points_);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(points.size() * sizeof(vec2)), points.data(), GL_STATIC_DRAW);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
  glEnableVertexAttribArray(0);
}

void SeaPainter::Draw(Brush& brush) const {
  if (!brush.scenery.sea) return;
  const Lighting& light = brush.scenery.light;
  const vec3 target = brush.view.target;
  noise_.Bind(Brush::Noises);
  brush.Use(program_);
  program_.Set("uShallow", light.shallow);
  program_.Set("uMiddle", light.middle);
  program_.Set("uDeep", light.deep);
  program_.Set("uCorner", glm::round(vec2(target.x, target.z - 4) / Step) * Step);
  glBindVertexArray(array_);
  glDrawElements(GL_TRIANGLES, Cells.x * Cells.y * 6, GL_UNSIGNED_SHORT, nullptr);
}

} // namespace ember
