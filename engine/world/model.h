// A model standing in the world.
#pragma once
#include "engine/content/check.h"
#include "engine/core/object.h"
#include "engine/motion/clip.h"
#include "engine/render/model_list.h"
#include "engine/world/ground_map.h"
#include "engine/world/material.h"
#include "engine/world/meshes.h"

namespace ember {

// Moves by rigid parts, but plays nothing by itself: see ClipPlayer.
// Game places are flat: a model at y = 0 is drawn on the ground under it, be that meadow, beach, hill or water.
class Model : public Component, public Poser {
public:
  std::string model;                          // by name; set it with SetModel
  OrderedMap<std::string, std::string> paint; // exchanges its colours by name: {boat: teal}
  bool grounded = true;                       // false: y counts from the level of the meadow
  bool marks = true;                          // false: no dark spot, foam or lamplight on the ground below
  bool lot = false;                           // nothing grows on the ground that it covers
  bool wild = false;                          // gives way to what is built in its place
  float fire = 1;                             // how strongly its lamps, windows and fires burn; 0: out
  float kindled = 1;                          // so much of that shows yet, while they are being lit
  std::vector<std::string> hidden;            // parts that aren't shown; see ShowPart
  std::shared_ptr<Material> material = PlainMaterial();

  // Exchanges it. An unknown name logs and shows nothing.
  void SetModel(const std::string& name);
  void SetPaint(const std::string& color, const std::string& with);

  // ---- looks ----
  // The first use gives this model a copy of its own, so that tints don't spread.
  // Tints: "_color_change2" 1 with a colour in "_change_a"; "_jianbian_2" is the brightness.
  // "_frost" 1 covers it with ice.
  Material& OwnMaterial();
  const std::shared_ptr<Material>& SharedMaterial() const { return material; }

  // ---- parts ----
  int PartCount() const { return mesh_ ? int(mesh_->parts.size()) : 0; }
  const std::string& PartName(int part) const { return mesh_->parts[size_t(part)].name; }
  int PartAbove(int part) const { return mesh_->parts[size_t(part)].above; } // -1: none
  bool PartShown(int part) const { return parts_[size_t(part)].shown; }
  void ShowPart(int part, bool show); // with everything below it
  // Shows or hides the parts whose name begins so; only those directly below the part `above`, if one is given.
  void ShowParts(std::string_view prefix, bool show, std::string_view above = "");
  // Where a part is now, for what it carries: from its own space to the world, as the game counts heights.
  mat4 PartMatrix(int part) const;

  // ---- Poser ----
  int FindPart(std::string_view name) const override { return mesh_ ? mesh_->FindPart(name) : -1; }
  void Pose(int part, vec3 move, quat turn, vec3 scale) override;
  std::shared_ptr<const Clips> OwnClips() const override { return mesh_ ? mesh_->clips : nullptr; }
  bool Seen() const override;

  // Around its resting shape, in its own space.
  Box Bounds() const { return mesh_ ? mesh_->box : Box(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(model, paint, grounded, lot, wild, fire, hidden, material)
  void Check(ContentCheck& check) override { check.Needs(model, "mesh", "models"); }

private:
  friend class Stage;
  struct PartState {
    vec3 move{0}, scale{1};
    quat turn = NoRotation;
    bool shown = true;
  };
  void Load();
  float Burns() const { return fire * kindled; }
  mat4 PartPlace(size_t part) const;              // against the part above
  void PoseParts(std::span<mat4> matrices) const; // from the resting model's space to the posed one's

  std::shared_ptr<const Mesh> mesh_;
  std::vector<PartState> parts_;
  bool own_ = false; // the material
  bool seen_ = true;
  // What the stage remembers of it.
  uint32_t version_ = 0;
  int materialVersion_ = -1;
  bool throws_ = false;                                     // a shadow
  bool moving_ = false, wasMoving_ = false, posed_ = false; // in this frame, and the one before; by its parts
  int rests_ = 0;                                           // for how many frames it has looked the same
  vec4 left_{1e9f};                                         // its middle and height when it left shadow and marks
  float marked_ = 0;                                        // the fire that its marks on the ground show
  mat4 place_{1};
  Instance instance_;
  Box box_;
  Footprint footprint_;
};

} // namespace ember
