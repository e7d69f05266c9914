#include "tools/pack/ground/land.h"
#include "tools/pack/tree.h"
#include <cstring>

namespace ember::pack {

constexpr int TileUnits = 8;

void MakeTiles(Island& island, const Land& land) {
  const int cells = int(island.size) * 2;
  std::vector<vec3> points(size_t(cells + 1) * size_t(cells + 1));
  Parallel(size_t(cells + 1), [&](size_t row) {
    const int y = int(row);
    for (int x = 0; x <= cells; ++x) {
      vec2 p = vec2(x, y) * .5f - island.size / 2;
      float height = land.Height(p);
      const float slope =
          std::abs(land.Height(p + vec2(.25f, 0)) - height) + std::abs(land.Height(p + vec2(0, .25f)) - height);
      const vec3 c(float(x), float(y), 0);
      if (slope > .12f) { // rocks, not stairs
        p += .16f * vec2(Hash(c.x, c.y) - .5f, Hash(c.y, c.x, 3) - .5f);
        height = land.Height(p);
      }
      if (slope > .15f) height += .12f * (Hash(c.x, c.y, 9) - .5f);
      points[size_t(y * (cells + 1) + x)] = {p.x, height, p.y};
    }
  });
  constexpr int TileCells = TileUnits * 2;
  for (int top = 0; top < cells; top += TileCells)
    for (int left = 0; left < cells; left += TileCells) {
      std::vector<GroundVertex> vertices;
      std::vector<uint16_t> triangles;
      std::map<std::array<char, sizeof(GroundVertex)>, uint16_t> known;
      Box box{vec3(1e9f), vec3(-1e9f)};
      const auto triangle = [&](vec3 a, vec3 b, vec3 c) {
        const vec3 normal = glm::normalize(glm::cross(b - a, c - a));
        for (vec3 p : {a, b, c}) {
          GroundVertex vertex{p, {}};
          for (int i = 0; i < 3; ++i) vertex.normal[i] = int8_t(std::lround(normal[i] * 127));
          std::array<char, sizeof vertex> bytes;
          std::memcpy(bytes.data(), &vertex, sizeof vertex);
          const auto [place, fresh] = known.try_emplace(bytes, uint16_t(vertices.size()));
          if (fresh) vertices.push_back(vertex);
          triangles.push_back(place->second);
          box = {glm::min(box.low, p), glm::max(box.high, p)};
        }
      };
      const auto square = [&](int x, int y, int across) {
        const vec3* row = &points[size_t(y * (cells + 1) + x)];
        const vec3 a = row[0], b = row[across], *next = row + across * (cells + 1), c = next[across], d = next[0];
        if (std::max({a.y, b.y, c.y, d.y}) < WaterLevel - .3f) return; // nobody sees it
        if (std::abs(a.y - c.y) < std::abs(b.y - d.y)) triangle(a, d, c), triangle(a, c, b);
        else triangle(a, d, b), triangle(b, d, c);
      };
      const auto level = [&](int x, int y) { // a point that has moved aside would leave a gap beside a larger square
        const vec3* first = &points[size_t(y * (cells + 1) + x)];
        for (int i = 0; i < 9; ++i)
          if (first[i / 3 * (cells + 1) + i % 3] != *first + vec3(i % 3, 0, i / 3) * .5f) return false;
        return true;
      };
      for (int y = top; y < std::min(top + TileCells, cells); y += 2)
        for (int x = left; x < std::min(left + TileCells, cells); x += 2)
          if (level(x, y)) square(x, y, 2); // meadows need fewer
          else
            for (int i = 0; i < 4; ++i) square(x + i % 2, y + i / 2, 1);
      if (triangles.empty()) continue;
      const auto bytes = [](const auto& items) {
        return std::string(reinterpret_cast<const char*>(items.data()), items.size() * sizeof(items[0]));
      };
      island.tiles.push_back({box, bytes(vertices), bytes(triangles)});
    }
}

} // namespace ember::pack
