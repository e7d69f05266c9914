// A way from node to node, for places that are marked by hand: always to the neighbour that lies nearest to the goal.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class NodeNavigate : public Component {
public:
  float nodeDistance = 2;  // nearer ones are neighbours
  float endDistanc = 0.5f; // near enough to the last one
  FIELDS(nodeDistance, endDistanc)

  void InitNodeArray(); // takes the children as nodes; again when they have moved
  // From the node nearest to the start. It ends early where no neighbour is left, and is empty without nodes.
  std::vector<vec3> GetMoveList(vec3 start, vec3 target) const;

private:
  size_t Nearest(vec3 to) const;
  std::vector<vec3> nodes_;
};

} // namespace Orbek
