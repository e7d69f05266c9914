// The way through the cave, as it is saved: how far one is, what opens the next stages, the team, and what fights cost
// and bring.
#pragma once
#include "game/cave/attribute.h"
#include "game/state/chapter_record.h"

namespace Orbek {

struct Cave {
  using Stage = PZB_PlayLevel_PropertyBase;
  static constexpr int maxLevel = 200;
  static constexpr int Places = 5; // in the team

  static GameLevelData& Data(); // of the account, not of a chapter
  static int Level() { return Data().levelId; }
  static const Stage& Row(int level) { return PZB_PlayLevel_DataGetter::GetDataByID(std::clamp(level, 1, maxLevel)); }
  static bool IsBoss(int level) { return level >= 10 && level % 10 == 0; }
  static void Mend(); // what a damaged record holds

  // The chapter's building has grown enough; if not, what is missing in words.
  static bool IsUnlock();
  static std::string Missing();

  // ---- the way ----
  static bool IsUnlockMap(int level); // may be fought. Stages that ask for no map pieces open at the first look
  static int FirstClosed();           // 0: there is none
  // Map pieces are looked at, not spent. The stages that they open now; none when there are too few.
  static std::vector<int> UnlockMap();

  // ---- the team, by its places ----
  static int At(int place);     // the hero there; 0: nobody
  static int PlaceOf(int hero); // -1: stays at home
  static bool Join(int hero);   // in the first free place
  static void Rest(int place);
  static int Capability();
  static std::vector<Attribute> Team();
  static std::string Advice(); // what would help most after a lost fight

  // ---- a fight ----
  enum class Refusal { None, Stamina, Closed, Nobody };
  static Refusal MayFight();
  // A fight costs its stamina as it begins, however it ends.
  static void Begin() { --Data().levelVit; }
  // Pays, and goes on to the next stage. What was paid: resource, amount.
  static std::vector<int> Win();
  static void Pay(const std::vector<int>& pairs);

  // ---- behind it lie the other islands ----
  static constexpr int Islands = 3;  // those that there are
  static constexpr int Behind = 100; // stages to pass before one may sail
  static int FurthestIsland();       // that one may go to
  static int PriceOf(int island);    // in map pieces
  static bool MaySail();             // the next island can be had now
  static std::string Lacks();        // what it still asks for, in words
  static int Waiting();              // an island farther on that one may go to already; 0: none

  // ---- stamina ----
  static int StaminaPrice();
  static bool BuyStamina();
  static void WatchForStamina(); // once a day
  static int SecondsToStamina(); // 0: full
};

// Heroes look round while nobody needs them, and find pearls by the minute.
struct Exploration {
  static constexpr const char* Trip = "cd_lvevel_id"; // its cooldown
  static void OnHook(); // counts what was found since the last look; the first one sends them out
  static int Found();
  static int Rate();       // a minute, on the present stage
  static int FirstRate();  // on the first one
  static float Left();     // seconds of this trip
  static float Progress(); // 0 to 1
  static bool CanDouble() { return Cave::Data().eCompleteLevelId > 4; }
  static int Collect(int times = 1); // and off they go again
};

} // namespace Orbek
