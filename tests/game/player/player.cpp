/*
 * Plays the game as a person would, through taps and swipes on its own screen, and keeps a story
 * of what came of it. Play calls Act over and over, and Act tries one deed after another until one
 * of them reports that it used the turn. Deeds find buttons with Press and buildings with Visit,
 * and both let the game run through Wait. Two times steer the choices: last_, when something
 * worthwhile last happened, and tried_, which keeps a vain or recent attempt from being repeated
 * at once. Events of the game reach the same story through Listen.
 */
#include "tests/game/player/player.h"
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/platform/unbiased_clock.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/world/camera.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/buildings/put_building.h"
#include "game/cards/growth.h"
#include "game/cave/cave.h"
#include "game/combat/monster_box_award.h"
#include "game/combat/sea_rover.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/rewards/treasure_box.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/idea_order.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/card_tables.h"
#include "game/tables/constants.h"
#include "game/tables/offer_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/technology_tables.h"
#include "game/ui/cards/hero_words.h"
#include "game/ui/cave/play_new_level.h"
#include "game/ui/tasks/task_panel.h"
#include "game/villagers/ai_mgr.h"
#include <cstdio>

namespace Orbek {
namespace {

constexpr int Boat = 1023, Lighthouse = 1001, Camp = 1003, Canteen = 1019, Tower = 1012, Food = 2, Wood = 3, Stone = 4,
              MapPieces = 14;
constexpr std::array Always = {Food, Wood, Stone};
// Kinds whose crew counts as defence; Defence and Bare both go by this list.
constexpr std::array Armed = {1012, 1013, 1015, 1022, 1024, 1026};

std::string Name(int kind) { return LanguageMgr::GetNewTranstion(DBuildingInfo_DataGetter::GetDataByID(kind).Name); }

// The towers and barracks with somebody in them: how many of a kind, and the sum of their levels.
std::string Defence() {
  // Two posts of one kind at levels 2 and 3 with crews, and a third one empty, come out as "2 ...
  // of 5 levels".
  std::map<int, std::pair<int, int>> posts;
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (std::ranges::count(Armed, one->g_BuildID()) && !one->_MonkeyGarr.empty())
      ++posts[one->g_BuildID()].first, posts[one->g_BuildID()].second += one->g_BuildLevel();
  std::string text;
  for (auto& [kind, post] : posts) text += Format(", {0} {1} of {2} levels", post.first, Name(kind), post.second);
  return text;
}

// Of what is always needed there should be so much: food for some minutes, wood and stone for something small.
int Reserve() { return 10 * int(AIMgr::Ins()._AllAI.size()); }

// What its next level takes, if fame allows it.
OrderedMap<int, int> Wanted(int kind) {
  // Looks at the first building of the kind, so one must exist; front() has no answer for an empty
  // list.
  const auto& one = BuildingMgr::Ins().OfID(kind).front();
  const auto* next = CatcheTable::GetBuildLvData(kind, one->g_BuildLevel() + 1);
  // An empty map stands for three cases: there is no next level, the building's endurance is not
  // full, or prosperity is below HonorNum. Callers then find nothing lacking.
  const bool may = next && one->m_IsFillEndurance() && next->HonorNum <= GMData::Data()._UIMainData.prosperity;
  return may ? CostOf(kind, one->g_BuildLevel() + 1) : OrderedMap<int, int>();
}
// What there is too little of for it, and of what that is made of.
OrderedMap<int, int> Lacking(int kind) {
  OrderedMap<int, int> goods;
  for (auto& [id, number] : Wanted(kind))
    if (const int has = GlobalFunction::GetProp(id); has < number) goods[id] = number - has;
  // Goes one step back to raw materials. With 70 of a product lacking and a ConvertRota of 2, 140
  // of the input are needed; if the store holds less, the whole 140 is noted, not the difference.
  // An input noted here counts for buildings later in the list.
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds) {
    const auto& trade = one->m_DataInfo();
    const int input = int(trade.ConvertRota * float(goods.Get(trade.SavePropID)));
    if (trade.NeedPropID > 0 && input > GlobalFunction::GetProp(trade.NeedPropID)) goods[trade.NeedPropID] = input;
  }
  return goods;
}
std::string Lacks(int kind) {
  std::string text;
  for (auto& [id, number] : Lacking(kind))
    text += Format(", {0} {1}", number, LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(id).name));
  // substr(2) drops the leading comma and space; on an empty text it would throw, hence the test
  // before it.
  return text.empty() ? "" : Format("; {0} lacks {1}", Name(kind), text.substr(2));
}
// Who works where.
std::string Crews() {
  std::map<int, std::pair<int, int>> crews;
  // Sums over all finished buildings of a kind: crews of 1 of 2 and 2 of 3 show as 3/5.
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (one->m_BuildComplete() && one->m_MonkeyNum() > 0)
      crews[one->g_BuildID()].first += int(one->_MonkeyGarr.size()),
          crews[one->g_BuildID()].second += one->m_MonkeyNum();
  std::string text;
  for (auto& [kind, crew] : crews) text += Format(", {0} {1}/{2}", Name(kind), crew.first, crew.second);
  return text;
}
// Judges the goods that a building makes, by a floor and by the next levels of boat and
// lighthouse. With 8 villagers food, wood and stone are short below 80, other goods below 20. A
// SavePropID of zero or less means that it makes nothing to be short of.
bool Lacks(const BuildingBase& goodsOf) {
  const int goods = goodsOf.m_DataInfo().SavePropID;
  if (goods <= 0) return false;
  const int least = std::ranges::count(Always, goods) ? Reserve() : 20; // something always asks for a little of it
  return GlobalFunction::GetProp(goods) < least || Lacking(Boat).Contains(goods) || Lacking(Lighthouse).Contains(goods);
}

// Raiders are on their way, and nobody stands on this one.
bool Bare(const BuildingBase& tower) {
  // A post without places is left out, since nobody could be sent there and it would count as bare
  // for the whole raid.
  return std::ranges::count(Armed, tower.g_BuildID()) && tower.m_BuildComplete() && tower.m_MonkeyNum() > 0 &&
         tower._MonkeyGarr.empty() && SeaRover::IsNear();
}
bool AnyBare() {
  return std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [](auto& one) { return Bare(*one); });
}

} // namespace

