// Tweens and sequences, played frame by frame.
#include "engine/motion/tween.h"
#include "engine/ui/tween_ui.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

struct TweenTest : InWorld {
  SceneObject& it = Make("it");
  std::string story;
  std::function<void()> Tell(std::string what) {
    // The text is copied into the callback, which outlives this call; the story is reached through
    // the fixture.
    return [this, what] { story += what; };
  }
  float X() { return it.transform.Position().x; }
  float Scale() { return it.transform.LocalScale().x; }
};

TEST_F(TweenTest, AValueRunsFromWhereItIsToItsEnd) {
  it.transform.SetPosition({2, 5, 0});
  Tween move =
      Tween(it).MoveLocalX(it, 4, 0.5f).Delay(0.5f).Ease(Ease::Linear).OnStart(Tell("start ")).Then(Tell("end"));
  Run(0.25);
  // Set during the delay. After half of the 0.5 s move x is 2, the middle of 0 and 4; had the
  // start been read at once, it would be 3.
  it.transform.SetPosition({0, 5, 0}); // it reads the present value when its turn comes
  EXPECT_EQ(story, "");
  Run(0.5);
  EXPECT_NEAR(X(), 2, 1e-4);
  EXPECT_TRUE(move.Playing());
  Run(0.25);
  EXPECT_EQ(it.transform.Position(), vec3(4, 5, 0));
  EXPECT_FALSE(move.Playing());
  EXPECT_EQ(story, "start end");
}

// A window's two animations are built once, paused, and restarted for each showing.
TEST_F(TweenTest, AWindowClosedHalfWayShrinksFromThereAndOpensAgain) {
  Sequence open(it), close(it);
  open.Ease(Ease::Linear).Next().Scale(it, 1, 0.5f);
  // This Then comes before Next and so belongs to the whole sequence: the window is hidden when
  // the shrinking is over.
  close.Ease(Ease::Linear).Then([&] { it.SetActive(false); }).Next().Scale(it, 0, 0.5f);
  open.Pause();
  close.Pause();
  const auto show = [&] {
    it.transform.SetLocalScale(0);
    // The closing sequence may still be running, and both write the scale, so one is paused before
    // the other restarts.
    close.Pause();
    open.Restart();
    it.SetActive(true);
  };
  show();
  Run(0.25);
  EXPECT_NEAR(Scale(), 0.5, 1e-4);
  open.Pause();
  // Restart reads the scale anew: from 0.5, half of the time leads to 0.25. A start remembered
  // from a full window would make it jump.
  close.Restart();
  Run(0.25);
  EXPECT_NEAR(Scale(), 0.25, 1e-4);
  EXPECT_TRUE(it.Active());
  Run(0.25);
  EXPECT_FALSE(it.Active());
  show();
  Run(0.5);
  EXPECT_EQ(Scale(), 1);
  EXPECT_TRUE(it.Active());
}

// The card that shows a reward: it fades in, turns over, and captions follow.
TEST_F(TweenTest, ATimelineShowsTheSameAtAnySpeedAndWithEachRestart) {
  float frame = 1, caption = 1;
  const auto opacity = [&](std::string_view name, float& value) {
    return Property(
        it, name, [&value] { return value; }, [&value](float to) { value = to; });
  };
  // The parts overlap: the frame fades from 0 to 1.2, the turn runs from 0.6 to 0.8, and the
  // caption begins at 1.3 together with the punch and ends last, at 1.8.
  Sequence reveal(it);
  reveal.Ease(Ease::Linear).Then(Tell("end"));
  reveal.At(0).To(opacity("frame", frame), 1, 1.2f).From(0);
  reveal.At(0.5f).Then(Tell("sound "));
  reveal.At(0.6f).Turn(it, {}, 0.2f).From({0, 90, 0});
  reveal.At(1.3f).To(opacity("caption", caption), 1, 0.5f).From(0);
  reveal.With().PunchScale(it, 0.2f, 0.2f, 1, 0).Ease(Ease::OutBack);
  reveal.Pause();
  Run(0.1);
  EXPECT_EQ(frame, 1); // what waits changes nothing

  for (float speed : {1.f, 2.f, 1.f}) {
    reveal.Speed(speed).Restart();
    EXPECT_EQ(frame, 0);
    // A From value shows as soon as the sequence restarts, long before its part begins. The turn
    // likewise stands at 90 in the first three samples.
    EXPECT_EQ(caption, 0); // not before its turn
    std::vector<float> frames, captions, turns;
    for (int i = 1; i <= 10; ++i) {
      // Dividing by the speed samples the same points of the timeline in each round, 0.2 to 2.0,
      // so one set of numbers fits all three.
      Run(0.2 / speed);
      frames.push_back(frame);
      captions.push_back(caption);
      turns.push_back(ToEuler(it.transform.LocalRotation()).y);
    }
    const auto near = [](float value) { return FloatNear(value, 0.001f); };
    EXPECT_THAT(frames,
                ElementsAre(near(1 / 6.f), near(2 / 6.f), near(0.5f), near(4 / 6.f), near(5 / 6.f), 1, 1, 1, 1, 1));
    // The caption begins at 1.3 and takes 0.5, so the sample at 1.4 gives 0.1 / 0.5 = 0.2 and the
    // one at 1.6 gives 0.6.
    EXPECT_THAT(captions, ElementsAre(0, 0, 0, 0, 0, 0, near(0.2f), near(0.6f), 1, 1));
    EXPECT_THAT(turns, ElementsAre(near(90), near(90), near(90), near(0), near(0), near(0), near(0), near(0), near(0),
                                   near(0)));
    EXPECT_EQ(std::exchange(story, ""), "sound end");
    EXPECT_EQ(Scale(), 1);
  }
}

