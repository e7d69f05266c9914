/*
 * Looks up a follower's place in a fixed table by the size of the troop.
 */
#include "game/combat/formation.h"
#include <unordered_map>
#include <vector>

namespace Orbek {

// curIndex counts from 1: the third follower of 4 soldiers gets {1, 3}. Outside the table the
// answer is {0, 0}, which is also a real place.
std::pair<int, int> ComputeFollowPosIndex(int soldiers, int curIndex) {
  using Places = std::vector<std::pair<int, int>>;
  static const std::unordered_map<int, Places> formations = {
      {2, {{0, 3}}}, {3, {{0, 1}, {0, 2}}}, {4, {{0, 0}, {0, 3}, {1, 3}}}, {5, {{0, 1}, {0, 2}, {1, 3}, {2, 3}}}};
  const auto found = formations.find(soldiers);
  if (found == formations.end() || curIndex < 1 || curIndex > int(found->second.size())) return {0, 0};
  return found->second[size_t(curIndex) - 1];
}

} // namespace Orbek
