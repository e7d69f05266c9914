/*
 * Paints marks into a square of texels, tile by tile. Add and Remove only list a mark in the tiles
 * that it reaches and flag them; Refresh repaints the flagged tiles from their marks and uploads
 * them. Lamps and Built read what was painted, so they show a change only after the next Refresh.
 * A Footprint holds the numbers of its marks and gives them back, and the functions at the end
 * turn a model's matrix into marks.
 */
#include "engine/world/ground_map.h"
#include "engine/render/scenery.h"

namespace ember {
namespace {

constexpr float Soft = .3f;       // units over which the shade of a foot fades
constexpr float LampReach = 2.6f; // units, for a lamp of strength 1
constexpr float Wake = 2;         // how much steeper than a beach the water deepens round a hull

// How far from its middle a mark can alter a texel. Touched picks the tiles by it, so too small a
// value would cut the mark off at a tile's edge.
float Reach(const GroundMap::Mark& mark) {
  switch (mark.what) {
  case GroundMap::Mark::Foot:
    return std::max(mark.half.x, mark.half.y) + Soft;
  case GroundMap::Mark::Lot:
    return glm::length(mark.half);
  case GroundMap::Mark::Hull:
    // The shore is at most 6 units off, and Wake doubles the distance to a hull, so beyond 3 units
    // a hull changes nothing.
    return std::max(mark.half.x, mark.half.y) + 6 / Wake;
  default:
    return LampReach * mark.strength;
  }
}

// With along (0, 1), across is (1, 0) and the plain offset comes out. Along must have length 1, or
// distances are scaled.
vec2 Own(const GroundMap::Mark& mark, vec2 at) { // from its middle, in its own directions
  const vec2 d = at - mark.middle, across(mark.along.y, -mark.along.x);
  return {glm::dot(d, across), glm::dot(d, mark.along)};
}

// Units from the edge of the ellipse, negative inside.
float Distance(const GroundMap::Mark& mark, vec2 at) {
  const vec2 own = Own(mark, at);
  const float k = glm::length(own / mark.half); // 1 on the edge
  // In the very middle the slope would be 0 / 0; the nearest edge is the shorter half axis away.
  if (k < 1e-4f) return -std::min(mark.half.x, mark.half.y);
  // How fast k grows per unit. For halves (2, 1) and own (4, 0), k is 2 and the slope .5, so the
  // distance is 2.
  const float slope = glm::length(own / (mark.half * mark.half)) / k;
  // That is too little beyond the ends of long ones; the box around it is never farther away than it.
  return std::max((k - 1) / slope, glm::length(glm::max(glm::abs(own) - mark.half, vec2(0))));
}

} // namespace

// The order of the fields in the class matters: size_ reads island_, since the parameter has been
// moved from, and built_ reads texels_. Tiles are rounded up: 100 texels give 7, the last 4 texels
// wide.
GroundMap::GroundMap(std::shared_ptr<const Island> island)
    : island_(std::move(island)), units_(island_->size), size_(island_->mapSize),
      tilesAcross_((size_ + TileSize - 1) / TileSize), tiles_(size_t(tilesAcross_) * size_t(tilesAcross_)),
      texels_(size_t(size_) * size_t(size_)), built_(texels_.size()) {}

// Visits the tiles under the square round the mark. On 48 units and 96 texels a lamp in the middle
// lies at 3 and reaches .325 tiles, so tiles 2 and 3 are visited each way. Far outside, low
// exceeds high and none is.
template <class Visit> void GroundMap::Touched(const Mark& mark, const Visit& visit) {
  const vec2 middle = (mark.middle / units_ + .5f) * float(size_) / float(TileSize);
  const float reach = Reach(mark) / units_ * float(size_) / float(TileSize);
  const ivec2 last(tilesAcross_ - 1);
  const ivec2 low = glm::max(ivec2(glm::floor(middle - reach)), ivec2(0)), high = glm::min(ivec2(middle + reach), last);
  for (int y = low.y; y <= high.y; ++y)
    for (int x = low.x; x <= high.x; ++x) visit(tiles_[size_t(y * tilesAcross_ + x)]);
}

// Numbers that were given back are used again, so a number must be removed just once and not used
// after that.
GroundMap::Number GroundMap::Add(const Mark& mark) {
  Number number = Number(marks_.size());
  if (free_.empty()) marks_.push_back(mark);
  else {
    number = free_.back();
    free_.pop_back();
    marks_[size_t(number)] = mark;
  }
  Touched(mark, [&](Tile& tile) {
    tile.marks.push_back(number);
    tile.changed = true;
  });
  changed_ = true;
  return number;
}

void GroundMap::Remove(Number number) {
  // The stored mark leads to the same tiles as in Add, so it must not change in between.
  Touched(marks_[size_t(number)], [&](Tile& tile) {
    std::erase(tile.marks, number);
    tile.changed = true;
  });
  free_.push_back(number);
  changed_ = true;
}

int GroundMap::TexelAt(float x, float z) const {
  // A plain cast would turn -.5 into 0 and take a point just outside for one inside.
  const ivec2 texel(glm::floor((vec2(x, z) / units_ + .5f) * float(size_)));
  return texel.x < 0 || texel.y < 0 || texel.x >= size_ || texel.y >= size_ ? -1 : texel.y * size_ + texel.x;
}
float GroundMap::Lamps(float x, float z) const {
  const int texel = TexelAt(x, z);
  return texel < 0 ? 0 : float(texels_[size_t(texel)][0]) / 255;
}
bool GroundMap::Built(float x, float z) const {
  const int texel = TexelAt(x, z);
  return texel >= 0 && built_[size_t(texel)] != 0;
}

// Works out each texel anew from all marks of the tile, so a removed mark needs no undoing.
void GroundMap::Repaint(int number) {
  const Tile& tile = tiles_[size_t(number)];
  const ivec2 corner = ivec2(number % tilesAcross_, number / tilesAcross_) * TileSize;
  for (int y = corner.y; y < std::min(corner.y + TileSize, size_); ++y)
    for (int x = corner.x; x < std::min(corner.x + TileSize, size_); ++x) {
      const size_t place = size_t(y * size_ + x);
      const vec2 at = ToWorld({x, y});
      // The byte is a root, so squaring gives units: 255 is 6, 128 about 1.5.
      float lamp = 0, open = 1, root = float(uint8_t(island_->shore[place])) / 255, shore = root * root * 6;
      bool built = false;
      for (Number i : tile.marks) {
        const Mark& mark = marks_[size_t(i)];
        if (mark.what == Mark::Lamp) {
          const float far = glm::length(at - mark.middle) / (LampReach * mark.strength);
          // Falls smoothly to 0 at the rim: halfway out, .5625 of bright is left. Several lamps
          // add up.
          if (far < 1) lamp += (1 - far * far) * (1 - far * far) * mark.bright;
          continue;
        }
        if (mark.what == Mark::Lot) {
          built = built || glm::all(glm::lessThan(glm::abs(Own(mark, at)), mark.half));
          continue;
        }
        const float distance = Distance(mark, at);
        if (mark.what == Mark::Hull) shore = std::min(shore, std::max(distance, 0.f) * Wake);
        else {
          // The darkest foot counts, not the sum. At distance .125 the step is .5, so a strength
          // of .5 leaves .75 open.
          open = std::min(open, 1 - mark.strength * (1 - glm::smoothstep(-.05f, Soft, distance)));
          built = built || (distance < .05f && !mark.grown);
        }
      }
      // Clamped before the cast, as the light of several lamps can exceed 1.
      const auto byte = [](float value) { return uint8_t(std::clamp(value, 0.f, 1.f) * 255); };
      texels_[place] = {byte(lamp), uint8_t(island_->ragged[place]), byte(std::sqrt(shore / 6)), byte(open)};
      built_[place] = built;
    }
}

void GroundMap::Refresh(gl::Texture& texture) {
  if (!changed_) return;
  changed_ = false;
  ++version_;
  int first = tilesAcross_, last = -1; // rows of tiles to upload
  for (int i = 0; i < int(tiles_.size()); ++i)
    if (std::exchange(tiles_[size_t(i)].changed, false)) {
      Repaint(i);
      first = std::min(first, i / tilesAcross_);
      last = i / tilesAcross_;
    }
  // The texels are painted by now, so Lamps and Built work without a texture; one that comes later
  // is uploaded whole.
  if (!gl::Ready()) return;
  if (!texture) texture = gl::Texture(ivec2(size_), texels_.data());
  else if (last >= first) {
    // Whole rows lie together in texels_, so one call uploads all from the first changed row of
    // tiles to the last.
    const int from = first * TileSize, to = std::min((last + 1) * TileSize, size_);
    texture.Replace({0, from}, {size_, to - from}, &texels_[size_t(from * size_)]);
  }
}

void Footprint::Clear() {
  // Marks of a map that is gone went with it; then only the numbers are dropped.
  if (const auto map = map_.lock())
    for (GroundMap::Number mark : marks_) map->Remove(mark);
  marks_.clear();
  map_.reset();
}

void Footprint::Leave(const std::shared_ptr<GroundMap>& map, const GroundMap::Mark& mark) {
  // Numbers count only on the map that gave them, so those on another are given back first. On the
  // same map marks add up: to move them, Clear first.
  if (!On(map)) Clear();
  map_ = map;
  marks_.push_back(map->Add(mark));
}

void LeaveFootprint(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place,
                    bool grown) {
  // The model's z axis in the world gives direction and scale at once: (0, 2) is no turn and scale
  // 2. One scale serves all axes.
  const vec2 along(place[2].x, place[2].z);
  const float scale = glm::length(along);
  if (scale < .01f || mesh.flat || place[3].y > .5f) return; // nothing there yet, or up in the air
  const bool inWater = place[3].y < WaterLevel + .2f;
  for (vec4 foot : mesh.feet) {
    const vec2 half = vec2(foot.z, foot.w) * scale;
    if (std::max(half.x, half.y) < (inWater ? .05f : .08f)) continue; // grass
    const vec4 middle = place * vec4(foot.x, 0, foot.y, 1);
    // The least half keeps Distance from dividing by 0 for a foot without width.
    footprint.Leave(map, {.what = inWater ? GroundMap::Mark::Hull : GroundMap::Mark::Foot,
                          .middle = {middle.x, middle.z},
                          .half = glm::max(half, vec2(.03f)),
                          .along = along / scale,
                          .strength = .5f,
                          .grown = grown});
  }
}

void LeaveLot(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place) {
  const vec2 along(place[2].x, place[2].z);
  const float scale = glm::length(along);
  if (scale < .01f) return;
  const vec4 middle = place * vec4(mesh.box.Center(), 1);
  const vec3 half = (mesh.box.high - mesh.box.low) / 2.f * scale;
  footprint.Leave(
      map,
      {.what = GroundMap::Mark::Lot, .middle = {middle.x, middle.z}, .half = {half.x, half.z}, .along = along / scale});
}

void LeaveLamps(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place,
                float strength) {
  if (strength <= 0) return;
  for (const MeshAnchor& anchor : mesh.anchors)
    if (anchor.name == "lamp") {
      const vec4 at = place * vec4(anchor.place, 1);
      // An anchor of size 2 at strength .5 reaches 2.6 units, like one of size 1 at full strength.
      footprint.Leave(map, {.what = GroundMap::Mark::Lamp, .middle = {at.x, at.z}, .strength = anchor.size * strength});
    }
}

} // namespace ember
