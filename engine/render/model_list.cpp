#include "engine/render/model_list.h"

namespace ember {

size_t ModelBatch::Before(Shown shown) const {
  size_t count = 0;
  for (int i = 0; i < int(shown); ++i) count += instances[i].size();
  return count;
}

void ModelList::Add(const Mesh& mesh, const Instance& instance, Layer layer, Shown shown) {
  const auto fits = [&](const ModelBatch& batch) { return batch.mesh == &mesh && batch.layer == layer; };
  if (mesh.batch < 0 || size_t(mesh.batch) >= batches.size() || !fits(batches[size_t(mesh.batch)])) {
    const auto found = std::ranges::find_if(batches, fits); // in another layer, too
    mesh.batch = int(found - batches.begin());
    if (found == batches.end()) batches.push_back({.mesh = &mesh, .layer = layer});
  }
  batches[size_t(mesh.batch)].instances[int(shown)].push_back(instance);
}

std::span<vec4> ModelList::AddParts(size_t count, Instance& instance) {
  const size_t first = parts.size();
  parts.resize(first + count * 3);
  instance.parts = float(first + 1);
  return std::span(parts).subspan(first);
}

void ModelList::Clear() {
  std::erase_if(batches, [](const ModelBatch& batch) { return batch.Before(Shown::End) == 0; });
  for (size_t i = 0; i < batches.size(); ++i) {
    batches[i].mesh->batch = int(i);
    for (auto& instances : batches[i].instances) instances.clear();
  }
  parts.clear();
}

} // namespace ember
