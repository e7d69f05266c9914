/*
 * Loads a scene through the loader and follows its progress bar and its callbacks. One test halts
 * the bar halfway and lets it go on, the other takes each way of loading to its end.
 */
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

TEST_F(SceneLoaderTest, EachWayEndsInTheScene) {
  using enum SceneLoader::LoadType;
  for (const auto way : {Immediate, Simulate, Async}) {
    SCOPED_TRACE(int(way));
    const Ref<SceneObject> old = &Make("Old");
    // The loader hangs below the persistent root, so it outlives the change of scene that it
    // brings about.
    auto& loader = world.Persistent().AddChild("Loader").Add<SceneLoader>();
    loader.loadType = way;
    int done = 0;
    loader.LoadScene(GameScene::Loading, [&] { ++done; });
    Run(0.1);
    // An immediate load has reported once by now, the others not yet.
    EXPECT_EQ(done, way == Immediate);
    Run(10);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(old);
    EXPECT_EQ(world.Scene().name, "Loading");
  }
}

} // namespace Orbek
