// The shape of an island's land, and what is made of it.
#pragma once
#include "engine/render/noise.h"
#include "engine/render/scenery.h"
#include "engine/world/island.h"
#include "tools/pack/lines.h"
#include "tools/pack/map/map_text.h"
#include <optional>

namespace ember::pack {

// Edges may be given in either order.
inline float Step(float from, float to, float value) {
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

// Where a texel lies, of so many across the island.
inline vec2 TexelAt(const Island& island, int x, int y, int across) {
  return ((vec2(x, y) + .5f) / float(across) - .5f) * island.size;
}
inline char ToByte(float value) { return char(uint8_t(std::clamp(value, 0.f, 1.f) * 255)); }

// ---- each in a file of its own ----

using FindColor = std::function<vec3(std::string_view)>;
void PaintGround(Island& island, const Land& land, const std::vector<Line>& lines, const FindColor& color,
                 const Complain& complain);
void MakeTiles(Island& island, const Land& land); // its mesh
void Plant(Island& island, const Land& land, const std::vector<Line>& lines, const MapText* map,
           const Complain& complain);

} // namespace ember::pack
