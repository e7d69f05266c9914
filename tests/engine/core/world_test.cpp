// Lives of objects, the order of callbacks, and scene changes.
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/pool.h"
#include "engine/core/routine.h"
#include "engine/core/timers.h"
#include "tests/engine/in_world.h"

namespace ember {
namespace {

using testing::ElementsAre;

std::vector<std::string> story; // what happened, in order

struct Teller : Component {
  std::string hides; // the callback in which it hides its own object
  void Tell(const char* what) {
    story.push_back(Object().name + " " + what);
    if (hides == what) Object().SetActive(false);
  }
  void OnCreate() override { Tell("create"); }
  void OnEnable() override { Tell("enable"); }
  void OnStart() override { Tell("start"); }
  void OnFixed() override { Tell("fixed"); }
  void OnFrame() override { Tell("frame"); }
  void OnLate() override { Tell("late"); }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
  void OnPause(bool on) override { Tell(on ? "pause" : "resume"); }
  void OnFocus(bool on) override { Tell(on ? "focus" : "unfocus"); }
  FIELDS(hides)
};
COMPONENT(Teller)

struct Friend : Component {
  Ref<Teller> Icon;
  std::vector<Ref<SceneObject>> all;
  int count = 1;
  FIELDS(Icon, all, count)
};
COMPONENT(Friend)

struct WorldTest : InWorld {
  WorldTest() { story.clear(); }
  std::vector<std::string> Story() { return std::exchange(story, {}); }
  std::unique_ptr<SceneObject> FromJson(const char* text) {
    return Build(world, ParseJson(text), [](const Node&, const std::string& what) { ADD_FAILURE() << what; });
  }
};

TEST_F(WorldTest, ASceneIsCreatedWholeBeforeAnythingStarts) {
  world.LoadScene([&] {
    return FromJson(R"({"name": "A", "Teller": {}, "children": [
        {"name": "B", "Teller": {"hides": "create"}, "children": [{"name": "C", "Teller": {}}]},
        {"name": "D", "Teller": {}}, {"name": "E", "active": false, "Teller": {}}]})");
  });
  world.sceneLoaded.Listen(world.Persistent(), [](SceneObject&) { story.push_back("loaded"); });
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("A create", "B create", "C create", "D create", "A enable", "D enable", "loaded"));
  world.Frame(0.02);
  EXPECT_THAT(Story(),
              ElementsAre("A start", "D start", "A fixed", "D fixed", "A frame", "D frame", "A late", "D late"));
  world.Scene().Child("E")->SetActive(true);
  world.Scene().Child("E")->SetActive(false); // shown and hidden in one call: starts only when shown again
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("E create", "E enable", "E disable", "A frame", "D frame", "A late", "D late"));
}

// Tells of every step that systems see.
struct Stepper : System {
  static constexpr Step Steps[] = {Step::Input,      Step::Fixed,  Step::Agents, Step::Frame, Step::Timers,
                                   Step::Routines,   Step::Tweens, Step::Clips,  Step::Late,  Step::Removal,
                                   Step::EndOfFrame, Step::Layout, Step::Draw};
  void OnStep(Step step) override {
    static constexpr const char* Names[] = {"INPUT", "FIXED", "AGENTS", "FRAME",   "TIMERS", "ROUTINES", "TWEENS",
                                            "CLIPS", "LATE",  "END",    "REMOVAL", "LAYOUT", "DRAW"};
    story.push_back(Names[int(step)]);
  }
};
TEST_F(WorldTest, AFrameGoesThroughItsStepsInOrder) {
  Use<Stepper>();
  SceneObject& object = world.Scene().AddChild("A");
  Teller& teller = object.Add<Teller>();
  After(object, 0, [] { story.push_back("timer"); });
  const auto wait = [](Routine::Wait what, const char* name) -> Routine {
    co_await std::move(what);
    story.push_back(name);
  };
  teller.Run(wait(NextFrame(), "routine"));
  teller.Run(wait(EndOfFrame(), "end"));
  Story();
  world.Frame(0.045);
  EXPECT_THAT(Story(), ElementsAre("INPUT", "A start", "A fixed", "FIXED", "A fixed", "FIXED", "AGENTS", "A frame",
                                   "FRAME", "TIMERS", "timer", "ROUTINES", "routine", "TWEENS", "CLIPS", "A late",
                                   "LATE", "END", "end", "REMOVAL", "LAYOUT", "DRAW"));
  object.Destroy();
  world.Frame(0.001); // no fixed step is due
  EXPECT_THAT(Story(), ElementsAre("A disable", "INPUT", "AGENTS", "FRAME", "TIMERS", "ROUTINES", "TWEENS", "CLIPS",
                                   "LATE", "END", "A destroy", "REMOVAL", "LAYOUT", "DRAW"));
}

