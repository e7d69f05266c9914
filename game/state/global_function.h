// The ledger: what the settlement has, wherever it is kept, and what a minute brings.
#pragma once
#include "game/framework/singleton.h"
#include "game/state/game_helpers.h"
#include "game/state/stores.h"

namespace Orbek {

// Some goods lie in buildings, map fragments belong to the account, the rest is simply counted for the chapter; nobody
// else needs to know. Whatever changes raises GameEventSystem::m_OnResMatChanage.
class GlobalFunction : public Singleton<GlobalFunction>, public GameHelpers {
public:
  void Init(); // counts the minutes of play

  static int GetProp(int resource); // how much there is

  // ---- adding ----
  // Returns how much found room. What doesn't fit into the stores is lost, unless it may go beyond their capacity.
  // While no store stands, everything waits at the boat for the first one.
  static int AddProp(int resource, int num, bool beyondCapacity = false);
  static bool AddProp(const OrderedMap<int, int>& resources); // all of it found room

  // ---- checking and spending: all or nothing ----
  static bool UseProp(int resource, int num, bool use);
  static bool UseProp(const OrderedMap<int, int>& resources, bool use);
  static bool UseProp(const OrderedMap<int, float>& resources, bool use);
  static bool UseRes_Id_Num(const std::vector<int>& pairs, bool use); // resource, amount, resource, amount ...
  static bool UseHonor(int prosperity);                               // only a check: prosperity is never spent
  static void UpDataHonor();                                          // counts the prosperity anew
  static void GetPropAni(int resource, int num); // shows a gain on the main screen, and adds nothing

  // ---- stores ----
  static bool PropisFromWareHouse(int resource) { return Stores::Keep(resource); }
  static std::vector<ISaveResBuildable*>& GetAllWareHouse(int resource) { return Stores::Of(resource); }
  // Where to fetch something; null when there is nothing.
  static ISaveResBuildable* GetCanGetWareHouse(int resource, int num, vec3 near); // the nearest that has enough
  static ISaveResBuildable* GetCanGetWareHouse(int resource, vec3 near);          // the fullest
  static ISaveResBuildable* StoreAt(const BuildingBase& building, int resource);
  // What stores report: so much came or went; one is finished and can take what has been kept for it.
  static void UpDataRes(int resource, int change);
  static void FillNewStore(int resource);

  // ---- a minute ----
  struct Flow {
    float num = 0;
    bool covered = true; // there is enough to go on at full speed
  };
  static float GetPropTotalCreat(int resource);            // what it brings, with today's workers
  static float GetPropMaxTotalCreat(int resource);         // with a villager in every place
  static Flow GetPropTotalCreat_IncludeCost(int resource); // as far as the input lasts
  static float GetPropTotalCost(int resource);             // what it takes
  static Flow GetPropTotalCost_IncludeCost(int resource);
  static Flow GetAdvancedResCreat(int resource, bool withStock); // planks, ingots, coal
  static float FoodTotalCost(float seconds);
  static float GlobCreat(); // gold, by prosperity

  static int GetPropTatalMAXCap(int resource); // what the stores can hold; -1: no limit
  static float GetADResNum(int resource);      // what a gift of it is worth
};

} // namespace Orbek
