// Draws the world from lists that are filled anew in each frame: models, ground, sea, clouds, flecks, and the light
// that falls on them. It knows nothing of objects.
#pragma once
#include "engine/core/world.h"
#include "engine/render/terrain.h"

namespace ember {

inline constexpr float WaterLevel = -.62f; // meadows lie at 0

// One time of day. Linear light.
struct Lighting {
  vec3 sunFrom{.62f, .68f, .44f}, sun{1.28f, 1.1f, .82f}, sky{.45f, .55f, .7f}, ground{.54f, .45f, .32f};
  vec3 fog{.5f, .79f, .97f}, shallow{.25f, .8f, .7f}, middle{.045f, .5f, .56f}, deep{.015f, .25f, .38f};
  vec3 fire{0}, lamp{0}; // what fires and lamps give
  float night = 0;       // 0 to 1: how warmly windows shine
  vec4 snow{0};          // what lies on roofs, trees and rocks: its colour, and how much of it there is
  vec3 thawed{0};        // the ground that lamps and fires free from it
  FIELDS(sunFrom, sun, sky, ground, fog, shallow, middle, deep, fire, lamp, night, snow, thawed)
};
// How much of the sun the clouds that pass overhead take there.
float Overcast(vec2 at, float time);
Lighting Blend(const Lighting& from, const Lighting& to, float part);

// One standing model, as the graphics card reads it.
struct Instance {
  Instance() = default;
  explicit Instance(const mat4& place)
      : rows{{place[0].x, place[1].x, place[2].x, place[3].x},
             {place[0].y, place[1].y, place[2].y, place[3].y},
             {place[0].z, place[1].z, place[2].z, place[3].z}} {}
  vec4 rows[3]{}; // of the matrix from model to world
  vec4 tint{0};   // a colour, and how much of it covers the model's own
  float brightness = 1;
  float parts = 0; // where its parts' matrices begin, from 1; 0: it rests
  float fire = 1;  // how strongly its lamps and windows shine
  float ring = 0;  // flat ones: width of a ring's edge, as a share of its radius; others: how much sun a cloud takes
  float seen = 1;  // 0 under clouds
  float lamp = 0;  // how much light of lamps falls there; large models ask the ground for each corner
  float dark = 0;  // how much of the darkness lies there
  float frost = 0; // 1: frozen through
};

// A round or shaped fleck that faces the viewer: smoke, halos, sparks, leaves.
struct Fleck {
  enum Shape : int { Soft, Disc, Square, Star, Leaf, Ring, Drop, Streak };
  vec3 place{0};
  float size = 1; // from its middle to its edge
  vec4 color{1};  // linear, with its opacity
  float turn = 0; // radians
  float shape = Soft;
  float glow = 0;  // 1: adds its light, covers nothing
  float lying = 0; // 1: on the ground, not facing the viewer
};

enum class Layer : int {
  Figure, // throws no shadow: who walks or flies has a blot
  Solid,  // throws one
  Large,  // the same, and lamps light its parts differently
  Flame,
  Flat,  // see-through paint on the ground
  Over,  // the same, over everything that stands there
  Cloud, // from far to near
};

// Where the processor draws, what rests is drawn only now and then, into a picture that is kept.
enum class Shown : int {
  Still,    // in that picture; a change may take some frames to be seen
  Settling, // drawn in each frame until it is there, too
  Live,
  Hidden, // out of sight
  End
};
// By how long it has looked the same.
inline Shown ShownAfter(int frames) { return frames < 2 ? Shown::Live : frames < 16 ? Shown::Settling : Shown::Still; }

class WorldRenderer : public System {
public:
  static constexpr Step Steps[] = {Step::Draw};
  // Draws what was gathered into the current framebuffer, and forgets it.
  void OnStep(Step) override;
  WorldRenderer();
  ~WorldRenderer() override;

