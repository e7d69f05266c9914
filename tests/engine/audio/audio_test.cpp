/*
 * Plays synthesised tones through sources in a test world and checks when a source counts as
 * playing, paused or free, and how many sounds the shared Audio holds. Each tone is packed to Ogg
 * and read back by Sound, so packing and decoding are exercised together. Most tests move time on
 * with Run; the last one opens a device and has to let real time pass too.
 */
#include "engine/audio/audio.h"
#include "engine/core/template.h"
#include "tests/engine/in_world.h"
#include "tools/pack/sound/samples.h"
#include <cstdlib>
#include <thread>

namespace ember {
namespace {

std::shared_ptr<const Sound> Tone(double seconds) {
  pack::Samples samples;
  for (int i = 0; i < int(seconds * pack::SampleRate); ++i) samples.values.push_back(std::sin(float(i) * .06f) / 2);
  return Sound::FromBytes(std::make_shared<std::string>(pack::ToOgg(samples, .3f)));
}

struct AudioTest : InWorld {
  AudioSource& source = world.Scene().AddChild("source").Add<AudioSource>();
};

TEST_F(AudioTest, SoundsComeBackFromTheirBytes) {
  const auto tone = Tone(0.5);
  ASSERT_TRUE(tone);
  EXPECT_NEAR(tone->Length(), 0.5, 1e-3);
  EXPECT_EQ(tone->Samples().size(), size_t(pack::SampleRate / 2));
  // The wave is halved to swing between -0.5 and 0.5, and half of 32768 is 16384. The margin
  // leaves room for what lossy packing does to the peaks.
  EXPECT_NEAR(*std::max_element(tone->Samples().begin(), tone->Samples().end()), 16384, 1500);
  EXPECT_TRUE(Tone(11)->Streams());
  std::string cut = *tone->Bytes();
  // The results are not looked at: a cut sound may be read or refused, but reading it must not
  // crash.
  for (size_t length : {0ul, 10ul, 2000ul, cut.size() / 2})
    Sound::FromBytes(std::make_shared<std::string>(cut.substr(0, length))); // no harm
  EXPECT_FALSE(Sound::FromBytes(std::make_shared<std::string>("no sound")));
}

TEST_F(AudioTest, PlayingTakesAsLongAsTheSound) {
  source.PlayOnce(Tone(1));
  Run(0.5);
  // The first tone has half a second left and this one, at double speed, lasts as long, so both
  // end within the 0.6 seconds below.
  source.PlayOnce(Tone(1), 1, 2); // twice as fast
  EXPECT_EQ(Use<Audio>().Count(), 2u);
  Run(0.6);
  EXPECT_FALSE(source.Playing());
  source.PlayOnce(nullptr); // a missing sound
  EXPECT_TRUE(source.Free());

  source.clip = Tone(0.2);
  source.loop = true;
  source.Play();
  world.clock.Pause(source); // sounds go on while the game stands still
  // Fifteen times the clip's length, so it is the loop that keeps it playing.
  Run(3);
  EXPECT_TRUE(source.Playing());
  source.Play();
  EXPECT_EQ(Use<Audio>().Count(), 1u); // in place of the first
}

TEST_F(AudioTest, APausedSourceIsSilentButNotFree) {
  source.clip = Tone(1);
  source.Play();
  source.Pause();
  Run(2);
  EXPECT_FALSE(source.Playing());
  EXPECT_FALSE(source.Free());
  source.Resume();
  // No time passed between Play and Pause, so the whole second is still ahead: 0.9 leaves it
  // playing, 0.2 more ends it.
  Run(0.9);
  EXPECT_TRUE(source.Playing()); // from its beginning
  Run(0.2);
  EXPECT_TRUE(source.Free());
}

TEST_F(AudioTest, InTheBackgroundOnlyWhatLoopsBegins) {
  AudioSource& music = world.Scene().AddChild("music").Add<AudioSource>();
  music.clip = Tone(1);
  music.loop = true;
  Use<Audio>().Suspend(true);
  music.Play();
  source.PlayOnce(Tone(1));
  source.clip = Tone(1);
  source.Play();
  // What was refused during the suspension is dropped, not put off: the source is still free
  // afterwards.
  Use<Audio>().Suspend(false);
  EXPECT_TRUE(music.Playing());
  EXPECT_TRUE(source.Free());
}

TEST_F(AudioTest, SoundsEndWithTheirObject) {
  SceneObject& bird = world.Scene().AddChild("bird");
  // A Ref turns false when its component goes, where a plain reference would dangle.
  Ref<AudioSource> song = &bird.Add<AudioSource>();
  song->PlayOnce(Tone(5));
  source.PlayOnce(Tone(5));
  bird.Destroy();
  Run(0.1);
  EXPECT_FALSE(song);
  EXPECT_EQ(Use<Audio>().Count(), 1u);
  source.Object().SetActive(false);
  EXPECT_EQ(Use<Audio>().Count(), 0u);
  source.PlayOnce(Tone(5));
  EXPECT_EQ(Use<Audio>().Count(), 0u);
}

TEST_F(AudioTest, ADevicePlaysInRealTime) {
  // Has to be set before the device is opened, since OpenAL Soft reads it while starting up.
  setenv("ALSOFT_DRIVERS", "null", 1); // a device without a loudspeaker
  ASSERT_TRUE(Use<Audio>().OpenDevice());
  // Moves the world's clock and real time on together, 10 ms a step, and stops early once the
  // condition holds.
  const auto runReally = [&](
                             double seconds, const std::function<bool()>& until = [] { return false; }) {
    for (int i = 0; i < int(seconds * 100) && !until(); ++i) {
      world.Frame(0.01);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  };
  const auto free = [&] { return source.Free(); }; // a busy machine may take its time
  world.Scene().AddChild("ears").Add<AudioListener>();
  AudioSource& music = world.Scene().AddChild("music").Add<AudioSource>();
  music.clip = Tone(11);
  music.loop = true;
  music.Play();
  source.positional = true;
  source.PlayOnce(Tone(0.1));
  source.PlayOnce(Tone(0.1));
  world.Frame(0.01);
  EXPECT_EQ(Use<Audio>().Count(), 3u);
  runReally(5, free);
  EXPECT_TRUE(source.Free());
  EXPECT_TRUE(music.Playing());
  source.clip = Tone(0.1);
  source.Play();
  // The source's own pause outlasts the suspension: twice the clip's length goes by, yet it is not
  // free until it is resumed.
  source.Pause();
  Use<Audio>().Suspend(true); // in the background nothing moves on
  runReally(0.2);
  Use<Audio>().Suspend(false);
  EXPECT_FALSE(source.Free());
  source.Resume();
  runReally(5, free);
  EXPECT_TRUE(source.Free());
  EXPECT_TRUE(music.Playing());
}

} // namespace
} // namespace ember
