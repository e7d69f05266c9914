// Clock, digests, publisher and cloud.
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/core/temporary_folder.h"
#include "engine/platform/cloud.h"
#include "engine/platform/digest.h"
#include "engine/platform/folder_lock.h"
#include "engine/platform/publishing.h"
#include "engine/platform/unbiased_clock.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;

TEST(UnbiasedClock, FollowsTheBootClockAndNeverGoesBack) {
  TemporaryFolder folder;
  DateTime date = DateTime::At(2024, 5, 1);
  double sinceBoot = 100;
  std::string boot = "first";
  // Opens the clock in the given world with all three sources replaced before the first Now. It is
  // generic because `world` is a pointer that is renewed between the steps.
  const auto now = [&](auto& world) {
    auto& clock = world->template Use<UnbiasedClock>();
    clock.date = [&] { return date; };
    clock.sinceBoot = [&] { return int64_t(sinceBoot * DateTime::Second); };
    clock.boot = [&] { return boot; };
    return clock.Now();
  };
  auto world = std::make_unique<World>();
  EXPECT_EQ(now(world), date);
  date = DateTime::At(2024, 4, 30); // the player sets the device back a day
  // The 7200 seconds since boot count and the device's date does not: midnight becomes 2 o'clock.
  sinceBoot += 7200;
  EXPECT_EQ(now(world), DateTime::At(2024, 5, 1, 2));

  world.reset();
  world = std::make_unique<World>(); // the game starts again
  // The boot is still "first", so the hour that passed between the two worlds is measured by the
  // time since boot: 3 o'clock. What the clock knew must therefore have outlived its World.
  sinceBoot += 3600;
  EXPECT_EQ(now(world), DateTime::At(2024, 5, 1, 3));

  world.reset();
  world = std::make_unique<World>(); // the device starts again, with a date of the past
  boot = "second";
  // With a new boot the seconds since then can't be compared with the earlier ones, and the date
  // lies behind, so the time stays at 3 o'clock.
  sinceBoot = 5;
  EXPECT_EQ(now(world), DateTime::At(2024, 5, 1, 3));

  world.reset();
  world = std::make_unique<World>();
  boot = "third";
  date = DateTime::At(2024, 6, 1); // ahead of the time, until somebody puts it right
  EXPECT_EQ(now(world), date);

  // Both dates lie behind the 1st of June that the clock has reached. The "fourth" boot on the 2nd
  // of May moves nothing but is remembered; the "fifth" on the 5th is three days later than that,
  // which leads to the 4th of June.
  for (const char* later : {"fourth", "fifth"}) {
    world.reset();
    world = std::make_unique<World>();
    boot = later;
    date = DateTime::At(2024, 5, boot == "fourth" ? 2 : 5);
    now(world);
  }
  EXPECT_EQ(now(world), DateTime::At(2024, 6, 4)) << "three days away count as three days";
}

TEST(UnbiasedClock, GoesOnFromTheLocalTimeThatEarlierBuildsKept) {
  TemporaryFolder folder;
  const DateTime local = DateTime::At(2024, 5, 1, 12), utc = DateTime::At(2024, 5, 1, 4);
  const std::string ticks = std::to_string(local.ticks);
  settings::SetText("unbiased clock", "first " + ticks + " " + ticks + " " + ticks);
  // The second start reads what the first one stored. If local time were turned into UTC again,
  // the result would be off by another 8 hours.
  for (int start = 1; start <= 2; ++start) {
    World world;
    // Eight hours ahead of UTC, so the stored 12:00 means 04:00; with 60 seconds since boot for
    // each start the clock shows 04:01 and then 04:02.
    world.clock.zone = [] { return 8 * 3600; };
    auto& clock = world.Use<UnbiasedClock>();
    clock.sinceBoot = [&] { return start * 60 * DateTime::Second; };
    clock.boot = [] { return "first"; };
    EXPECT_EQ(clock.Now(), utc.Plus(start * 60));
  }
}

TEST(Digests, AreLowerCaseWithLeadingZeros) {
  EXPECT_EQ(EncryptHelp::GetMD5HashFromString(""), "d41d8cd98f00b204e9800998ecf8427e");
  // The digest of "a" begins with a 0, which is lost when bytes are printed without padding.
  EXPECT_EQ(EncryptHelp::GetMD5HashFromString("a"), "0cc175b9c0f1b6a831c399e269772661");
  TemporaryFolder folder;
  WriteFile(folder.path / "a", "a");
  EXPECT_EQ(EncryptHelp::GetMD5Hash(folder.path / "a"), "0cc175b9c0f1b6a831c399e269772661");
  // A file that isn't there gives an empty text, not the digest of empty content above.
  EXPECT_EQ(EncryptHelp::GetMD5Hash(folder.path / "b"), "");

  // In the raw string the backslash and the u are plain characters, so the text is pure ASCII.
  const std::string text = R"({"a":"\u731b"})", key = "0123456789abcdef";
  const std::string scrambled = EncryptHelp::GetSimpleEncyptString(text, EncryptHelp::GetKey());
  EXPECT_NE(scrambled, text);
  // The same call with the same key undoes itself; there is no separate way back.
  EXPECT_EQ(EncryptHelp::GetSimpleEncyptString(scrambled, EncryptHelp::GetKey()), text);
  EXPECT_EQ(EncryptHelp::AES_Decrypt(EncryptHelp::AES_Encrypt(text, key), key), text);
  // AES takes keys of 16, 24 or 32 bytes, so a wrong length is the caller's mistake, while text
  // that can't be decrypted is a failure at run time.
  EXPECT_THROW(EncryptHelp::AES_Encrypt(text, "short"), std::invalid_argument);
  EXPECT_THROW(EncryptHelp::AES_Decrypt("odd", key), std::runtime_error);
}

