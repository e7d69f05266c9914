// Lives of objects, the order of callbacks, and scene changes.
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
    // The line is written before the object is hidden, because SetActive may call OnDisable from
    // within and that line has to come second.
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

struct WorldTest : InWorld {
  WorldTest() { story.clear(); }
  std::vector<std::string> Story() { return std::exchange(story, {}); }
  std::unique_ptr<SceneObject> FromJson(const char* text) {
    // Whatever Build has to say against the text fails the test, so a slip in the JSON can't pass
    // for a result.
    return Build(world, ParseJson(text), [](const Node&, const std::string& what) { ADD_FAILURE() << what; });
  }
};

TEST_F(WorldTest, ASceneIsCreatedWholeBeforeAnythingStarts) {
  // B hides itself in its create, so neither B nor C below it is enabled, though C has still been
  // created. E comes inactive, and even its create waits until it is first shown.
  world.LoadScene([&] {
    return FromJson(R"({"name": "A", "Teller": {}, "children": [
        {"name": "B", "Teller": {"hides": "create"}, "children": [{"name": "C", "Teller": {}}]},
        {"name": "D", "Teller": {}}, {"name": "E", "active": false, "Teller": {}}]})");
  });
  // The listener hangs on the persistent object because the present scene is about to be replaced.
  world.sceneLoaded.Listen(world.Persistent(), [](SceneObject&) { story.push_back("loaded"); });
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("A create", "B create", "C create", "D create", "A enable", "D enable", "loaded"));
  // A fixed step lasts 0.02 s, so one is due here. All starts come before it, one frame after the
  // scene was enabled.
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
  // This list says which steps are heard, not when: Removal stands before EndOfFrame here, yet END
  // is heard first.
  static constexpr Step Steps[] = {Step::Input,      Step::Fixed,  Step::Agents, Step::Frame, Step::Timers,
                                   Step::Routines,   Step::Tweens, Step::Clips,  Step::Late,  Step::Removal,
                                   Step::EndOfFrame, Step::Layout, Step::Draw};
  void OnStep(Step step) override {
    // Indexed by the value of the step, so the names have to stand in the order of the enum.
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
  // The lambda captures nothing on purpose: captures would live in the lambda object, while
  // parameters are kept in the routine's own frame across its waits.
  const auto wait = [](Routine::Wait what, const char* name) -> Routine {
    co_await std::move(what);
    story.push_back(name);
  };
  teller.Run(wait(NextFrame(), "routine"));
  teller.Run(wait(EndOfFrame(), "end"));
  Story();
  // 0.045 s holds two fixed steps of 0.02 and leaves 0.005 over. Components hear a step before the
  // systems do, while the timer and the routines run after Stepper has heard theirs.
  world.Frame(0.045);
  EXPECT_THAT(Story(), ElementsAre("INPUT", "A start", "A fixed", "FIXED", "A fixed", "FIXED", "AGENTS", "A frame",
                                   "FRAME", "TIMERS", "timer", "ROUTINES", "routine", "TWEENS", "CLIPS", "A late",
                                   "LATE", "END", "end", "REMOVAL", "LAYOUT", "DRAW"));
  // The disable comes within this call, before the next frame's INPUT; the destroy waits for the
  // end of that frame, just before systems hear REMOVAL.
  object.Destroy();
  world.Frame(0.001); // no fixed step is due
  EXPECT_THAT(Story(), ElementsAre("A disable", "INPUT", "AGENTS", "FRAME", "TIMERS", "ROUTINES", "TWEENS", "CLIPS",
                                   "LATE", "END", "A destroy", "REMOVAL", "LAYOUT", "DRAW"));
}

TEST_F(WorldTest, FixedStepsFollowTheTimeThatPassed) {
  world.Scene().AddChild("A").Add<Teller>();
  world.Frame(0.001);
  Story();
  // 0.1 s makes 0.1 / 0.02 = 5 fixed steps, where the full 5 s would make 250.
  world.Frame(5); // a hitch counts as 0.1 s
  EXPECT_EQ(std::count(story.begin(), story.end(), "A fixed"), 5);
}

TEST_F(WorldTest, EndedObjectsReadAsEmptyAtOnceAndGoAtTheEndOfTheFrame) {
  SceneObject& parent = world.Scene().AddChild("parent");
  SceneObject& arrow = parent.AddChild("arrow");
  Ref<Teller> teller = &arrow.Add<Teller>();
  Ref<SceneObject> trail = &arrow.AddChild("trail");
  bool late = false, saved = false;
  // One timer belongs to the component that ends with the arrow, the other to its child, which can
  // still be reached and moved away until the frame ends.
  After(*teller, 0.1, [&] { late = true; });
  After(*trail, 0.1, [&] { saved = true; });
  arrow.Destroy();
  EXPECT_FALSE(teller);
  EXPECT_THAT([&] { teller->Tell("never"); },
              testing::ThrowsMessage<EmptyReference>("an empty reference to Teller was used"));
  // An ended object leaves its parent's list at once, so the next child takes index 0.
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
  // Added second, so its turn in the frame step comes after the object has been ended by its
  // neighbour.
  object.Add<Teller>();
  Run(0.1);
  EXPECT_EQ(world.Scene().ChildCount(), 0);
}

