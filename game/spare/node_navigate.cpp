/*
 * Builds a way greedily, without ever stepping back, over positions that InitNodeArray must have
 * stored before GetMoveList is asked.
 */
#include "game/spare/node_navigate.h"

namespace Orbek {
COMPONENT(NodeNavigate)

void NodeNavigate::InitNodeArray() {
  nodes_.clear();
  for (const auto& node : Object().Children()) nodes_.push_back(node->transform.Position());
}

size_t NodeNavigate::Nearest(vec3 to) const {
  const auto away = [&](vec3 node) { return glm::distance(node, to); };
  return size_t(std::ranges::min_element(nodes_, {}, away) - nodes_.begin());
}

std::vector<vec3> NodeNavigate::GetMoveList(vec3 start, vec3 target) const {
  if (nodes_.empty()) return {};
  const vec3 end = nodes_[Nearest(target)];
  // A node is used once at most, so the way can't go in circles and the loop ends.
  std::vector<bool> taken(nodes_.size());
  std::vector<vec3> way;
  for (size_t next = Nearest(start); next < nodes_.size();) {
    taken[next] = true;
    way.push_back(nodes_[next]);
    if (glm::distance(way.back(), end) < endDistanc) break;
    // The size stands for no neighbour found; if it stays, the loop ends and the way so far is
    // returned.
    next = nodes_.size();
    for (size_t i = 0; i < nodes_.size(); ++i)
      if (!taken[i] && glm::distance(nodes_[i], way.back()) < nodeDistance &&
          (next == nodes_.size() || glm::distance(nodes_[i], end) < glm::distance(nodes_[next], end)))
        next = i;
  }
  return way;
}

} // namespace Orbek
