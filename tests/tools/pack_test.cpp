// From authored files to what the game reads.
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/pool.h"
#include "engine/core/temporary_folder.h"
#include "tools/pack/packer.h"

namespace ember {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct PackTest : testing::Test {
  TemporaryFolder temporary;
  const Path& folder = temporary.path;
  World world;
  Content& content = Use<Content>();
  std::vector<std::string> log;
  LogListener listener{[this](const LogLine& line) { log.push_back(line.text); }};

  void Write(const char* file, std::string_view text) { WriteFile(folder / "content" / file, text); }
  pack::Outcome Pack() {
    auto outcome = pack::PackAll(folder / "content", folder / "out");
    content.SetFolder(folder / "out");
    return outcome;
  }
};

constexpr const char* Square = R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="6">
<!-- nine-slice: left 1 top 2 right 3 bottom 4 --><rect width="8" height="6" fill="#FF8000" opacity="0.5"/></svg>)";

TEST_F(PackTest, PicturesComeOutAsTheyWereDrawn) {
  Write("kit/square.svg", Square);
  EXPECT_THAT(Pack().mistakes, IsEmpty());
  const auto sprite = content.Sprite("Kit/square");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->Texels(), ivec2(16, 12));
  EXPECT_EQ(sprite->border, vec4(1, 2, 3, 4));
  EXPECT_THAT(std::vector<int>(sprite->rgba.begin(), sprite->rgba.begin() + 4),
              ElementsAre(testing::Gt(126), testing::AllOf(testing::Gt(62), testing::Lt(66)), 0, testing::Gt(126)));
  EXPECT_EQ(content.Sprite("kit/square"), sprite);
  EXPECT_EQ(content.Sprite("kit/circle"), nullptr);
  content.ForceRelease("kit");
  EXPECT_EQ(sprite->width, 8); // whoever holds it may go on using it
}

TEST_F(PackTest, AnArchiveHoldsWhatItNeedsOnceForAsLongAsItIsOpen) {
  Write("kit/square.svg", Square);
  Write("icons/dot.svg", Square);
  Write("windows/UIOne.yaml", "name: UIOne\nchildren:\n  - {name: a, Image: {sprite: icons/dot}}\n"
                              "  - {name: b, Image: {sprite: kit/square}}");
  Write("windows/UITwo.yaml", "name: UITwo\nImage: {sprite: kit/square}");
  EXPECT_THAT(Pack().mistakes, IsEmpty());

  EXPECT_EQ(content.Template("UIOne")->Text("name"), "UIOne");
  EXPECT_TRUE(content.Template("UIOne"));
  EXPECT_TRUE(content.Template("UITwo"));
  EXPECT_EQ(content.Uses("uione"), 2);
  EXPECT_EQ(content.Uses("icons"), 1);
  EXPECT_EQ(content.Uses("kit"), 2);
  content.Release("UIOne");
  EXPECT_THAT(log, ElementsAre("卸载ab包:uione.ab失败，还有1次引用"));
  EXPECT_EQ(content.Uses("icons"), 1);
  content.Release("UIOne");
  content.Release("UIOne"); // once too often
  EXPECT_EQ(content.Uses("uione"), 0);
  EXPECT_EQ(content.Uses("icons"), 0);
  EXPECT_EQ(content.Uses("kit"), 1);
}

TEST_F(PackTest, OnlyWhatHasChangedIsPackedAgain) {
  Write("kit/square.svg", Square);
  Write("kit/button.yaml", "name: button");
  Write("icons/dot.svg", Square);
  Write("windows/UIOne.yaml", "use: kit/button");
  Write("icons/all.icons", "wood 🪵\nfire 🔥");
  EXPECT_EQ(Pack().ran.size(), 5u);
  EXPECT_THAT(Pack().ran, IsEmpty());

  Write("icons/all.icons", "wood 🪵\nsun ☀");
  EXPECT_THAT(Pack().written, ElementsAre("icons.ab"));
  EXPECT_THAT(content.All("icons", "sprite"), testing::UnorderedElementsAre("dot", "wood", "sun"));
  EXPECT_TRUE(content.Sprite("icons/wood")); // taken over from the old archive

  Write("kit/button.yaml", "name: round"); // windows that use it change with it
  EXPECT_THAT(Pack().written, ElementsAre("kit.ab", "uione.ab"));
  EXPECT_EQ(content.Template("UIOne")->Text("name"), "round");

  std::filesystem::remove(folder / "content/windows/UIOne.yaml");
  EXPECT_THAT(Pack().written, IsEmpty());
  EXPECT_EQ(content.Template("UIOne"), nullptr);
  EXPECT_THAT(log, ElementsAre("加载 uione.ab 出错！", "加载:UIOne错误！！"));
}