TEST_F(WorldTest, FixedStepsFollowTheTimeThatPassed) {
  world.Scene().AddChild("A").Add<Teller>();
  world.Frame(0.001);
  Story();
  world.Frame(5); // a hitch counts as 0.1 s
  EXPECT_EQ(std::count(story.begin(), story.end(), "A fixed"), 5);
}

TEST_F(WorldTest, EndedObjectsReadAsEmptyAtOnceAndGoAtTheEndOfTheFrame) {
  SceneObject& parent = world.Scene().AddChild("parent");
  SceneObject& arrow = parent.AddChild("arrow");
  Ref<Teller> teller = &arrow.Add<Teller>();
  Ref<SceneObject> trail = &arrow.AddChild("trail");
  bool late = false, saved = false;
  After(*teller, 0.1, [&] { late = true; });
  After(*trail, 0.1, [&] { saved = true; });
  arrow.Destroy();
  EXPECT_FALSE(teller);
  EXPECT_THAT([&] { teller->Tell("never"); },
              testing::ThrowsMessage<EmptyReference>("an empty reference to Teller was used"));
  EXPECT_EQ(parent.ChildCount(), 0);
  SceneObject& next = parent.AddChild("next");
  EXPECT_EQ(&next, parent.Child(0));
  trail->SetParent(world.Scene()); // moved out in time: it lives on
  Run(0.2);
  EXPECT_TRUE(trail);
  EXPECT_TRUE(saved);
  EXPECT_FALSE(late);
  EXPECT_EQ(Story().back(), "arrow destroy");
}

struct Suicidal : Component {
  int left = 3;
  void OnFrame() override {
    Object().Destroy();
    --left; // must still be there
  }
};
TEST_F(WorldTest, AComponentMayEndItsOwnObjectAndGoOn) {
  SceneObject& object = world.Scene().AddChild("it");
  object.Add<Suicidal>();
  object.Add<Teller>();
  Run(0.1);
  EXPECT_EQ(world.Scene().ChildCount(), 0);
}

struct EndsWhenHidden : Component {
  void OnFrame() override { story.push_back("frame"); }
  void OnDisable() override { Object().Destroy(); }
  void OnDestroy() override { story.push_back(Where().Position() == vec3(1, 0, 0) ? "destroy" : "lost its place"); }
};
struct EndsItsChildLast : Component {
  void OnDestroy() override { Object().Child(0)->Destroy(); }
};
TEST_F(WorldTest, LastCallbacksMayEndMore) {
  SceneObject& parent = world.Scene().AddChild("parent");
  parent.transform.SetPosition({1, 0, 0});
  parent.Add<EndsItsChildLast>();
  SceneObject& first = parent.AddChild("first");
  first.Add<EndsWhenHidden>();
  parent.AddChild("second").Add<Teller>();
  SceneObject& lonely = world.Scene().AddChild("lonely");
  lonely.transform.SetPosition({1, 0, 0});
  lonely.Add<EndsWhenHidden>();
  world.Frame(0.001);
  world.Frame(0.001);
  Story();
  lonely.SetActive(false);
  first.Get<EndsWhenHidden>()->SetEnabled(false); // ends it, too
  parent.AddChild("third").Add<Teller>();
  parent.Destroy();
  Story();
  world.Frame(0.001);
  std::vector<std::string> ends = Story();
  std::sort(ends.begin(), ends.end());
  EXPECT_THAT(ends, ElementsAre("destroy", "destroy", "second destroy", "third destroy"));
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre());
}

