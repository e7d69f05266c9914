// Places, turns, dates and chance.
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

void ExpectNear(vec3 a, vec3 b) { EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z; }

TEST(Maths, SmallFunctionsKeepTheirEdges) {
  // A vector this short has no direction worth keeping and gives zero; at twice the length it is
  // scaled to one.
  EXPECT_EQ(Normalised({0, 1e-5f, 0}), vec3(0));
  ExpectNear(Normalised({0, 2e-5f, 0}), {0, 1, 0});
  // The share is held to at most 1, and MoveTowards stops at its goal instead of passing it.
  EXPECT_EQ(Lerp(1.f, 3.f, 7.f), 3);
  EXPECT_EQ(MoveTowards(vec3(0), {3, 0, 0}, 5), vec3(3, 0, 0));
  EXPECT_EQ(MoveTowards(5.f, 1.f, 3.f), 2);
  EXPECT_TRUE(SamePoint(vec3(1), vec3(1, 1, 1 + 5e-6f)));
  EXPECT_FALSE(SamePoint(vec3(1), vec3(1, 1, 1 + 2e-5f)));
  for (vec3 euler : {vec3(10, 200, 30), vec3(-80, 5, 0), vec3(90, 40, 0)}) {
    const quat turn = FromEuler(euler);
    // Different angles can mean the same turn, above all at a pitch of 90, so the turns are
    // compared. A quaternion and its negative are one turn too, hence the absolute value.
    EXPECT_NEAR(std::abs(glm::dot(FromEuler(ToEuler(turn)), turn)), 1, 1e-5) << euler.x;
  }
}

TEST(Maths, DatesDifferBySecondsHoweverFarApart) {
  const DateTime first, now = DateTime::At(2024, 5, 1);
  EXPECT_EQ(SecondsBetween(now, now.Plus(-90.5)), 90);
  // Too many seconds for an int, so the result is held at the highest one.
  EXPECT_EQ(SecondsBetween(first, now), std::numeric_limits<int>::max());
  EXPECT_EQ(now.Plus(1e300).Year(), 9999);
}

struct TransformTest : InWorld {};
TEST_F(TransformTest, ObjectsKeepTheirPlaceUnderParentsThatMove) {
  SceneObject &cart = Make("cart"), &crate = Make("crate");
  cart.SetActive(false); // works all the same
  cart.transform.SetPosition({1, 0, 0});
  cart.transform.SetEuler({0, 90, 0});
  cart.transform.SetLocalScale({2, 1, 4});
  crate.transform.SetPosition({1, 2, 3});
  // Keeps the crate's place in the world, although the cart is turned and stretched unevenly. The
  // cart then moves by 4 along x and takes the crate from 1 to 5.
  crate.SetParent(cart);
  ExpectNear(crate.transform.Position(), {1, 2, 3});
  ExpectNear(crate.transform.Scale(), vec3(1));
  ExpectNear(crate.transform.Forward(), {0, 0, 1});
  cart.transform.SetPosition({5, 0, 0});
  ExpectNear(crate.transform.Position(), {5, 2, 3});
  crate.transform.SetForward({0, 0, -1});
  ExpectNear(crate.transform.Forward(), {0, 0, -1});
  // The height of 50 is ignored: from (5, 2, 3) the level way to the target is straight along x.
  crate.transform.LookAtLevel({9, 50, 3});
  ExpectNear(crate.transform.Forward(), {1, 0, 0});
  // With false the crate gives up its place and starts at the new parent's origin, unscaled.
  crate.SetParent(world.Scene(), false);
  EXPECT_EQ(crate.transform.Position(), vec3(0));
  EXPECT_EQ(crate.transform.Scale(), vec3(1));
}

TEST(Chance, MeetsBothEndsAndRepeatsItself) {
  Random random, again;
  random.Seed(7);
  again.Seed(7);
  int low = 0, high = 0;
  float least = 1, most = 0;
  for (int i = 0; i < 10'000; ++i) {
    // The upper bound is excluded, so there are five numbers and each should come about 2000 times
    // in 10,000.
    const int number = random.Int(-1, 4);
    ASSERT_EQ(number, again.Int(-1, 4));
    ASSERT_TRUE(number >= -1 && number < 4);
    low += number == -1;
    high += number == 3;
    const float part = random.Float();
    // Both generators must be asked for the same things in the same order to stay in step.
    ASSERT_EQ(part, again.Float());
    least = std::min(least, part);
    most = std::max(most, part);
  }
  EXPECT_NEAR(low, 2000, 200);
  EXPECT_NEAR(high, 2000, 200);
  EXPECT_TRUE(least >= 0 && least < 0.001f && most > 0.999f && most <= 1);
  // An empty or reversed range gives its first bound.
  EXPECT_EQ(random.Int(5, 5), 5);
  EXPECT_EQ(random.Int(5, 1), 5);
}

} // namespace
} // namespace ember