TEST_F(PackTest, WhatWasPackedWithAnotherKeyIsPackedAnew) {
  Write("kit/square.svg", Square);
  Pack();
  for (const char* name : {"Andriod", "kit.ab"}) {
    const Path file = folder / "out/AllAssetBundles/Andriod" / name;
    WriteFile(file, '\0' + ReadFile(file).value());
  }
  EXPECT_THAT(Pack().written, ElementsAre("kit.ab"));
  EXPECT_TRUE(content.Sprite("kit/square"));
}

TEST_F(PackTest, EveryMistakeIsToldWithItsPlace) {
  Write("kit/good.svg", Square);
  Write("kit/broken.yaml", "name: a\nImage: {sprite: kit/good\nText: {size: 3}");
  Write("kit/twice.yaml", "name: a\nname: b");
  Write("kit/self.yaml", "name: a\nchildren:\n  - use: kit/self");
  Write("kit/nothing.yaml", "children:\n  - {use: kit/missing}");
  Write("kit/broken.svg", "<svg>\n<rect>\n</svg>");
  Write("kit/list.icons", "wood 🪵\nfire\n");
  Write("kit/what.ever", "");
  std::vector<std::string> told;
  for (auto& [file, line, what] : Pack().mistakes) told.push_back(file + ":" + std::to_string(line) + ": " + what);
  EXPECT_THAT(told, ElementsAre(HasSubstr("content/kit/broken.svg:3"), HasSubstr("content/kit/broken.yaml:3"),
                                HasSubstr("list.icons:2: \"fire\" needs an emoji"),
                                HasSubstr("nothing.yaml:2: there is no template \"kit/missing\""),
                                HasSubstr("self.yaml:3: this template uses itself"),
                                HasSubstr("twice.yaml:2: \"name\" stands here twice"), HasSubstr("what.ever")));
  EXPECT_TRUE(content.Sprite("kit/good"));        // the rest is there
  EXPECT_EQ(Pack().mistakes.size(), told.size()); // and they are told until they are mended
}

TEST_F(PackTest, TextsOfAllLanguagesStandSideBySide) {
  Write("texts/7.yaml", "- {name: hello, en: \"Hello \\\"{0}\\\"\", zh: 你好}\n- {name: bye, en: Bye, zh: 再见 🐵}");
  EXPECT_THAT(Pack().mistakes, IsEmpty());
  const auto read = [&](const std::string& language) {
    const auto text = content.Resource("AutoGeneratedCode/LanguageDatas/" + language + "_Language_JsonData");
    const Node parsed = ParseJson(text.value_or("{}"));
    std::vector<std::string> all;
    for (const Node& entry : parsed.Find("_languageData")->Find("7")->items) all.push_back(entry.text);
    return all;
  };
  EXPECT_THAT(read("en"), ElementsAre("Hello \"{0}\"", "Bye"));
  EXPECT_THAT(read("zh"), ElementsAre("你好", "再见 🐵"));
  EXPECT_THAT(read("th"), ElementsAre("Hello \"{0}\"", "Bye"));
  EXPECT_TRUE(content.Read("zh_Language_JsonData/zh_Language_JsonData.txt"));
  Write("texts/7.yaml", "- {name: thirsty, en: a, zh: b, th: \"ส่ง{0}ไปที่หอยาม อัปเกรด\"}"); // lines may end between words
  Pack();
  EXPECT_THAT(read("th"), ElementsAre("ส่ง\u200B{0}\u200Bไป\u200Bที่\u200Bหอยาม อัปเกรด"));
  Write("texts/7.yaml", "- {name: hello, en: Hello}");
  EXPECT_THAT(Pack().mistakes[0].what, HasSubstr("\"hello\" has no text in \"zh\""));
  Write("texts/7.yaml", "- {name: hello, en: Hello, you, zh: 你好}"); // would be cut off at the comma
  EXPECT_THAT(Pack().mistakes[0].what, HasSubstr("\"you\" is no language"));
}

TEST_F(PackTest, PoolsSpawnWhatWasPacked) {
  Write("objects/props/arrow.yaml", "name: arrow\nchildren: [{name: tip}]");
  Pack();
  EXPECT_TRUE(Use<Pool>().Spawn("arrow")->Child("tip"));
}

TEST(ScramblerTest, ScrambledTextIsTextAgainAndComesBack) {
  const std::string text = R"([{"ID": 1, "Name": "\u6728"}])";
  std::string scrambled = text;
  Scramble(scrambled);
  EXPECT_NE(scrambled, text);
  EXPECT_TRUE(std::ranges::all_of(scrambled, [](char c) { return c >= 0; }));
  Scramble(scrambled);
  EXPECT_EQ(scrambled, text);
}

} // namespace
} // namespace ember
