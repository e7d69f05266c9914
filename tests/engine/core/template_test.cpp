/*
 * Builds scene objects from JSON templates and checks how references are bound, how one template
 * uses another and how mistakes are told. Include works on nodes alone: it puts in the used
 * templates, lays changes over them and fills in the $ values. Build makes objects and components
 * from a node. Both pass mistakes to a callback, which a test uses to collect them or to fail.
 */
#include "engine/core/template.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;

struct Label : Component {
  std::string says;
  FIELDS(says)
};
// Makes the type known by its bare name, which is also its key in a template.
COMPONENT(Label)

struct Friend : Component {
  // Not mentioned in the templates below, so it is bound by the field's own name, to an object
  // called Icon.
  Ref<Label> Icon;
  std::vector<Ref<SceneObject>> all;
  int count = 1;
  FIELDS(Icon, all, count)
};
COMPONENT(Friend)

namespace elsewhere {
// Differs from the first Label by its namespace alone, which the bare name does not show.
struct Label : Component {};
} // namespace elsewhere

struct TemplateTest : InWorld {};

TEST_F(TemplateTest, TwoComponentsOfOneNameEndTheStart) {
  // The registration ends the process, so EXPECT_EXIT runs it in a child and compares the exit
  // code and the message there.
  EXPECT_EXIT(RegisterComponent("Label", ComponentTypeOf<elsewhere::Label>()), testing::ExitedWithCode(1),
              "::Label and .*elsewhere::Label");
}

TEST_F(TemplateTest, ReferencesBindByTheNearestNameOrAPathAndCopiesKeepToThemselves) {
  // Two objects are called Icon. The field takes root's direct child, which is nearer, and the
  // path in "all" reaches the one inside the row. A dot means the object itself.
  const Node pattern = ParseJson(R"({"name": "root", "Friend": {"all": ["row/Icon", "."], "count": 5},
      "children": [{"name": "row", "children": [{"name": "Icon", "Label": {}}]}, {"name": "Icon", "Label": {}}]})");
  SceneObject& root = world.Scene().Adopt(Build(world, pattern, [](auto&, auto& what) { ADD_FAILURE() << what; }));
  Friend& original = *root.Get<Friend>();
  EXPECT_EQ(original.Icon, root.Child(1)->Get<Label>());
  EXPECT_EQ(original.all[0], root.Child("row/Icon"));
  Friend& copy = *root.Copy().Get<Friend>();
  EXPECT_EQ(copy.count, 5);
  // References within the copied tree must lead to the copy's own objects, not back to the
  // original's.
  EXPECT_EQ(copy.Icon, copy.Object().Child(1)->Get<Label>());
  EXPECT_EQ(copy.all[1], &copy.Object());
}

TEST_F(TemplateTest, ATemplateSaysWhatIsWrongAndWhere) {
  const auto mistakes = [&](const char* text) {
    std::vector<std::string> all;
    Build(world, ParseJson(text, "a.yaml"),
          [&](const Node& where, const std::string& what) { all.push_back(where.Place() + ": " + what); });
    return all;
  };
  // The wrong value stands on the second line of the text, hence a.yaml:2. The other mistake is
  // that no object called Icon exists for the field to bind to.
  EXPECT_THAT(mistakes("{\n\"Friend\": {\"all\": [], \"count\": \"many\"}}"),
              ElementsAre("a.yaml:2: \"count\" should be a whole number, not \"many\"",
                          testing::HasSubstr("finds no fitting object named \"Icon\"")));
  EXPECT_THAT(mistakes(R"({"Label": {"say": "x"}, "Nonsense": {}})"),
              ElementsAre(testing::HasSubstr("no field \"say\"; there are: says"), testing::HasSubstr("Nonsense")));
}

TEST_F(TemplateTest, AnUnknownValueNamesThoseThatThePartTakes) {
  // The part takes the keys that it uses itself with a $, icon and shows. Its name and tag are
  // ordinary keys, so the message leaves them out.
  const Node row = ParseJson(R"({"icon": "", "shows": "Value", "name": "$shows", "tag": "$icon"})");
  std::vector<std::string> mistakes;
  Include(
      ParseJson(R"({"children": [{"use": "row", "pictured": "m_Icon", "icon": "props/food"}]})"),
      [&](std::string_view) { return &row; }, [&](auto&, auto& what) { mistakes.push_back(what); });
  EXPECT_THAT(mistakes, ElementsAre(testing::HasSubstr("\"pictured\"; it takes icon, shows")));
}

