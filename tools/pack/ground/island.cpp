#include "tools/pack/ground/island.h"
#include "tools/pack/ground/land.h"
#include "tools/pack/tree.h"
#include <cstring>

namespace ember::pack {
namespace {

constexpr int MapTexels = 8, HeightPoints = 2; // a unit

const std::vector<Key>* Keys(std::string_view word) {
  constexpr int Many = 1000;
  static const std::vector<Key> plain = {};
  static const std::vector<Key> put = {{"at", 2, 2}, {"yaw", 1, 1}, {"scale", 1, 1}, {"paint*", 1, Many}};
  static const std::vector<Key> scatter = {{"n", 1, 1}, {"on*", 1, 1}, {"paint*", 1, Many}, {"small", 0, 0}};
  static const std::vector<Key> rows = {{"at", 2, 2}, {"size", 2, 2}, {"step", 1, 1}, {"paint*", 1, Many}};
  if (word == "put") return &put;
  if (word == "rows") return &rows;
  if (word == "scatter") return &scatter;
  for (std::string_view known : {"size", "land", "map", "hill", "path", "field", "settled", "free", "color"})
    if (word == known) return &plain;
  return nullptr;
}

void MakeMap(Island& island, const Land& land) {
  const int size = island.mapSize = int(island.size) * MapTexels;
  island.ragged.resize(size_t(size) * size_t(size));
  island.shore.resize(island.ragged.size());
  Parallel(size_t(size), [&](size_t y) {
    for (int x = 0; x < size; ++x) {
      const vec2 p = TexelAt(island, x, int(y), size);
      island.ragged[y * size_t(size) + size_t(x)] = ToByte(RoughNoise(p * .35f));
      island.shore[y * size_t(size) + size_t(x)] = ToByte(std::sqrt(std::clamp(-land.Shore(p) / 6, 0.f, 1.f)));
    }
  });
}

void MakeHeights(Island& island, const Land& land) {
  const int size = island.heightSize = int(island.size) * HeightPoints + 1;
  island.heights.resize(size_t(size) * size_t(size) * sizeof(int16_t));
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const auto height = int16_t(std::lround(land.Height(vec2(x, y) / float(HeightPoints) - island.size / 2) * 1000));
      std::memcpy(&island.heights[size_t(y * size + x) * sizeof height], &height, sizeof height);
    }
}

} // namespace

Island MakeIsland(std::string_view text, std::string_view file, const FindColor& color,
                  const std::function<const MapText*(const std::string&)>& findMap, const Complain& complain) {
  const std::vector<Line> lines = ParseLines(text, file, Keys, complain);
  Island island;
  const MapText* map = nullptr;
  for (const Line& line : lines) {
    if (!Keys(line.word)) complain(line.place, "an island knows no `" + line.word + "`");
    const size_t needed = line.word == "land" || line.word == "settled" || line.word == "free" ? 3
                          : line.word == "hill" || line.word == "field"                        ? 4
                          : line.word == "path"                                                ? 5
                          : line.word == "color"                                               ? 2
                                                                                               : 1;
    if (line.words.size() < needed)
      complain(line.place, "`" + line.word + "` needs " + std::to_string(needed) + " numbers");
    if (line.word == "size") island.size = std::clamp(line.NumberAt(0), 8.f, 200.f);
    if (line.word == "map" && !(map = findMap(line.what)))
      complain(line.place, "there is no map `" + line.what + "` in content/maps");
  }
  const Land land(lines, map);
  PaintGround(island, land, lines, color, complain);
  MakeMap(island, land);
  MakeHeights(island, land);
  MakeTiles(island, land);
  Plant(island, land, lines, map, complain);
  return island;
}

} // namespace ember::pack
