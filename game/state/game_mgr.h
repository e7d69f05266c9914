// Starts the play of a chapter once its map stands, and knows its resources and technologies.
#pragma once
#include "engine/core/event.h"
#include "engine/core/routine.h"
#include "game/framework/singleton.h"
#include "game/state/ty_type.h"

struct PZBTeyLevel_PropertyBase;

namespace Orbek {

enum class DeathType : int { None, sleep, eat, healing, injury, enemy };

class GameMgr : public Singleton<GameMgr> {
public:
  // Views of the current chapter's saved records.
  inline static WatchedMap<int, int64_t> mBasicItems_total;
  inline static WatchedMap<int, int> mUpTyData; // technology, level; 0: not researched

  // ---- technology ----
  static float GetTyBuff(TyType type); // 0.15 for 15 %; whole numbers for weights and stores
  static const PZBTeyLevel_PropertyBase* GetTYLevelData(int technology, int level); // null when there is none
  static int GetTYMaxLevel(int technology);
  static void UPTyBuff();
  static int GetMode(int building); // the row of its workers' look; -1: none

  // ---- resources: the ledger's side for those that aren't kept in stores ----
  static int64_t _ResNum(int resource);
  static int ResNum(int resource) { return int(_ResNum(resource)); }
  static void AddRes_Id_Num(int resource, int num);
  static void _AddRes_Id_Num(int resource, int num); // also reaches map fragments and stores
  static bool UseRes_Id_Num(int resource, int num, bool use);

  // ---- people ----
  inline static OrderedMap<DeathType, int> mDeathTips; // deaths that the player hasn't been told of
  static int sea_pop();                                // free beds
  static float sea_time_pop_num(int beds = sea_pop()); // who come by sea in a second of searching

  static int GetMapLVMax(); // the highest stage whose map is unlocked

  bool gameBegin = false; // the guide has let the raids begin

  void OnCreate() override;
  void OnStart() override;

private:
  static void IndexTechnologies();
};

} // namespace Orbek
