// How tables load and answer, on small tables of their own.
#define TABLES_HERE
#include "engine/core/log.h"
#include "tests/game/own_tables.h"

// The initial values count. A field that the text leaves out, or fills with the wrong kind of
// value, keeps them: Length stays 0 when its text is "long".
struct Knot_PropertyBase {
  int ID = 0;
  std::string Name;
  float Length = 0;
  std::vector<int> cost;
  FIELDS(ID, Name, Length, cost)
};
// With 1 there is one copy, asked for by its plain name, "Knot".
TABLE(Knot, 1)

struct Reef_PropertyBase {
  int ID = 0, depth = 0;
  FIELDS(ID, depth)
};
// With 2 each chapter has its copy, "Reef_1" and "Reef_2", and the getters take a chapter as their
// last argument; without it the current chapter counts.
TABLE(Reef, 2)

namespace ember {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The order of the fields matters: the listener and the tables hold lambdas that use the fields
// above them, so those have to be built before them and destroyed after them.
struct TableTest : testing::Test {
  std::map<std::string, const char*> texts;
  std::vector<std::string> asked, logged;
  int chapter = 1;
  LogListener listener{[this](const LogLine& line) { logged.push_back(line.text); }};
  OwnTables own{[this](const std::string& asset) {
                  asked.push_back(asset);
                  // An asset without a text gives an empty Node, which is reported as missing. The
                  // name with ".json" comes back in messages, as in "Knot.json:2".
                  return texts.contains(asset) ? ParseJson(texts[asset], asset + ".json") : Node();
                },
                [this] { return chapter; }};
  // Takes the lines away, so that each check sees just what was logged since the one before.
  std::vector<std::string> Logged() { return std::exchange(logged, {}); }
};

TEST_F(TableTest, RowsAreFoundByIdLevelAndPlace) {
  // ID 7 stands in rows 0, 1 and 3. Levels run over neighbouring rows alone: 7 has levels 0 and 1,
  // and "late", behind the 9, is reached by its index.
  texts["Knot"] = R"([{"ID": 7, "Name": "a", "Length": 2}, {"ID": 7, "Name": "b", "cost": [3, 50]},
      {"ID": 9, "Name": "c"}, {"ID": 7, "Name": "late"}])";
  using Knots = Knot_DataGetter;
  EXPECT_EQ(Knots::GetDataByID(7).Name, "a");
  EXPECT_EQ(Knots::GetDataBySameID(7, 1).Name, "b");
  EXPECT_THAT(Knots::GetDataBySameID(7, 1).cost, ElementsAre(3, 50));
  EXPECT_EQ(Knots::GetDataBySameID(9, 0).Name, "c");
  EXPECT_EQ(Knots::GetDataByIndex(3).Name, "late");
  EXPECT_EQ(Knots::GetArrayLenth(), 4);
  // The getters lend the stored row itself, not a copy of it.
  EXPECT_EQ(&Knots::GetDataByID(7), &Knots::GetArray()[0]);
  // All the calls above loaded the text once.
  EXPECT_THAT(asked, ElementsAre("Knot"));
  EXPECT_THAT(Logged(), IsEmpty());

  EXPECT_EQ(Knots::GetDataByID(8).Name, "a"); // each miss says so once and gives the first row
  EXPECT_EQ(Knots::GetDataBySameID(7, 2).Name, "a");
  EXPECT_EQ(Knots::GetDataBySameID(7, -1).Name, "a");
  EXPECT_EQ(Knots::GetDataByIndex(4).Name, "a");
  EXPECT_EQ(Knots::GetDataByIndex(-1).Name, "a");
  EXPECT_THAT(Logged(), ElementsAre("表格：Knot 中找不到ID： 8", "表格：Knot 中找不到ID： 7_lev:2",
                                    "表格：Knot 中找不到ID： 7_lev:-1", "表格：Knot 中下标越界： 4",
                                    "表格：Knot 中下标越界： -1"));
}

TEST_F(TableTest, EachChapterHasItsCopy) {
  texts["Reef_1"] = R"([{"ID": 1, "depth": 10}])";
  texts["Reef_2"] = R"([{"ID": 1, "depth": 20}])";
  // This reference has to outlast the loading of the second copy, so the copies must not share
  // their storage.
  const auto& first = Reef_DataGetter::GetDataByID(1);
  chapter = 2;
  EXPECT_EQ(Reef_DataGetter::GetDataByID(1).depth, 20);
  EXPECT_EQ(Reef_DataGetter::GetDataByID(1, 1).depth, 10);
  EXPECT_EQ(first.depth, 10);
  EXPECT_THAT(Logged(), IsEmpty());
  // The last copy also serves a later chapter.
  chapter = 3;
  EXPECT_EQ(Reef_DataGetter::GetDataByID(1).depth, 20);
  // The second lookup in chapter 3 logs nothing more.
  EXPECT_EQ(Reef_DataGetter::GetDataByID(1).depth, 20);
  EXPECT_THAT(Logged(), ElementsAre("找不到数据"));
  // A chapter that is asked for by number isn't replaced by the last copy: the answer is a row of
  // initial values, 0 and not 20.
  EXPECT_EQ(Reef_DataGetter::GetDataByID(1, 4).depth, 0);
  EXPECT_THAT(Logged(), ElementsAre("找不到数据"));
}

TEST_F(TableTest, BadTextsAreReportedWithTheirPlace) {
  texts["Knot"] = "[{\"ID\": 1, \"Name\": \"a\"},\n{\"ID\": 2, \"Length\": \"long\", \"lenght\": 3}]";
  EXPECT_EQ(Knot_DataGetter::GetDataByID(2).Length, 0);
  EXPECT_THAT(Logged(), ElementsAre(HasSubstr("table Knot, row 2 (Knot.json:2): \"Length\" should be a number"),
                                    HasSubstr("there is no field \"lenght\"")));
  texts["Reef_1"] = "[{";
  EXPECT_EQ(Reef_DataGetter::GetDataByID(5).depth, 0);
  // Reef_2 has no text at all, while that of Reef_1 breaks off. Both act as empty tables, so each
  // lookup logs the failed loading first and then its own miss.
  EXPECT_EQ(Reef_DataGetter::GetDataByIndex(0, 2).depth, 0);
  EXPECT_THAT(Logged(), ElementsAre(HasSubstr("table Reef_1 can't be read: "), HasSubstr("ID： 5"),
                                    "table Reef_2 is missing", HasSubstr("下标越界")));
}

} // namespace
} // namespace ember
