// What lies on the ground as light and shade: lamps, the darkness at the foot of things, foam round what stands in
// water. One texture holds it all, so that any number of them costs one look; it is repainted where something changed.
#pragma once
#include "engine/render/terrain.h"
#include "engine/world/island.h"

namespace ember {

class GroundMap {
public:
  explicit GroundMap(std::shared_ptr<const Island> island);

  struct Mark {
    enum What : int { Foot, Hull, Lamp, Lot } what = Foot; // a hull stands in water; nothing grows on a lot
    vec2 middle{0}, half{1};
    vec2 along{0, 1}; // its own z in the world, of length 1
    float strength = 1;
    float bright = 0.8f; // of a lamp: how much, in its middle
    bool grown = false;  // a plant or stone: others may grow there, too
  };
  using Number = int;
  Number Add(const Mark& mark);
  void Remove(Number number);

  // How much light of lamps falls there, 0 to 1.
  float Lamps(float x, float z) const;
  // Whether a model stands there, so that nothing grows.
  bool Built(float x, float z) const;

  // Brings the texture up to date.
  void Refresh(gl::Texture& texture);
  int Version() const { return version_; } // another one each time that something changed

private:
  static constexpr int TileSize = 16; // texels
  struct Tile {
    std::vector<Number> marks;
    bool changed = true;
  };
  template <class Visit> void Touched(const Mark& mark, const Visit& visit);
  void Repaint(int tile);
  int TexelAt(float x, float z) const; // -1: outside
  vec2 ToWorld(ivec2 texel) const { return ((vec2(texel) + .5f) / float(size_) - .5f) * units_; }

  std::shared_ptr<const Island> island_;
  float units_;
  int size_, tilesAcross_;
  std::vector<Mark> marks_;
  std::vector<Number> free_;
  std::vector<Tile> tiles_;
  std::vector<std::array<uint8_t, 4>> texels_;
  std::vector<uint8_t> built_;
  bool changed_ = true;
  int version_ = 0;
};

// The marks that one thing leaves, taken back with it.
class Footprint {
public:
  Footprint() = default;
  Footprint(Footprint&&) = default;
  Footprint& operator=(Footprint&&) = default;
  ~Footprint() { Clear(); }
  void Clear();
  void Leave(const std::shared_ptr<GroundMap>& map, const GroundMap::Mark& mark);
  bool On(const std::shared_ptr<GroundMap>& map) const { return map_.lock() == map; }

private:
  std::weak_ptr<GroundMap> map_;
  std::vector<GroundMap::Number> marks_;
};

// The marks of a model's feet.
void LeaveFootprint(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place,
                    bool grown = false);
// The ground that it covers.
void LeaveLot(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place);
// And the marks of its lamps.
void LeaveLamps(Footprint& footprint, const std::shared_ptr<GroundMap>& map, const Mesh& mesh, const mat4& place,
                float strength = 1);

} // namespace ember
