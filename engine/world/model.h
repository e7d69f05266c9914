// A model standing in the world.
#pragma once
#include "engine/core/object.h"
#include "engine/motion/clip.h"
#include "engine/render/mesh.h"
#include "engine/world/material.h"

namespace ember {

// Moves by rigid parts; room for clips is given by Poser, but it plays nothing by itself.
// Game places are flat: a model at y = 0 is drawn on the ground under it, be that meadow, beach, hill or water.
class Model : public Component, public Poser {
public:
  std::string model;                          // by name; see SetModel
  OrderedMap<std::string, std::string> paint; // exchanges its colours by name: {boat: teal}
  bool grounded = true;                       // false: y counts from the level of the meadow
  bool castsShadow = true;
  float fire = 1; // how strongly its lamps and fires burn; 0: out

  // Exchanges it; an unknown name logs and shows nothing.
  void SetModel(const std::string& name);
  void SetPaint(const std::string& color, const std::string& with);

  // ---- looks ----
  // The first use gives this model a copy of its own, so that tints don't spread.
  Material& OwnMaterial();
  std::shared_ptr<Material> SharedMaterial() const { return material_; }
  void SetMaterial(std::shared_ptr<Material> material);

  // ---- parts ----
  int PartCount() const;
  const std::string& PartName(int part) const;
  int PartAbove(int part) const; // -1: none
  bool PartShown(int part) const;
  void ShowPart(int part, bool show); // with everything below it
  // Shows the parts whose name begins so; those below a part named `above` only, if it is given.
  void ShowParts(std::string_view prefix, bool show, std::string_view above = "");
  // Paints one part only.
  void SetPartMaterial(int part, std::shared_ptr<Material> material);
  // Where a part is now, for what it carries.
  mat4 PartMatrix(int part) const; // in the world

  // ---- Poser ----
  int FindPart(std::string_view name) const override;
  void Pose(int part, vec3 move, quat turn, vec3 scale) override;
  const std::vector<Clip>& Clips() const override;

  // Around its resting shape, in its own space.
  Box Bounds() const;

  void OnEnable() override;
  void OnDisable() override;
  FIELDS(model, paint, grounded, castsShadow, fire)

private:
  friend class Stage;
  struct PartState;
  std::shared_ptr<const Mesh> mesh_;
  std::shared_ptr<Material> material_;
};

} // namespace ember
