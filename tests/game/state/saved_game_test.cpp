// Nobody loses a game: not by a kill, a damaged file, a full disk or a cloud that can't be asked.
#include "engine/core/save_graph.h"
#include "engine/core/settings.h"
#include "engine/platform/cloud.h"
#include "engine/platform/unbiased_clock.h"
#include "game/framework/game_event_system.h"
#include "game/rewards/offline_earnings.h"
#include "game/rewards/treasure_box.h"
#include "game/state/adv_buff.h"
#include "game/state/cd_mgr.h"
#include "game/state/global_function.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "tests/full_disk.h"
#include "tests/game/game_test.h"
#include <csignal>
#include <sys/wait.h>
#include <thread>

namespace Orbek {
namespace {

const char* const Main = "PlayerData.data";
const char* const Backup = "PlayerBackUpData.data";

// A child saves one game after another until it is killed; the last one that it finished, or the next, must be there.
TEST(SavedGame, AKillAtAnyMomentLeavesTheLastGoodOne) {
  TemporaryFolder folder;
  const Path file = folder.path / Main;
  for (int kill = 0; kill < 100; ++kill) {
    int finished[2];
    ASSERT_EQ(pipe(finished), 0);
    const pid_t child = fork();
    if (child == 0) {
      PlayerData game;
      for (int i = 0; i < 400; ++i) game.ayData[1].mapResData[std::to_string(i)].id = i;
      for (game.sendTime = 1;; ++game.sendTime)
        if (!WriteGraph(file, game) || write(finished[1], &game.sendTime, sizeof(int)) != sizeof(int)) _exit(1);
    }
    close(finished[1]);
    int last = 0, next = 0;
    const auto take = [&] { return read(finished[0], &next, sizeof next) == sizeof next; };
    if (take()) last = next; // the first is whole
    usleep(useconds_t(kill * 37 % 1000));
    ::kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    while (take()) last = next;
    close(finished[0]);
    const auto found = ReadGraph<PlayerData>(file);
    ASSERT_TRUE(found) << "after kill " << kill;
    EXPECT_TRUE(found->sendTime == last || found->sendTime == last + 1) << found->sendTime << " instead of " << last;
    EXPECT_EQ(found->ayData[1].mapResData.size(), 400u);
  }
}

// A game with some diamonds; what was saved when counts.
struct SavedGameTest : GameTest {
  Path main = PersistentFolder() / Main, backup = PersistentFolder() / Backup;
  void Have(int diamonds) { GlobalFunction::AddProp(StaticValue::DiamPropID, diamonds - Diamonds()); }
  int Diamonds() { return GlobalFunction::GetProp(StaticValue::DiamPropID); }
  // Frames are simulated, but another thread writes in real time.
  bool Wait(const std::function<bool()>& holds) {
    return game.RunUntil([&] {
      std::this_thread::sleep_for(1ms);
      return holds();
    });
  }
  void Damage(const Path& file, const std::string& how) {
    std::string bytes = ReadFile(file).value();
    if (how == "cut") bytes.resize(bytes.size() / 2);
    if (how == "flipped") bytes[bytes.size() / 3] ^= 4;
    if (how == "empty") bytes.clear();
    if (how == "missing") std::filesystem::remove(file);
    else ASSERT_TRUE(WriteFile(file, bytes));
  }
};

TEST_F(SavedGameTest, ADamagedFileIsReplacedByTheNextBest) {
  for (const char* how : {"cut", "flipped", "empty", "missing"}) {
    SCOPED_TRACE(how);
    game.Restart();
    Have(10); // the backup
    PlayerDataMgr::Ins().SaveBackUpData();
    game.Run(0.5s);
    Have(20); // in the cloud, and in the file until that breaks
    game.Restart([&] { Damage(main, how); });
    EXPECT_EQ(Diamonds(), 20);
    game.Restart([&] {
      Damage(main, how);
      std::filesystem::remove_all(PersistentFolder() / "cloud");
    });
    EXPECT_EQ(Diamonds(), 10);
    EXPECT_EQ(std::filesystem::exists(Path(main) += ".unreadable"), how != std::string("missing"));
    std::filesystem::remove(Path(main) += ".unreadable");
  }
}

// A phone may end the game without a word.
TEST_F(SavedGameTest, BothFilesAreWrittenFromTimeToTime) {
  const auto comes = [](const Path& file, int diamonds) { // from another thread, while the game's time stands still
    for (int tries = 0; tries < 2000; ++tries, std::this_thread::sleep_for(5ms))
      if (const auto saved = ReadGraph<PlayerData>(file))
        if (saved->ayData[1].mBasicItems_total.Get(StaticValue::DiamPropID) == diamonds) return true;
    return false;
  };
  int played = 0;
  for (const auto& [second, file] : {std::pair(12, backup), {60, main}, {12 + 61, backup}, {60 + 120, main}}) {
    Have(second);
    game.Run(1s * (second - std::exchange(played, second)) + 0.1s);
    EXPECT_TRUE(comes(file, second)) << file.filename() << " after " << second << " seconds";
  }
}

// Killed after the backup, before the main file had its turn again.
TEST_F(SavedGameTest, TheCopyThatWasWrittenLastCounts) {
  const Path cloud = PersistentFolder() / "cloud" / PlayerDataMgr::PlayerMainDataKey;
  Have(10);
  PlayerDataMgr::Ins().SaveData(true);
  const std::string older = ReadFile(main).value();
  Have(20);
  PlayerDataMgr::Ins().SaveBackUpData();
  const Path sent = PersistentFolder() / "cloud" / PlayerDataMgr::PlayerBackupDataKey;
  ASSERT_TRUE(Wait([&] { return std::filesystem::exists(sent); }));
  game.Restart([&] { WriteFile(main, older); });
  EXPECT_EQ(Diamonds(), 20);
  game.Restart([&] {
    Damage(main, "cut");
    WriteFile(cloud, older);
  });
  EXPECT_EQ(Diamonds(), 20);
  game.Restart([&] { // another phone
    for (const Path& file : {main, backup}) std::filesystem::remove(file);
    WriteFile(cloud, older);
  });
  EXPECT_EQ(Diamonds(), 20);
}

TEST_F(SavedGameTest, AFullDiskKeepsTheOldFileAndTheCloudsCopy) {
  const Path cloud = PersistentFolder() / "cloud" / PlayerDataMgr::PlayerMainDataKey;
  const auto saved = [](const Path& file) {
    return ReadGraph<PlayerData>(file)->ayData[1].mBasicItems_total.Get(StaticValue::DiamPropID);
  };
  Have(10);
  PlayerDataMgr::Ins().SaveData(true);
  ASSERT_TRUE(Wait([&] { return saved(cloud) == 10; }));
  Have(20);
  int told = 0;
  const Span listening;
  GameEventSystem::OnBadNews.Listen(listening, [&](const std::string&) { ++told; });
  {
    const FullDisk full(100);
    PlayerDataMgr::Ins().SaveData(true);
  }
  EXPECT_TRUE(game.Logged("Can't write"));
  EXPECT_EQ(told, 1) << "the player should know";
  EXPECT_EQ(saved(main), 10);
  EXPECT_EQ(saved(cloud), 10);
  PlayerDataMgr::Ins().SaveData(true); // there is room again
  EXPECT_EQ(saved(main), 20);
}

// A new phone without a connection: a new game begins, but the old one comes back with the connection.
TEST_F(SavedGameTest, ANewGameIsNeverSentOverAnEarlierOne) {
  Have(50);
  PlayerDataMgr::data->sendTime = 600;
  PlayerDataMgr::Ins().SaveData(true);
  const Path cloud = PersistentFolder() / "cloud", away = PersistentFolder() / "away";
  game.Restart(
      [&] {
        std::filesystem::rename(cloud, away);
        for (const Path& file : {main, backup}) std::filesystem::remove(file);
      },
      [](World& world) { world.Use<Cloud>().reachable = false; });
  EXPECT_EQ(Diamonds(), 0);
  Have(5);
  Use<Cloud>().reachable = true;
  std::filesystem::remove_all(cloud);
  std::filesystem::rename(away, cloud);
  PlayerDataMgr::Ins().SaveData(true);
  game.Restart();
  EXPECT_EQ(Diamonds(), 50);
  EXPECT_TRUE(std::filesystem::exists(Path(main) += ".later"));
}

TEST_F(SavedGameTest, AFailedDownloadDoesNotCostTheEarlierGame) {
  Have(50);
  PlayerDataMgr::Ins().SaveData(true);
  const Path inTheWay = PersistentFolder() / (std::string(PlayerDataMgr::PlayerMainDataKey) + ".cloud");
  game.Restart([&] {
    for (const Path& file : {main, backup}) std::filesystem::remove(file);
    std::filesystem::create_directories(inTheWay / "full");
  });
  EXPECT_EQ(Diamonds(), 0);
  std::filesystem::remove_all(inTheWay);
  PlayerDataMgr::Ins().SaveData(true);
  game.Restart();
  EXPECT_EQ(Diamonds(), 50);
}

// A new phone; one copy in the cloud is garbled. It is kept on this phone, and the cloud is written again.
TEST_F(SavedGameTest, AGarbledCopyDoesNotCloseTheCloud) {
  const Path folder = PersistentFolder() / "cloud";
  const Path cloud = folder / PlayerDataMgr::PlayerMainDataKey, second = folder / PlayerDataMgr::PlayerBackupDataKey;
  PlayerData earlier;
  earlier.Init();
  earlier.sendTime = 900;
  earlier.ayData[1].mBasicItems_total.Set(StaticValue::DiamPropID, 70);
  for (const bool other : {true, false}) {
    SCOPED_TRACE(other);
    game.Restart([&] {
      for (const Path& file : {main, backup, second}) std::filesystem::remove(file);
      std::filesystem::remove(PersistentFolder() / "settings.txt");
      WriteFile(cloud, "half of a saved game");
      if (other) WriteGraph(second, earlier);
    });
    EXPECT_EQ(Diamonds(), other ? 70 : 0);
    Have(80);
    PlayerDataMgr::Ins().SaveData(true);
    EXPECT_TRUE(Wait([&] {
      const auto sent = ReadGraph<PlayerData>(cloud);
      return sent && sent->ayData[1].mBasicItems_total.Get(StaticValue::DiamPropID) == 80;
    }));
    const Path aside = PersistentFolder() / (std::string(PlayerDataMgr::PlayerMainDataKey) + ".cloud.unreadable");
    EXPECT_EQ(ReadFile(aside), "half of a saved game");
  }
}

// They told every time by the local clock.
TEST_F(SavedGameTest, WhatWaitsInAGameOfAnEarlierBuildGoesOn) {
  for (const int zone : {-8 * 3600, 8 * 3600}) {
    SCOPED_TRACE(zone);
    const auto start = [&](int minutes, const std::function<void()>& meanwhile = {}) {
      game.Restart(meanwhile, [&](World& world) {
        world.clock.zone = [=] { return zone; };
        world.Use<UnbiasedClock>().FollowFrames(DateTime::At(zone > 0 ? 2029 : 2028, 5, 3, 9, minutes));
      });
    };
    start(0);
    OfflineMgr::Ins().Paid();
    const std::string& song = AdvBuff::GetAdvCDId(1, AdvType::regular);
    CDMgr::Set_CDReplace(song, 7200);
    CDAllMgr::Set_CDReplace("trip", 7200);
    PlayerDataMgr::data->storeSave.freeCount_box = 1000;
    NormalBox::Opened(NormalBox::Free);
    const int box = NormalBox::SecondsToFree();
    start(20, [&] {
      for (const Path& file : {main, backup}) {
        const auto saved = ReadGraph<PlayerData>(file);
        if (!saved) continue;
        saved->inUtc = false;
        for (DateTime* date : {&saved->S_OfflineTime, &saved->storeSave.getBoxTime, &saved->playerLostFocusTime,
                               &saved->ayData[1].playerLostFocusTime})
          *date = date->Plus(zone);
        WriteGraph(file, *saved);
      }
      std::istringstream kept(settings::GetText("unbiased clock"));
      std::string boot;
      int64_t offset = 0, shown = 0, date = 0;
      kept >> boot >> offset >> shown >> date;
      std::ostringstream local;
      local << boot;
      for (const int64_t time : {offset, shown, date}) local << ' ' << time + zone * DateTime::Second;
      settings::SetText("unbiased clock", local.str());
    });
    EXPECT_NEAR(CDMgr::Get_AllCD(song), 6000, 10);
    EXPECT_NEAR(CDAllMgr::Get_AllCD("trip"), 6000, 10);
    EXPECT_NEAR(NormalBox::SecondsToFree(), box - 1200, 10);
    EXPECT_EQ(OfflineEarnings::Now().away, 20);
  }
}

} // namespace
} // namespace Orbek
