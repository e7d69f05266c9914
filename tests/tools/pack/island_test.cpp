#include "tools/pack/ground/island.h"
#include <cstring>
#include <gmock/gmock.h>

namespace ember::pack {
namespace {

template <class T> std::vector<T> Items(const std::string& bytes) {
  std::vector<T> items(bytes.size() / sizeof(T));
  std::memcpy(items.data(), bytes.data(), items.size() * sizeof(T));
  return items;
}

// Meadows have larger triangles than the slopes beside them: a point of those must lie on the long edge that it meets.
TEST(IslandTest, TheGroundHasNoGaps) {
  const Island island = MakeIsland(
      "size 24\nland 0 0 7\nhill 2 -2 2 1.5", "", [](std::string_view) { return vec3(1); },
      [](const std::string&) { return nullptr; }, [](Place, const std::string& what) { ADD_FAILURE() << what; });
  std::vector<vec3> points;
  std::vector<std::pair<vec3, vec3>> edges;
  for (const Island::Tile& tile : island.tiles) {
    const auto vertices = Items<GroundVertex>(tile.vertices);
    const auto triangles = Items<uint16_t>(tile.triangles);
    for (const GroundVertex& vertex : vertices) points.push_back(vertex.place);
    for (size_t i = 0; i < triangles.size(); ++i)
      edges.emplace_back(vertices[triangles[i]].place, vertices[triangles[i % 3 == 2 ? i - 2 : i + 1]].place);
  }
  int large = 0;
  for (auto& [a, b] : edges) {
    const bool across = std::abs(a.x - b.x) > .8f && std::abs(a.z - b.z) < .2f;
    if (!across && !(std::abs(a.z - b.z) > .8f && std::abs(a.x - b.x) < .2f)) continue;
    ++large;
    for (vec3 point : points) {
      const float away = glm::distance(point, (a + b) / 2.f);
      ASSERT_TRUE(away < 1e-4f || away > .2f) << point.x << ", " << point.z;
    }
  }
  EXPECT_GT(large, 100);
}

} // namespace
} // namespace ember::pack