TEST_F(TweenTest, ANewerTweenTakesOverAndTheOlderStillCompletes) {
  Tween(it).MoveLocalX(it, 10, 0.5f).Then(Tell("first "));
  Tween endless = Tween(it).Scale(it, 2, 0.1f).BackAndForth();
  Run(0.25);
  // From here x belongs to the newer tween. The older one writes nothing more, or x would rise in
  // some frame, but its time runs on and its Then still comes.
  Tween(it).MoveLocalX(it, -10, 1).Then(Tell("second"));
  Tween(it).MoveLocalY(it, 3, 0.5f); // not in the way
  Tween(it).Scale(it, 1, 0.1f);
  float before = X();
  for (int i = 0; i < 60; ++i) {
    Run(1 / 60.0);
    EXPECT_LT(X(), before) << i;
    before = X();
    // After 31 frames the older tween's last 0.25 s are over, while the newer one still has about
    // half of its second to go.
    if (i == 30) { EXPECT_EQ(story, "first "); }
  }
  EXPECT_EQ(story, "first second");
  EXPECT_EQ(it.transform.Position(), vec3(-10, 3, 0));
  // An endless tween has no end to wait for, so losing its property ends it.
  EXPECT_FALSE(endless.Playing());
  EXPECT_EQ(Scale(), 1);
}

TEST_F(TweenTest, CompleteAllPaysWhatIsInFlightAndLeavesTheRestAlone) {
  SceneObject& coin = Make("coin");
  int purse = 0;
  Tween(it).Move(coin, {5, 0, 0}, 0.8f).Then([&] {
    purse += 10;
    // The callback ends the tween's own target and begins another tween, both while CompleteAll is
    // still going through them.
    coin.Destroy();
    Tween(it).Value(0, 1, 1, [&](float) { story += '.'; }); // what begins now goes on
  });
  Tween spin = Tween(it).Spin(it, {0, 0, 360}, 20).Loop();
  Sequence hide(it);
  hide.Next().Then(Tell("hidden"));
  hide.Pause();
  Run(0.1);
  Use<Tweens>().CompleteAll();
  EXPECT_EQ(purse, 10);
  // A loop can't be completed, so it is stopped; the paused sequence is left as it was and plays
  // after Resume.
  EXPECT_FALSE(spin.Playing());
  Run(0.1);
  EXPECT_EQ(std::exchange(story, ""), "......."); // its start, and six frames
  hide.Resume();
  // 0.02 s rounds to a single frame, hence one more dot before the paused callback.
  Run(0.02);
  EXPECT_EQ(story, ".hidden");
}

TEST_F(TweenTest, ItEndsInSilenceWithItsOwnerOrTarget) {
  SceneObject &owner = Make("owner"), &target = Make("target");
  // The first tween loses its owner, the second its target, and one is killed by hand. None of
  // these calls its Then.
  Tween(owner).MoveLocalX(it, 1, 0.2f).Then(Tell("owner "));
  Tween(it).MoveLocalX(target, 1, 0.2f).Then(Tell("target "));
  Tween(it).MoveLocalY(it, 1, 0.2f).Then([&] {
    story += "failing ";
    // The exception must not leave the frame or keep the other tweens from being dealt with.
    throw std::runtime_error("on purpose");
  });
  Tween killed = Tween(it).Scale(it, 2, 0.2f).Then(Tell("killed "));
  Run(0.1);
  owner.Destroy();
  target.Destroy();
  killed.Kill();
  Run(0.2);
  EXPECT_EQ(story, "failing ");
  // The move stopped where it was when its owner ended, short of 1.
  EXPECT_LT(X(), 1);
}