TEST_F(TemplateTest, NoKeyAtTheTopIsLostWithoutAWord) {
  const Node hut = ParseJson(R"({"look": "hut", "name": "$look"})");
  const auto mistakesOf = [&](const char* json) {
    std::vector<std::string> mistakes;
    Include(
        ParseJson(json), [&](std::string_view) { return &hut; }, [&](auto&, auto& what) { mistakes.push_back(what); });
    return mistakes;
  };
  // Nothing is used here, so a misspelt key of a plain object has to be noticed as well.
  EXPECT_THAT(mistakesOf(R"({"name": "a", "actve": false})"), ElementsAre(testing::HasSubstr("\"actve\"")));
  EXPECT_THAT(mistakesOf(R"({"use": "hut", "lok": "well"})"),
              ElementsAre(testing::HasSubstr("\"lok\"; it takes look")));
  // The hut does not take "kind", but the caller uses it in its own tag, so it is no mistake.
  EXPECT_THAT(mistakesOf(R"({"use": "hut", "look": "well", "kind": "wet", "tag": "$kind"})"), testing::IsEmpty());
}

TEST_F(TemplateTest, UsedTemplatesAreOverlaid) {
  const Node button = ParseJson(R"({"name": "button", "Friend": {"count": 1, "all": []}, "children": [
      {"name": "box", "children": [{"name": "label", "Label": {}}]}]})");
  // The label sits inside the box in the button, yet it is named directly here: children are
  // matched by name at any depth. No child is called price, so that one is added at the end.
  const Node mine = ParseJson(R"({"use": "button", "name": "buy", "Friend": {"count": 2}, "children": [
      {"name": "label", "Label": {"says": "start"}}, {"name": "price"}]})");
  const Node whole = Include(
      mine, [&](std::string_view) { return &button; }, [](auto&, auto& what) { ADD_FAILURE() << what; });
  EXPECT_EQ(whole.Text("name"), "buy");
  EXPECT_EQ(whole.Find("Friend")->Text("count"), "2");
  const Node& children = *whole.Find("children");
  EXPECT_EQ(children.items[0].Find("children")->items[0].Find("Label")->Text("says"), "start");
  EXPECT_EQ(children.items[1].Text("name"), "price");
}

TEST_F(TemplateTest, UsedTemplatesTakeValues) {
  // Keys used with a $ carry their defaults here. The first child is kept only if icon has a
  // value.
  const Node button = ParseJson(R"({"text": "OK", "kind": "plain", "icon": "", "Label": {"says": "a $kind button"},
      "children": [{"if": "$icon", "name": "$icon"}, {"name": "label", "Label": {"says": "$text"}}]})");
  // A template that itself uses another: "Buy" has to pass through it to reach the button's label,
  // and its yellow replaces the plain.
  const Node yellow = ParseJson(R"({"use": "button", "kind": "yellow"})");
  std::vector<std::string> mistakes;
  const auto include = [&](const char* json) {
    return Include(
        ParseJson(json), [&](std::string_view name) { return name == "button" ? &button : &yellow; },
        [&](auto&, auto& what) { mistakes.push_back(what); });
  };
  const Node whole = include(R"({"name": "row", "children": [{"use": "yellow", "text": "Buy"},
                                                             {"use": "button", "icon": "coin", "txt": "?"},
                                                             {"use": "button", "kind": "$kind"}]})");
  const Node& first = whole.Find("children")->items[0];
  EXPECT_EQ(first.Find("Label")->Text("says"), "a yellow button");
  // This button was given no icon, so the label is its one child; the coin below brings the other
  // child back.
  ASSERT_EQ(first.Find("children")->items.size(), 1);
  EXPECT_EQ(first.Find("children")->items[0].Find("Label")->Text("says"), "Buy");
  EXPECT_EQ(whole.Find("children")->items[1].Find("children")->items[0].Text("name"), "coin");
  // The row has no value called kind, so the text stays as written instead of falling back to
  // "plain".
  EXPECT_EQ(whole.Find("children")->items[2].Find("Label")->Text("says"), "a $kind button"); // nobody gave it
  // The misspelt key is reported, while the $kind that nobody gave is not.
  EXPECT_THAT(mistakes, ElementsAre(testing::HasSubstr("\"txt\"")));
}

} // namespace
} // namespace ember
