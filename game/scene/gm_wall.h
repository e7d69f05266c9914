// The settlement's wall: it grows with certain buildings, its gate opens by day and has hit points, and outside it
// animals roam.
#pragma once
#include "engine/core/event.h"
#include "game/framework/singleton.h"
#include "game/map/wall_outline.h"
#include "game/scene/unit_bars.h"

namespace Orbek {

class Animal;

class GMWall : public Singleton<GMWall> {
public:
  using Places = std::vector<Ref<SceneObject>>;
  // ---- the scene's; lists are by the wall's level ----
  Ref<SceneObject> Gate;   // the way out of the settlement
  Ref<SceneObject> GateUI; // where its bar and effects float
  Places Wall, Obstacles;
  // Corners: of what is walled, of the land round it, of what may be built on.
  Places _QuadrangleObj, lisTrans, _QuadrangleBuild;
  Places AtkTargetArr; // where raiders strike the gate
  FIELDS(Gate, GateUI, Wall, Obstacles, _QuadrangleObj, lisTrans, _QuadrangleBuild, AtkTargetArr)

  // ---- the wall's level ----
  int dataId() const;
  void SetShowWall(int build, int level); // this building has reached this level
  ModelControlManager cur_Quadrangle;

  // ---- the gate ----
  static int HpAt(int level); // that of a whole one, with what ideas add
  int gateHp = 100, allHp = 100;
  bool told = false;     // the interface shows how it stands: no bar over it
  void SetHp();          // whole again
  bool Injured(int atk); // true when it lies broken
  void InvasionIsStart();
  void InvasionIsComplete();
  Value<bool> OpenCloseFoors{true}; // open

  // ---- animals (wild_animals.cpp) ----
  bool CreateAnimal(int id);   // somewhere on the land round the wall
  void CreateAnimal(vec3 pos); // a villager has become one
  vec3 Get_Animal_pos();       // where one may go next

  // Sets the chapter up.
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void OnInti();
  void TurnGate(bool open);
  void SetAnimalInfo();
  void RemoveStrayAnimals();
  void ComeBack();
  Animal* SpawnAnimal(int id, vec3 at);
  OrderedMap<int, OrderedMap<int, int>> buildId_level_DataID; // building, its level: the wall's
  OrderedMap<int, float> animalsID_CDTime;                    // seconds towards the next of its kind
  Ref<MonsterHpUI> _PbolHP;
  Ref<SceneObject> poHuaiEff; // while it lies broken
  double heard_ = 0;          // when a blow on the gate was last heard
  bool isOneAnimal = false;   // the saved ones are back
  float _Time = 5;            // seconds until animals come
};

} // namespace Orbek
