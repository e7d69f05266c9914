#include "game/start/scene_loader.h"
#include "tests/engine/in_world.h"

namespace Orbek {

struct SceneLoaderTest : InWorld {};

TEST_F(SceneLoaderTest, TheBarMayRestOnItsWay) {
  struct Shown : SceneLoader {
    float percent = 0;
    void SetProgramValue(float value) override { percent = value; }
  };
  auto& loader = Make("Loader").Add<Shown>();
  bool rests = false, done = false;
  loader.LoadScene(
      GameScene::Loading, [&] { done = true; }, 50, [&] { rests = true; });
  Run(1);
  EXPECT_FALSE(rests);
  Run(5);
  EXPECT_TRUE(rests);
  EXPECT_NEAR(loader.percent, 50, 1);
  loader.Resume();
  Run(1);
  EXPECT_FALSE(done);
  EXPECT_GT(loader.percent, 50);
}

} // namespace Orbek
