// What villagers need to know of the buildings that look after them. The canteen's and the hospital's behaviours are
// these; the villagers themselves keep the lists.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AIFSMControl;

class IGuestBuildable {
public:
  using Guests = std::vector<Ref<AIFSMControl>>;
  virtual ~IGuestBuildable() = default;
  Guests m_AI_Move;   // all who are on their way or there
  Guests m_AI_LineIn; // who wait, the next one first

  static void Join(Guests& list, AIFSMControl& villager);             // once
  static int Place(const Guests& list, const AIFSMControl& villager); // from 1; 0: not in it
  void Leave(const AIFSMControl& villager);
};

class ICanteenBuildable : public IGuestBuildable {
public:
  virtual std::vector<vec3> LinePosArray() const = 0; // places to wait, the front first; who stands there eats
  virtual size_t LinePlaces() const = 0;              // so many; every hungry villager asks in every frame
  virtual int g_CurrSaveVegetable() const = 0;        // portions
  virtual bool lessonSaveNum(int num) = 0;            // takes them, if there are so many
  virtual float g_CurrRecoverHungerNum() const = 0;
  virtual float g_CurrRecoverTiLiNum() const = 0;
  bool IsLineUp() const { return m_AI_Move.size() >= LinePlaces(); } // no place is free
};

class IHospitalBuildable : public IGuestBuildable {
public:
  virtual bool IsGoToHos() const = 0;                 // takes one more patient
  virtual vec3 start_pos() = 0;                       // where they report
  virtual void AddLinePos(AIFSMControl& patient) = 0; // he has; from here on the hospital leads him
};

} // namespace Orbek
