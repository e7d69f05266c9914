#include "tools/pack/ground/island.h"
#include "engine/render/noise.h"
#include "engine/render/world_renderer.h"
#include "tools/pack/tree.h"
#include <cstring>

namespace ember::pack {
namespace {

constexpr int PaintTexels = 24, MapTexels = 8, HeightPoints = 2; // a unit
constexpr int LargestPaint = 2048;
constexpr int TileUnits = 8; // of the mesh

using glm::mix;

// Edges may be given in either order.
float Step(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.f, 1.f);
  return t * t * (3 - 2 * t);
}

// The shape of the land as the text gives it. Distances are ragged a little, so that nothing is a circle.
class Land {
public:
  Land(const std::vector<Line>& lines, const MapText* map) {
    if (map) coast_ = Coast{ivec2(map->width, map->height), map->Shore()};
    for (const Line& line : lines) {
      const auto n = [&](size_t i) { return line.NumberAt(i); };
      if (line.word == "land") land_.push_back({n(0), n(1), n(2)});
      if (line.word == "hill") hills_.push_back({n(0), n(1), n(2), n(3)});
      if (line.word == "field") fields_.push_back({n(0), n(1), n(2), n(3)});
      if (line.word == "settled") settled_.push_back({n(0), n(1), n(2)});
      if (line.word == "path")
        for (size_t i = 1; i + 3 < line.words.size(); i += 2)
          paths_.push_back({{n(i), n(i + 1)}, {n(i + 2), n(i + 3)}, n(0)});
    }
  }

  // Units from the shore, above 0 on land.
  float Shore(vec2 p) const {
    if (coast_) return coast_->At(p) + (RoughNoise(p * .55f) - .5f) * .9f;
    float sum = 0;
    for (vec3 l : land_) sum += std::exp((l.z - glm::length(p - vec2(l))) * 1.3f);
    return std::log(std::max(sum, 1e-20f)) / 1.3f + (RoughNoise(p * .55f) - .5f) * 1.5f;
  }
  // Beaches rise to the meadow, which lies at 0.
  float Height(vec2 p) const {
    const float shore = Shore(p);
    float height = WaterLevel + (shore < 0 ? std::max(shore * .45f, -1.6f)
                                           : std::min(shore, 1.5f) * .2f + Step(1.45f, 2.f, shore) * .32f);
    for (vec4 hill : hills_)
      height += hill.w * Step(.35f, -.35f, glm::length(p - vec2(hill)) - hill.z + (RoughNoise(p * .9f) - .5f) * .9f);
    return height;
  }
  float Path(vec2 p) const {
    float nearest = 99;
    for (const auto& path : paths_) {
      const vec2 way = path.to - path.from;
      const float along = std::clamp(glm::dot(p - path.from, way) / glm::dot(way, way), 0.f, 1.f);
      nearest = std::min(nearest, glm::length(p - path.from - way * along) - path.half);
    }
    return nearest;
  }
  float Field(vec2 p) const {
    float nearest = 99;
    for (vec4 f : fields_) {
      const vec2 out = glm::abs(p - vec2(f)) - vec2(f.z, f.w) / 2.f + .3f;
      nearest = std::min(nearest, glm::length(glm::max(out, 0.f)) + std::min(std::max(out.x, out.y), 0.f) - .3f);
    }
    return nearest;
  }
  bool Wild(vec2 p) const {
    return std::none_of(settled_.begin(), settled_.end(),
                        [=](vec3 circle) { return glm::length(p - vec2(circle)) < circle.z; });
  }

private:
  struct Coast {
    ivec2 cells;
    std::vector<float> shore;
    float At(vec2 p) const {
      const vec2 at = p + vec2(cells) / 2.f - .5f, low = glm::floor(at);
      // Smoothed over the neighbours, so that cells don't show.
      float sum = 0, weights = 0;
      for (int z = -1; z <= 2; ++z)
        for (int x = -1; x <= 2; ++x) {
          const vec2 cell = low + vec2(x, z), way = glm::max(2.f - glm::abs(cell - at), 0.f);
          const ivec2 c = glm::clamp(ivec2(cell), ivec2(0), cells - 1);
          sum += way.x * way.y * shore[size_t(c.y * cells.x + c.x)];
          weights += way.x * way.y;
        }
      return sum / weights;
    }
  };
  struct Stretch {
    vec2 from, to;
    float half;
  };
  std::optional<Coast> coast_;
  std::vector<vec3> land_, settled_;
  std::vector<vec4> hills_, fields_;
  std::vector<Stretch> paths_;
};

// ---- paint ----

vec3 Hex(uint32_t rgb) { return vec3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255.f; }

struct Paints {
  vec3 sand, grass, soil, warmRock, rock;
  vec3 wetSand = Hex(0xd3b07a), lightGrass = Hex(0xa8cc58), darkGrass = Hex(0x7dad45), rim = Hex(0x7aa845),
       dirt = Hex(0xe2c184), furrow = Hex(0xa06c49), bed = Hex(0x8fc7a8);

