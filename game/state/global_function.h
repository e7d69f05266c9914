// Adding and spending resources, wherever they are kept, and helpers that the whole game uses.
#pragma once
#include "game/framework/singleton.h"
#include "game/state/game_helpers.h"
#include "game/state/stores.h"

namespace Orbek {

class GlobalFunction : public Singleton<GlobalFunction>, public GameHelpers {
public:
  void Init(); // counts the minutes of play

  // ---- reading ----
  static int GetProp(int resource);
  static bool PropisFromWareHouse(int resource) { return Stores::Keep(resource); }
  static std::vector<ISaveResBuildable*>& GetAllWareHouse(int resource) { return Stores::Of(resource); }
  static int GetWareHouseResNum(int resource) { return Stores::Stock(resource); }
  static void UpDataRes(int resource); // a store's stock has changed

  // ---- adding ----
  // What doesn't fit into the stores is lost, unless it may go beyond their capacity. The result tells whether
  // something was left over and found a place, or needed none; nobody relies on it.
  static bool AddProp(int resource, int num, bool beyondCapacity = false);
  static bool AddProp(const OrderedMap<int, int>& resources);

  // ---- checking and spending: all or nothing ----
  static bool UseProp(int resource, int num, bool use);
  static bool UseProp(const OrderedMap<int, int>& resources, bool use);
  static bool UseProp(const OrderedMap<int, float>& resources, bool use);
  static bool UseRes_Id_Num(const std::vector<int>& pairs, bool use); // resource, amount, resource, amount ...

  // ---- a store to fetch from; null when there is none ----
  static ISaveResBuildable* GetCanGetWareHouse(int resource, int num, vec3 near); // the nearest that has enough
  static ISaveResBuildable* GetCanGetWareHouse(int resource, vec3 near);          // the fullest

  static bool UseHonor(int prosperity); // only a check: prosperity is never spent

  // ---- messages ----
  static void ShowGameTip(const std::string& text);
  static void ShowGameRedTip(const std::string& text);
  static void ShowGameHonorTip();

  // ---- the camera ----
  // Glides until the object is in the middle of the screen; also while game time stands still.
  static void SetCameraMove(SceneObject& target, std::function<void()> then = {});
  // Until it is a little above, where the windows of buildings leave room.
  static void SetBuildCameraMove(SceneObject& target, std::function<void()> then = {});
  static void StopCamera(bool stop); // the player can't move it
};

} // namespace Orbek
