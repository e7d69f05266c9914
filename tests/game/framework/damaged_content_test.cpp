// Somebody's storage has lost a few bytes of the game. It ends before it takes what it can't read for gone.
#include "engine/content/content.h"
#include "game/buildings/building_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/tables/table.h"
#include "tests/game/forget_game.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

// The packed content, but for one file.
void CopyWithout(const Path& from, const Path& to, const Path& file) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(from)) {
    const Path place = std::filesystem::relative(entry.path(), from);
    if (entry.is_directory()) std::filesystem::create_directories(to / place);
    else if (place != file) std::filesystem::create_symlink(entry.path(), to / place);
  }
}

TEST(DamagedContent, EndsTheGameAndLeavesTheSavedOneAlone) {
  TemporaryFolder folder;
  const Path saved = folder.path / "saved/PlayerData.data";
  Path content;
  {
    Game game;
    content = Use<Content>().Folder();
    BuildingMgr::Ins().CreatBuild(StaticValue::m_HomeBuildID);
    const Ref<BuildingBase> hut = BuildingMgr::Ins().m_CurrOperation;
    ASSERT_TRUE(BuildingMgr::Ins().Affirem());
    hut->QuickCreatComplete();
    PlayerDataMgr::Ins().SaveData(true);
    WriteFile(saved, ReadFile(PersistentFolder() / "PlayerData.data").value());
  }
  const std::string before = ReadFile(saved).value();
  const auto flip = [](std::string& bytes) { bytes[bytes.size() / 2] ^= 4; };
  const auto cut = [](std::string& bytes) { bytes.resize(bytes.size() / 2); };
  const auto lose = [](std::string& bytes) { bytes.clear(); };
  const auto misname = [](std::string& bytes) { bytes[bytes.rfind("DBuildingLevelInfo_1")] ^= 4; }; // in the directory
  const std::string archives = "AllAssetBundles/Andriod/";
  const std::pair<std::string, std::function<void(std::string&)>> cases[] = {{archives + "resources.ab", cut},
                                                                             {archives + "resources.ab", misname},
                                                                             {archives + "hut.ab", flip},
                                                                             {archives + "hut.ab", lose},
                                                                             {archives + "main.ab", lose},
                                                                             {archives + "Andriod", cut},
                                                                             {"GridMapData/island1MapData.data", flip}};
  for (int number = 0; auto& [file, damage] : cases) {
    SCOPED_TRACE(file);
    const Path damaged = folder.path / std::to_string(number++);
    CopyWithout(content, damaged, file);
    std::string bytes = ReadFile(content / file).value();
    damage(bytes);
    WriteFile(damaged / file, bytes);
    AppOptions options;
    options.way = AppOptions::Way::Headless;
    options.content = damaged;
    options.save = folder.path / "saved";
    options.seconds = 60;
    {
      App app(options);
      LoadScene("Main");
      EXPECT_EQ(app.Run(), 1);
      EXPECT_LT(app.GetWorld().clock.UnscaledNow(), 30);
    }
    ForgetGame();
    ForgetTables();
    EXPECT_TRUE(ReadFile(saved) == before);
  }
}

} // namespace
} // namespace Orbek