struct EndsWhenHidden : Component {
  void OnFrame() override { story.push_back("frame"); }
  // This may run while the object is already being ended from above, so ending has to bear being
  // asked for twice.
  void OnDisable() override { Object().Destroy(); }
  // The objects lie at x = 1, "first" only through its parent. The right answer here needs the
  // parent's transform to be still there and still linked.
  void OnDestroy() override { story.push_back(Where().Position() == vec3(1, 0, 0) ? "destroy" : "lost its place"); }
};
struct EndsItsChildLast : Component {
  // "first" has been ended by then and no longer counts, so this is "second", which is already on
  // its way out with its parent. It must still hear its destroy just once.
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
  // Created but not yet started when its parent ends: it has to hear its destroy all the same.
  parent.AddChild("third").Add<Teller>();
  parent.Destroy();
  Story();
  world.Frame(0.001);
  std::vector<std::string> ends = Story();
  // The order among objects that end together is left open, so the lines are sorted before they
  // are compared.
  std::sort(ends.begin(), ends.end());
  EXPECT_THAT(ends, ElementsAre("destroy", "destroy", "second destroy", "third destroy"));
  // One more frame shows that nobody is told of the end a second time.
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre());
}

TEST_F(WorldTest, TheOldSceneFallsSilentWhenTheNextOneMayBegin) {
  world.Scene().AddChild("old").Add<Teller>();
  world.Frame(0.001);
  // With false the load stops at 0.9 and waits for Activate, while the old scene goes on getting
  // its frames.
  auto load = world.LoadScene([&] { return FromJson(R"({"name": "new", "Teller": {}})"); }, false);
  for (int i = 0; i < 10; ++i) world.Frame(0.001); // held at its end
  EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
  EXPECT_EQ(Story().back(), "old late");
  load->Activate();
  world.Frame(0.001);
  // The old scene is gone before anything in the new one is created. "old frame" is missing
  // although a frame went by, and "new start" is left to the next one.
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
  // Added after the component that activates the load, so its OnFrame would come later in the same
  // step. It has started, but hears neither frame nor late.
  object.Add<Teller>();
  world.Frame(0.001);
  EXPECT_THAT(Story(), ElementsAre("old create", "old enable", "old start", "old disable", "old destroy"));
}

struct Keeper : Component {};
struct AsksAtItsEnd : Component {
  // Manager makes a missing manager at other times, as a later test shows. While a scene ends it
  // has to return null instead, or the new object would land in a scene that is going away.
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
    // Survive moves the object under the persistent one, and with it go its unfinished start and
    // its timer. In the second round it also carries the Keeper, which is then found.
    manager.Survive(); // after its scene fell silent, and before it has started
    Story();
    world.Frame(0.001);
    EXPECT_THAT(Story(), ElementsAre("manager start", "manager frame", "manager late", kept ? "found" : "none"));
    Run(0.1);
    EXPECT_TRUE(rang);
    EXPECT_EQ(world.Persistent().Child("manager"), &manager);
    // Ended and removed, so that the second round doesn't meet this manager or its Keeper under
    // the persistent object.
    manager.Destroy();
    world.Frame(0.001);
  }
}

struct Fails : Component {
  void OnStart() override {
    Object().Destroy();
    // The throw leaves a callback of an object that has already ended. It is logged with the
    // component and the callback, and six frames bring no second try.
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
  // Two extra managers bring one message. The object "second" is gone as a whole, and the inactive
  // "hidden" stays with the first.
  EXPECT_EQ(world.Scene().ChildCount(), 1);
  EXPECT_THAT(log, ElementsAre("场景出现多个单例实例：Keeper，请修复该问题，否则会造成不可预估的后果"));
  hidden.Destroy();
  // With none left, asking makes a new manager on an object named after its type.
  EXPECT_EQ(world.Manager<Keeper>()->Object().name, "Keeper");
}

TEST_F(WorldTest, FocusGoesBeforePauseAndEveryActiveComponentHears) {
  world.Scene().AddChild("A").Add<Teller>();
  Story();
  // No frame has run, so the component hasn't started. Being active is enough to hear these calls,
  // and they come at once.
  world.SetFocus(false);
  world.SetPaused(true);
  world.SetPaused(false);
  world.SetFocus(true);
  EXPECT_THAT(Story(), ElementsAre("A unfocus", "A pause", "A resume", "A focus"));
}

// ---- pools ----

struct PoolTest : WorldTest {
  PoolTest() {
    // Each known name gives a fresh template, any other gives null, which Spawn hands on as a null
    // object. Use returns the same pool to the tests, so the source set here serves them.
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
  // This return is due after 2 s but its object goes back at once. When its time comes within the
  // 3 s below, it has to call back and yet leave alone the second life.
  pool.ReturnAfter(first.get(), 2, [&] { then = true; });
  pool.Return(first.get());
  Ref<SceneObject> second = pool.Spawn("arrow");
  EXPECT_FALSE(first);
  // A field changed in the first life is back at its template's value in the second.
  EXPECT_EQ(second->Get<Teller>()->hides, "");
  Run(3);
  EXPECT_TRUE(second);
  EXPECT_TRUE(then); // whoever waits for it isn't left waiting
  pool.ReturnAll();
  EXPECT_FALSE(second);
  EXPECT_EQ(pool.Spawn("nothing"), nullptr);
}

} // namespace
} // namespace ember
