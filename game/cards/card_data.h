// A hero card that the player owns.
#pragma once
#include "engine/core/fields.h"
#include "game/framework/orbek.h"
#include "game/tables/card_tables.h"

namespace Orbek {

struct CardData {
  int id = 0;
  int lv = 1, skill_lv = 1, equip_lv = 1;
  int Debris = 0; // fragments held
  int StarLv = 1;
  float hp = 0, atk = 0, sp = 0, def = 0; // what the weapon adds, as last counted
  // What it adds to its building, mostly a share: 0.15.
  float GetSkAdd() const {
    const CardLevel* row = FindCardLevel(id, lv);
    return row ? row->CardAdd : 1;
  }
  int GetNeedDebris() const; // fragments for the next star
  int GetChangeNum() const;  // how many of them walk the island
  FIELDS(id, lv, skill_lv, equip_lv, Debris, StarLv, hp, atk, sp, def)
};

} // namespace Orbek
