// A hero card that the player owns, and all that depends on how far it is.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/card_tables.h"
#include "game/tables/orbek.h"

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
  FIELDS(id, lv, skill_lv, equip_lv, Debris, StarLv, hp, atk, sp, def)

  // ---- growing; whoever raises it has paid ----
  int CurrStarMaxLv() const; // its highest star
  int GetMaxLevel() const;   // with its present star
  int NextMaxLv() const;     // with the next one
  bool IsCanUpLv() const { return lv < GetMaxLevel(); }
  bool IsCanUpStarLv() const { return StarLv < CurrStarMaxLv(); }
  int GetNeedExpNum() const { return Column(&CardLevel::UpLvExpGem); } // pearls for the next level
  int GetNeedDebris() const;                                           // fragments for the next star
  bool UpCardLv();
  bool UpCardStarLv();

  // ---- strength ----
  int GetChangeNum() const { return Column(&CardLevel::transforNum); } // how many of them walk the island
  int GetCapability() const { return Column(&CardLevel::Capability); }
  int GetHp() { return Fighting(1, &CardLevel::hp, hp); }
  int GetAtk() { return Fighting(2, &CardLevel::atk, atk); }
  int GetSp() { return Fighting(3, &CardLevel::sp, sp); }
  int GetDef() { return Fighting(4, &CardLevel::def, def); }
  float GetSkill() const;
  const std::vector<float>& GetEquip() const; // pairs: what it adds to, how much
  float GetEeqAdd(int Type) const;

private:
  int Column(int CardLevel::*column) const;
  int Fighting(int type, int CardLevel::*column, float& added);
  const DRoleAdvanceLv_PropertyBase* Star(int star) const;
};

} // namespace Orbek
