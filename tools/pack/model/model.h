// Models: text in, meshes as the engine reads them out.
#pragma once
#include "tools/pack/model/build.h"

namespace ember::pack {

class PackedModel {
public:
  // Fast; tells of every mistake. It has no triangles then.
  PackedModel(const Line& model, const Palette& palette, const FindModel& find, const Complain& complain);
  // All that shapes the result.
  std::string Key() const { return Bytes(); }
  // Bakes the shade: some milliseconds for each thousand triangles.
  std::string Finish() const;

private:
  std::string Bytes() const;
  Mesh mesh_;
  bool sheer_ = false;
  std::vector<Triangle> levels_[Mesh::Levels];
};

} // namespace ember::pack
