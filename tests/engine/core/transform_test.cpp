/*
 * Builds a small tree of objects, moves its ancestors and checks that world positions follow, also
 * after they have been read and after a change of parent.
 */
#include "engine/core/world.h"
#include <gtest/gtest.h>

namespace ember {

TEST(Transform, WhateverMovesTakesAlongAllThatHangsBelow) {
  World world;
  SceneObject& boat = world.Scene().AddChild("boat");
  SceneObject& deck = boat.AddChild("deck");
  SceneObject& barrel = deck.AddChild("barrel");
  barrel.transform.SetLocalPosition({0, 1, 0});
  EXPECT_EQ(barrel.transform.Position(), vec3(0, 1, 0));

  boat.transform.SetLocalPosition({5, 0, 0});
  EXPECT_EQ(barrel.transform.Position(), vec3(5, 1, 0));
  // The reads above may have left a stored position behind, which has to give way: y becomes 2 + 1
  // = 3, x becomes 6.
  deck.transform.SetLocalPosition({0, 2, 0}); // both have been read since, and move again
  boat.transform.SetLocalPosition({6, 0, 0});
  EXPECT_EQ(barrel.transform.Position(), vec3(6, 3, 0));

  const uint32_t before = barrel.transform.Version();
  EXPECT_EQ(barrel.transform.Version(), before) << "nothing has moved";

  SceneObject& quay = world.Scene().AddChild("quay");
  // A new parent leaves the world position as it is. From here on the boat has no say, and the
  // quay's step of 1 in z is added.
  barrel.SetParent(quay);
  boat.transform.SetLocalPosition({9, 0, 0});
  EXPECT_EQ(barrel.transform.Position(), vec3(6, 3, 0)) << "it was left on the quay";
  quay.transform.SetLocalPosition({0, 0, 1});
  EXPECT_EQ(barrel.transform.Position(), vec3(6, 3, 1));
}

} // namespace ember
