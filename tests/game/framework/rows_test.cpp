#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "tests/engine/ui/interface_fixture.h"

namespace Orbek {
namespace {

std::vector<int> cooked;

class PlateRow : public RowOf<int> {
public:
  Ref<Text> Name;
  Ref<Button> Cook;
  Maybe<SceneObject> Star;
  FIELDS(Name, Cook, Star)
  void OnCreate() override {
    Cook->clicked.Listen(*this, [this] { cooked.push_back(item); });
  }
  void Show() override { Name->Set("dish " + std::to_string(item)); }
};
COMPONENT(PlateRow)

class Pantry : public Component {
public:
  Rows<PlateRow> dishes;
  FIELDS(dishes)
};
COMPONENT(Pantry)

struct RowsTest : InterfaceTest {
  SceneObject& window = Load(R"({"name": "Pantry", "rect": "fill", "Pantry": {}, "children": [
    {"name": "dishes", "rect": "fill", "Column": {}, "children": [
      {"name": "Dish", "rect": [200, 50], "PlateRow": {}, "children": [
        {"name": "Name", "rect": "fill", "Text": {}}, {"name": "Cook", "rect": "fill", "Button": {}}]},
      {"name": "Foot", "rect": [200, 50]}]}]})");
  Rows<PlateRow>& dishes = window.Get<Pantry>()->dishes;

  std::vector<std::string> Seen() {
    std::vector<std::string> names;
    for (auto& child : window.Child("dishes")->Children())
      if (child->ActiveSelf()) names.push_back(child->name);
    return names;
  }
};

TEST_F(RowsTest, EachRowStandsForItsOwnItemHoweverOftenTheListIsFilled) {
  EXPECT_THAT(Seen(), testing::ElementsAre("Foot")); // the template's row is only a pattern
  dishes.Fill({3, 1, 2});
  EXPECT_THAT(Seen(), testing::ElementsAre("Dish3", "Dish1", "Dish2", "Foot"));
  dishes.Fill(std::vector{7, 8});
  EXPECT_THAT(Seen(), testing::ElementsAre("Dish7", "Dish8", "Foot"));
  cooked.clear();
  for (PlateRow* row : dishes.All()) row->Cook->clicked();
  EXPECT_THAT(cooked, testing::ElementsAre(7, 8));
  EXPECT_EQ(dishes.Find(8)->Name->Get(), "dish 8");
}

TEST_F(RowsTest, TheRestOfALongListFollowsOrComesWhenAskedFor) {
  std::vector<int> many;
  for (int dish = 1; dish <= 50; ++dish) many.push_back(dish);
  dishes.Fill(many);
  EXPECT_LT(dishes.Made().size(), 20u);
  EXPECT_EQ(dishes.Count(), 50u);
  EXPECT_EQ(dishes.Find(30)->Name->Get(), "dish 30");
  Run(1);
  EXPECT_EQ(Seen().size(), 51u); // the foot, too

  many.resize(40);
  dishes.Fill(many);
  EXPECT_EQ(Seen().size(), 41u);
  dishes.Clear();
  EXPECT_THAT(Seen(), testing::ElementsAre("Foot"));
}

} // namespace
} // namespace Orbek