// Fractions are cut off and hours appear from 3600 on: 65.9 gives 1:05, and 3725 gives 1:02:05.
std::string Clock(double seconds) {
  const int s = int(seconds);
  char text[16];
  if (s >= 3600) std::snprintf(text, sizeof text, "%d:%02d:%02d", s / 3600, s / 60 % 60, s % 60);
  else std::snprintf(text, sizeof text, "%d:%02d", s / 60, s % 60);
  return text;
}

Player::Player(Game& game, uint32_t seed, Habit habit, double before) : game_(game), habit_(habit), before_(before) {
  // Both generators start from the same seed, so what is drawn from them follows from that one
  // number.
  random_.Seed(seed);
  ruleRandom.Seed(seed);
  Listen();
}

// before_ holds the time that passed ahead of the present world, so that the story's time runs on
// across the restart in ComeBack.
double Player::Now() const { return before_ + World::Get().clock.UnscaledNow(); }

// A worthwhile line ends the idle span that began at last_ and may set a new longest_. Staff,
// Spares and Play measure their patience from last_, so deaths and complaints pass false: they
// must not look like progress.
void Player::Say(const std::string& what, bool worth) {
  const double now = Now();
  if (worth) {
    longest_ = std::max(longest_, now - last_);
    last_ = now;
    deeds_.push_back(now);
  }
  // Stored even when nothing is printed, because Happened searches the story.
  story_.push_back(what);
  if (!print) return;
  std::printf("%8s  %-46s people %d/%d  fame %d  food %d soup %d wood %d stone %d gold %d "
              "planks %d ingots %d\n",
              Clock(now).c_str(), what.c_str(), int(AIMgr::Ins()._AllAI.size()), BuildingMgr::Ins().g_MaxPeopleAdd(),
              GMData::Data()._UIMainData.prosperity, GlobalFunction::GetProp(2), GlobalFunction::GetProp(12),
              GlobalFunction::GetProp(3), GlobalFunction::GetProp(4), GlobalFunction::GetProp(13),
              GlobalFunction::GetProp(6), GlobalFunction::GetProp(7));
  std::fflush(stdout);
}
// A part of a line is enough: "RAID WON" finds "RAID WON wave 3, gate 75 %". Upper and lower case
// must match.
bool Player::Happened(std::string_view what) const {
  return std::ranges::any_of(story_, [&](auto& line) { return line.find(what) != line.npos; });
}

// Tells what the game reports by itself. Build and Upgrade tell of the order; these listeners tell
// when the building stands or the level is reached, so one deed can give two lines at different
// times.
void Player::Listen() {
  BuildingMgr::OnBuildCompleteCallBack.Listen(ears_,
                                              [this](BuildingBase& one) { Say(Name(one.g_BuildID()) + " stands"); });
  BuildingMgr::OnBuildUplevelCallBack.Listen(ears_, [this](BuildingBase& one) {
    Say(Format("{0} is at level {1}", Name(one.g_BuildID()), one.g_BuildLevel()));
  });
  GameEventSystem::OnDeathNews.Listen(ears_, [this](DeathType cause) {
    static constexpr std::array Words = {"who knows what", "no sleep", "hunger",           "sickness",
                                         "a wound",        "an enemy", "a leopard's bite", "a fight with a beast"};
    // Words is indexed by the number of the cause, so it must keep the order and length of
    // DeathType.
    Say(Format("SOMEBODY DIED of {0}", Words[size_t(cause)]), false);
  });
  SeaRover::OnNews.Listen(ears_, [this](RaidNews news) {
    static constexpr std::array Words = {"a sail!",   "they come in 10 seconds",  "they land", "RAID WON",
                                         "RAID LOST", "the raiders leave at dawn"};
    const GMWall& wall = GMWall::Ins();
    const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
    // Both the index and the comparison with Repelled rest on the order of RaidNews. A gate with
    // 45 of 60 left reads 75 %. The max with 1 prevents a division by zero, and a missing
    // lighthouse reads 0 %.
    Say(Format(news < RaidNews::Repelled ? "{0} wave {1}" : "{0} wave {1}, gate {2} %, lighthouse {3} %",
               Words[size_t(news)], PlayerDataMgr::GetSeaRoverSave().InvadeBoNum,
               100 * wall.gateHp / std::max(1, wall.allHp),
               lighthouse ? 100 * lighthouse->g_CurrHP() / std::max(1, lighthouse->g_MaxHP()) : 0) +
        (news == RaidNews::Landing ? Defence() : ""));
  });
}

// ---- fingers ----

void Player::Wait(double seconds) {
  // Each pause runs the game for that long and then lets both watchers look, so loops that wait
  // through here keep the logs of hunger and shortage going.
  game_.Run(std::chrono::duration<double>(seconds));
  hunger.Look(Now());
  shortage.Look(Now());
  if (pictures.empty() || Now() < picture_) return;
  // The next picture is due 4 seconds later while a guide leads, otherwise 30. The name is the
  // whole second, padded so that files sort by time: 75.4 gives /00075.png.
  picture_ = Now() + (GuideMgr::Leads() ? 4 : 30);
  char name[32];
  std::snprintf(name, sizeof name, "/%05d.png", int(Now()));
  game_.Shot(pictures + name);
}

// Nothing else lies over its middle.
bool Player::Free(const Button& button) const {
  // Takes the middle of the button from its own space to the world and on to the screen, and asks
  // what a finger would hit there. The first hit must be this very button, so one that is visible
  // and interactable but lies under a window is refused.
  const Rect* rect = Rect::Of(button.Object());
  if (!rect || !button.Interactable()) return false;
  const auto hits = Use<Pointers>().HitsAt(ToScreen(*rect, button.Where().ToWorld({rect->LocalArea().Center(), 0})));
  return !hits.empty() && hits[0].button && hits[0].button->object == &button.Object();
}
// What lies over it and takes its taps.
std::string Player::Covering(const std::string& address) const {
  // Explains in the report of Play why a button can't be tapped; the text is empty if it can. The
  // name given is that of the first hit, which may be the button itself when it is merely not
  // interactable.
  SceneObject* element = UIMgr::Ins().Element(address);
  const Button* button = element ? element->Get<Button>() : nullptr;
  const Rect* rect = button ? Rect::Of(*element) : nullptr;
  if (!rect) return "; there is no " + address;
  if (Free(*button)) return "";
  const auto hits = Use<Pointers>().HitsAt(ToScreen(*rect, rect->Where().ToWorld({rect->LocalArea().Center(), 0})));
  return hits.empty() || !hits[0].object ? "; no buttons" : "; covered by " + hits[0].object->name;
}
// Null stands for an unknown address, an element that is no button, and a button that is not free,
// so a result can be tapped at once.
SceneObject* Player::Seen(const std::string& address) const {
  SceneObject* element = UIMgr::Ins().Element(address);
  const Button* button = element ? element->Get<Button>() : nullptr;
  return button && Free(*button) ? element : nullptr;
}