  // ---- the coming frame ----
  // Without a view there is nothing to draw. The target is what the camera looks at on the ground.
  void See(const mat4& view, const mat4& projection, vec3 target);
  bool Sees(const Box& box) const; // in the world
  // The same for what rests: it may come into view while the picture is shown that has it.
  bool Keeps(const Box& box) const;
  bool Far() const { return far_; }

  Lighting light;
  vec3 beacon{0};                            // the strongest fire
  float beaconStrength = 0, beaconReach = 2; // as the size of a PointLight
  const Terrain* terrain = nullptr;
  bool sea = false;
  vec4 clear[2] = {vec4(0, 0, 1e4f, 0), vec4(0)}; // circles without clouds: x, z, radius
  const gl::Texture* darkness = nullptr;          // red is clear; covers `darkExtent` units round the origin
  vec4 darkColor{0};                              // with its strength
  float darkExtent = 100;

  // Models out of sight are added too, when their shadow may be seen.
  void Add(const Mesh& mesh, const Instance& instance, Layer layer = Layer::Solid, Shown shown = Shown::Live);
  // Room for the matrices of a figure's parts; gives what Instance::parts wants.
  std::span<vec4> AddParts(size_t count, Instance& instance);
  void Add(const Fleck& fleck) { flecks_.push_back(fleck); }

  // Whether a model there, out of sight, may throw its shadow into the picture.
  bool MayShadow(const Box& box) const;
  // Something that throws one has changed. The picture of the shadows is kept until then, or until view or sun move.
  void ShadowsChanged() { shadowsStale_ = true; }

  size_t Triangles() const { return triangles_; } // in the last frame, shadows included

private:
  struct Batch {
    const Mesh* mesh;
    Layer layer;
    std::vector<Instance> instances[int(Shown::End)]{}; // in the buffer in this order
    size_t first = 0;                                   // there
    bool pictured = false;                              // what is still among them is in the growing picture
    bool shadowed = false;                              // their shadows are, in theirs
    size_t Before(Shown shown) const;                   // how many
  };
  struct Resources;
  void Upload();
  void FollowView(const mat4& projection, const mat4& before);
  void Draw(const Batch& batch, Shown from, Shown until, const mat4& through);
  void DrawLayer(Layer layer);
  void Clear();
  bool DrawStill(size_t most, const mat4& through);
  void GrowStill(ivec2 size);
  void DrawShadows();
  void DrawTerrain(const mat4& through);
  void DrawFlecks();
  void Use(const gl::Program& program, const mat4& through);

  std::unique_ptr<Resources> made_;
  const gl::Program* inUse_ = nullptr;
  std::vector<Batch> batches_; // kept from frame to frame, emptied
  std::vector<vec4> parts_;
  std::vector<Fleck> flecks_;
  mat4 view_{1}, through_{1}, sunThrough_{1}, nextSunThrough_{1};
  mat4 stillThrough_{1};                         // of the still picture that grows; where there is none, the view's
  size_t stillShare_ = 0;                        // triangles of models that are added in a frame
  bool stillShown_ = false, stillBegun_ = false; // the next one is
  vec3 speed_{0};                                // of the eye, in a frame
  int rests_ = 0;                                // frames since it moved
  bool groundPictured_ = false;
  vec3 eye_{0}, target_{0}, sunFrom_{0, 1, 0};
  vec2 shadowLow_{0}, shadowHigh_{0}; // what the latest picture covers, as the sun sees it
  float distance_ = 48, flicker_ = 1;
  bool viewed_ = false, far_ = true;
  bool shadowsStale_ = true, shadowsBegun_ = false; // the next picture is
  int shadowsAge_ = 0;                              // frames since it was
  size_t shadowsShare_ = 0;                         // triangles that are added in a frame
  size_t triangles_ = 0;
};

// All shapes of flecks side by side, four bytes a texel: white, premultiplied.
ivec2 FleckSheetSize();
std::vector<uint8_t> FleckSheet();
// Where a shape lies on the sheet, from 0 to 1: left, top, right, bottom.
vec4 FleckArea(int shape);

} // namespace ember
