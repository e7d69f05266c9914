// The island: its ground, the sea round it, the clouds over what nobody has seen yet, and the darkness beyond the
// lamps. For the game the ground is the plane y = 0; what is drawn slopes to the beach, and models stand on that.
#pragma once
#include "engine/content/check.h"
#include "engine/core/object.h"
#include "engine/render/model_list.h"
#include "engine/world/ground_map.h"
#include "engine/world/material.h"

namespace ember {

class Ground : public Component {
public:
  std::string island; // as content/ground describes it
  // Height of what one stands on: ground, or water where that is higher.
  float Height(float x, float z) const;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(island)
  void Check(ContentCheck& check) override { check.Needs(island, "island", "ground"); }

private:
  friend class Stage;
  struct Growth { // a plant or stone that only decorates
    std::shared_ptr<const Mesh> mesh;
    Instance instance;
    Box box;
    bool small;
    Footprint lamps;
    bool built = false; // a building stands there, for which it gives way
    int looked = -1;    // the version of the map when that was found out
  };
  static constexpr float GrowthSquare = 8; // units
  void Prepare();
  std::shared_ptr<const Island> loaded_;
  std::shared_ptr<GroundMap> map_;
  std::vector<std::vector<Growth>> growth_; // square by square
  std::vector<Footprint> footprints_;
  Terrain terrain_;
  bool prepared_ = false;
};
// On the present ground; 0 where there is none.
float GroundHeight(float x, float z);
// Where a place is drawn whose height counts from the ground.
inline vec3 AboveGround(vec3 at) { return at + vec3(0, GroundHeight(at.x, at.z), 0); }

class Sea : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;
};

// Clouds lie everywhere but in a circle round the object. The material may say the same: "_fangwei" is the clear
// radius. "_color_fangwei", if it is above 0, is the radius of a ring of light on the ground.
class Clouds : public Component {
public:
  float clear = 12; // a second component may clear another circle
  const std::shared_ptr<Material>& SharedMaterial() const { return material_; }
  Material& OwnMaterial() { return *material_; }
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(clear)

private:
  friend class Stage;
  std::shared_ptr<Material> material_ = std::make_shared<Material>();
};

// Darkness that lamps and fires drive away. Material: "_MainTex" a picture whose red is 1 where it is clear,
// "_Unexplored" the colour elsewhere, with its strength as alpha.
class Darkness : public Component {
public:
  float extent = 100; // units that the picture covers, round the origin
  const std::shared_ptr<Material>& SharedMaterial() const { return material_; }
  Material& OwnMaterial() { return *material_; }
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(extent)

private:
  friend class Stage;
  std::shared_ptr<Material> material_ = std::make_shared<Material>();
};

} // namespace ember
