// Clips, and how they are played.
#include "engine/core/read_fields.h"
#include "engine/core/template.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/clip_text.h"
#include "engine/ui/image.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A figure with two parts, and an ear for events.
struct Figure : Component, Poser {
  std::shared_ptr<const Clips> clips;
  vec3 arm{0}, leg{0};
  std::string heard;
  std::function<void()> then;
  // -1 says that the figure has no such part; a track may then still move a child object of that
  // name, as "lid" does below.
  int FindPart(std::string_view name) const override { return name == "arm" ? 0 : name == "leg" ? 1 : -1; }
  void Pose(int part, vec3 move, quat, vec3) override { (part == 0 ? arm : leg) = move; }
  std::shared_ptr<const Clips> OwnClips() const override { return clips; }
  void OnClipEvent(const std::string& name) override {
    heard += name;
    if (then) then();
  }
};

struct ClipTest : InWorld {
  SceneObject& it = Make("it");
  Figure& figure = it.Add<Figure>();
  void Give(const char* text) {
    // A new set replaces the old one instead of being changed in place, so a player can meet
    // another model while it plays.
    figure.clips = std::make_shared<Clips>(
        ReadClips(text, [](int line, const std::string& what) { ADD_FAILURE() << line << ": " << what; }));
  }
  std::string Heard() { return std::exchange(figure.heard, ""); }
};

TEST_F(ClipTest, AnEventComesOnceAPassAtAnyFrameRateAndSpeed) {
  // The events stand out of order on purpose. Those at 0 and at .7 fall together where one pass
  // meets the next, and both must be heard.
  Give("clip chop .7\n event .665 x\n event 0 a\n event .7 z");
  ClipPlayer& player = it.Add<ClipPlayer>();
  for (int framesPerSecond : {10, 30, 60})
    for (float speed : {1.f, 3.f, -1.f}) {
      Playhead& chop = player.Of("chop");
      player.Stop();
      // Play goes on from the time set here. A backward run starts at the end of pass 100 and
      // comes down to 0, so both directions cover 100 passes.
      chop.SetNormalisedTime(speed < 0 ? 100 : 0);
      chop.speed = speed;
      player.Play("chop");
      const double seconds = 100 * 0.7 / std::abs(speed);
      // At 10 frames and speed 3 a frame covers 0.3 s of a 0.7 s clip, so events are mostly
      // stepped over and seldom hit exactly.
      for (int i = 0; i < int(std::lround(seconds * framesPerSecond)); ++i) world.Frame(1.0 / framesPerSecond);
      const std::string heard = Heard();
      for (char event : {'x', 'a', 'z'})
        EXPECT_NEAR(std::count(heard.begin(), heard.end(), event), 100, 1) << event << framesPerSecond << " " << speed;
      const std::string order = speed > 0 ? "axz" : "zxa";
      EXPECT_EQ(heard.substr(0, 6), order + order);
    }
}

TEST_F(ClipTest, TheGateOpensTurnsBackHalfWayAndCloses) {
  SceneObject& gate = world.Scene().Adopt(Build(world, ParseJson(R"({"name": "gate",
      "ClipPlayer": {"clips": "clip open 1 once\n Left/Wing move 0 0 0 0  1 4 0 0\n event 1 opened"},
      "children": [{"name": "Left", "at": [1, 0, 0], "children": [{"name": "Wing", "at": [1, 0, 0]}]}]})"),
                                                [](const Node&, const std::string&) {}));
  ClipPlayer& player = *gate.Get<ClipPlayer>();
  const Transform& wing = gate.Find("Wing")->transform;
  // Left and Wing each rest 1 along x, so the wing rests at 2. What remains is the offset that the
  // clip adds to the resting place.
  const auto x = [&] { return wing.Position().x - 2; };
  EXPECT_FALSE(player.Has("close"));
  player.Play("close"); // nothing happens
  Playhead& open = player.Of("open");
  player.Play("open");
  Run(0.5);
  EXPECT_NEAR(x(), 2, 1e-3);
  open.speed = -1; // turned back on its way
  Run(0.25);
  // Between keys the value eases in and out: at time 0.25 it is 4 * (3 * 0.25² - 2 * 0.25³) =
  // 0.625, where a straight line would give 1.
  EXPECT_NEAR(x(), 0.625, 1e-3);
  open.speed = 1;
  Run(0.75);
  EXPECT_FALSE(player.Playing());
  EXPECT_NEAR(x(), 4, 1e-4); // the last pose stays
  // A backward run has to begin at the end; from time 0 there would be nothing left to play.
  open.SetTime(open.Length());
  open.speed = -1;
  player.Play("open");
  Run(0.5);
  EXPECT_NEAR(x(), 2, 1e-3);
  Run(0.6);
  EXPECT_FALSE(player.Playing());
  EXPECT_NEAR(x(), 0, 1e-4);
}

