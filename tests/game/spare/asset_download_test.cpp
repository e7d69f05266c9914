#include "engine/core/temporary_folder.h"
#include "engine/platform/digest.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/game_config.h"
#include "game/framework/json_serializ.h"
#include "game/framework/paths.h"
#include "game/spare/asset_download.h"
#include "game/spare/game_version_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "tests/full_disk.h"
#include "tests/game/game_test.h"
#include "tests/web_server.h"
#include "tools/pack/packer.h"
#include "tools/pack/write_archive.h"

namespace Orbek {

namespace {

ReturnColde UpdateFrom(const Server& server) {
  AssetDownLoadMgr::Ins().server = server.Base();
  auto update = AssetDownLoadMgr::Ins().CheckDownload();
  while (!update.Done()) World::Get().Frame(0.001);
  return update.await_resume();
}

// Puts a folder of packed archives on the server.
void ServeEdition(Server& server, const Path& archives) {
  server.files.clear();
  for (const auto& file : std::filesystem::directory_iterator(archives)) {
    const std::string name = file.path().filename();
    server.files[name == "MD5File.txt" ? "/Andriod/" + name : "/Andriod/AssetBundle/" + name] =
        ReadFile(file.path()).value();
  }
}

} // namespace

// An installation with two archives, and a server with newer ones.
struct AssetDownload : testing::Test {
  TemporaryFolder folder;
  Server server;
  World world;
  Path downloads = PlatformLoadPath::GetArchiveLocalPath();

  AssetDownload() {
    const Path shipped = folder.path / "content/AllAssetBundles/Andriod";
    pack::Asset list{"resources", "MD5File", List(3, {{"rope.ab", "old rope"}})};
    pack::Asset version{"resources", "BuildInGameVersion", "{\"GameVersion\": 3}"};
    WriteFile(shipped / "rope.ab", "old rope");
    pack::WriteArchive(shipped / "resources.ab", {&version, &list});
    Use<Content>().SetFolder(folder.path / "content");
  }