// Looks every 0.1 second until the button can be tapped. Patience 0 still gives one look, and a
// miss lets 0.1 second pass. True means that the tap was made, not that the game obeyed; callers
// that must know check the outcome themselves.
bool Player::Press(const std::string& address, double patience) {
  for (double waited = 0; waited <= patience; waited += 0.1, Wait(0.1))
    if (SceneObject* element = Seen(address)) {
      game_.Tap(*element);
      Wait(0.3);
      return true;
    }
  return false;
}

// The finger goes from half of the way before the middle to half of it beyond: middle (360, 680)
// and way (100, 0) lead from x 310 to x 410.
void Player::Swipe(vec2 middle, vec2 way) {
  Input& input = Use<Input>();
  const vec2 from = middle - way / 2.f;
  input.Report(0, TouchPhase::Began, from);
  // The last three moves report the same end point, so the finger stands still for a moment before
  // it is lifted.
  for (float part : {.1f, .4f, .7f, 1.f, 1.f, 1.f}) {
    Wait(0.03);
    input.Report(0, TouchPhase::Moved, from + way * part);
  }
  Wait(0.05);
  input.Report(0, TouchPhase::Ended, from + way);
  Wait(0.2);
}

bool Player::LookAt(vec3 place) {
  const vec2 middle(360, 680);
  // Drags the place toward the middle, with at most 250 per axis in one swipe: seen at (660, 680)
  // it needs (-300, 0) and gets (-250, 0), and the next round does the rest. Twelve swipes bound
  // the search.
  for (int swipe = 0; swipe < 12; ++swipe) {
    const auto camera = Camera::Main();
    const vec2 at = camera->ToScreen(place);
    if (at.x > 150 && at.x < 560 && at.y > 330 && at.y < 1000) return true;
    Swipe(middle, glm::clamp(middle - at, vec2(-250), vec2(250)));
    if (glm::distance(vec2(camera->ToScreen(place)), at) < 2) break; // the view goes no farther
  }
  // A place near the edge of the island can't be brought to the middle, so a wider part of the
  // screen is accepted here than in the loop.
  const vec2 at = Camera::Main()->ToScreen(place);
  return at.x > 30 && at.x < 690 && at.y > 230 && at.y < 1050;
}

// Callers put this name before a button's address right after Visit, which has made sure that it
// is not empty. It is asked anew each time because the name depends on the building that was
// opened.
std::string Player::Window() const {
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (const std::string& name = one->m_BuildInfoBase->window; UIMgr::Ins().IsOpen(name)) return name;
  return UIMgr::Ins().IsOpen("UICreatAndMats") ? "UICreatAndMats" : "";
}

bool Player::Visit(BuildingBase& building) {
  // The game runs on between the taps, so the building is checked again before each aim.
  const Ref<BuildingBase> wanted = &building;
  Ref<BuildingBase> opened;
  Span visit;
  // The listener writes to the local opened, so its subscription belongs to visit, which is local
  // as well.
  BuildingMgr::OnBuildOpen.Listen(visit, [&](BuildingBase& one) { opened = &one; });
  for (vec3 aim :
       {vec3(0, .6f, 0), vec3(0, 1.2f, 0), vec3(.5f, .4f, .3f), vec3(-.5f, .4f, .3f)}) { // others stand before it
    if (!wanted || !LookAt(wanted->Where().Position() + aim)) return false;
    game_.Tap(ScreenToCanvas(Camera::Main()->ToScreen(wanted->Where().Position() + aim)));
    Wait(0.7);
    // A neighbour may have caught the tap. Then its window is closed and the next aim is tried;
    // the right building without a window counts as a failure, since there would be no buttons to
    // press.
    if (opened && opened == wanted.get()) return !Window().empty();
    CloseWindows();
  }
  return false;
}

// ---- what to do ----

bool Player::FollowGuide() {
  // Uses up the turn as long as a guide leads, even when there is nothing to tap yet. Otherwise
  // Act would go on and close or press things in the middle of a lesson.
  auto* guide = game_.Showing<NovicGuidePanel>();
  if (!guide || !GuideMgr::Leads()) return false;
  if (guide->Spotlight->Object().Active()) {                // what the paw points at
    if (Press("WorldUIPanel/m_AffiremBtn", 0)) return true; // the light also falls on what is being placed
    const Rect& light = *guide->Spotlight;
    game_.Tap(ScreenToCanvas(ToScreen(light, light.Where().ToWorld({light.LocalArea().Center(), 0}))));
    Wait(0.5);
  } else if (guide->Bg_btn->Object().Active()) {
    game_.Tap(vec2(360, 500)); // reads, and goes on
    Wait(0.8);
  }
  return true;
}

// The guide leaves it to him where the hospital shall stand.
bool Player::Place() {
  // Confirms the spot where the building lies, and gives the placing up if that button can't be
  // tapped. If neither can, the answer is false and Act goes on.
  return BuildingMgr::Ins().g_IsSelectPattern() &&
         (Press("WorldUIPanel/m_AffiremBtn", 0) || Press("WorldUIPanel/m_CancleBtn", 0));
}

// What opens by itself, or was left open: by its cross, or else by whatever can be tapped in it.
bool Player::CloseWindows() {
  if (Press("MonsterInbreakPanel/InvesDesPanel_obj/desClose_btn", 0)) return true; // who is coming
  // With no window shown the turn stays free for the deeds that follow in Act.
  if (UIMgr::Ins().GetShowUICount() == 0) return false;
  std::vector<Button*> all, crosses;
  for (Button* button : World::Get().Persistent().GetAllBelow<Button>()) {
    const UIBase* window = button->Object().GetAbove<UIBase>();
    // Windows marked oftenShow stay open, and a button under something else would not get the tap.
    if (!window || window->oftenShow || !Free(*button)) continue;
    all.push_back(button);
    const std::string& name = button->Object().name;
    // Without its first letter the word matches both "Close2_Btn" and "desClose_btn".
    if (name.find("lose") != name.npos || name == "MAN_btn" || name == "HOME_btn")
      crosses.push_back(button); // the cave's
  }
  const auto& some = crosses.empty() ? all : crosses;
  // The choice is random so that a button which closes nothing need not be picked again on the
  // next turn.
  if (!some.empty()) game_.Tap(some[size_t(random_.Int(0, int(some.size())))]->Object());
  Wait(0.6);
  // The turn is used even if nothing was tapped; the next one looks at the windows afresh.
  return true;
}

