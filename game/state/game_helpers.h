// Small questions and answers that the whole game shares. GlobalFunction hands them out.
#pragma once
#include "engine/core/object.h"
#include "engine/ui/pointer.h"
#include "game/framework/orbek.h"
#include <string>

namespace ember {
class Rect;
struct Sprite;
class Text;
} // namespace ember
enum class BuildFunType;

namespace Orbek {

class Animal;

struct GameHelpers {
  // ---- fingers ----
  static bool IsPointerOverInterface() { return Use<Pointers>().OverInterface(); }
  static std::optional<Pointers::ButtonHit> IsPointOverButton() { return Use<Pointers>().ButtonUnder(); }

  // ---- what the player may do ----
  static bool g_CanMoveBuildFunction(); // not during a raid, nor before the guide has shown the watchtower
  static bool g_CanDestoryBuildFunction() { return g_CanMoveBuildFunction(); }

  // ---- messages ----
  static void ShowPropDesTip(int resource, vec2 at);
  static void ShowPropDesTip(vec2 _ShowPos, const std::string& _Tittle, const std::string& _Des);

  // ---- seconds as text ----
  static std::string GetTimeStr(int duration);          // 62:05, however many minutes
  static std::string GetTimeStr_00_00_00(int duration); // 01:02:05 from an hour on
  static std::string TimeToString(int time);            // 60:59, then 01:01:00
  static std::string TimeToString(float time) { return TimeToString(int(time)); }

  // ---- places on the screen ----
  // The ground in the middle of the screen, and a little above, where the windows of buildings leave room.
  static vec3 CalcScreenCenterPosOnPanel() { return OnGround(0.5f); }
  static vec3 CalcScreenBuildOnPanelPos() { return OnGround(0.6f); }
  // Where a point of the world lies on the windows' canvas, from its bottom left.
  static vec2 GetScreenPos(vec3 targetPos);
  static void SetScreenPos(vec3 targetPos, Rect& img);
  static float GetTextWeight(const Text& _Text, const std::string& _ShowDes); // its width in that style

  // ---- resources ----
  static std::shared_ptr<const Sprite> GetSmallPropIcon(int propID);
  static std::shared_ptr<const Sprite> GetBigPropIcon(int propID);
  // What a minute brings, and what a gift of it is worth. No building produces anything yet.
  static float GetPropTotalCreat(int /*_PropID*/) { return 0; }
  static float GetADResNum(int /*_PropID*/) { return 0; }

  // ---- buildings ----
  static bool BuildIsWarehouse(BuildFunType _buildFunType); // what is gathered in the wild comes there
  static bool CheckBuildIsCanPilfer(int buildID);
  static bool CheckBuildIsCanAtk(BuildFunType) { return false; }
  static bool GetBuildUnlock(int _BuildID);      // by the boat's level
  static int GetSleep(int build_id);             // stamina that a tick of work there takes
  static int GetBuildPropID(BuildFunType _type); // what raiders carry off
  // A soldier's place in the formation: two indices.
  static std::pair<int, int> ComputeFollowPosIndex(int soldiers, int curIndex);

  // ---- wild animals ----
  static std::vector<Ref<Animal>> AnimalsList();
  static Animal* GetAnimals(vec3 pos); // the nearest that lives and that no other hunter is after; he is now
  static void _RemoveAnimal(Animal& animal);

  // ---- scenes ----
  // The children of an object below `parentTrans`, looked up once.
  static void FindChildPosArray(std::vector<vec3>& fillArray, const SceneObject& parentTrans,
                                const std::string& childPath);
  static void FindChildPosArray(std::vector<Ref<SceneObject>>& fillArray, const SceneObject& parentTrans,
                                const std::string& childPath);

private:
  static vec3 OnGround(float up);
};

} // namespace Orbek
