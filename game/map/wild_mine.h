// A tree, a rock or another thing that villagers gather from.
#pragma once
#include "engine/motion/tween.h"
#include "engine/world/model.h"
#include "game/map/map_res.h"
#include "game/state/chapter_record.h"
#include "game/tables/resource_tables.h"

namespace Orbek {

// The base of all that is gathered from.
class GNeedToAttack : public Component {
public:
  // A stroke of this strength for a resource; answers how much of it falls off.
  virtual int ToWorkNum(float strength, int resource, SceneObject* villager, int musicId) = 0;
  virtual int GetNeedWorkType() = 0;
  virtual SceneObject& GetResPos() = 0; // where to walk to
  virtual bool IsCollect() = 0;         // there is something to gather now
};

enum class WildMinesType : int { None, _wood, _grass, _stone, _iron, _gold, _fruit };

class WildMine : public GNeedToAttack {
public:
  // ---- the template's ----
  std::vector<Ref<SceneObject>> showObj; // its stages, from untouched to used up
  int _ResId = 1;                        // row of PZBScenRes
  bool isRepetition = true;              // grows back
  Ref<SceneObject> m_ModelParent, thisObs;
  FIELDS(showObj, _ResId, isRepetition, m_ModelParent, thisObs)

  void SetData(MapRes& cell);

  int ToWorkNum(float strength, int resource, SceneObject* villager, int musicId) override;
  int GetNeedWorkType() override { return _PZBase->WorkTypeId; }
  SceneObject& GetResPos() override { return Object(); }
  bool IsCollect() override { return !Saved().isComplete; }
  void PlayAnim(); // shakes; villagers call it in every frame of their work

  float CD() const { return float(_PZBase->CD); }
  WildMinesType wildMinesType{};
  std::string index; // "x=z", also the name of its cooldown
  int _index_x = 0, _index_z = 0;
  bool isReserve = false; // a villager is on the way
  const PZBScenRes_PropertyBase* _PZBase = nullptr;
  Ref<MapRes> m_MapRes;
  MapResoData& Saved(); // its record in the saved game

  void ResOnShow(int durableNum);
  void SetOnDestroy(bool complete = false); // used up, or behind the wall
  void ResRecover();                        // from here on it stays away once it is used up
  void AdRestTreesNum();                    // full again at once
  int GetNum(int resource, float num);      // whole ones, the rest is kept for the next time

  void OnStart() override;
  void OnFrame() override;

private:
  void OnInti();
  void SetFull();
  void Retire();
  int canNum() const; // how many of its kind may grow back
  int singleHp = 1;
  OrderedMap<int, float> m_id_Num;
  vec3 isStartSize{1};
  double shaken_ = -1;
};

} // namespace Orbek
