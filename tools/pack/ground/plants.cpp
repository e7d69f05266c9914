// Plants and stones: puts them where the text says, and finds places for the rest.
#include "tools/pack/ground/land.h"

namespace ember::pack {
namespace {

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

} // namespace

void Plant(Island& island, const Land& land, const std::vector<Line>& lines, const MapText* map,
           const Complain& complain) {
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
}

} // namespace ember::pack
