// Draws the world from lists that are filled anew in each frame: models, ground, sea, clouds, flecks, and the light
// that falls on them. It knows nothing of objects.
#pragma once
#include "engine/core/world.h"
#include "engine/render/fleck.h"
#include "engine/render/model_list.h"
#include "engine/render/scenery.h"

namespace ember {

class Brush;

class WorldRenderer : public System {
public:
  static constexpr Step Steps[] = {Step::Draw};
  // Draws what was gathered into the current framebuffer, and forgets it.
  void OnStep(Step) override;
  WorldRenderer();
  ~WorldRenderer() override;

  // ---- the coming frame ----
  Scenery scenery;
  // First of all, but for the light: without a view there is nothing to draw.
  void See(const View& view);
  bool Sees(const Box& box) const; // in the world
  // The same for what rests: it may come into view while the picture is shown that has it.
  bool Keeps(const Box& box) const;
  // Whether a model there, out of sight, may throw its shadow into the picture.
  bool MayShadow(const Box& box) const;

  // Models out of sight are added too, when their shadow may be seen.
  void Add(const Mesh& mesh, const Instance& instance, Layer layer = Layer::Solid, Shown shown = Shown::Live);
  // Room for the matrices of a figure's parts; gives what Instance::parts wants.
  std::span<vec4> AddParts(size_t count, Instance& instance) { return models_.AddParts(count, instance); }
  void Add(const Fleck& fleck) { flecks_.push_back(fleck); }

  // Something that throws one has changed. The picture of the shadows is kept until then, or until view or sun move.
  void ShadowsChanged();

  size_t Triangles() const { return triangles_; } // in the last frame, shadows included

private:
  struct Tools;
  void Draw();
  void DrawStill(Brush& brush);
  void GrowStill(Brush& brush);

  std::unique_ptr<Tools> tools_; // made when there is something to draw
  View view_;
  bool viewed_ = false;
  ModelList models_;
  std::vector<Fleck> flecks_;
  size_t triangles_ = 0;
};

} // namespace ember
