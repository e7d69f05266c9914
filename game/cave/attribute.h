// One who fights in the cave: a hero of the team, or the boss.
#pragma once
#include "game/cards/card_data.h"
#include "game/tables/stage_tables.h"

namespace Orbek {

struct Attribute {
  enum Type { Boss = 1, Hero };
  int type = Boss;
  int curCard = 0, card_count = 0; // the hero, and its place in the row
  float hp = 0, hpAll = 0;
  float Shield_hp = 0;
  float _atk = 0, sp = 0, def = 0;
  float battle_sp = 0; // grows by `sp` a round; at 100 it is its turn
  bool isMelee = true;
  int skillId = 0;
  float skill = 0;                   // how strong it is
  float skillCdAll = 0, skillCd = 0; // its own turns until it can be used

  // What cards have done to the boss: skill, and how many turns it lasts on.
  OrderedMap<int, float> curBossSkill;
  float stunned = 0;   // less than a turn that it still has to miss
  int damageSkill = 0; // of the itching, each turn

  // What lasts for some turns on a hero, and how many are left.
  float mDefendNum = 0, mDefendheContinueNum = 0; // share of each blow that it doesn't feel
  float skDamage = 0, sk16ContinueNum = 0;
  float sk17Sp = 0, sk17ContinueNum = 0;

  static Attribute Of(CardData& card, int place);
  static Attribute Of(const PZB_PlayLevel_PropertyBase& stage);

  bool Alive() const { return hp > 0; }
  float add_skDamage() const { return sk16ContinueNum > 0 ? skDamage : 0; }
  float add_sk17Sp() const { return sk17ContinueNum > 0 ? sk17Sp : 0; } // counts for its attacks, not for its turn
  float atk() const { return _atk + add_skDamage(); }
  float Share() const { return hpAll > 0 ? hp / hpAll : 0; }

  void SetBossCapability(float damage);      // takes a blow
  void RevertAddHp(float addHp);             // heals
  void RevertAddShield_hp(float addHp);      // shields don't add up
  void RevertHealingResurgence(float share); // also who has fallen
  void RevertAddDefend_hp(float share, float turns);
  void ReverTstimulate16(float share, float turns); // stronger
  void ReverTstimulate17(float share, float turns); // faster
  void SetRevertAddDefend_hp();                     // a turn begins: what lasts has one less
  void SetKillCd();                                 // a turn has ended: the skill comes nearer
};

} // namespace Orbek
