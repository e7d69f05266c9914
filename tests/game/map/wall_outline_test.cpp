/*
 * Tests how the wall's outlines sort points into the building ground, the strip up to the wall,
 * the land round it and what lies beyond. Corners makes marker objects, IsStart takes them up, and
 * the queries follow.
 */
#include "game/map/wall_outline.h"
#include "tests/engine/in_world.h"

namespace Orbek {
namespace {

struct WallOutlineTest : InWorld {
  ModelControlManager wall;
  std::vector<Ref<SceneObject>> Corners(const std::vector<vec2>& at) {
    std::vector<Ref<SceneObject>> markers;
    for (vec2 corner : at) {
      markers.push_back(&Make("corner"));
      // The markers stand at height 3 and the points asked about at 0 or 9, so height must not
      // count.
      markers.back()->transform.SetPosition({corner.x, 3, corner.y});
    }
    return markers;
  }
};

TEST_F(WallOutlineTest, TellsTheThreeAreasApart) {
  wall._QuadrangleBuildObj = Corners({{-4, -4}, {4, -4}, {4, 4}, {-4, 4}});
  wall._QuadrangleObj = Corners({{-6, -5}, {-6, -5}, {6, -5}, {5, 5}, {-5, 5}}); // one stands twice
  wall.lisTrans = Corners({{-9, 9}, {9, 9}, {9, -9}, {-9, -9}});                 // the other way round
  wall.IsStart();
  struct Case {
    vec3 at;
    bool build, outside, roaming;
  };
  // At z 4 the slanting right side of the wall is at 5.1, so x 5.9 is outside, though a box round
  // the corners would hold it. A point on the wall's line, as (0, -5), is not outside.
  for (const Case& c :
       {Case{{0, 9, 0}, true, false, false}, Case{{4, 0, 1}, true, false, false}, // on an edge
        Case{{5, 0, 0}, false, false, false}, Case{{0, 0, -5}, false, false, false},
        Case{{5.9f, 0, 4}, false, true, true}, Case{{0, 0, 8}, false, true, true}, Case{{0, 0, 10}, false, true, false},
        Case{{-9, 0, 30}, false, true, false}}) { // in line with an edge, far away
    EXPECT_EQ(ModelControlManager::Current().IsWallInsideBulid(c.at), c.build) << c.at.x << " " << c.at.z;
    EXPECT_EQ(wall.IsWallInside(c.at), c.outside) << c.at.x << " " << c.at.z;
    EXPECT_EQ(wall.IsAllWallInside(c.at), c.roaming) << c.at.x << " " << c.at.z;
  }
  for (int i = 0; i < 50; ++i) EXPECT_TRUE(wall.IsAllWallInside(wall.GetCreatePos()));
}

TEST_F(WallOutlineTest, AnswersWithoutAreasToo) {
  // Without a wall every point counts as outside it.
  EXPECT_TRUE(ModelControlManager::Current().IsWallInside(vec3(0)));
  EXPECT_FALSE(ModelControlManager::Current().IsWallInsideBulid(vec3(0)));
  EXPECT_EQ(wall.GetCreatePos(), vec3(0));
  // Both outlines are the same, so no strip is left to pick a place from.
  wall._QuadrangleObj = wall.lisTrans = Corners({{-9, 9}, {9, 9}, {9, -9}, {-9, -9}});
  wall.IsStart();
  EXPECT_EQ(wall.GetCreatePos(), vec3(0)) << "no land lies round this wall";
}

} // namespace
} // namespace Orbek
