#include "engine/core/temporary_folder.h"
#include "engine/platform/digest.h"
#include "game/framework/asset_download.h"
#include "game/framework/game_version_mgr.h"
#include "game/framework/json_serializ.h"
#include "game/framework/paths.h"
#include "tests/web_server.h"
#include "tools/pack/write_archive.h"

namespace Orbek {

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
  void Serve(const std::map<std::string, std::string>& files) {
    server.files = {{"/Andriod/MD5File.txt", List(4, files)}};
    for (auto& [name, content] : files) server.files["/Andriod/AssetBundle/" + name] = content;
  }
  ReturnColde Update() {
    AssetDownLoadMgr::Ins().server = server.Address("").substr(0, server.Address("").size() - 1);
    auto update = AssetDownLoadMgr::Ins().CheckDownload();
    while (!update.Done()) world.Frame(0.001);
    return update.await_resume();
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

TEST_F(AssetDownload, RefusesDamagedFilesAndPathsInNames) {
  Serve({{"sea.ab", "new sea"}});
  server.files["/Andriod/AssetBundle/sea.ab"] = "new see";
  EXPECT_EQ(Update(), ReturnColde::Fail);
  EXPECT_FALSE(std::filesystem::exists(downloads / "sea.ab"));
  Serve({{"../PlayerData.data", "a new game"}});
  EXPECT_EQ(Update(), ReturnColde::DontNeedUpdate);
  EXPECT_FALSE(std::filesystem::exists(folder.path / "PlayerData.data"));
  server.files.clear();
  EXPECT_EQ(Update(), ReturnColde::ServerError);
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