bool Player::PickUp() {
  const auto& finds = MapCWMgr::Ins();
  for (SceneObject* find : {finds.guolan ? &finds.guolan->Object() : nullptr}) {
    if (!find || !find->Active() || !LookAt(find->transform.Position())) continue;
    game_.Tap(ScreenToCanvas(Camera::Main()->ToScreen(find->transform.Position() + vec3(0, .4f, 0))));
    Wait(0.5);
    // The basket counts as taken when it has vanished. If it is still there, the chests get their
    // chance in the same turn.
    if (!find->Active()) return Say("a fruit basket"), true;
  }
  for (MonsterBoxAward* chest : World::Get().Persistent().GetAllBelow<MonsterBoxAward>()) {
    if (!LookAt(chest->Where().Position())) continue;
    game_.Tap(ScreenToCanvas(Camera::Main()->ToScreen(chest->Where().Position() + vec3(0, .3f, 0))));
    if (Press("MonsterAwardBoxPanel/Receive_Btn")) return Say("the raiders' chest"), true;
  }
  return false;
}

// The crate that the sea brings every few hours.
bool Player::OpenCrate() {
  // The taps are chained, so each window must have opened before the next button is sought. If the
  // chain breaks halfway, what stays open is closed by CloseWindows on a later turn.
  if (!PlayerDataMgr::GetStoreSave().unlockBox || NormalBox::Now() != NormalBox::Free) return false;
  const bool opened =
      Press("UIMain/Store_btn", 0) && Press("StorePanel/Crate/onClick_Btn") && Press("UIBoxTips/m_OpenBtn");
  if (opened) Say("opens the crate");
  return opened;
}

// A chest with heroes, for diamonds that he was given.
bool Player::BuyChest() {
  // The press stands last among the conditions because it already opens the store; the tests
  // before it cost no game time.
  if (!PlayerDataMgr::GetStoreSave().unlockBox ||
      GlobalFunction::GetProp(StaticValue::DiamPropID) < Store_DataGetter::GetDataByID(StoreRow::AdvancedBox).pisces ||
      Tired("the store", 60) || !Press("UIMain/Store_btn", 0))
    return false;
  // Noted before the outcome is known, so the store is left alone for 60 seconds after a purchase
  // as well as after a failure.
  tried_["the store"] = Now();
  const bool bought = Press("StorePanel/Chest/onClick_Btn") && Press("UIBoxSpecialTips/m_OpenBtn");
  if (bought) Say("buys a chest with heroes");
  else CloseWindows();
  return bought;
}

bool Player::CollectTasks() {
  // Habit::Stray takes no notice of tasks, neither here nor in Wished.
  if (habit_ == Habit::Stray || !TaskMgr::ShowRedPoint() || !Press("UIMain/m_TaskPanelBtn")) return false;
  Wait(0.5);
  bool any = false;
  for (int place = 1; place <= 3; ++place) {
    const std::string row = "UITaskPanel/Item_trans" + std::to_string(place);
    if (Press(row + "/CompleteBtn", 0)) Say("collects a task"), any = true;
  }
  if (Press("UITaskPanel/TreasureBox_Btn", 0)) Say("OPENS THE CHEST OF A PAGE"), any = true;
  // Closes the panel whether or not there was something to collect; the answer tells if anything
  // was.
  Press("UITaskPanel/Close2_Btn");
  return any;
}

// It was in vain a moment ago.
bool Player::Tired(const std::string& of, double seconds) const {
  // The key is free text: object names in Staff, "raise " with a name in Upgrade, names of kinds
  // in Build. Different prefixes keep the attempts apart. Something tried at 1000 with a rest of
  // 300 is tired until 1300, and an unknown key is not tired.
  const auto tried = tried_.find(of);
  return tried != tried_.end() && Now() - tried->second < seconds;
}

// What a task on show asks for.
bool Player::Wished(TaskType type, int kind, int level) const {
  // TargetCount must be at least the level asked about, so a task for level 5 also wishes for
  // levels 3 and 4 on the way there. Tasks with waitComplet set no longer count.
  const TaskStage* stage = habit_ == Habit::Stray ? nullptr : TaskMgr::GetCurTaskStage();
  return stage && std::ranges::any_of(stage->curTaskInfoList, [&](auto& task) {
           return !task->waitComplet && task->taskProperty->TaskType == int(type) &&
                  task->taskProperty->TargetID == kind && task->taskProperty->TargetCount >= level;
         });
}

// A level that a task asks for can't be had without it.
bool Player::TasksLack(int goods) const {
  return std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [&](auto& one) {
    return Wished(TaskType::UpgradeBuild, one->g_BuildID()) && Lacking(one->g_BuildID()).Contains(goods);
  });
}

// The next great step or a task lacks what it makes, or what is made of that.
bool Player::Needed(const BuildingBase& building) const {
  // Comes before the look at goods, because a post that makes nothing would be turned away there.
  if (Bare(building)) return true;
  const int goods = building.m_DataInfo().SavePropID;
  if (goods <= 0) return false;
  return Lacks(building) || Wished(TaskType::AddResource, goods) || TasksLack(goods) ||
         std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [&](auto& one) {
           // A raw material is also needed when its store is empty and a task asks for the product
           // that is made of it.
           return one->m_DataInfo().NeedPropID == goods && GlobalFunction::GetProp(goods) == 0 &&
                  Wished(TaskType::AddResource, one->m_DataInfo().SavePropID);
         });
}

// Hands are needed in another place, and there is enough of what these bring.
bool Player::BetterElsewhere(const BuildingBase& building) const {
  // With 10 villagers the reserve is 100, so food must exceed 300, other goods 100, each time plus
  // what the next boat and lighthouse levels take. The canteen keeps its people in any case.
  const int goods = building.m_DataInfo().SavePropID, enough = goods == Food ? 3 * Reserve() : 100;
  return goods > 0 && building.g_BuildID() != Canteen && !Needed(building) &&
         GlobalFunction::GetProp(goods) > enough + Wanted(Boat).Get(goods) + Wanted(Lighthouse).Get(goods) &&
         std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [this](auto& one) {
           // There must be a finished building with a free place to go to, or the hand would be
           // called back for nothing.
           return one->m_BuildComplete() && int(one->_MonkeyGarr.size()) < one->m_MonkeyNum() && Needed(*one) &&
                  !Tired(one->Object().name);
         });
}

