#include "engine/render/rehearsal.h"

namespace ember {

Rehearsal::Rehearsal() {
  for (size_t i = 0; i < points_.size(); ++i) {
    points_[i].levels[0] = {.vertices = {MeshVertex{}}, .triangles = {0, 0, 0}, .facets = i % 2 > 0};
    points_[i].parts.resize(1 + i / 2);
    points_[i].box.high.y = 1; // high enough for a shadow
  }
}

void Rehearsal::Play(ModelList& models, std::vector<Fleck>& flecks, Scenery& scenery) {
  if (!scenery.terrain || Played()) return;
  for (Layer layer : {Layer::Figure, Layer::Solid, Layer::Large, Layer::Flame, Layer::Flat, Layer::Over, Layer::Cloud})
    for (const Mesh& mesh : std::span(points_).first(layer <= Layer::Large ? points_.size() : 1))
      for (Shown shown : {Shown::Still, Shown::Live}) {
        Instance point;
        if (mesh.Moves()) models.AddParts(mesh.parts.size(), point);
        models.Add(mesh, point, layer, shown);
      }
  flecks.push_back({.size = 0});
  if (played_++ % 2 == 0) return;
  constexpr float Hardly = 1e-6f; // as by night, and on snow
  scenery.light.lamp = glm::max(scenery.light.lamp, Hardly);
  scenery.light.thawed = glm::max(scenery.light.thawed, Hardly);
}

} // namespace ember