TEST_F(TweenTest, AFlightFollowsItsTargetToTheLastPlaceItHad) {
  SceneObject& arrow = Make("arrow");
  SceneObject& target = Make("target");
  Tween(it).Fly(arrow, target, 1, 3).Then(Tell("hit"));
  Run(0.5);
  // Half way along, the arrow is at the top of its arc of height 3.
  EXPECT_NEAR(arrow.transform.Position().y, 3, 1e-3);
  target.transform.SetPosition({4, 0, 0});
  Run(0.1);
  // With 0.4 s still to fly the target is gone. The arrow keeps to the last place it knew, and the
  // hit is still told.
  target.Destroy();
  Run(0.4);
  EXPECT_TRUE(SamePoint(arrow.transform.Position(), {4, 0, 0}));
  EXPECT_EQ(story, "hit");
}

TEST_F(TweenTest, APushOnAPushComesToRestWhereTheFirstBegan) {
  Tween(it).PunchScale(it, 0.5f, 0.2f, 1, 0);
  Run(0.1);
  EXPECT_NEAR(Scale(), 1.5, 1e-3); // half of the time away, half of it back
  // This push begins at a scale of 1.5. It has to take over the first one's resting scale of 1, or
  // the object would stay enlarged; the shake then inherits it in the same way.
  Tween(it).PunchScale(it, 0.5f, 0.2f, 1, 0);
  Run(0.05);
  Tween(it).ShakeScale(it, 0.15f, 0.8f, 12, 45);
  Run(0.4);
  // Half of the 0.8 s shake is over: still moving, but within its strength of 0.15.
  EXPECT_NE(Scale(), 1);
  EXPECT_NEAR(Scale(), 1, 0.15);
  Run(0.4);
  EXPECT_NEAR(glm::distance(it.transform.LocalScale(), vec3(1)), 0, 1e-5);
}

TEST_F(TweenTest, LoopsCountAndTimeMayStandStill) {
  Span pause;
  world.clock.Pause(pause);
  // The count is one of single passes: 0 to 1, back to 0, and to 1 again, each 0.1 s. So x is 0.5
  // on its way back at 0.15 s and ends at 1 after 0.3 s.
  Tween(it).MoveLocalX(it, 1, 0.1f).From(0).Ease(Ease::Linear).BackAndForth(3).Unscaled().Then(Tell("three "));
  Tween(it).MoveLocalY(it, 1, 0.1f).Then(Tell("scaled"));
  Run(0.15);
  EXPECT_NEAR(X(), 0.5, 1e-4);
  Run(0.05);
  EXPECT_NEAR(X(), 0, 1e-4);
  Run(0.1);
  EXPECT_EQ(X(), 1);
  EXPECT_EQ(story, "three ");

  int rounds = 0;
  Sequence bob(it);
  // A round takes 0.1 s up and 0.1 s down, so one second holds five. The clock is still paused,
  // which is why the sequence has to be unscaled.
  bob.Unscaled().Loop().Next().MoveLocalY(it, 1, 0.1f);
  bob.Next().MoveLocalY(it, 0, 0.1f).Then([&] { ++rounds; });
  Run(1);
  EXPECT_EQ(rounds, 5);
}

TEST_F(TweenTest, InterfacesFadeSlideAndFill) {
  it.Add<Rect>().SetSize({100, 50});
  Ref<Image> bar = &it.AddChild("bar").Add<Image>();
  // Fading an object goes through the opacity of a Group, which the test hasn't added itself.
  // Fading the image changes the alpha of its own colour instead.
  Tween(it).Fade(it, 0, 0.2f); // with all that is below it
  Tween(it).Fade(bar, 0.5f, 0.2f);
  Tween(it).Fill(bar, 0, 0.2f);
  Tween(it).SlideY(it, 40, 0.2f).From(10);
  Run(0.2);
  EXPECT_EQ(it.Get<Group>()->opacity, 0);
  EXPECT_EQ(bar->color, vec4(1, 1, 1, 0.5f));
  EXPECT_EQ(bar->FillAmount(), 0);
  EXPECT_EQ(Rect::Of(it)->AnchoredPosition(), vec2(0, 40));
}

TEST(EaseTest, AllBeginAt0EndAt1AndGoTheirOwnWay) {
  for (int i = 0; i <= int(Ease::InOutBounce); ++i) {
    EXPECT_NEAR(Eased(Ease(i), 0), 0, 1e-3) << i;
    EXPECT_NEAR(Eased(Ease(i), 1), 1, 1e-3) << i;
    // Curves made of two halves change their formula at 0.5; values this close to either side show
    // that the halves meet.
    EXPECT_NEAR(Eased(Ease(i), 0.499f), Eased(Ease(i), 0.501f), 0.02) << i;
  }
  // 1 - (1 - 0.5)² = 0.75.
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
  EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
  EXPECT_LT(Eased(Ease::InBack, 0.3f), 0);
  const Curve curve = {{0, 0}, {0.5f, 1.5f}, {1, 1}};
  EXPECT_FLOAT_EQ(Eased(curve, 0.5f), 1.5f);
  // Past its last point the curve keeps that point's value.
  EXPECT_FLOAT_EQ(Eased(curve, 2), 1);
}

} // namespace
} // namespace ember
