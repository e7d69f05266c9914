// The game's own rows, as they are written in content/, keep all rules.
#include "engine/core/log.h"
#include "game/tables/check/check.h"
#include "game/tables/defence_tables.h"
#include "tools/pack/tables/authored.h"

namespace ember {
namespace {

TEST(AuthoredTables, KeepAllRules) {
  std::vector<std::string> wrong;
  LogListener listener([&](const LogLine& line) { wrong.push_back(line.text); });
  ForgetTables();
  ReadTablesFrom(pack::AuthoredTables(
      "content", [&](const Node& where, const std::string& what) { wrong.push_back(where.Place() + ": " + what); }));
  check::Report report;
  check::Tables(report);
  for (auto& mistake : report.mistakes) wrong.push_back(mistake.place + ": " + mistake.what);
  EXPECT_THAT(wrong, testing::IsEmpty());
}

TEST(TableCheck, NamesTheRowAndWhatToDo) {
  ForgetTables();
  const auto good = pack::AuthoredTables("content", [](const Node&, const std::string&) {});
  ReadTablesFrom([&](const std::string& asset) {
    if (asset != "PZBWall") return good(asset);
    return ParseJson(
        "[{\"ID\": 1, \"Gate\": 600, \"build\": [1001, 1]},\n{\"ID\": 3, \"Gate\": 0, \"build\": [1001, 9]}]",
        "PZBWall.table");
  });
  check::Report report;
  check::Buildings(report);
  std::vector<std::string> said;
  for (auto& mistake : report.mistakes) said.push_back(mistake.place + ": " + mistake.what);
  EXPECT_THAT(
      said,
      testing::ElementsAre(
          "PZBWall.table:2: PZBWall, row 3: the levels of the wall should follow each other from 1",
          "PZBWall.table:2: PZBWall, row 3: Gate should be above 0",
          "PZBWall.table:2: PZBWall, row 3: build asks for building 1001 at level 9, which chapter 1 doesn't have",
          "PZBWall: should have a row for each level of the lighthouse, 5"));
  ForgetTables();
}

TEST(TableCheck, AsksForPicturesOnceThereIsOne) {
  std::set<std::string> there;
  const auto check = [&] {
    check::Report report({[&](const std::string& address) { return there.contains(address); }, {}});
    report.Want("picture", "props/wood.sprite", "a:1");
    report.Want("picture", "props/stone.sprite", "a:2");
    report.Finish();
    return report.mistakes.size();
  };
  EXPECT_EQ(check(), 0u);
  there = {"props/wood.sprite"};
  EXPECT_EQ(check(), 1u);
}

} // namespace
} // namespace ember