TEST(FolderLock, OneGameAtATimePlaysInAFolder) {
  TemporaryFolder folder;
  const Path place = folder.path / "game";
  {
    FolderLock playing(place);
    // With 0 seconds of patience the second lock gives up at once. The first is released at the
    // end of the block, and then the same call succeeds.
    EXPECT_THROW(FolderLock(place, std::chrono::seconds(0)), std::runtime_error);
  }
  EXPECT_NO_THROW(FolderLock(place, std::chrono::seconds(0)));
}

struct Services : InWorld {
  std::vector<std::string> story;
};

TEST_F(Services, AVideoPaysOnceAndOnlyWhenWatched) {
  auto& publisher = Use<Publishing>();
  publisher.videoShown.Listen(world.Persistent(), [&](const std::string& placement) { story.push_back(placement); });
  publisher.videoOver.Listen(world.Persistent(), [&] { story.push_back("over"); });
  world.clock.Pause(world.Persistent()); // the game stands still meanwhile
  publisher.ShowVideo("box", [&] { story.push_back("paid"); });
  // Asked for while "box" is still running, this video is neither shown nor paid for, now or
  // later.
  publisher.ShowVideo("second", [&] { story.push_back("never"); });
  // A video runs for about 3 seconds: at 2.9 nothing more has happened, at 3.1 it is over. It goes
  // by time that the pause does not stop.
  Run(2.9);
  EXPECT_THAT(story, ElementsAre("box"));
  Run(0.2);
  EXPECT_THAT(story, ElementsAre("box", "over", "paid"));
  publisher.ShowVideo("left", [&] { story.push_back("never"); });
  // Broken off, the video reports "over" without paying. The second EndVideo finds none running,
  // and the 4 seconds after it show that no late end follows.
  publisher.EndVideo(false);
  publisher.EndVideo(true);
  Run(4);
  EXPECT_THAT(story, ElementsAre("box", "over", "paid", "left", "over"));
}

TEST_F(Services, OnlyAddressesOfTheWebAreOpened) {
  auto& publisher = Use<Publishing>();
  // The replacement notes what it is given, so the story proves that the refused address never
  // reached the browser.
  publisher.browser = [&](const std::string& address) {
    story.push_back(address);
    return true;
  };
  EXPECT_TRUE(publisher.OpenAddress("https://example.org"));
  EXPECT_FALSE(publisher.OpenAddress("file:///etc/passwd"));
  EXPECT_THAT(story, ElementsAre("https://example.org"));
}

TEST_F(Services, ACloudThatCanNotBeAskedIsNotEmpty) {
  TemporaryFolder folder;
  auto& cloud = Use<Cloud>();
  const Path file = folder.path / "save";
  WriteFile(file, "mine");
  // The captures of a coroutine lambda live in the lambda itself, so `tell` must outlast the task
  // it starts. `told` sees to that by running frames until all four answers are in.
  const auto tell = [&]() -> Task<> {
    const CloudSave found = co_await cloud.Find("Main");
    story.push_back(found == CloudSave::None ? "none" : found == CloudSave::Present ? "present" : "unknown");
    story.push_back(co_await cloud.Download("Main", file) ? "down" : "not down");
    story.push_back(ReadFile(file).value_or("gone"));
    story.push_back(co_await cloud.Upload("Main", file) ? "up" : "not up");
  };
  const auto told = [&] {
    tell();
    while (story.size() < 4) Run(0.1);
    // Hands out the four answers and leaves the story empty, so the next round's wait starts from
    // 0.
    return std::exchange(story, {});
  };
  cloud.reachable = false;
  // Out of reach must be "unknown", for "none" would invite a game to treat the player as new. The
  // failed download leaves the file as it was.
  EXPECT_THAT(told(), ElementsAre("unknown", "not down", "mine", "not up"));
  cloud.reachable = true;
  EXPECT_THAT(told(), ElementsAre("none", "not down", "mine", "up"));
  WriteFile(file, "other");
  // The round before uploaded "mine", so the download now replaces "other" with it.
  EXPECT_THAT(told(), ElementsAre("present", "down", "mine", "up"));
}

} // namespace
} // namespace ember
