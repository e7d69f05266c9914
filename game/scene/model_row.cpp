#include "game/scene/model_row.h"
#include "engine/nav/nav.h"
#include "engine/world/model.h"

namespace Orbek {
COMPONENT(ModelRow)

void ModelRow::OnCreate() {
  const auto points = line->Children();
  for (size_t i = 0; i < points.size(); ++i) {
    const vec3 from = points[i]->transform.Position();
    const bool last = i + 1 == points.size();
    const vec3 way =
        (last ? from : points[i + 1]->transform.Position()) - (last ? points[i - 1]->transform.Position() : from);
    if (!post.empty()) Put(post, from, way, 1);
    if (last) break;
    const float length = glm::length(way);
    const int pieces = std::max(1, int(std::round(length / step)));
    for (int piece = 0; piece < pieces; ++piece)
      Put(model, from + way * ((float(piece) + .5f) / float(pieces)), way, length / float(pieces) / step);
  }
}

void ModelRow::Put(const std::string& piece, vec3 at, vec3 way, float stretch) {
  if (gap && glm::distance(at, gap->transform.Position()) < gapWidth / 2) return;
  SceneObject& object = Object().AddChild(piece);
  object.transform.SetPosition(at);
  object.transform.SetForward(glm::cross(way, vec3(0, 1, 0)));
  object.transform.SetLocalScale({stretch, 1, 1});
  object.Add<Model>().SetModel(piece);
  object.Add<Obstacle>().size = {step, 1, .3f};
}

} // namespace Orbek
