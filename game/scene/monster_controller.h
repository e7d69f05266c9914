// All that fights on the island hangs here. So far no raider comes: it knows the places of a raid, its ship lies out at
// sea, and blows show their numbers.
#pragma once
#include "game/framework/singleton.h"
#include "game/scene/unit_bars.h"

namespace Orbek {

// The pirates' ship.
class SeaRover : public Component {
public:
  void OnInit(); // where the saved raid has it; without one at the beginning of its way
};

class MonsterController : public Singleton<MonsterController> {
public:
  using Places = std::vector<Ref<SceneObject>>;
  // ---- the scene's ----
  Places RoverGoPortPath, ExitPath; // of the ship
  Places goAshore_path;             // from the ship to the gate
  Ref<SceneObject> createPos;       // a child for each level of the lighthouse; its children are where raiders land
  Ref<SceneObject> monsterReturnPath, _monsterLookAt, _effParent, _monsterParent, _soldierParent, checkPos_bridge;
  FIELDS(RoverGoPortPath, ExitPath, goAshore_path, createPos, monsterReturnPath, _monsterLookAt, _effParent,
         _monsterParent, _soldierParent, checkPos_bridge)

  // Takes up the saved raid; once a scene, when the guide allows it.
  void Init();
  Ref<SeaRover> seaRover;
  bool doorIsHaveHp = true;     // the gate stands
  Places createPosList() const; // at this level of the lighthouse

  void SetEffParent(SceneObject& eff) { Put(eff, _effParent); }
  void SetMonsterParent(SceneObject& ai) { Put(ai, _monsterParent); }
  void SetSoldierParent(SceneObject& ai) { Put(ai, _soldierParent); }
  void SetUiParent(SceneObject& ui);

  void CreateWoundNum(SceneObject& pos, AiStype type, int num, bool crit);
  // The nearest walkable point; the centre itself, and false, when there is none.
  static bool CheckPointOnNavArea(vec3 center, vec3& result, float maxDis);

  void OnStart() override;

private:
  static void Put(SceneObject& object, const Ref<SceneObject>& under) {
    if (under) object.SetParent(*under);
  }
  void Invadeing();
  bool begun_ = false;
};

} // namespace Orbek