// More of its goods would be of no use for a long time.
bool Player::Plenty(const BuildingBase& building) const {
  const int kind = building.g_BuildID(), goods = building.m_DataInfo().SavePropID,
            people = int(AIMgr::Ins()._AllAI.size());
  // Up to 12 people nothing counts as plenty, and the canteen is left out for any number.
  if (kind == Canteen || people <= 12) return false;
  const auto dear = [](int one) {
    return float(CostOf(one, BuildingMgr::Ins().OfID(one).front()->g_BuildLevel() + 1).Get(Food));
  };
  // With 20 people and a dearer next level of 1000 food, plenty begins above max(1200, 1500), that
  // is 1500.
  if (goods == Food)
    return float(GlobalFunction::GetProp(Food)) >
           std::max(60.f * float(people), 1.5f * std::max(dear(Boat), dear(Lighthouse)));
  // Goods other than food are plenty above nine tenths of the store: over 450 where 500 fit. A cap
  // of zero or less gives no measure, so the answer is no.
  const int room = goods > 0 ? GlobalFunction::GetPropTatalMAXCap(goods) : 0;
  return room > 0 && float(GlobalFunction::GetProp(goods)) > .9f * float(room);
}

// How many stay free to build, unless he gives everybody a job.
int Player::Builders() const {
  const int people = int(AIMgr::Ins()._AllAI.size());
  // A site is a building whose endurance is not full. With 40 people and 3 sites 4 stay free; with
  // 80 people and 12 sites it is 10, an eighth of the people; up to 12 people it is 1.
  const int sites =
      int(std::ranges::count_if(BuildingMgr::Ins().m_AllBuilds, [](auto& one) { return !one->m_IsFillEndurance(); }));
  return habit_ == Habit::Busy ? 0 : people > 12 ? std::min(sites + 1, std::max(6, people / 8)) : 1;
}

bool Player::Staff() {
  // However much there is to build: who waits for a minute sends a hand where something lacks and nobody makes it.
  const bool deserted = Now() - last_ > 60 && std::ranges::any_of(BuildingMgr::Ins().m_AllBuilds, [this](auto& one) {
                          return one->m_BuildComplete() && one->_MonkeyGarr.empty() && one->m_MonkeyNum() > 0 &&
                                 Needed(*one) && !Tired(one->Object().name);
                        });
  // An empty post in a raid outweighs all building, so nobody is kept back then. A deserted
  // workshop leaves one builder at most.
  const int keep = AnyBare() ? 0 : deserted ? std::min(1, Builders()) : Builders();
  // Asks for one hand beyond those kept back. If there is none, Regroup may free one, but with
  // Habit::Busy everybody stays where he is.
  if (!AIMgr::Ins().ISMonkeyNum(1 + keep)) return habit_ != Habit::Busy && Regroup();
  BuildingBase* most = nullptr;
  float need = 0;
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds) {
    const int places = one->m_MonkeyNum(), crew = int(one->_MonkeyGarr.size());
    // Passes over what is unfinished, full, or has no management of people; kind 1013 is let in
    // even without that flag.
    if (!one->m_BuildComplete() || (!one->m_DataInfo().ShowPeopleMgr && one->g_BuildID() != 1013) || crew >= places)
      continue;
    if (Tired(one->Object().name) || Plenty(*one)) continue;
    const int kind = one->g_BuildID();
    // Weighs the kind, the need and the crew. A needed canteen with one worker gets 3 * 3 / 2 =
    // 4.5, an empty camp that is needed 2 * 3 / 1 = 6 and goes first. Dividing by the crew plus
    // one spreads the hands over the buildings.
    const float wish = (kind == Canteen || kind == Tower ? 3.f : kind == Camp ? 2.f : 1.f) * (Needed(*one) ? 3.f : 1.f);
    const float now = (Wished(TaskType::SendWorker, kind) ? 2 * wish : wish) / float(crew + 1);
    if (now > need) need = now, most = one.get();
  }
  if (!most) return false;
  const size_t crew = most->_MonkeyGarr.size();
  if (Visit(*most)) Press(Window() + "/m_AddPeopleBtn");
  // The size of the crew tells whether the tap worked. If it did not grow, the building rests for
  // a while and the next turn picks another.
  const bool sent = most->_MonkeyGarr.size() > crew;
  if (sent) Say(Format("sends somebody to {0}", Name(most->g_BuildID())));
  else tried_[most->Object().name] = Now();
  CloseWindows();
  return sent;
}

// Who makes what there is plenty of had better do something else.
bool Player::Regroup() {
  // Nobody is called back while enough hands are free, and at most one attempt is made in 20
  // seconds, since each opens a window.
  if (AIMgr::Ins().ISMonkeyNum(std::max(4, Builders())) || Tired("regrouping", 20)) return false;
  tried_["regrouping"] = Now();
  // A crew of one is left alone, so work goes on with at least one. The first match ends the
  // search whether or not he came, and its own key keeps Staff's attempts at the same building
  // apart.
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds)
    if (one->_MonkeyGarr.size() > 1 && (Plenty(*one) || BetterElsewhere(*one)) &&
        !Tired("call from " + one->Object().name)) {
      tried_["call from " + one->Object().name] = Now();
      const bool called = Visit(*one) && Press(Window() + "/m_LessonPeopleBtn", 0.5);
      CloseWindows();
      if (called) Say(Format("calls somebody back from {0}", Name(one->g_BuildID())));
      return called;
    }
  return false;
}

