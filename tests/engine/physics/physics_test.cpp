// Rays and pushes.
#include "engine/nav/nav.h"
#include "engine/physics/physics.h"
#include "engine/world/camera.h"

namespace ember {
namespace {

using testing::ElementsAre;

struct PhysicsTest : testing::Test {
  World world;
  Physics& physics = Use<Physics>();
  // The object is a direct child of the scene, so its position is the world's and tests can find
  // it by name.
  Collider& Add(std::string name, vec3 at, ColliderShape shape = ColliderShape::Box) {
    SceneObject& object = world.Scene().AddChild(std::move(name));
    object.transform.SetPosition(at);
    auto& collider = object.Add<Collider>();
    collider.shape = shape;
    return collider;
  }
  // Names in the order in which HitAll gives the hits; the tests rely on nearest first.
  std::vector<std::string> Hits(Ray ray, uint32_t layers = AllLayers, float length = 500) {
    std::vector<std::string> names;
    for (auto& hit : physics.HitAll(ray, length, layers)) names.push_back(hit.Object().name);
    return names;
  }
};

TEST_F(PhysicsTest, ARayHitsStackedCollidersInOrder) {
  Add("middle", {0, 2, 0});
  Collider& low = Add("low", {0, 0, 0});
  Add("high", {0, 9, 0}, ColliderShape::Capsule);
  Add("beside", {3, 0, 0});
  const Ray down{{0.1f, 20, 0}, {0, -1, 0}};
  EXPECT_THAT(Hits(down), ElementsAre("high", "middle", "low"));
  // From y 20 a length of 18 ends at y 2, inside "middle" and above "low".
  EXPECT_THAT(Hits(down, AllLayers, 18), ElementsAre("high", "middle"));
  low.Object().layer = 12;
  EXPECT_THAT(Hits(down, LayerMask(12) | LayerMask(3)), ElementsAre("low"));
  // The ray runs 0.1 beside the capsule's axis and so meets the round top slightly below its
  // highest point, hence the tolerance.
  EXPECT_NEAR(physics.Hit(down, 500)->distance, 10, 0.05f);
  // At y 30 the box is above the start of the ray, which looks down and must no longer find it.
  low.Object().transform.SetPosition({0, 30, 0}); // counts at once
  EXPECT_THAT(Hits(down), ElementsAre("high", "middle"));
  world.Scene().Child("high")->SetActive(false);
  EXPECT_THAT(Hits(down), ElementsAre("middle"));
}

// However a shape is turned and scaled, rays find its surface from all sides.
TEST_F(PhysicsTest, ARayStopsAtTheSurface) {
  for (const auto shape : {ColliderShape::Box, ColliderShape::Capsule}) {
    Collider& collider = Add("it", {1, 2, 3}, shape);
    collider.size = {1, 2, 3};
    collider.center = {0.2f, 0, 0};
    collider.Where().SetEuler({20, 30, 40});
    collider.Where().SetLocalScale(1.5f);
    for (int i = 0; i < 100; ++i) {
      // A spiral over the sphere: `up` climbs from -0.99 to 0.99 while each step turns by 2.4
      // radians, which spreads the 100 directions evenly. The square root keeps `side` at length
      // 1.
      const float turn = float(i) * 2.4f, up = float(i) / 50 - 0.99f;
      const vec3 side(std::cos(turn) * std::sqrt(1 - up * up), up, std::sin(turn) * std::sqrt(1 - up * up));
      const vec3 middle = collider.Where().ToWorld(collider.center);
      const auto hit = physics.Hit({middle + side * 10.f, -side}, 20);
      ASSERT_TRUE(hit);
      // Back in the collider's own space the turn and the scale of 1.5 are undone, so the plain
      // size of 1, 2, 3 applies.
      const vec3 own = collider.Where().ToLocal(hit->point) - collider.center;
      // The capsule has radius 0.5 round an axis from y -0.5 to 0.5, which makes its height 2. On
      // the box the largest offset, divided by its half size, must be 1.
      if (shape == ColliderShape::Capsule)
        EXPECT_NEAR(glm::length(own - vec3(0, std::clamp(own.y, -0.5f, 0.5f), 0)), 0.5f, 1e-3f);
      else EXPECT_NEAR(std::max({std::abs(own.x) / 0.5f, std::abs(own.y) / 1.f, std::abs(own.z) / 1.5f}), 1, 1e-3f);
      EXPECT_FALSE(physics.Hit({middle + side * 10.f, -side}, hit->distance - 0.01f));
      EXPECT_FALSE(physics.Hit({hit->point - side * 0.01f, -side}, 20)); // from inside
    }
    // Both shapes are put in the same place, so the first must be gone before rays are sent at the
    // second.
    collider.Object().Destroy();
  }
}

TEST_F(PhysicsTest, APushDiesDownAndLeavesAWalkerOnItsWay) {
  // The ground ends at z 0.3, so the push towards positive z drives the walker against the edge,
  // and it must be held there in each frame.
  Use<Navigation>().SetGround({vec2(-5), vec2(5)}, [](vec2 point) { return point.y < 0.3f; });
  SceneObject& object = world.Scene().AddChild("raider");
  auto& agent = object.Add<Agent>();
  auto& body = object.Add<Body>();
  ASSERT_TRUE(agent.SetDestination({4, 0, 0}));
  world.Frame(0.02);
  body.AddForce({-100, 0, 100});
  float back = 0;
  for (int i = 0; i < 150; ++i) {
    world.Frame(0.02);
    back = std::min(back, object.transform.Position().x);
    EXPECT_TRUE(agent.OnGround());
  }
  // After 3 seconds the walker has reached its goal without being sent again: the push neither
  // dropped the path nor left any speed worth naming.
  EXPECT_LE(glm::distance(object.transform.Position(), vec3(4, 0, 0)), 0.1f);
  EXPECT_LT(glm::length(body.velocity), 0.02f);
}

} // namespace
} // namespace ember
