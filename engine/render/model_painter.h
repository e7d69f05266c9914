// Draws models, each batch of one shape in one go.
#pragma once
#include "engine/render/brush.h"
#include "engine/render/model_list.h"

namespace ember {

inline constexpr float ShadowLowest = .45f; // grass and pebbles throw none

class ModelPainter {
public:
  // Hands the frame's list to the driver. Needed before anything of it is drawn.
  void Take(ModelList& list, const View& view);
  // Those of a layer that are shown in one of these ways, the last excepted.
  void Draw(Brush& brush, Layer layer, Shown from, Shown until);
  // A new picture of that kind begins; it takes a share of the models in each of so many frames.
  void Begin(Growing picture, size_t frames);
  // Adds its next share, or all that it lacks. True when it has them all.
  bool Grow(Brush& brush, Growing picture, bool all);

private:
  void Draw(Brush& brush, const ModelBatch& batch, Shown from, Shown until);
  const gl::Program& Program(unsigned kind);

  std::span<ModelBatch> batches_; // of this frame
  bool far_ = true;
  gl::Handle instances_ = gl::MakeBuffer();
  gl::Texture parts_;
  size_t share_[int(Growing::End)]{}; // triangles
  size_t fresh_ = 0;                  // corners of models that were first drawn in this frame
  gl::Program programs_[1 << 7];      // by the kinds that come together; made on first use
};

} // namespace ember
