// A tree, a rock or another thing that villagers gather from.
#pragma once
#include "engine/core/rounding.h"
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
constexpr int GrowsUpTo = int(WildMinesType::_fruit); // resources of a higher type are made, not found

class WildMine : public GNeedToAttack {
public:
  // ---- template ----
  std::vector<Ref<SceneObject>> showObj; // its stages, from untouched to used up
  Ref<SceneObject> m_ModelParent;        // holds them, and shakes
  bool isRepetition = true;              // grows back where it stands; what is on the edge of sight always does
  FIELDS(showObj, m_ModelParent, isRepetition)

  void SetData(MapRes& cell);

  int ToWorkNum(float strength, int resource, SceneObject* villager, int musicId) override;
  int GetNeedWorkType() override { return _PZBase->WorkTypeId; }
  SceneObject& GetResPos() override { return Object(); }
  bool IsCollect() override { return !resoData->isComplete; }
  void PlayAnim(); // shakes; villagers call it in every frame of their work

  float CD() const { return float(_PZBase->CD); }
  WildMinesType wildMinesType{};
  std::string index; // "x=z", also the name of its cooldown
  int _index_x = 0, _index_z = 0;
  Pieces more; // what songs and videos add to strokes
  const PZBScenRes_PropertyBase* _PZBase = nullptr;
  MapResoData* resoData = nullptr; // in the saved game, where it keeps its address
  Ref<MapRes> m_MapRes;

  void ResOnShow(int durableNum);
  void SetOnDestroy();             // gone: used up for good, or behind the wall now
  void ResRecover();               // from here on it doesn't grow back
  void AdRestTreesNum();           // full again at once
  float Holds(int resource) const; // while it is untouched
  int MayGrow() const;             // so many of its kind in a day, and again in a night
  int GetNum(int id, float num) { return m_id_Num[id].Add(num); }
  // Used up: true once it is full again, or never will be.
  bool GrowBack();

private:
  int singleHp = 1;                 // durability of a stage
  OrderedMap<int, Pieces> m_id_Num; // by resource
  Tween shake_;
};

} // namespace Orbek
