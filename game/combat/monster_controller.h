// All that fights on the island hangs here: who is there, who has fallen, where a raid comes from and how it ends.
#pragma once
#include "engine/core/event.h"
#include "game/framework/singleton.h"
#include "game/scene/unit_bars.h"

namespace Orbek {

class Animal;
class Defender;
class Dog;
class GoldenSoldier;
class MonsterAi_Invade;
class MonsterBase;
struct MonsterSave;
class SeaRover;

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

  // Raids may come. Once a scene, when the guide allows it.
  void Init();
  static bool MayCome(); // what draws them stands
  Ref<SeaRover> seaRover;
  bool doorIsHaveHp = true;     // the gate stands
  Places createPosList() const; // at this level of the lighthouse

  // ---- a raid ----
  void BeginInvade_init();
  void CheckInvadeOver(); // a raider finds nothing more to strike
  void InvadeOver(bool monsterWin);
  // Ends without winner: the day has broken.
  void BreakOff();
  bool Cheers();                  // a raid has just been won: whoever fought is glad
  bool CheckMonsterAllOnBridge(); // they have won, and none has left the island yet

  // ---- who is there ----
  const std::vector<Ref<MonsterAi_Invade>>& _monsterAiList() const { return MonsterAiList; }
  const std::vector<Ref<Defender>>& Defenders() const { return defenders_; } // soldiers, and the golden warrior
  const std::vector<Ref<Animal>>& Animals();                                 // all wild ones
  int Attackers(const MonsterBase& of) const;
  MonsterAi_Invade* CreateMonster(std::shared_ptr<MonsterSave> save);
  void MonsterDeath(MonsterAi_Invade& monster, bool isDea); // or it has left
  void AddDefender(Defender& defender);
  void RemoveDefender(Defender& defender);
  void CreateDog();                         // the only one
  void CreateGoldenSoldier(int index);      // a new record for the next one
  inline static Event<int> OnMonsterKilled; // its kind

  // ---- for whoever fights ----
  void SetEffParent(SceneObject& eff) { Put(eff, _effParent); }
  void SetMonsterParent(SceneObject& ai) { Put(ai, _monsterParent); }
  void SetSoldierParent(SceneObject& ai) { Put(ai, _soldierParent); }
  void Puff(vec3 at); // somebody is gone
  void CreateWoundNum(SceneObject& pos, AiStype type, int num, bool crit);
  // The nearest walkable point; the centre itself, and false, when there is none.
  static bool CheckPointOnNavArea(vec3 center, vec3& result, float maxDis);

  void OnStart() override;
  void OnFrame() override;

private:
  static void Put(SceneObject& object, const Ref<SceneObject>& under) {
    if (under) object.SetParent(*under);
  }
  void Recover();
  std::vector<Ref<MonsterAi_Invade>> MonsterAiList;
  std::vector<Ref<Defender>> defenders_;
  std::vector<Ref<GoldenSoldier>> goldenSoldierList; // by the index of their records
  Ref<Dog> dogAi;
  double cheerUntil_ = 0;
  std::vector<Ref<WoundedText>> numbers_; // that rise now
  std::vector<Ref<Animal>> animals_;
  int64_t animalsOf_ = -1; // the frame in which they were counted
  bool begun_ = false;
};

} // namespace Orbek
