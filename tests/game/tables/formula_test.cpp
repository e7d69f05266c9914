// How authored tables turn into rows.
#include "tools/pack/tables/expand.h"
#include "tools/pack/tables/formula.h"
#include "tools/pack/yaml.h"

namespace ember::pack {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(Formula, WorksOutNumbers) {
  Scope scope;
  scope.Set("level", 4);
  scope.Set("chapter", 2);
  scope.Set("infantry", 6);
  scope.Define("price(base)", "base * growth ^ (level - 1)");
  scope.Define("growth", "1.5");
  const std::pair<const char*, double> cases[] = {{"1 + 2 * 3 - 4 / 2", 5},    {"-2 ^ 2", -4},
                                                  {"2 ^ 3 ^ 2", 512},          {"price(40)", 135},
                                                  {"nice(1234)", 1200},        {"nice(17.4)", 17},
                                                  {"10 | 20 | 30", 20},        {"(1 | 5) * 2", 10},
                                                  {"(level >= 4) * 7", 7},     {"reached(level, 1, 4, 5)", 2},
                                                  {"pick(level, 7, 8, 9)", 9}, {"max(1, min(level, 3))", 3},
                                                  {"infantry / 2", 3}};
  for (auto& [formula, value] : cases) EXPECT_DOUBLE_EQ(scope.Evaluate(formula), value) << formula;
  for (auto bad : {"1 +", "nobody", "price(1, 2)", "(1", "1 2", "1 / 0", ""})
    EXPECT_THROW(scope.Evaluate(bad), std::runtime_error) << bad;
  scope.Define("round1", "round2");
  scope.Define("round2", "round1");
  EXPECT_THROW(scope.Evaluate("round1"), std::runtime_error);
}

struct Tables : testing::Test {
  std::vector<std::string> mistakes;
  std::vector<std::string> Expand(const char* text) {
    const Node source = ParseYaml(text, "Hut.table", [&](int, const std::string& what) { mistakes.push_back(what); });
    std::vector<std::string> made;
    const FindText find = [](std::string_view name) {
      return name == "5.hut" ? std::optional(std::pair(5, 3)) : std::nullopt;
    };
    for (auto& asset : ExpandTable("Hut", source, find, [&](const Node&where, const std::string&what) {
           mistakes.push_back(where.Place() + ": " + what);
         }))
      made.push_back(asset.name + " " + WriteTable(asset.content));
    return made;
  }
};

TEST_F(Tables, LoopsChaptersAndTextsBecomePlainRows) {
  EXPECT_THAT(
      Expand(R"(
chapters: 2
let: {cost: 20 * 1.5 ^ (level - 1)}
usual: {Icon: "hut_{level}"}
rows:
- {for: {level: 1..2}, ID: 7, Level: =level, Name: $5.hut, price: [[3, =cost], [6, =level - 1]], rate: ~level / 3}
- {chapters: 2, ID: 9, Icon: frost, note: "007", zero: 0, none: []}
)"),
      ElementsAre(R"(Hut_1 [{"Icon": "hut_1", "ID": 7, "Level": 1, "Name": [5, 3], "price": [3, 20], "rate": 0.3333},
{"Icon": "hut_2", "ID": 7, "Level": 2, "Name": [5, 3], "price": [3, 30, 6, 1], "rate": 0.6667}]
)",
                  HasSubstr(R"({"ID": 9, "Icon": "frost", "note": "007"}])")));
  EXPECT_THAT(mistakes, ElementsAre());
}

TEST_F(Tables, OnePatternMakesManyTables) {
  EXPECT_THAT(Expand(R"(
each:
  Baker: {let: {hp: 100}}
  Priest: {let: {hp: 70}, vit: ~0.1 * level}
rows:
- {for: {level: 1..1}, ID: =level, hp: =hp}
)"),
              ElementsAre("Baker [{\"ID\": 1, \"hp\": 100}]\n", "Priest [{\"vit\": 0.1, \"ID\": 1, \"hp\": 70}]\n"));
}

TEST_F(Tables, MistakesNameTheirLine) {
  Expand("rows:\n- {ID: =lvl}\n- {Name: $5.barn}\nrow: 1\n");
  EXPECT_THAT(mistakes,
              ElementsAre(HasSubstr("Hut.table:4: there is no \"row\""), HasSubstr("Hut.table:2: there is no \"lvl\""),
                          HasSubstr("Hut.table:3: there is no text \"5.barn\"")));
}

} // namespace
} // namespace ember::pack