TEST_F(ClipTest, ALoopGrowsPastOneAndTheDefaultClipBeginsWithEachActivation) {
  Give("clip grow 1\n arm move 0 0 0 0  .5 1 0 0\nclip wave 1 once\n leg move 0 1 0 0");
  ClipPlayer& player = it.Add<ClipPlayer>();
  player.clip = "grow";
  // The player was enabled before it had a default clip, so it has to be enabled anew for "grow"
  // to begin.
  player.SetEnabled(false);
  player.SetEnabled(true);
  Run(1.5);
  // The time of a loop isn't wrapped. 1.5 passes mean 0.5 s into the clip, where its last key has
  // just been reached and holds.
  EXPECT_NEAR(player.Of("grow").NormalisedTime(), 1.5, 1e-6);
  EXPECT_NEAR(figure.arm.x, 1, 1e-4);
  player.CrossFade("wave");
  // Half of the fade. "grow" stays at 1 and "wave" is 1 throughout, so each part shows the weight
  // of its clip.
  Run(0.15);
  EXPECT_NEAR(figure.arm.x, 0.5, 1e-4); // half way to its resting place
  EXPECT_NEAR(figure.leg.x, 0.5, 1e-4);
  it.SetActive(false);
  Run(1);
  it.SetActive(true);
  Run(0.1);
  EXPECT_TRUE(player.Playing("grow"));
  EXPECT_NEAR(player.Of("grow").Time(), 0.1, 1e-6);
}

TEST_F(ClipTest, AnotherModelOnTheWayMovesNoRestingPlace) {
  const Transform& lid = it.AddChild("lid").transform;
  ClipPlayer& player = it.Add<ClipPlayer>();
  player.clips = "clip open 1 once\n lid move 0 0 0 0  1 4 0 0";
  player.Play("open");
  Run(0.5);
  // The lid is 2 away from its rest when the model changes. If that were taken for its resting
  // place, the clip would end at 2 + 4 = 6 instead of 4.
  Give("clip idle 1");
  Run(0.6);
  EXPECT_NEAR(lid.LocalPosition().x, 4, 1e-4);
}

TEST_F(ClipTest, NothingIsHeardOfAClipThatWasLeft) {
  Give("clip hit 1 once\n event .5 a\n event .51 b\nclip rest 1");
  ClipPlayer& player = it.Add<ClipPlayer>();
  figure.then = [&] { player.Play("rest"); };
  player.Play("hit");
  // Frames of 0.1 s put both events into the same step. The first one changes the clip, so the
  // second, already due, has to be dropped.
  Run(1, 10);
  EXPECT_EQ(Heard(), "a");
  // Now the listener ends the player's own object in the middle of that step, and the player must
  // get through it.
  figure.then = [&] { it.Destroy(); };
  player.Play("hit");
  Run(1, 10);
}

TEST_F(ClipTest, ItChangesWhatTheInterfaceShows) {
  SceneObject& bar = Make("window").AddChild("bar");
  bar.Add<Image>();
  SceneObject& hint = bar.Parent()->AddChild("hint");
  ClipPlayer& player = bar.Parent()->Add<ClipPlayer>();
  // Numbers and colours are blended between keys, while a sprite or an active state holds until
  // its next key: at .5 the hint is already off, but the sprite waits for .9.
  player.clips = R"(clip run 1 once
                      bar fill 0 0 1 1
                      bar sprite 0 kit/bar-fill .9 kit/bar-fill-fire
                      bar color 0 #000000 1 #ffffff
                      hint active 0 1 .5 0)";
  player.Play("run");
  Run(0.5);
  const Image& image = *bar.Get<Image>();
  EXPECT_NEAR(image.FillAmount(), 0.5, 1e-3);
  EXPECT_NEAR(image.color.g, 0.5, 1e-3);
  EXPECT_FALSE(hint.Active());
  EXPECT_EQ(image.SpriteName(), "kit/bar-fill");
  Run(0.5);
  EXPECT_EQ(image.SpriteName(), "kit/bar-fill-fire");
}

TEST_F(ClipTest, TextsOfClipsSayWhatIsWrong) {
  std::vector<std::string> mistakes;
  // Lines count from 0 and the empty one counts too. Reading goes on after a mistake, so one pass
  // reports all five.
  ReadClips("clip a 1 twice\nclip b 1\n\n arm move 0 1 2\n arm jump 0 1\n arm fill .5 0 .2 1\n event 2 x",
            [&](int line, const std::string& what) { mistakes.push_back(std::to_string(line) + " " + what); });
  EXPECT_THAT(mistakes, ElementsAre(HasSubstr("0 a clip begins"), HasSubstr("3 each key needs a time and 3 numbers"),
                                    HasSubstr("4 a line of a clip"), HasSubstr("5 times must grow"),
                                    HasSubstr("6 the event lies outside")));
}

} // namespace
} // namespace ember