// He can pay it, and still for the boat and the lighthouse as soon as their other materials are there. Nobody saves for
// minutes while there is something to buy.
bool Player::Spares(const OrderedMap<int, int>& price) const {
  // Gathers what must be in the store: the price, a reserve of food if food is part of it, and the
  // cost of a goal that is near.
  OrderedMap<int, int> all = price;
  if (price.Get(Food) > 0) all[Food] += Reserve();
  for (int kind : {Boat, Lighthouse}) {
    const auto& one = BuildingMgr::Ins().OfID(kind).front();
    const auto* row = one->m_IsFillEndurance() ? CatcheTable::GetBuildLvData(kind, one->g_BuildLevel() + 1) : nullptr;
    // Saving is dropped for Habit::Lots and after 120 seconds without a deed, and a goal that
    // can't be ordered yet is not saved for.
    if (habit_ == Habit::Lots || Now() - last_ > 120 || !row || row->HonorNum > GMData::Data()._UIMainData.prosperity)
      continue;
    const auto goal = CostOf(kind, one->g_BuildLevel() + 1);
    // A goal is near when more than 35 % of each of its goods is there and the stores can hold the
    // whole cost: 80 of 200 wood are enough, 60 are not. A negative room counts as no limit.
    const bool near = std::ranges::all_of(goal, [](auto& cost) {
      const int room =
          GlobalFunction::GetPropTatalMAXCap(cost.first); // what can't be saved up needs larger stores first
      return float(GlobalFunction::GetProp(cost.first)) > .35f * float(cost.second) &&
             (room < 0 || room >= cost.second);
    });
    // Goods that the price does not touch need no saving. A price of 20 wood beside a goal of 200
    // wood and 50 stone asks for 220 wood and no stone.
    for (auto& [id, number] : goal)
      if (near && price.Contains(id)) all[id] += number;
  }
  return GlobalFunction::UseProp(all, false);
}

// Everybody has a job, and a site stands still or a tower is empty in a raid: he hires builders, or takes somebody away
// from his work.
bool Player::FindBuilders() {
  if (AIMgr::Ins().ISMonkeyNum(1)) return false;
  const auto& all = BuildingMgr::Ins().m_AllBuilds;
  // A site stands still when neither a villager nor a hired helper is at work on it.
  const auto idle = std::ranges::find_if(all, [](auto& one) {
    return !one->m_IsFillEndurance() && one->_MonkeyHelp().empty() && one->m_NpcHelp().empty();
  });
  const bool bare = AnyBare();
  if ((idle == all.end() && !bare) || Tired("builders", 30)) return false;
  tried_["builders"] = Now();
  // The test for bare also guards the iterator: past the return above, idle can be the end of the
  // list only when a tower is bare. In a raid hired builders would not help, so a worker is taken
  // instead.
  if (!bare && Visit(**idle) && Press(Window() + "/free_btn", 0.5)) {
    CloseWindows();
    return Say("hires builders"), true;
  }
  CloseWindows();
  // The first crew that can be reached gives up one; the canteen is spared. Once he is free, Staff
  // can send him to the empty tower on a later turn.
  for (const auto& one : all)
    if (!one->_MonkeyGarr.empty() && one->g_BuildID() != Canteen && Visit(*one) &&
        Press(Window() + "/m_LessonPeopleBtn", 0.5)) {
      CloseWindows();
      return Say(Format("takes somebody away from {0}", Name(one->g_BuildID()))), true;
    }
  return false;
}

bool Player::Upgrade() {
  BuildingBase* best = nullptr;
  float least = 1e9f;
  for (const auto& one : BuildingMgr::Ins().m_AllBuilds) {
    if (!one->m_BuildComplete() || one->g_isMaxLevel() || !one->m_IsFillEndurance()) continue;
    if (Tired("raise " + one->Object().name)) continue;
    const int kind = one->g_BuildID(), level = one->g_BuildLevel() + 1;
    if (kind == Boat && BuildingMgr::Ins().IsHaveBuildCreating()) continue; // the menu stays shut meanwhile
    const auto* row = CatcheTable::GetBuildLvData(kind, level);
    // Boat and lighthouse are measured by their own price alone. Spares would add the cost of a
    // near goal to that same cost and ask for it twice.
    if (!row || row->HonorNum > GMData::Data()._UIMainData.prosperity ||
        !(kind == Boat || kind == Lighthouse ? GlobalFunction::UseProp(CostOf(kind, level), false)
                                             : Spares(CostOf(kind, level))))
      continue;
    // The least value wins: the boat has 0, the lighthouse 1, a level 5 that a task asks for 1.45
    // and a level 3 so asked for 1.47. Anything else has its level plus a random part below or
    // about 1, so low levels go first and equals take turns.
    const float worth = kind == Boat         ? 0
                        : kind == Lighthouse ? 1
                        : Wished(TaskType::UpgradeBuild, kind, level)
                            ? 1.5f - .01f * float(level) // first what is nearly there
                            : float(level) + random_.Float();
    if (worth < least) least = worth, best = one.get();
  }
  if (!best) return false;
  // The boat is raised from the build menu, the others from their own windows.
  const bool ordered = best->g_BuildID() == Boat ? Press("UIMain/build_Btn") && Press("UIBuCreat/m_UpLvBtn")
                                                 : Visit(*best) && Press(Window() + "/m_UpBuildBtn");
  if (!ordered) tried_["raise " + best->Object().name] = Now();
  if (ordered) Say(Format("orders level {1} of {0}", Name(best->g_BuildID()), best->g_BuildLevel() + 1));
  CloseWindows();
  return ordered;
}

bool Player::Build() {
  if (BuildingMgr::Ins().IsHaveBuildCreating()) return false;
  std::vector<int> kinds;
  // Collects the kinds that may still be built: the boat's level sets how many of each, a kind in
  // vain lately rests for 300 seconds, and the price must leave enough for the goals.
  for (const auto* row : CatcheTable::m_BuildOrder) {
    const int kind = row->ID,
              most = CatcheTable::GetUnlockBuild(BuildingMgr::Ins().m_BoatBuild->g_BuildLevel()).Get(kind);
    if (BuildingMgr::Ins().GetBuildNum(kind) < most && !Tired(Name(kind), 300) &&
        Spares(BuildingMgr::Ins().GetCreatMats(kind)))
      kinds.push_back(kind);
  }
  if (kinds.empty() || !Press("UIMain/build_Btn")) return false;
  Wait(0.5);
  // Brings forward what tasks ask for, directly or because its goods are lacking. Being stable, it
  // keeps the build order within both groups.
  std::stable_partition(kinds.begin(), kinds.end(), [&](int kind) {
    return Wished(TaskType::Build, kind) || Wished(TaskType::AddPeople, kind) ||
           TasksLack(DBuildingInfo_DataGetter::GetDataByID(kind).SavePropID);
  });
  // Habit::Lots begins at a random place instead: one, two, three turned by 1 becomes two, three,
  // one. It comes after the sorting, so tasks lose their precedence.
  if (habit_ == Habit::Lots) std::rotate(kinds.begin(), kinds.begin() + random_.Int(0, int(kinds.size())), kinds.end());
  // Goes on to the next kind while an entry can't be pressed. The first that can ends the turn,
  // even when no place is found for it; that kind is then noted as tired and the placing is
  // cancelled.
  for (int kind : kinds) {
    if (!Press(Format("UIBuCreat/Entry{0}/m_CreatBtn", kind), 0.2)) continue;
    Wait(0.8);
    if (!Press("WorldUIPanel/m_AffiremBtn")) {
      Say(Format("finds no place for {0}", Name(kind)), false);
      tried_[Name(kind)] = Now();
      Press("WorldUIPanel/m_CancleBtn");
    } else Say(Format("orders {0}", Name(kind)));
    CloseWindows();
    return true;
  }
  CloseWindows();
  return false;
}

