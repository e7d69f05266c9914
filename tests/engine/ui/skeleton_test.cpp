// Flat figures and how they are played.
#include "engine/ui/skeleton.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The lid names its parent before the parent has been read, so pieces may come in any order. Times
// are in seconds.
constexpr const char* Box = R"(
piece lid on box at 0 100
piece box at 10 0
clip enter .5 once
  box move 0 0 100  .5 0 0
clip idle 1
  lid turn 0 0  .5 10
clip open .4 once
  lid turn 0 0  .4 -90
  lid opacity 0 1  .4 0
  event .2 tx
)";

struct SkeletonTest : InWorld {
  Skeleton& box = Make("box").Add<Skeleton>();
  std::string story;
  SkeletonTest() {
    box.Load(std::make_shared<Figure>(
        ReadFigure(Box, [](int line, const std::string& what) { ADD_FAILURE() << line << ": " << what; })));
    // Events named in a clip go into the same story as the ends of clips, so their order can be
    // checked.
    box.events.Listen(box, [this](const std::string& name) { story += name + " "; });
  }
  // Makes a callback for the end of a clip that adds one word to the story.
  std::function<void()> Tell(std::string what) {
    return [this, what] { story += what + " "; };
  }
  std::string Story() { return std::exchange(story, ""); }
};

TEST_F(SkeletonTest, ATreasureBoxEntersWaitsAndOpens) {
  box.Play("enter", false, [this] {
    story += "entered ";
    // Starting the next clip from within the end of the last must work.
    box.Play("idle", true);
  });
  Run(0.6);
  EXPECT_EQ(Story(), "entered ");
  Run(2);
  EXPECT_EQ(Story(), ""); // each end is told once
  // At double speed the 0.4 seconds of "open" pass in 0.2, and its event at 0.2 comes after 0.1.
  box.speed = 2;
  box.Play("open", false, Tell("first"));
  // The last argument is another track, so the clip runs twice side by side and each track tells
  // its own event and end.
  box.Play("open", false, Tell("second"), 1); // both wait for the next end
  Run(0.15);
  EXPECT_EQ(Story(), "tx tx ");
  Run(0.1);
  EXPECT_EQ(Story(), "first second ");
  box.Play("idle", true, Tell("round"));
  Run(1.1);
  // A round takes 0.5 seconds now, so two have ended, but the callback ran only for the first.
  EXPECT_EQ(Story(), "round ");
}

TEST_F(SkeletonTest, StoppedTracksSayNoMoreAndMissingClipsEndAtOnce) {
  box.Play("open");
  Run(0.1);
  // Stopped at 0.1, before the event at 0.2. Neither the event nor an end is told while the track
  // fades out.
  box.Stop(0, 0.2f);
  Run(1);
  EXPECT_EQ(Story(), "");
  EXPECT_FALSE(box.Has("jump"));
  box.Play("jump", false, Tell("over")); // whoever waits for it isn't left waiting
  Run(0.1);
  EXPECT_EQ(Story(), "over ");
}

TEST_F(SkeletonTest, FiguresSayWhatIsWrong) {
  std::vector<std::string> mistakes;
  ReadFigure("piece a on b\npiece c on c\npiece d at 1\npiece e size big\nclip x 1\n  f turn 0 1",
             [&](int line, const std::string& what) { mistakes.push_back(std::to_string(line) + " " + what); });
  EXPECT_THAT(mistakes, ElementsAre(HasSubstr("2 a value is missing"), HasSubstr("3 \"big\" should be a number"),
                                    HasSubstr("5 there is no piece \"f\""), HasSubstr("0 there is no piece \"b\""),
                                    HasSubstr("1 ")));
}

} // namespace
} // namespace ember
