// Somebody who has never played, and plays: by taps alone. Does what the guide's paw and the tasks ask, staffs what
// stands empty, builds and upgrades what can be paid, collects what lies about.
//
//   ./play --player 3h --seed 7              prints what happens, and how long there was nothing to do
//   ./play --player 1h --seed 7 --habit lots
//   ./play --player 1h --chapter 2           on the island of snow
//   ./play --player 14d --habit life         a fortnight, as people play
//   ./play --player 14d --habit life --saves FOLDER   keeps the game after each visit
//   ./play --player 14d --habit life --from FOLDER/7  plays on from there; ./play --save FOLDER/7 lets you do so
//   ./play --player 5h --raids FOLDER        keeps the game before each raid; the balance test fights it again
//   ./play --player 20m --pictures FOLDER    what he sees, every half minute, in the guide more often
//
// `summary` beside this file adds up what many runs have printed: raids, tasks, waits, goods.
#pragma once
#include "engine/core/random.h"
#include "game/buildings/building_base.h"
#include "game/guide/task_mgr.h"
#include "tests/game/game_test.h"
#include "tests/game/player/hunger.h"
#include "tests/game/player/shortage.h"

namespace ember {
class Button;
}

namespace Orbek {

struct CardData;

enum class Habit {
  Sensible,
  Busy,   // gives everybody a job: nobody is left to build
  Stray,  // never looks at the tasks
  Lots,   // builds by lot
  Visits, // comes back once a day, for twelve minutes
  Life, // a first evening of an hour and a quarter, then a quarter of an hour twice a day, every third evening an hour
};

class Player {
public:
  Player(Game& game, uint32_t seed, Habit habit = Habit::Sensible, double before = 0); // seconds that were played
  void Play(double seconds);
  void ComeBack(double away); // closes the game and opens it again so many seconds later

  // What is worth doing: a building or a level, a job, an idea, a reward, a find, a raid.
  double LongestWait() const { return longest_; }
  bool Stuck() const { return longest_ > 15 * 60; }
  bool print = false;
  std::string pictures; // a folder for them; empty: none
  const std::vector<std::string>& Story() const { return story_; }
  bool Happened(std::string_view what) const;
  const std::vector<double>& Deeds() const { return deeds_; } // when something worth doing was done, or happened
  Hunger hunger;
  Shortage shortage;
  double Now() const; // seconds since the first start, awake or away

private:
  // Each does the first thing that it finds, and says whether there was one.
  bool FollowGuide();
  bool Place();
  bool CloseWindows();
  bool PickUp();
  bool CollectTasks();
  bool OpenCrate();
  bool Plenty(const BuildingBase& building) const;
  bool TasksLack(int goods) const;
  bool Needed(const BuildingBase& building) const;
  bool BetterElsewhere(const BuildingBase& building) const;
  int Builders() const;
  bool Staff();
  bool Regroup();
  bool Spares(const OrderedMap<int, int>& price) const;
  bool FindBuilders();
  bool Upgrade();
  bool Build();
  bool Learn();
  bool BuyChest();
  bool Train(const CardData& card, bool gear) const; // he can
  bool OpenHero(int id);
  bool Teach(); // heroes
  void ChooseTeam();
  bool FetchPearls();
  bool Fight(); // in the cave
  bool Sail();  // to the next island
  void Act();
  bool Tired(const std::string& of, double seconds = 60) const;
  bool Wished(TaskType type, int kind, int level = 0) const;

  // ---- fingers ----
  void Wait(double seconds);
  bool Free(const Button& button) const; // to be tapped
  std::string Covering(const std::string& address) const;
  SceneObject* Seen(const std::string& address) const;
  bool Press(const std::string& address, double patience = 1.5);
  bool Visit(BuildingBase& building); // opens its window
  void Swipe(vec2 middle, vec2 way);
  bool LookAt(vec3 place);
  std::string Window() const; // that of a building

  void Say(const std::string& what, bool worth = true);
  void Listen();

  Game& game_;
  Random random_;
  Habit habit_;
  Span ears_;
  std::vector<std::string> story_;
  std::vector<double> deeds_;
  double last_ = 0, longest_ = 0, before_ = 0, picture_ = 0;
  std::map<std::string, double> tried_; // in vain, and when
};

std::string Clock(double seconds);

// For the command line: what the program returns.
int PlayFromCommandLine(int count, char** arguments);

} // namespace Orbek