bool Player::Learn() {
  const AppConst_Property& rule = Const_DataGetter::Data();
  // Ideas need a certain building at a certain level; without it the page is not opened at all.
  if (!BuildingMgr::Ins().GetBuildLv(rule.tyBuild, rule.tyBuildLevel)) return false;
  std::set<int> asked; // by tasks, and what leads there
  std::vector<PZBTey_PropertyBase> ideas = PZBTey_DataGetter::GetArray();
  // Walks from a wished idea back through the first entry of tyLV: if C needs B and B needs A, all
  // three are asked for. The walk stops at an idea already in the set, so shared paths are gone
  // once and a circle would end.
  for (const auto& idea : ideas)
    if (Wished(TaskType::UnlockTechnology, idea.ID) || Wished(TaskType::UpgradeTechnology, idea.ID))
      for (const auto* one = &idea; asked.insert(one->ID).second && !one->tyLV.empty();)
        one = &PZBTey_DataGetter::GetDataByID(one->tyLV[0]);
  // Puts those ideas first and keeps the order of the table otherwise.
  std::stable_partition(ideas.begin(), ideas.end(), [&](auto& idea) { return asked.contains(idea.ID); });
  for (const auto& row : ideas) {
    // An idea that is asked for but still closed is passed over here, and the one that leads to it
    // is learned first.
    if (MayLearn(row.ID) != Refusal::None || !Press("UIMain/AddPop_btn", 0)) continue;
    Wait(0.6);
    const bool learned = Press(Format("A_NewTey/Idea{0}/levelEnt_Btn", row.ID)) && Press("A_NewTey/up_btn");
    if (learned) Say(Format("learns {0}", LanguageMgr::GetNewTranstion(row.Name)));
    CloseWindows();
    return learned;
  }
  return false;
}

// The five strongest.
void Player::ChooseTeam() {
  std::vector<int> heroes;
  for (const auto& [id, card] : GMData::GetAllCard()) heroes.push_back(id);
  // Sorts by capability from high to low; equals keep the order of the cards, so the choice
  // doesn't waver between calls.
  std::ranges::stable_sort(heroes, std::greater{}, [](int id) { return GMData::GetCard(id)->GetCapability(); });
  heroes.resize(std::min(heroes.size(), size_t(Cave::Places)));
  const auto tap = [this](int hero) { Press(Format("PlayNewLevel/jobCard{0}", hero), 0); };
  // A tap takes a placed hero out and puts an unplaced one in. Those who must go are tapped first,
  // because a newcomer needs the place they leave.
  for (const auto& [id, card] : GMData::GetAllCard())
    if (Cave::PlaceOf(id) >= 0 && !std::ranges::count(heroes, id)) tap(id);
  for (int id : heroes)
    if (Cave::PlaceOf(id) < 0) tap(id);
}

// Stage after stage; whoever has lost comes back later. Heroes use their skills as soon as they shine.
bool Player::Fight() {
  // Kept for the end, where a higher level is the sign of a victory.
  const int level = Cave::Level();
  const int closed = Cave::FirstClosed();
  // Zero means that no stage is closed, so there is no row to look up.
  const bool opens = closed && GlobalFunction::GetProp(MapPieces) >= Cave::Row(closed).unlockMap;
  // All that would make the trip useless is ruled out before the press, which already opens the
  // cave.
  if (GMData::GetAllCard().empty() || Cave::MayFight() == Cave::Refusal::Stamina ||
      (!Cave::IsUnlockMap(level) && !opens) || PlayerDataMgr::IsInvade() || Tired("the cave", 300) ||
      !Press("UIMain/Chapter_btn", 0))
    return false;
  Wait(0.7);
  const auto* cave = game_.Showing<PlayNewLevel>();
  if (!cave) return false;
  if (opens && Press("PlayNewLevel/maxLvLock_btn")) Say("finds the way to new stages of the cave");
  // Follows the page's own hint, button by button, until there is none or it can't be pressed. The
  // team is arranged after each tap as long as the battle has not begun; nine taps bound the way.
  for (int tap = 0; tap < 9; ++tap) {
    const std::string next = cave->NextToTap();
    if (next.empty() || !Press(next)) break;
    Wait(0.5);
    if (!cave->Battle_obj->Fighting()) ChooseTeam();
  }
  // Watches for 180 seconds at most, so a battle that does not end can't hold him forever. Unless
  // the level has risen by then, it is told as lost.
  for (const double until = Now() + 180; cave->Battle_obj->Fighting() && Now() < until;) {
    for (const auto& hero : cave->Battle_obj->topCards)
      if (hero->skeletonSkill->Object().Active()) game_.Tap(*hero->card_obj);
    Wait(0.5);
  }
  const bool won = Cave::Level() > level;
  Say(Format(won ? "wins stage {0} of the cave" : "loses stage {0} of the cave", level));
  // A victory is dated back by 240 of the 300 seconds, so the next stage may follow after 60; a
  // defeat takes the full rest, in which heroes can be trained.
  tried_["the cave"] = won ? Now() - 240 : Now();
  CloseWindows();
  return true;
}

// A skill or a piece of gear, of one who fights.
bool Player::Train(const CardData& card, bool gear) const {
  return Cave::PlaceOf(card.id) >= 0 && CanGrow(card, gear ? Growth::Gear : Growth::Skill);
}

