// What blocks cells without being a building.
#include "game/map/obstacles.h"
#include "tests/game/island.h"

namespace Orbek {

// Tests that obstacles take cells and give them back. A moving one follows its position as the
// game runs, while one with a fixed list of cells goes by whether its object is active.
struct ObstacleTest : Island {};

TEST_F(ObstacleTest, OneThatMovesBlocksOnlyWhereItIs) {
  Begin();
  auto& cart = island->AddChild("Cart").Add<MoveObstacle>();
  cart.Where().SetPosition(Cell(10, 10).m_GridPointPos);
  Run(0.1);
  EXPECT_FALSE(Cell(10, 10).m_isCanOccupy());
  cart.Where().SetPosition(Cell(11, 10).m_GridPointPos);
  Run(0.1);
  EXPECT_TRUE(Cell(10, 10).m_isCanOccupy());
  EXPECT_FALSE(Cell(11, 10).m_isCanOccupy());
  cart.Object().Destroy();
  Run(0.1);
  EXPECT_TRUE(Cell(11, 10).m_isCanOccupy());
}

TEST_F(ObstacleTest, OneThatIsHiddenBlocksNothing) {
  Begin();
  auto& rubble = island->AddChild("Rubble").Add<SuppressibleObstacle>();
  rubble.m_ObstacleIndexs = {{10, 10}, {10, 11}};
  Run(0.1);
  EXPECT_FALSE(Cell(10, 11).m_isCanOccupy());
  rubble.Object().SetActive(false);
  // No Run comes between, so hiding and showing must take effect at once, unlike the moves in the
  // test above.
  EXPECT_TRUE(Cell(10, 11).m_isCanOccupy());
  rubble.Object().SetActive(true);
  EXPECT_FALSE(Cell(10, 11).m_isCanOccupy());
}

} // namespace Orbek