TEST_F(WorldTest, TheOldSceneFallsSilentWhenTheNextOneMayBegin) {
  world.Scene().AddChild("old").Add<Teller>();
  world.Frame(0.001);
  auto load = world.LoadScene([&] { return FromJson(R"({"name": "new", "Teller": {}})"); }, false);
  for (int i = 0; i < 10; ++i) world.Frame(0.001); // held at its end
  EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
  EXPECT_EQ(Story().back(), "old late");
  load->Activate();
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("old disable", "old destroy", "new create", "new enable"));
  EXPECT_TRUE(load->Done());
}

struct BeginsTheNext : Component {
  Ref<SceneLoad> load;
  void OnFrame() override { load->Activate(); }
};
TEST_F(WorldTest, EvenTheRestOfTheObjectThatLetsTheNextSceneBeginFallsSilent) {
  SceneObject& object = world.Scene().AddChild("old");
  object.Add<BeginsTheNext>().load = world.LoadScene([&] { return FromJson("{}"); }, false);
  object.Add<Teller>();
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("old create", "old enable", "old start", "old disable", "old destroy"));
}

struct Keeper : Component {};
struct AsksAtItsEnd : Component {
  void OnDestroy() override { story.push_back(World::Get().Manager<Keeper>() ? "found" : "none"); }
};
TEST_F(WorldTest, WhatSurvivesGoesOnAndNothingIsMadeWhileASceneEnds) {
  for (const bool kept : {false, true}) {
    SceneObject& manager = world.Scene().AddChild("manager");
    manager.Add<Teller>();
    if (kept) manager.Add<Keeper>();
    world.Scene().AddChild("old").Add<AsksAtItsEnd>();
    bool rang = false;
    After(manager, 0.05, [&] { rang = true; });
    world.LoadScene([&] { return FromJson(R"({"name": "new"})"); });
    manager.Survive(); // after its scene fell silent, and before it has started
    Story();
    world.Frame(0.001);
    EXPECT_THAT(Story(), ElementsAre("manager start", "manager frame", "manager late", kept ? "found" : "none"));
    Run(0.1);
    EXPECT_TRUE(rang);
    EXPECT_EQ(world.Persistent().Child("manager"), &manager);
    manager.Destroy();
    world.Frame(0.001);
  }
}

struct Fails : Component {
  void OnStart() override {
    Object().Destroy();
    throw std::runtime_error("fails");
  }
};
TEST_F(WorldTest, AComponentMayFailAfterItHasEndedItself) {
  std::vector<std::string> log;
  LogListener listener([&](const LogLine& line) { log.push_back(line.text); });
  world.Scene().AddChild("it").Add<Fails>();
  Run(0.1);
  EXPECT_THAT(log, ElementsAre("Fails::OnStart: fails"));
}

TEST_F(WorldTest, AManagerIsFoundEvenWhereNothingRunsYetAndThereIsOnlyOne) {
  std::vector<std::string> log;
  LogListener listener([&](const LogLine& line) { log.push_back(line.text); });
  SceneObject& hidden = world.Scene().AddChild("hidden");
  hidden.SetActive(false);
  Keeper& first = hidden.Add<Keeper>();
  hidden.Add<Keeper>(); // even on the same object
  world.Scene().AddChild("second").Add<Keeper>();
  EXPECT_EQ(world.Manager<Keeper>(), &first);
  EXPECT_EQ(world.Manager<Keeper>(), &first);
  EXPECT_EQ(world.Scene().ChildCount(), 1);
  EXPECT_THAT(log, ElementsAre("场景出现多个单例实例：Keeper，请修复该问题，否则会造成不可预估的后果"));
  hidden.Destroy();
  EXPECT_EQ(world.Manager<Keeper>()->Object().name, "Keeper");
}

