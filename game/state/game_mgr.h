// Starts the play of a chapter once its map stands, and knows its technologies.
#pragma once
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "game/framework/singleton.h"
#include "game/state/ty_type.h"

struct PZBTeyLevel_PropertyBase;

namespace Orbek {

class AIFSMControl;

// A leopard's bite kills the unarmed; a beast is one that won its fight with a hunter or a soldier.
enum class DeathType : int { None, sleep, eat, healing, injury, enemy, bite, beast };

class GameMgr : public Singleton<GameMgr> {
public:
  // The current chapter's technologies and their levels; 0: not researched.
  inline static WatchedMap<int, int> mUpTyData;

  // ---- technology ----
  static float GetTyBuff(TyType type); // 0.15 for 15 %; whole numbers for weights and stores
  static const PZBTeyLevel_PropertyBase* GetTYLevelData(int technology, int level); // null when there is none
  static int GetTYMaxLevel(int technology);
  static void UPTyBuff();
  static int GetMode(int building); // the row of its workers' look; -1: none

  // ---- people ----
  inline static OrderedMap<DeathType, int> mDeathTips; // deaths that the player hasn't been told of
  static int sea_pop();                                // free beds
  static float sea_time_pop_num(int beds = sea_pop()); // who come by sea in a second of searching

  // Villagers who go about as one of the player's heroes: each hero has room for some. Nobody in play does.
  static void UseNpcNum(int npc_id, AIFSMControl& ai);
  static bool IsNpcUseNum(int npc_id, const AIFSMControl& ai); // there is room, or he is one of them
  static void RemoveNpcUseNum(const AIFSMControl& ai);

  // Before anything of the chapter asks for its technologies.
  static void BeginChapter();

  static int GetMapLVMax(); // the highest stage whose map is unlocked

  void OnCreate() override;
  void OnStart() override;

private:
  static void IndexTechnologies();
};

} // namespace Orbek