  static std::string List(int version, const std::map<std::string, std::string>& files) {
    std::string list = "{\"gameVersion\": {\"versionCode\": " + std::to_string(version) + "}, \"md5Dic\": {";
    for (const char* comma = ""; auto& [name, content] : files) {
      list += comma + ("\"" + name + "\": \"" + EncryptHelp::GetMD5HashFromString(content) + "\"");
      comma = ", ";
    }
    return list + "}}";
  }
  void Serve(const std::map<std::string, std::string>& files, int version = 4) {
    server.files = {{"/Andriod/MD5File.txt", List(version, files)}};
    for (auto& [name, content] : files) server.files["/Andriod/AssetBundle/" + name] = content;
  }
  ReturnColde Update() { return UpdateFrom(server); }
  int KeptVersion() const {
    return JsonSerializ::DeserializeObj<MD5Info>(downloads / AssetDownLoadMgr::md5FileName)->gameVersion.versionCode;
  }
};

TEST_F(AssetDownload, FetchesWhatDiffersAndNothingElse) {
  Serve({{"kit.ab", "new kit"}, {"sea.ab", "new sea"}});
  WriteFile(downloads / "kit.ab", "new kit");
  WriteFile(downloads / "sea.abTemp", "new"); // an interrupted transfer
  EXPECT_EQ(Update(), ReturnColde::Complete);
  EXPECT_EQ(ReadFile(downloads / "sea.ab"), "new sea");
  EXPECT_FALSE(std::filesystem::exists(downloads / "sea.abTemp"));
  EXPECT_THAT(server.requests, testing::Each(testing::Not(testing::HasSubstr("kit.ab"))));
  EXPECT_EQ(Update(), ReturnColde::DontNeedUpdate);
}

TEST_F(AssetDownload, GoesOnInTheNextScene) {
  Serve({{"sea.ab", "new sea"}});
  AssetDownLoadMgr::Ins().server = server.Base();
  const auto update = AssetDownLoadMgr::Ins().CheckDownload();
  world.LoadScene([this] { return std::make_unique<SceneObject>(world, "next"); });
  while (!update.Done()) world.Frame(0.001);
  EXPECT_EQ(ReadFile(downloads / "sea.ab"), "new sea");
}

TEST_F(AssetDownload, RefusesDamagedFilesAndPathsInNames) {
  Serve({{"sea.ab", "new sea"}});
  server.files["/Andriod/AssetBundle/sea.ab"] = "new see";
  EXPECT_EQ(Update(), ReturnColde::Fail);
  EXPECT_FALSE(std::filesystem::exists(downloads / "sea.ab"));
  for (const char* name : {"../PlayerData.data", "MD5File.txt", "kit.abTemp"}) {
    Serve({{"kit.ab", "new kit"}, {name, "something else"}});
    EXPECT_EQ(Update(), ReturnColde::Fail) << name;
    EXPECT_NE(ReadFile(downloads / name), "something else");
    EXPECT_EQ(KeptVersion(), 3);
  }
  server.files.clear();
  EXPECT_EQ(Update(), ReturnColde::ServerError);
}

TEST_F(AssetDownload, WhatIsNoListIsTheServersError) {
  for (const char* answer : {R"({"error": "maintenance"})", "null", "[]", "<html>", R"({"md5Dic": 5})",
                             R"({"gameVersion": {"versionCode": 4}, "md5Dic": []})",
                             R"({"gameVersion": {"versionCode": "next"}, "md5Dic": {}})"}) {
    server.files["/Andriod/MD5File.txt"] = answer;
    EXPECT_EQ(Update(), ReturnColde::ServerError) << answer;
  }
  server.files["/Andriod/MD5File.txt"] = R"({"gameVersion": {"versionCode": 4}, "md5Dic": {}, "news": "none"})";
  EXPECT_EQ(Update(), ReturnColde::DontNeedUpdate);
}

TEST_F(AssetDownload, AnEditionOlderThanTheGameIsNotTaken) {
  Serve({{"rope.ab", "older rope"}}, 2);
  EXPECT_EQ(Update(), ReturnColde::DontNeedUpdate);
  EXPECT_EQ(ReadFile(downloads / "rope.ab"), "old rope");
  EXPECT_EQ(KeptVersion(), 3);
  Serve({{"rope.ab", "mended rope"}}, 3);
  EXPECT_EQ(Update(), ReturnColde::Complete);
  EXPECT_EQ(Update(), ReturnColde::DontNeedUpdate);
}

TEST_F(AssetDownload, StopsAtTheAnnouncedLength) {
  Serve({{"sea.ab", "calm"}});
  server.files["/Andriod/AssetBundle/sea.ab"] += std::string(1 << 20, '~');
  server.announcesAtMost = 4;
  EXPECT_EQ(Update(), ReturnColde::Complete);
  EXPECT_EQ(ReadFile(downloads / "sea.ab"), "calm");
}

// Without a word from a server there is at least what came with the game.
TEST_F(AssetDownload, ANewerGameBringsItsOwnArchives) {
  const Path list = downloads / AssetDownLoadMgr::md5FileName;
  for (const int kept : {2, 4}) {
    JsonSerializ::SerializeObj(list,
                               MD5Info{.gameVersion = {.versionCode = kept}, .allowUpdateList = {}, .md5Dic = {}});
    EXPECT_NE(ReadFile(list)->front(), '{'); // scrambled
    std::filesystem::remove(downloads / "rope.ab");
    EXPECT_EQ(Update(), ReturnColde::ServerError);
    EXPECT_EQ(AssetDownLoadMgr::Ins().GetLastGameVersion().versionCode, kept);
    EXPECT_EQ(AssetDownLoadMgr::Ins().isCoverd, kept < 3);
    EXPECT_EQ(ReadFile(downloads / "rope.ab"), kept < 3 ? std::optional<std::string>("old rope") : std::nullopt);
  }
}

TEST(AssetUpdate, TheEndOfTheGameWaitsForOneArchiveAtMost) {
  TemporaryFolder folder;
  const Path shipped = folder.path / "content/AllAssetBundles/Andriod",
             downloads = PlatformLoadPath::GetArchiveLocalPath();
  std::map<std::string, std::string> files;
  for (int i = 0; i < 60; ++i) files[std::to_string(i) + ".ab"] = "archive " + std::to_string(i);
  for (auto& [name, content] : files) WriteFile(shipped / name, content);
  pack::Asset list{"resources", "MD5File", AssetDownload::List(3, files)};
  pack::WriteArchive(shipped / "resources.ab", {&list});
  {
    World world;
    Use<Content>().SetFolder(folder.path / "content");
    AssetDownLoadMgr::Ins().CheckDownload();
  }
  const std::filesystem::directory_iterator copied(downloads);
  EXPECT_LT(std::distance(begin(copied), end(copied)), 10);
}

// Two editions as the packer writes them. The first is installed, the second waits on the server.
TEST(AssetUpdate, FromOneEditionToTheNextWhateverGoesWrongMeanwhile) {
  TemporaryFolder folder;
  Server server;
  World world;
  const Path downloads = PlatformLoadPath::GetArchiveLocalPath();
  const auto pack = [&](const std::string& version, const std::string& hello) {
    std::string speech; // so long that its archive comes in parts
    for (uint32_t i = 1, sign = 1; i < 8000; ++i) speech += char('a' + (sign = sign * 48271 % 2147483647) % 26);
    WriteFile(folder.path / "content/resources/game.version", "version " + version + "\nbundle 1");
    WriteFile(folder.path / "content/texts/1.yaml",
              "- {name: hello, en: " + hello + ", zh: " + hello + speech + ", th: " + hello + "}");
    EXPECT_THAT(pack::PackAll(folder.path / "content", folder.path / version).mistakes, testing::IsEmpty());
    return folder.path / version / "AllAssetBundles/Andriod";
  };
  const Path first = pack("1", "Hello"), second = pack("2", "Welcome");
  Use<Content>().SetFolder(folder.path / "1");
  const auto serve = [&] { ServeEdition(server, second); };
  const auto update = [&] { return UpdateFrom(server); };
  const std::string small = "en_language_jsondata.ab", large = "zh_language_jsondata.ab";
  const auto has = [&](const std::string& name, const Path& edition) {
    return ReadFile(downloads / name) == ReadFile(edition / name);
  };

  EXPECT_EQ(update(), ReturnColde::ServerError) << "there is none";
  EXPECT_TRUE(has(small, first) && has(large, first));

  serve();
  server.breaksOffAfter = 2000;
  EXPECT_EQ(update(), ReturnColde::ServerError);
  server.files.clear();
  EXPECT_EQ(update(), ReturnColde::ServerError);
  EXPECT_TRUE(has(small, second)) << "what has come stays, at the next start, too";
  EXPECT_TRUE(has(large, first));

  serve();
  server.breaksOffAfter = SIZE_MAX;
  server.files["/Andriod/AssetBundle/" + large].back() ^= 1;
  EXPECT_EQ(update(), ReturnColde::Fail) << "garbled on its way";
  serve();
  {
    const FullDisk full(2000);
    EXPECT_EQ(update(), ReturnColde::Fail);
  }
  EXPECT_TRUE(has(large, first));
  EXPECT_FALSE(std::filesystem::exists(downloads / (large + "Temp"))) << "it would leave no room for the saved game";

  EXPECT_EQ(update(), ReturnColde::Complete);
  EXPECT_EQ(update(), ReturnColde::DontNeedUpdate);
  EXPECT_TRUE(has(large, second));
  GameConfig::GameSetting().UseOnlineServerDownload = true;
  const std::string texts = "en_Language_JsonData";
  EXPECT_THAT(AssetMgr::Downloaded(texts, texts + ".txt").value_or(""), testing::HasSubstr("Welcome"));
  GameConfig::gameConfig.reset();
}

// The whole game, shipped with settings that prefer downloads; the next edition changes one number of a table.
TEST(AssetUpdate, ANewTableReachesTheRunningGame) {
  TemporaryFolder folder;
  const Path sources = folder.path / "content", installed = folder.path / "installed", next = folder.path / "next";
  const auto copy = [](const Path& from, const Path& to) {
    std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
  };
  const auto start = [&](World& world) { world.Use<Content>().SetFolder(installed); };
  const auto prosperity = [] { return GMData::Data()._UIMainData.prosperity; };
  Game game;
  game.Run(2s); // until all that a new island has is counted
  const int shipped = Const_DataGetter::Data().HonorInitNum, before = prosperity();

  copy("content", sources);
  copy(Use<Content>().Folder(), installed); // so that only the changes need packing
  WriteFile(sources / "resources/ModulesAssets/GameSetting.settings",
            "{gameModel: Debug, gameLanguageID: 2, excleLoadMode: Archive, UseOnlineServerDownload: true}");
  ASSERT_THAT(pack::PackAll(sources, installed).mistakes, testing::IsEmpty());

  copy(installed, next);
  std::string table = ReadFile(sources / "tables/AppConst.table").value();
  const std::string line = "HonorInitNum: " + std::to_string(shipped);
  table.replace(table.find(line), line.size(), "HonorInitNum: " + std::to_string(shipped + 500));
  WriteFile(sources / "tables/AppConst.table", table);
  WriteFile(sources / "resources/game.version", "version 1000\nbundle 1");
  ASSERT_THAT(pack::PackAll(sources, next).mistakes, testing::IsEmpty());
  Server server;
  ServeEdition(server, next / "AllAssetBundles/Andriod");

  game.Restart({}, start);
  EXPECT_EQ(prosperity(), before);
  EXPECT_EQ(GameConfig::GameSetting().gameLanguageID, 2);
  EXPECT_EQ(GameConfig::LoadGameConfig().gameModel, GameModel::Debug);
  EXPECT_FALSE(GameConfig::IsDebugModel()) << "whatever is stored";
  EXPECT_EQ(UpdateFrom(server), ReturnColde::Complete);

  game.Restart({}, start);
  EXPECT_EQ(prosperity(), before + 500);
  EXPECT_FALSE(game.Logged("出错"));
}

TEST_F(AssetDownload, TheVersionOfTheDeviceIsKept) {
  EXPECT_EQ(GameVersionMgr::GetLocalGameVersion().GameVersion, 3);
  EXPECT_TRUE(GameVersionMgr::AddPlayerAssetStage(AssetStage::Basic));
  EXPECT_TRUE(GameVersionMgr::AddPlayerAssetStage(AssetStage::Basic));
  EXPECT_THAT(GameVersionMgr::GetAssetStageList(), testing::ElementsAre(AssetStage::Basic));
  EXPECT_TRUE(GameVersionMgr::SaveGameVersion({.GameVersion = 5, .BundleVersion = 0, .AssetStageList = {}}));
  EXPECT_EQ(GameVersionMgr::GetLocalGameVersion().GameVersion, 5);
  WriteFile(PlayerDataPath::PlayerGameVersionSavePath(), "damaged");
  EXPECT_EQ(GameVersionMgr::GetLocalGameVersion().GameVersion, 3);
}

} // namespace Orbek
