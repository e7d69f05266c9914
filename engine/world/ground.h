// The island: its ground, the sea round it, the clouds over what nobody has seen yet, and the darkness beyond the
// lamps. For the game the ground is the plane y = 0; what is drawn slopes to the beach, and models stand on that.
#pragma once
#include "engine/core/object.h"
#include "engine/world/material.h"

namespace ember {

struct Island;

class Ground : public Component {
public:
  static constexpr float WaterLevel = -0.62f; // meadows lie at 0
  std::string island;                         // as content/ground describes it
  // Height of what one stands on: ground, or water where that is higher.
  float Height(float x, float z) const;
  static Ref<Ground> Current();

  void OnEnable() override;
  void OnDisable() override;
  FIELDS(island)

private:
  friend class Stage;
  std::shared_ptr<const Island> loaded_;
};
// On the present ground; 0 where there is none.
float GroundHeight(float x, float z);

class Sea : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;
};

// Clouds lie everywhere but in a circle round the object. Material: "_fangwei" radius that is free of clouds,
// "_color_fangwei" radius of the tinted ring of safety, "_kuosuan" softness of the edge.
class Clouds : public Component {
public:
  float clear = 12;
  float ring = 0;
  Material& OwnMaterial() { return material_; }
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(clear, ring)

private:
  Material material_;
};

// Darkness that lamps and fires drive away. Material: "_MainTex" a picture whose red is 1 where it is clear,
// "_Unexplored" the colour elsewhere with its strength as alpha.
class Darkness : public Component {
public:
  float extent = 100; // units that the picture covers, round the origin
  std::shared_ptr<Material> SharedMaterial() const { return material_; }
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(extent)

private:
  std::shared_ptr<Material> material_ = std::make_shared<Material>();
};

} // namespace ember