TEST_F(WorldTest, ReferencesBindByTheNearestNameOrAPathAndCopiesKeepToThemselves) {
  SceneObject& root = world.Scene().Adopt(FromJson(R"({"name": "root", "Friend": {"all": ["row/Icon", "."], "count": 5},
      "children": [{"name": "row", "children": [{"name": "Icon", "Teller": {}}]}, {"name": "Icon", "Teller": {}}]})"));
  Friend& original = *root.Get<Friend>();
  EXPECT_EQ(original.Icon, root.Child(1)->Get<Teller>());
  EXPECT_EQ(original.all[0], root.Child("row/Icon"));
  Friend& copy = *root.Copy().Get<Friend>();
  EXPECT_EQ(copy.count, 5);
  EXPECT_EQ(copy.Icon, copy.Object().Child(1)->Get<Teller>());
  EXPECT_EQ(copy.all[1], &copy.Object());
}

TEST_F(WorldTest, ATemplateSaysWhatIsWrongAndWhere) {
  const auto mistakes = [&](const char* text) {
    std::vector<std::string> all;
    Build(world, ParseJson(text, "a.yaml"),
          [&](const Node& where, const std::string& what) { all.push_back(where.Place() + ": " + what); });
    return all;
  };
  EXPECT_THAT(mistakes("{\n\"Friend\": {\"all\": [], \"count\": \"many\"}}"),
              ElementsAre("a.yaml:2: \"count\" should be a whole number, not \"many\"",
                          testing::HasSubstr("finds no fitting object named \"Icon\"")));
  EXPECT_THAT(mistakes(R"({"Teller": {"hide": "x"}, "Nonsense": {}})"),
              ElementsAre(testing::HasSubstr("no field \"hide\"; there are: hides"), testing::HasSubstr("Nonsense")));
}

TEST_F(WorldTest, UsedTemplatesAreOverlaid) {
  const Node button = ParseJson(R"({"name": "button", "Friend": {"count": 1, "all": []}, "children": [
      {"name": "box", "children": [{"name": "label", "Teller": {}}]}]})");
  const Node mine = ParseJson(R"({"use": "button", "name": "buy", "Friend": {"count": 2}, "children": [
      {"name": "label", "Teller": {"hides": "start"}}, {"name": "price"}]})");
  const Node whole = Include(
      mine, [&](std::string_view) { return &button; }, [](auto&, auto& what) { ADD_FAILURE() << what; });
  EXPECT_EQ(whole.Text("name"), "buy");
  EXPECT_EQ(whole.Find("Friend")->Text("count"), "2");
  const Node& children = *whole.Find("children");
  EXPECT_EQ(children.items[0].Find("children")->items[0].Find("Teller")->Text("hides"), "start");
  EXPECT_EQ(children.items[1].Text("name"), "price");
}

TEST_F(WorldTest, UsedTemplatesTakeValues) {
  const Node button = ParseJson(R"({"text": "OK", "kind": "plain", "icon": "", "Teller": {"hides": "a $kind button"},
      "children": [{"if": "$icon", "name": "$icon"}, {"name": "label", "Teller": {"hides": "$text"}}]})");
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
  EXPECT_EQ(first.Find("Teller")->Text("hides"), "a yellow button");
  ASSERT_EQ(first.Find("children")->items.size(), 1);
  EXPECT_EQ(first.Find("children")->items[0].Find("Teller")->Text("hides"), "Buy");
  EXPECT_EQ(whole.Find("children")->items[1].Find("children")->items[0].Text("name"), "coin");
  EXPECT_EQ(whole.Find("children")->items[2].Find("Teller")->Text("hides"), "a $kind button"); // nobody gave it
  EXPECT_THAT(mistakes, ElementsAre(testing::HasSubstr("\"txt\"")));
}

