// Small questions and answers that the whole game shares. GlobalFunction hands them out.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"
#include <string>

enum class BuildFunType;

namespace Orbek {

class AIMode;
class Animal;

struct GameHelpers {
  // ---- what the player may do ----
  static bool g_CanMoveBuildFunction(); // not during a raid, nor before the guide has shown the watchtower
  static bool g_CanDestoryBuildFunction() { return g_CanMoveBuildFunction(); }

  // ---- seconds as text ----
  static std::string GetTimeStr(int duration);          // 62:05, however many minutes
  static std::string GetTimeStr_00_00_00(int duration); // 01:02:05 from an hour on
  static std::string TimeToString(int time);            // 60:59, then 01:01:00
  static std::string TimeToString(float time) { return TimeToString(int(time)); }

  // ---- resources ----
  static std::string GetSmallPropIcon(int propID); // the picture's name
  static std::string GetBigPropIcon(int propID);

  // ---- buildings ----
  static bool BuildIsWarehouse(BuildFunType _buildFunType); // what is gathered in the wild comes there
  static bool CheckBuildIsCanPilfer(int buildID);
  static bool CheckBuildIsCanAtk(BuildFunType) { return false; }
  static bool GetBuildUnlock(int _BuildID);      // by the boat's level
  static int GetSleep(int build_id);             // stamina that a tick of work there takes
  static int GetBuildPropID(BuildFunType _type); // the good that belongs to a kind; no raider asks

  // Dresses a figure: a look of PZBPlayerMode, and the clothes of the building with this id; -1: none.
  static AIMode* GetAIMode(SceneObject& ai, int mode_id, int build_id);

  // ---- wild animals ----
  static std::vector<Ref<Animal>> AnimalsList();
  static Animal* GetAnimals(vec3 pos); // the nearest that lives and that no hunter is after
  static void _RemoveAnimal(Animal& animal);

  // ---- scenes ----
  // The children of an object below `parentTrans`, looked up once.
  static void FindChildPosArray(std::vector<vec3>& fillArray, const SceneObject& parentTrans,
                                const std::string& childPath);
  static void FindChildPosArray(std::vector<Ref<SceneObject>>& fillArray, const SceneObject& parentTrans,
                                const std::string& childPath);
};

} // namespace Orbek
