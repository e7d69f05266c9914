// How hard all raiders of a wave strike together.
#pragma once
#include "engine/core/rounding.h"
#include "game/tables/raid_tables.h"

inline int RaidStrength(const MonsterInvasion_PropertyBase& wave) {
  int strength = 0;
  for (size_t i = 0; i + 1 < wave.monsterType.size(); i += 2)
    if (const int id = wave.monsterType[i]; id != 0) {
      const float damage = Monsters_DataGetter::GetDataByID(id).damage * wave.DamageRote;
      strength += ember::Truncate(damage * float(wave.monsterType[i + 1]));
    }
  return strength;
}
