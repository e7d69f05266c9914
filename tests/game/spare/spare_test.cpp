#include "engine/core/temporary_folder.h"
#include "game/spare/event_mgr.h"
#include "game/spare/non_chapter_map.h"
#include "game/spare/polygon.h"
#include "game/spare/ui_sprite_animation.h"
#include "game/spare/write_file_help.h"
#include "tests/game/game_test.h"
#include "tests/game/own_tables.h"

namespace Orbek {
namespace {

TEST(EventMgr, KeepsToTheArgumentsThatTheFirstListenerNamed) {
  int sum = 0;
  const int first = EventMgr::Register<int>(EType::Test1, [&](int amount) { sum += amount; });
  EXPECT_THROW(EventMgr::Register(EType::Test1, [] {}), std::invalid_argument);
  EXPECT_THROW(EventMgr::Fire(EType::Test1), std::invalid_argument);
  EventMgr::Fire(EType::Test1, 5);
  EXPECT_EQ(sum, 5);
  EventMgr::UnRegistered<int>(EType::Test1, first);
  EventMgr::Fire(EType::Test1, 5);
  EXPECT_EQ(sum, 5);
  EXPECT_THROW(EventMgr::UnRegistered<int>(EType::Test1, first), std::invalid_argument);
}

TEST(WriteFileHelp, EditsFilesAtMarks) {
  using Help = WriteFileHelp;
  const TemporaryFolder folder;
  const Path file = folder.path / "build.txt";
  const auto edit = [&](const std::string& text, auto change) {
    Help::WriteFile(file, text);
    change();
    return *ReadFile(file);
  };
  EXPECT_EQ(edit("a\nmark\nb\n", [&] { Help::WriteBelow(file, "mark", "new"); }), "a\nmark\nnew\nb\n");
  EXPECT_EQ(edit("a\nnew\nmark\nb\n", [&] { Help::WriteBelow(file, "mark", "new"); }), "a\nmark\nnew\nb\n");
  EXPECT_EQ(edit("a mark", [&] { Help::WriteBelow(file, "mark", "new"); }), "a mark\nnew");
  EXPECT_EQ(edit("a, mark", [&] { Help::WriteFront(file, "mark", " new"); }), "a, new mark");
  EXPECT_EQ(edit("1 + 1", [&] { Help::Replace(file, "1", "11"); }), "11 + 11");
  EXPECT_EQ(edit("name \"old\";", [&] { Help::ReplaceContentBySymbo(file, "name", "\"", "new"); }), "name \"new\";");
  EXPECT_EQ(edit("as it was", [&] { Help::Replace(file, "mark", "new"); }), "as it was");
}

TEST(WriteFileHelp, FindsItsWayThroughFolders) {
  using Help = WriteFileHelp;
  const TemporaryFolder folder;
  for (const char* file : {"a/b/c.txt", "a/b/c.meta", "d/e.txt"}) Help::WriteFile(folder.path / "from" / file, "text");
  std::filesystem::create_directories(folder.path / "from/empty");
  EXPECT_EQ(Help::FindBelowDirectory(folder.path / "from", true).size(), 2u);
  EXPECT_EQ(Help::FindBelowDirectory(folder.path / "from", false).size(), 3u);
  Help::CopyDirectory(folder.path / "from", folder.path / "to", ".meta");
  EXPECT_EQ(Help::FindAllFileInfoInDir(folder.path / "to").size(), 2u);
  EXPECT_EQ(Help::GetFolderFolderNameByFolderLevel("a/b\\c/d", 2), "c");
  EXPECT_EQ(Help::GetFolderFolderNameByFolderLevel("a/b/c/d", 3), "");
  EXPECT_EQ(Help::ObsPathToRelativePath("/home/Assets/x"), "Assets/x");
}

TEST(Polygon, HasAMiddleABalanceAndAnInsideWhicheverWayRoundItGoes) {
  using namespace polygon;
  Corners hook = {{1, -2}, {5, -2}, {5, -1}, {2, -1}, {2, 1}, {1, 1}}; // a bar of 4 by 1, and one of 1 by 2 on its end
  for (int way = 0; way < 2; ++way, std::ranges::reverse(hook)) {
    EXPECT_EQ(vec4(GetMinX(hook), GetMaxX(hook), GetMinY(hook), GetMaxY(hook)), vec4(1, 5, -2, 1));
    EXPECT_EQ(GetCenterPoint(hook), vec2(3, -0.5f));
    EXPECT_LT(glm::distance(GetCenterOfGravityPoint(hook), vec2(2.5f, -1)), 1e-5f);
    for (const vec2 in : {vec2(4, -1.5f), vec2(1.5f, 0), vec2(1.5f, -1)}) EXPECT_TRUE(ContainsPoint(hook, in));
    for (const vec2 out : {vec2(3, 0), vec2(0, -1), vec2(6, -1.5f)}) EXPECT_FALSE(ContainsPoint(hook, out));
  }
  EXPECT_EQ(GetCenterOfGravityPoint({{0, 0}, {2, 2}}), vec2(1)) << "a line has no area";
  EXPECT_EQ(GetCenterOfGravityPoint({}), vec2(0));
  EXPECT_FALSE(ContainsPoint({}, vec2(0)));
}

TEST_F(GameTest, ATableHoldsColumnsOfEveryKind) {
  const auto& row = NonChapterMap_DataGetter::GetDataByID(1);
  EXPECT_EQ(row.LongTest, 5000000000);
  EXPECT_EQ(row.BigInt, "123456789012345678901234567890");
  EXPECT_EQ(row.IntArrayMtPTest, std::vector({3, 4, 5, 6}));
  EXPECT_EQ(NonChapterMap_DataGetter::GetDataBySameID(1, 1).Name, "its second level");
}

TEST_F(GameTest, PicturesRunOnASignInTheWorld) {
  SceneObject& sign = game.GetWorld().Scene().AddChild("Sign");
  sign.Add<UISpriteAnimation>().Play("toolicon");
  EXPECT_TRUE(sign.Get<Canvas>()->world);
  const std::string first = sign.Get<Image>()->SpriteName();
  game.Run(0.2s);
  EXPECT_THAT(sign.Get<Image>()->SpriteName(), testing::StartsWith("toolicon/"));
  EXPECT_NE(sign.Get<Image>()->SpriteName(), first);
}

} // namespace
} // namespace Orbek