TEST_F(WorldTest, FocusGoesBeforePauseAndEveryActiveComponentHears) {
  world.Scene().AddChild("A").Add<Teller>();
  Story();
  world.SetFocus(false);
  world.SetPaused(true);
  world.SetPaused(false);
  world.SetFocus(true);
  EXPECT_THAT(Story(), ElementsAre("A unfocus", "A pause", "A resume", "A focus"));
}

// ---- pools ----

struct PoolTest : WorldTest {
  PoolTest() {
    Use<Pool>().source = [](const std::string& name) {
      return name == "arrow" ? std::make_shared<Node>(ParseJson(R"({"name": "arrow", "Teller": {}})")) : nullptr;
    };
  }
};
TEST_F(PoolTest, EveryLifeIsNewAndADelayedReturnBelongsToOne) {
  Pool& pool = Use<Pool>();
  Ref<SceneObject> first = pool.Spawn("arrow", nullptr, {1, 2, 3});
  EXPECT_EQ(first->transform.Position(), vec3(1, 2, 3));
  first->Get<Teller>()->hides = "changed";
  bool then = false;
  pool.ReturnAfter(first.get(), 2, [&] { then = true; });
  pool.Return(first.get());
  Ref<SceneObject> second = pool.Spawn("arrow");
  EXPECT_FALSE(first);
  EXPECT_EQ(second->Get<Teller>()->hides, "");
  Run(3);
  EXPECT_TRUE(second);
  EXPECT_TRUE(then); // whoever waits for it isn't left waiting
  pool.ReturnAll();
  EXPECT_FALSE(second);
  EXPECT_EQ(pool.Spawn("nothing"), nullptr);
}

// ---- timers and routines ----

TEST_F(WorldTest, TimersRunOnScaledTimeWhateverTheirObjectDoes) {
  SceneObject& object = world.Scene().AddChild("A");
  int scaled = 0, unscaled = 0, often = 0;
  After(object, 0.5, [&] { ++scaled; });
  After(
      object, 0.5, [&] { ++unscaled; }, TimeKind::Unscaled);
  Every(object, 0.1, 0.1, [&] { ++often; });
  object.SetActive(false);
  Span window, other;
  world.clock.Pause(window);
  world.clock.Pause(other);
  world.clock.Resume(other);
  Run(1);
  EXPECT_EQ(scaled, 0);
  EXPECT_EQ(unscaled, 1);
  window.End();
  Run(0.55);
  EXPECT_EQ(scaled, 1);
  EXPECT_EQ(often, 5);
}

TEST_F(WorldTest, ALateTimerFiresOnceAndKeepsItsBeat) {
  int fired = 0;
  Every(world.Scene(), 0.05, 0.05, [&] { ++fired; });
  const std::pair<double, int> frames[] = {{0.04, 0}, {0.1, 1}, {0.005, 1}, {0.005, 2}, {0.04, 2}, {0.01, 3}};
  for (auto [length, expected] : frames) {
    world.Frame(length);
    EXPECT_EQ(fired, expected) << world.clock.Now();
  }
}

