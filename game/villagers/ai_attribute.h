// What a villager is able to do: the table's row, better with technologies and videos, worse when he is hungry or
// tired.
#pragma once
#include "game/tables/villager_tables.h"

namespace Orbek {

class AIFSMControl;

class AIAttribute {
public:
  explicit AIAttribute(const AIFSMControl* owner = nullptr) : owner_(owner) {} // hired hands have no needs

  static const PZBCharacterID_PropertyBase& PZBData() { return PZBCharacterID_DataGetter::GetDataByID(1); }

  static float Sandals(); // how much faster technology lets everybody walk, a factor
  float HP() const;
  float attackCd() const; // seconds between a hunter's strikes
  float _MoveSpeed() const;
  float _ColleSpeed() const;              // seconds between strokes
  float _CollAtt(float addAtt = 0) const; // their strength; that of his building, if it says one
  float _BuildSpeedNum() const;           // labour a second
  int _repairNum() const { return PZBData().repairNum; }
  float _Weight() const;       // what he can carry
  int GetBpaNum(int id) const; // the same in pieces of a resource; at least one

  // Full needs.
  static float _SatietyValue();
  static float _StrengthValue();
  static float _HealthValue();

private:
  float Left(float PZBPlayerLiveID_PropertyBase::*loss) const; // the share that his needs leave
  const AIFSMControl* owner_;
};

} // namespace Orbek
