#include "tools/pack/sound/recipe.h"
#include "tools/pack/sound/score.h"

namespace ember::pack {
namespace {

using testing::ElementsAre;

struct SoundText : testing::Test {
  std::vector<std::string> errors;
  SoundErrors error = [this](int line, const std::string& what) {
    errors.push_back(std::to_string(line) + " " + what.substr(0, what.find(' ', 12)));
  };
  // How strong the sound is between two times.
  static float Strength(const Samples& samples, double from, double to) {
    double sum = 0;
    const size_t first = size_t(from * SampleRate) * size_t(samples.channels),
                 last = std::min(samples.values.size(), size_t(to * SampleRate) * size_t(samples.channels));
    for (size_t i = first; i < last; ++i) sum += std::abs(samples.values[i]);
    return last > first ? float(sum / double(last - first)) : 0;
  }
};

TEST_F(SoundText, RecipesSoundWhenTheySayAndNeverClip) {
  const char* recipe = "# two knocks\n"
                       "log G4 C5 at .1 every .5 decay .2 gain 9\n"
                       "loud 0";
  const Samples sound = Synthesise(recipe, error);
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_LT(sound.Peak(), .9f);
  EXPECT_EQ(Strength(sound, 0, .1), 0);
  EXPECT_GT(Strength(sound, .1, .2), .05f);
  EXPECT_LT(Strength(sound, .5, .6), .01f);
  EXPECT_GT(Strength(sound, .6, .7), .05f);
  EXPECT_EQ(Synthesise(recipe, error).values, sound.values); // the same text, the same sound
}

TEST_F(SoundText, MistakesNameTheirLine) {
  Synthesise("wod C4\n\nwood\nwood C4 decay\nwood C4 decay 99\nwood C4 loudly 2\nnoise low -3", error);
  EXPECT_THAT(errors, testing::SizeIs(6));
  for (size_t i = 0; i < errors.size(); ++i) EXPECT_EQ(errors[i][0], "134567"[i]) << errors[i];
  errors.clear();
  Synthesise("# nothing", error);
  EXPECT_THAT(errors, testing::SizeIs(1));

  errors.clear();
  Perform("tempo fast\na marimba\nb kazoo\npart A\nc C4\na H4\na 1\nplay A B", error);
  EXPECT_THAT(errors, testing::SizeIs(4)); // notes are only read when the rest is right
  errors.clear();
  Perform("a marimba\npart A\na H4 C4\na 1\nplay A", error);
  EXPECT_THAT(errors, testing::SizeIs(2));
}

TEST_F(SoundText, ScoresKeepTimeAndLoop) {
  const Samples music = Perform("tempo 120 room 0\n" // a bar lasts 2 s
                                "bell glockenspiel\n"
                                "part A\n"
                                "bell . C6 . . | . . . C6\n"
                                "play A A",
                                error);
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_EQ(music.Frames(), size_t(8 * SampleRate));
  EXPECT_LT(Strength(music, .45, .49), Strength(music, .52, .56) / 3);
  EXPECT_GT(Strength(music, 0, .1), .001f); // the last stroke of the end still sounds
}

// A player may begin a little early; the end of the note before must not silence that.
TEST_F(SoundText, LongNotesOfOneToneFollowEachOther) {
  const Samples music = Perform("tempo 60 room 0\n" // a bar lasts 4 s
                                "pad strings\n"
                                "part A\n"
                                "pad C4 | C4 | C4 | C4 | C4 | C4\n"
                                "play A",
                                error);
  for (double bar = 0; bar < 6; ++bar) EXPECT_GT(Strength(music, bar * 4 + 1, bar * 4 + 3), .01f) << "in bar " << bar;
}

} // namespace
} // namespace ember::pack