struct Worker : Component {
  Routine Count(std::string name, int times) {
    for (int i = 0; i < times; ++i) {
      story.push_back(name);
      co_await Seconds(0.1);
    }
  }
  Routine Both() {
    co_await Count("inner", 2);
    story.push_back("outer");
  }
  Routine Hide() {
    Object().SetActive(false);
    story.push_back("until the next wait");
    co_await NextFrame();
    story.push_back("never");
  }
};
TEST_F(WorldTest, RoutinesWaitForEachOtherAndEndWithTheirObjectsActivity) {
  Worker& worker = world.Scene().AddChild("A").Add<Worker>();
  worker.Run(worker.Both());
  EXPECT_THAT(Story(), ElementsAre("inner"));
  Run(0.25);
  EXPECT_THAT(Story(), ElementsAre("inner", "outer"));
  worker.Run(worker.Count("a", 5));
  worker.Run(worker.Hide());
  Run(1);
  worker.Object().SetActive(true);
  Run(1);
  EXPECT_THAT(Story(), ElementsAre("a", "until the next wait"));
  worker.Run(worker.Count("b", 2));
  worker.SetEnabled(false); // only its object's activity counts
  Run(0.15);
  worker.Run(worker.Count("c", 2));
  worker.Object().SetActive(false);
  worker.Object().SetActive(true);
  Run(1);
  EXPECT_THAT(Story(), ElementsAre("b", "b", "c"));
}

// ---- events ----

TEST(EventTest, ListenersMayComeGoAndFailWhileItIsRaised) {
  Event<int> event;
  Span a, b;
  std::string heard;
  int self = event.Listen(a, [&](int depth) {
    heard += 'a';
    event.Remove(self);
    event.Listen(a, [&](int) { heard += 'n'; });
    if (depth > 0) event(depth - 1);
  });
  event.Listen(a, [&](int) { throw std::runtime_error("fails"); });
  event.Listen(b, [&](int) { heard += 'b'; });
  event(1);
  EXPECT_EQ(std::exchange(heard, ""), "abnb");
  Event<int> last;
  last.Listen(a, [&](int) { b.End(); });
  last.Listen(b, [&](int) { heard += 'b'; }); // its owner ends before its turn
  last(0);
  EXPECT_EQ(heard, "");
}

TEST(EventTest, NoListenerOfAValueHearsAnOlderOneLast) {
  Value<int> value(1);
  Span owner;
  std::vector<int> first, second;
  value.Watch(owner, [&](int now) {
    first.push_back(now);
    if (now == 2) value = 3;
  });
  value.Watch(owner, [&](int now) { second.push_back(now); });
  value = 2;
  EXPECT_THAT(first, ElementsAre(1, 2, 3));
  EXPECT_THAT(second, ElementsAre(1, 3));
  std::vector<int> third;
  value.Watch(owner, [&](int now) {
    third.push_back(now);
    value = 4; // in its very first call
  });
  EXPECT_THAT(third, ElementsAre(3, 4));
  Value<int> other(5);
  value = other; // the number, not the listeners
  EXPECT_THAT(third, ElementsAre(3, 4, 5, 4));
}

TEST(EventTest, ListenersOfAMapMayChangeItWhileTheyAreTold) {
  OrderedMap<std::string, int> saved;
  const std::string wood = "a name too long to lie in the text itself";
  WatchedMap<std::string, int> map(saved);
  Span owner;
  std::string told;
  map.added.Listen(owner, [&](const std::string& key, int value) { told += "+" + key.substr(0, 1) + ToText(value); });
  map.replaced.Listen(owner, [&](auto& key, int old, int now) {
    told += "=" + ToText(old) + ToText(now);
    if (now == 3) map.Clear();
    EXPECT_EQ(key, wood);
  });
  map.removed.Listen(owner, [&](auto& key, int) {
    map.Clear();
    told += "-" + key.substr(0, 1);
  });
  map.cleared.Listen(owner, [&] {
    told += "0";
    if (told.size() < 20) map.Set("new", 7);
  });
  size_t count = 0;
  map.counted.Listen(owner, [&](size_t now) { count = now; });
  map.Set(wood, 1);
  map.Set(wood, 1);
  map.Set(saved.begin()->first, 3); // its key goes while they are told
  EXPECT_EQ(std::exchange(told, ""), "+a1=11=130+n7");
  EXPECT_EQ(count, 1u);
  map.Remove(saved.begin()->first);
  EXPECT_EQ(told, "0+n7-n");
  EXPECT_EQ(count, saved.size());
}

} // namespace
} // namespace ember
