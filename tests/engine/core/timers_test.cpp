// Timers and routines.
#include "engine/core/routine.h"
#include "engine/core/timers.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;

std::vector<std::string> story; // what happened, in order

struct TimersTest : InWorld {
  // The story is shared by the tests in this file, so each one begins by emptying it.
  TimersTest() { story.clear(); }
  std::vector<std::string> Story() { return std::exchange(story, {}); }
};

TEST_F(TimersTest, TimersRunOnScaledTimeWhateverTheirObjectDoes) {
  SceneObject& object = world.Scene().AddChild("A");
  int scaled = 0, unscaled = 0, often = 0;
  After(object, 0.5, [&] { ++scaled; });
  After(
      object, 0.5, [&] { ++unscaled; }, TimeKind::Unscaled);
  Every(object, 0.1, 0.1, [&] { ++often; });
  object.SetActive(false);
  Span window, other;
  world.clock.Pause(window);
  world.clock.Pause(other);
  // Two spans hold the clock and one lets go: the other still keeps scaled time at rest, so the
  // next second moves the unscaled timer alone.
  world.clock.Resume(other);
  Run(1);
  EXPECT_EQ(scaled, 0);
  EXPECT_EQ(unscaled, 1);
  window.End();
  // 33 frames reach 0.55 s, half way between the fifth beat at 0.5 and the sixth at 0.6, so
  // rounding can't change the count.
  Run(0.55);
  EXPECT_EQ(scaled, 1);
  EXPECT_EQ(often, 5);
}

TEST_F(TimersTest, ALateTimerFiresOnceAndKeepsItsBeat) {
  int fired = 0;
  Every(world.Scene(), 0.05, 0.05, [&] { ++fired; });
  // The second frame ends at 0.14, past the beats at 0.05 and 0.10, but brings one call. The next
  // beat stays at 0.15, which the fourth frame reaches; it isn't counted anew from 0.14.
  const std::pair<double, int> frames[] = {{0.04, 0}, {0.1, 1}, {0.005, 1}, {0.005, 2}, {0.04, 2}, {0.01, 3}};
  for (auto [length, expected] : frames) {
    world.Frame(length);
    EXPECT_EQ(fired, expected) << world.clock.Now();
  }
}

struct Worker : Component {
  Routine Count(std::string name, int times) {
    for (int i = 0; i < times; ++i) {
      story.push_back(name);
      co_await Seconds(0.1);
    }
  }
  Routine Both() {
    // The outer routine goes on when the inner one has ended, its last wait included: "inner" at 0
    // and 0.1 s, "outer" at 0.2 s.
    co_await Count("inner", 2);
    story.push_back("outer");
  }
  Routine Hide() {
    Object().SetActive(false);
    story.push_back("until the next wait");
    co_await NextFrame();
    story.push_back("never");
  }
};
TEST_F(TimersTest, RoutinesWaitForEachOtherAndEndWithTheirObjectsActivity) {
  Worker& worker = world.Scene().AddChild("A").Add<Worker>();
  worker.Run(worker.Both());
  EXPECT_THAT(Story(), ElementsAre("inner"));
  Run(0.25);
  EXPECT_THAT(Story(), ElementsAre("inner", "outer"));
  worker.Run(worker.Count("a", 5));
  // Hiding the object also ends the "a" routine, which is in its first wait; showing the object
  // again later revives neither.
  worker.Run(worker.Hide());
  Run(1);
  worker.Object().SetActive(true);
  Run(1);
  EXPECT_THAT(Story(), ElementsAre("a", "until the next wait"));
  worker.Run(worker.Count("b", 2));
  worker.SetEnabled(false); // only its object's activity counts
  Run(0.15);
  worker.Run(worker.Count("c", 2));
  // Going off and on between two frames is enough to end "c" in its first wait.
  worker.Object().SetActive(false);
  worker.Object().SetActive(true);
  Run(1);
  EXPECT_THAT(Story(), ElementsAre("b", "b", "c"));
}

} // namespace
} // namespace ember