// His page; the list of heroes is long.
bool Player::OpenHero(int id) {
  // Needs the main screen free of windows, since the list is opened from there.
  if (Tired(Format("hero {0}", id)) || !Press("UIMain/Btn01_btn", 0)) return false;
  Wait(0.6);
  // Looks six times with a drag of 300 after each miss. A hero who was not found is noted as
  // tired, so that Teach turns to others.
  for (int swipe = 0; swipe < 6; ++swipe) {
    if (Press(Format("UIRoleCard/Hero{0}/m_MyselfBtn", id), 0)) return true;
    Swipe({360, 640}, {0, 300});
  }
  tried_[Format("hero {0}", id)] = Now();
  CloseWindows();
  return false;
}

// Heroes learn from pearls.
bool Player::Teach() {
  // Deals with one hero in a call: a star comes before gear or skill, and those before a level.
  // CanGrow is asked before OpenHero, so no page is opened without a reason.
  for (const auto& [id, card] : GMData::GetAllCard()) {
    const std::string name = LanguageMgr::GetNewTranstion(HeroOf(id).name);
    const int level = card.lv;
    std::string news;
    if (CanGrow(card, Growth::Star) && OpenHero(id)) {
      if (Press("UIRoleCardDes/m_UpStarBtn") && Press("UIRoleUpStar/m_UpStar_Btn")) news = "{0} has one more star";
    } else if (const bool gear = Train(card, true); (gear || Train(card, false)) && OpenHero(id)) {
      if (Press(gear ? "UIRoleCardDes/WiaponBtn" : "UIRoleCardDes/SkillBtn") &&
          Press(gear ? "UIRoleCardDes/WiaponPanel/UpgradeBtn" : "UIRoleCardDes/SkillPanel/UpgradeBtn"))
        news = "{0} has trained";
    } else if (CanGrow(card, Growth::Level) && OpenHero(id)) {
      for (int before = -1; card.lv > before && CanGrow(card, Growth::Level) && Press("UIRoleCardDes/m_UpLvBtn");)
        before = card.lv;
      if (card.lv > level) news = "{0} is at level {1}";
    } else {
      continue;
    }
    // No news means that the page was open but the taps led nowhere. The hero then rests, and the
    // turn counts as used, because windows were opened.
    if (news.empty()) tried_[Format("hero {0}", id)] = Now();
    else Say(Format(news, name, card.lv));
    CloseWindows();
    return true;
  }
  return false;
}

// What his heroes have found on their way.
bool Player::FetchPearls() {
  // Goes when the heroes' trip has no time left and there is somebody to have made it.
  if (!Cave::Data().isSuccessful || Exploration::Left() > 0 || GMData::GetAllCard().empty() ||
      Tired("exploring", 300) || !Press("UIMain/Chapter_btn", 0))
    return false;
  // Noted before the taps, so a failure also waits 300 seconds.
  tried_["exploring"] = Now();
  const bool fetched = Press("PlayNewLevel/YW_Btn") && Press("PlayNewLevel/AwardGet_btn");
  if (fetched) Say("fetches pearls from the cave");
  CloseWindows();
  return fetched;
}

bool Player::Sail() {
  if (!Cave::MaySail() || Tired("sailing", 300) || !Press("UIMain/Chapter_btn", 0)) return false;
  tried_["sailing"] = Now();
  const int next = Cave::FurthestIsland() + 1;
  // The same button must be pressed twice in a row before the ship leaves. The voyage counts once
  // the chapter is the new one and its scene is there, so the next deed doesn't start during the
  // change.
  const bool sails = Press("PlayNewLevel/ENT_Btn") && Press(Format("PlayNewLevel/Chapter{0}/Choose_Btn", next)) &&
                     Press("PlayNewLevel/yseJump_btn") && Press("PlayNewLevel/yseJump_btn") &&
                     game_.RunUntil([=] { return PlayerDataMgr::CurChapterID() == next && InChapter(); });
  if (sails) Say(Format("SAILS TO ISLAND {0}", next));
  else CloseWindows();
  return sails;
}

void Player::Act() {
  // The order is the order of importance, since the first true ends the turn. Guide, placing and
  // open windows come first because they cover the buttons that the rest must press; Fight comes
  // last because it can take three minutes.
  if (FollowGuide() || Place() || CloseWindows() || PickUp() || CollectTasks() || OpenCrate() || BuyChest() ||
      FindBuilders() || Staff() || Build() || Upgrade() || Learn() || FetchPearls() || Teach() || Sail() || Fight())
    return;
  Wait(random_.Float(1, 3)); // looks at the island
}

void Player::Play(double seconds) {
  // The end is checked between turns, so a long fight may run past it.
  for (const double end = Now() + seconds; Now() < end; Wait(random_.Float(0.2f, 0.8f))) {
    Act();
    // Complains after 180 seconds without a deed, and then at most once in 180 seconds.
    if (Now() - last_ > 180 && !Tired("anything to do", 180)) {
      tried_["anything to do"] = Now();
      std::string open;
      for (const UIBase* window : World::Get().Persistent().GetAllBelow<UIBase>())
        if (!window->oftenShow && window->Object().Active()) open += " " + window->Object().name;
      // Lists what could be in the way: a guide, open windows, a covered build button, missing
      // goods, empty workplaces. It passes false, or the complaint itself would end the idle span
      // that it reports.
      Say(Format("HAS NOTHING TO DO{0}{1}{2}{3}{4}{5}", GuideMgr::Leads() ? "; a guide leads" : "",
                 open.empty() ? "" : "; open:" + open, Covering("UIMain/build_Btn"), Lacks(Boat), Lacks(Lighthouse),
                 Crews()),
          false);
    }
  }
  // Counts the span still open at the end, because Say measures one only when a deed closes it.
  longest_ = std::max(longest_, Now() - last_);
}

void Player::ComeBack(double away) {
  // Date and time are read before the restart, as the clock they come from belongs to the old
  // world.
  const DateTime date = World::Get().clock.Date().Plus(away);
  const double now = Now() + away;
  // Leaving at 500 and staying away for 3600 makes both values 4100, so the absence is not taken
  // for idleness. The new world gets the guide switched on and a calendar moved on by the same
  // time.
  game_.Restart([&] { last_ = before_ = now; }, // something may happen before he has looked round
                [=](World& world) {
                  InputTestMgr::isCloseGuide = false;
                  world.Use<UnbiasedClock>().FollowFrames(date);
                });
  Say("COMES BACK");
}

} // namespace Orbek
