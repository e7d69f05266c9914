// Rays, spheres, contacts, taps and pushes.
#include "engine/input/input.h"
#include "engine/nav/nav.h"
#include "engine/physics/physics.h"
#include "engine/world/camera.h"

namespace ember {
namespace {

using testing::ElementsAre;

struct Witness : Component, ContactHandler, TapHandler {
  std::vector<std::string> met;
  int taps = 0;
  bool endsAtFirst = false;
  void OnContact(Collider& other) override {
    met.push_back(other.Object().name);
    if (endsAtFirst) Object().Destroy();
  }
  void OnTap() override { ++taps; }
};

struct PhysicsTest : testing::Test {
  World world;
  Physics& physics = Use<Physics>();
  Collider& Add(std::string name, vec3 at, ColliderShape shape = ColliderShape::Box) {
    SceneObject& object = world.Scene().AddChild(std::move(name));
    object.transform.SetPosition(at);
    auto& collider = object.Add<Collider>();
    collider.shape = shape;
    return collider;
  }
  std::vector<std::string> Hits(Ray ray, uint32_t layers = AllLayers, float length = 500) {
    std::vector<std::string> names;
    for (auto& hit : physics.HitAll(ray, length, layers)) names.push_back(hit.Object().name);
    return names;
  }
};

TEST_F(PhysicsTest, ARayHitsStackedCollidersInOrder) {
  Add("middle", {0, 2, 0});
  Collider& low = Add("low", {0, 0, 0}, ColliderShape::Sphere);
  Add("high", {0, 9, 0}, ColliderShape::Capsule).trigger = false;
  Add("beside", {3, 0, 0});
  const Ray down{{0.1f, 20, 0}, {0, -1, 0}};
  EXPECT_THAT(Hits(down), ElementsAre("high", "middle", "low"));
  EXPECT_THAT(Hits(down, AllLayers, 18), ElementsAre("high", "middle"));
  low.Object().layer = 12;
  EXPECT_THAT(Hits(down, LayerMask(12) | LayerMask(3)), ElementsAre("low"));
  EXPECT_NEAR(physics.Hit(down, 500)->distance, 10, 0.05f);
  low.Object().transform.SetPosition({0, 30, 0}); // counts at once
  EXPECT_THAT(Hits(down), ElementsAre("high", "middle"));
  world.Scene().Child("high")->SetActive(false);
  EXPECT_THAT(Hits(down), ElementsAre("middle"));
}

// A ray, an overlap and a sweep must agree about the surface of every shape, however it is turned and scaled.
TEST_F(PhysicsTest, AllQueriesSeeTheSameSurface) {
  for (const auto shape : {ColliderShape::Box, ColliderShape::Sphere, ColliderShape::Capsule}) {
    Collider& collider = Add("it", {1, 2, 3}, shape);
    collider.size = {1, 2, 3};
    collider.center = {0.2f, 0, 0};
    collider.Where().SetEuler({20, 30, 40});
    collider.Where().SetLocalScale(1.5f);
    for (int i = 0; i < 100; ++i) {
      const float turn = float(i) * 2.4f, up = float(i) / 50 - 0.99f;
      const vec3 side(std::cos(turn) * std::sqrt(1 - up * up), up, std::sin(turn) * std::sqrt(1 - up * up));
      const vec3 middle = collider.Where().ToWorld(collider.center);
      const auto hit = physics.Hit({middle + side * 10.f, -side}, 20);
      ASSERT_TRUE(hit);
      EXPECT_TRUE(physics.Within(hit->point + side * 0.09f, 0.1f).size() == 1);
      const auto outside = physics.Hit({middle + side * 10.f, -side}, hit->distance - 0.01f);
      EXPECT_FALSE(outside);
      EXPECT_FALSE(physics.Hit({hit->point - side * 0.01f, -side}, 20)); // from inside
    }
    collider.Object().Destroy();
  }
}

TEST_F(PhysicsTest, ASphereFindsWhatReachesIntoIt) {
  Add("near", {2.4f, 0, 0}, ColliderShape::Sphere);
  Add("far", {2.6f, 0, 0}, ColliderShape::Sphere);
  const auto found = physics.Within({0, 0, 0}, 2);
  ASSERT_EQ(found.size(), 1u);
  EXPECT_EQ(found[0]->Object().name, "near");
}

TEST_F(PhysicsTest, AFastBoltMeetsWhatItPasses) {
  Add("second", {4, 0, 0}, ColliderShape::Sphere);
  Add("first", {2.5f, 0, 0.4f}, ColliderShape::Sphere);
  Add("missed", {2.5f, 0, 1.2f}, ColliderShape::Sphere);
  Collider& bolt = Add("bolt", {-2, 0, 0}, ColliderShape::Sphere);
  bolt.radius = 0.05f;
  auto& witness = bolt.Object().Add<Witness>();
  for (int i = 0; i < 10; ++i) { // 20 units a second at 20 frames a second
    world.Frame(0.05);
    bolt.Where().SetPosition(bolt.Where().Position() + vec3(1, 0, 0));
  }
  EXPECT_THAT(witness.met, ElementsAre("first", "second"));
}

TEST_F(PhysicsTest, AMeetingIsReportedOnceAndOnlyToTheLiving) {
  Collider& a = Add("a", {0, 0, 0});
  Add("b", {0.5f, 0, 0});
  Add("c", {0.8f, 0, 0});
  auto& witness = a.Object().Add<Witness>();
  const auto move = [&](float x) {
    a.Where().SetPosition({x, 0, 0});
    world.Frame(0.01);
    return std::exchange(witness.met, {});
  };
  EXPECT_THAT(move(0), ElementsAre("b", "c"));
  EXPECT_THAT(move(0.1f), ElementsAre());
  EXPECT_THAT(move(-2), ElementsAre());
  EXPECT_THAT(move(-2.1f), ElementsAre());
  EXPECT_THAT(move(0), ElementsAre("b", "c"));
  EXPECT_THAT(move(100), ElementsAre()); // put somewhere else, not flown there
  EXPECT_THAT(move(0), ElementsAre("b", "c"));
  move(-5);
  move(-5);
  witness.endsAtFirst = true;
  Ref<Witness> alive = &witness;
  a.Where().SetPosition({0, 0, 0});
  std::vector<std::string> lines;
  LogListener listener([&](const LogLine& line) { lines.push_back(line.text); });
  world.Frame(0.01);
  EXPECT_FALSE(alive);
  EXPECT_THAT(lines, ElementsAre());
}

TEST_F(PhysicsTest, ATapIsPressedAndReleasedOnTheSameCollider) {
  SceneObject& eye = world.Scene().AddChild("camera");
  eye.Add<Camera>();
  eye.transform.SetPosition({0, 20, 0});
  eye.transform.SetEuler({90, 0, 0});
  auto& input = Use<Input>();
  auto& witness = Add("ore", {0, 0, 0}).Object().Add<Witness>();
  const vec2 on = input.ScreenSize() * 0.5f, off(10);
  const auto tap = [&](vec2 from, vec2 to) {
    input.Report(0, TouchPhase::Began, from);
    input.Report(0, TouchPhase::Ended, to);
    world.Frame(0.01);
    world.Frame(0.01);
    return std::exchange(witness.taps, 0);
  };
  EXPECT_EQ(tap(on, on), 1);
  EXPECT_EQ(tap(on, off), 0);
  EXPECT_EQ(tap(off, on), 0);
}

TEST_F(PhysicsTest, APushDiesDownAndLeavesAWalkerOnItsWay) {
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
  EXPECT_LE(glm::distance(object.transform.Position(), vec3(4, 0, 0)), 0.1f);
  EXPECT_LT(glm::length(body.velocity), 0.02f);
}

} // namespace
} // namespace ember