  vec3* Find(std::string_view name) {
    const std::pair<std::string_view, vec3*> all[] = {{"sand", &sand},
                                                      {"wet_sand", &wetSand},
                                                      {"grass", &grass},
                                                      {"light_grass", &lightGrass},
                                                      {"dark_grass", &darkGrass},
                                                      {"rim", &rim},
                                                      {"path", &dirt},
                                                      {"soil", &soil},
                                                      {"furrow", &furrow},
                                                      {"seabed", &bed},
                                                      {"rock", &rock},
                                                      {"rock_warm", &warmRock}};
    for (auto& [known, color] : all)
      if (known == name) return color;
    return nullptr;
  }
};

vec3 PaintAt(const Land& land, const Paints& paints, vec2 p) {
  const float shore = land.Shore(p);
  if (shore < -1.3f) return paints.bed;
  constexpr float Edge = .05f;
  const float rough = RoughNoise(p * 1.3f), fine = Noise(p * 3.1f);
  const float grass = shore - 1.85f + (rough - .5f) * .9f;
  vec3 c = mix(paints.wetSand, paints.sand, Step(.18f, .55f, shore + (fine - .5f) * .2f));
  c *= .985f + .03f * fine;
  c = mix(paints.bed, c, Step(-1.2f, 0.f, shore));
  if (grass > -.2f) { // two-tone patches with crisp edges
    vec3 g = mix(paints.grass, paints.lightGrass, Step(-Edge, Edge, RoughNoise(p * .55f + 7.f) - .53f));
    g = mix(g, paints.darkGrass, Step(-Edge, Edge, RoughNoise(p * .7f + 31.f) - .6f));
    g *= .975f + .05f * Noise(p * 9.f);
    c = mix(c, mix(paints.rim, g, Step(.1f, .16f, grass)), Step(-.03f, .03f, grass));
  }
  if (grass > 0) {
    const float path = land.Path(p) + (rough - .5f) * .55f + (fine - .5f) * .12f;
    c = mix(c, paints.rim, Step(.13f, .09f, path) * .7f);
    c = mix(c, paints.dirt * (.97f + .05f * fine), Step(.03f, -.03f, path));
  }
  const float field = land.Field(p) + (fine - .5f) * .08f;
  c = mix(c, paints.rim * .9f, Step(.12f, .07f, field));
  c = mix(c, mix(paints.soil, paints.furrow, Step(-.3f, .3f, std::sin(p.x * 15.f))), Step(.03f, -.03f, field));
  if (shore > 2.1f) {
    const float height = land.Height(p);
    const float slope =
        glm::length(vec2(land.Height(p + vec2(.12f, 0)) - height, land.Height(p + vec2(0, .12f)) - height)) / .12f;
    c = mix(c, mix(paints.warmRock, paints.rock, Step(.4f, .6f, fine)), Step(.55f, .8f, slope));
  }
  return c;
}

// ---- mesh ----

void MakeTiles(const Land& land, Island& island) {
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
      const auto level = [&](int x, int y) {
        const vec3* first = &points[size_t(y * (cells + 1) + x)];
        for (int i = 0; i < 9; ++i)
          if (first[i / 3 * (cells + 1) + i % 3].y != first->y) return false;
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

// ---- plants and stones ----

class Gardener {
public:
  Gardener(const Land& land, Island& island, const Complain& complain)
      : land_(land), island_(island), complain_(complain) {}

  void Free(vec2 at, float radius) { taken_.push_back({at.x, at.y, radius}); }

  void Put(const Line& line) {
    const vec2 at(line.Number("at", 0), line.Number("at", 0, 1));
    Add(line, at, glm::radians(line.Number("yaw", 0)), line.Number("scale", 1));
    Free(at, .3f);
  }

  void Rows(const Line& line) {
    const float step = line.Number("step", .5f), width = line.Number("size", 1), depth = line.Number("size", 1, 1);
    const vec2 middle(line.Number("at", 0), line.Number("at", 0, 1));
    for (float x = -width / 2; x <= width / 2 + .01f; x += step)
      for (float z = -depth / 2; z <= depth / 2 + .01f; z += step) {
        const vec2 at = middle + vec2(x, z) + .06f * (vec2(Hash(x, z), Hash(z, x)) - .5f);
        Add(line, at, Hash(x, z, 2) * 6.2832f, .85f + .35f * Hash(z, x, 3));
        Free(at, .3f);
      }
  }

  void Scatter(const Line& line, int seed) {
    const std::string on = line.Word("on", "grass");
    if (on != "grass" && on != "thicket" && on != "verge" && on != "sand" && on != "wild")
      return complain_(line.place, "things are scattered on grass, thicket, verge, sand or wild, not on `" + on + "`");
    const bool small = line.Has("small");
    const float room = on == "wild" ? 1.05f : small ? .14f : on == "thicket" ? .4f : .6f, half = island_.size / 2;
    const size_t before = taken_.size();
    int left = int(line.Number("n", 10));
    for (int attempt = 1; left > 0 && attempt < 60000; ++attempt) {
      const float a = float(attempt), s = float(seed);
      const vec2 at = (vec2(Hash(a, s, 1), Hash(a, s, 2)) * 2.f - 1.f) * half;
      const float shore = land_.Shore(at), off = on == "wild" ? .9f : .12f;
      if (on == "sand" ? shore < .25f || shore > 1.35f : shore < 2.2f) continue;
      if (land_.Path(at) < off || land_.Field(at) < off || (on == "wild" && !land_.Wild(at))) continue;
      if (on == "verge" && land_.Path(at) > .7f) continue;
      if (on == "thicket" && RoughNoise(at * .42f + 19.f) < .62f) continue;
      if (on == "grass" && RoughNoise(at * (small ? .7f : .8f) + (small ? 1.f : 3.f)) < (small ? .42f : .55f)) continue;
      const float height = land_.Height(at);
      if (std::abs(land_.Height(at + vec2(.3f, 0)) - height) + std::abs(land_.Height(at + vec2(0, .3f)) - height) >
          .12f)
        continue;
      const auto near = [&](size_t i) {
        const float radius = i < before ? taken_[i].z + (small ? 0 : .25f) : room;
        return glm::length(vec2(taken_[i]) - at) < radius;
      };
      bool free = true;
      for (size_t i = 0; free && i < taken_.size(); ++i) free = !near(i);
      if (!free) continue;
      Add(line, at, Hash(a, s, 3) * 6.2832f, .75f + .5f * Hash(a, s, 4));
      Free(at, small ? .1f : .3f);
      --left;
    }
    if (left > 0)
      complain_(line.place, "there is no room for " + std::to_string(left) + " more `" + line.what + "`; take fewer");
  }

private:
  void Add(const Line& line, vec2 at, float turn, float scale) {
    OrderedMap<std::string, std::string> paint;
    if (const auto found = line.values.find("paint"); found != line.values.end())
      for (const std::string& entry : found->second)
        paint.Set(entry.substr(0, entry.find('=')), entry.substr(entry.find('=') + 1));
    const auto same = [&](const Decor& decor) {
      return decor.model == line.what && std::equal(decor.paint.begin(), decor.paint.end(), paint.begin(), paint.end());
    };
    auto decor = std::find_if(island_.decor.begin(), island_.decor.end(), same);
    if (decor == island_.decor.end()) decor = island_.decor.insert(decor, {line.what, paint, {}});
    decor->places.push_back({at.x, at.y, turn, scale});
  }

  const Land& land_;
  Island& island_;
  const Complain& complain_;
  std::vector<vec3> taken_; // x, z, radius
};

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

} // namespace

Island MakeIsland(std::string_view text, std::string_view file, const std::function<vec3(std::string_view)>& color,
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

  Paints paints{color("sand"), color("grass"), color("soil"), color("rock_warm"), color("rock")};
  for (const Line& line : lines)
    if (line.word == "color" && line.words.size() > 1) {
      if (vec3* found = paints.Find(line.what)) *found = color(line.words[1]);
      else complain(line.place, "the ground has no `" + line.what + "`");
    }
  island.paintSize = std::min(int(island.size) * PaintTexels, LargestPaint);
  island.paint.resize(size_t(island.paintSize) * size_t(island.paintSize) * 4);
  const auto place = [&](int x, int y, int across) { return ((vec2(x, y) + .5f) / float(across) - .5f) * island.size; };
  const auto byte = [](float value) { return char(uint8_t(std::clamp(value, 0.f, 1.f) * 255)); };
  Parallel(size_t(island.paintSize), [&](size_t row) {
    const int y = int(row);
    for (int x = 0; x < island.paintSize; ++x) {
      const vec3 c = PaintAt(land, paints, place(x, y, island.paintSize));
      char* texel = &island.paint[size_t(y * island.paintSize + x) * 4];
      for (int i = 0; i < 3; ++i) texel[i] = byte(c[i]);
      texel[3] = char(255);
    }
  });

  island.mapSize = int(island.size) * MapTexels;
  island.ragged.resize(size_t(island.mapSize) * size_t(island.mapSize));
  island.shore.resize(island.ragged.size());
  Parallel(size_t(island.mapSize), [&](size_t row) {
    const int y = int(row);
    for (int x = 0; x < island.mapSize; ++x) {
      const vec2 p = place(x, y, island.mapSize);
      island.ragged[size_t(y * island.mapSize + x)] = byte(RoughNoise(p * .35f));
      island.shore[size_t(y * island.mapSize + x)] = byte(std::sqrt(std::clamp(-land.Shore(p) / 6, 0.f, 1.f)));
    }
  });

  island.heightSize = int(island.size) * HeightPoints + 1;
  island.heights.resize(size_t(island.heightSize) * size_t(island.heightSize) * sizeof(int16_t));
  for (int y = 0; y < island.heightSize; ++y)
    for (int x = 0; x < island.heightSize; ++x) {
      const auto height = int16_t(std::lround(land.Height(vec2(x, y) / float(HeightPoints) - island.size / 2) * 1000));
      std::memcpy(&island.heights[size_t(y * island.heightSize + x) * sizeof height], &height, sizeof height);
    }

  MakeTiles(land, island);

  Gardener gardener(land, island, complain);
  for (const Line& line : lines) {
    if (line.word == "put") gardener.Put(line);
    if (line.word == "rows") gardener.Rows(line);
    if (line.word == "free") gardener.Free({line.NumberAt(0), line.NumberAt(1)}, line.NumberAt(2));
  }
  if (map) {
    const vec2 corner = vec2(map->width, map->height) / 2.f - .5f;
    for (auto& [cell, node] : map->nodes.m_GridSetDataDic) gardener.Free(vec2(cell.IndexX, cell.IndexY) - corner, .45f);
    for (auto& deposit : map->deposits) gardener.Free(deposit.middle, float(deposit.size) * .6f);
  }
  int seed = 0;
  for (const Line& line : lines)
    if (line.word == "scatter") gardener.Scatter(line, ++seed);
  return island;
}

} // namespace ember::pack
