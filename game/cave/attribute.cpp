#include "game/cave/attribute.h"

namespace Orbek {

Attribute Attribute::Of(CardData& card, int place) {
  const auto& role = PZBSpecialRole_DataGetter::GetDataByID(card.id);
  Attribute hero;
  hero.type = Hero;
  hero.curCard = card.id;
  hero.card_count = place;
  hero.hp = hero.hpAll = float(card.GetHp());
  hero._atk = float(card.GetAtk());
  hero.sp = float(card.GetSp());
  hero.def = float(card.GetDef());
  hero.isMelee = role.isMelee == 0;
  hero.skillId = role.Skill;
  hero.skill = card.GetSkill();
  hero.skillCdAll = hero.skillCd = PZB_Skill_DataGetter::GetDataByID(role.Skill).skillCd;
  return hero;
}

Attribute Attribute::Of(const PZB_PlayLevel_PropertyBase& stage) {
  Attribute boss;
  boss.hp = boss.hpAll = float(stage.hp);
  boss._atk = float(stage.atk);
  boss.sp = float(stage.sp);
  boss.def = float(stage.def);
  return boss;
}

void Attribute::SetBossCapability(float damage) {
  if (damage <= 0) return;
  damage = std::max(1.f, damage - def);
  if (mDefendheContinueNum > 0) damage = std::max(1.f, damage * (1 - mDefendNum));
  if (damage < Shield_hp) {
    Shield_hp -= damage;
    return;
  }
  Shield_hp = 0; // it breaks, and holds nothing back of this blow
  hp = std::max(0.f, hp - damage);
}

void Attribute::RevertAddHp(float addHp) { hp = std::min(hpAll, hp + addHp); }
void Attribute::RevertAddShield_hp(float addHp) { Shield_hp = std::max(Shield_hp, addHp); }
void Attribute::RevertHealingResurgence(float share) { RevertAddHp(hpAll * share); }
void Attribute::RevertAddDefend_hp(float share, float turns) { mDefendNum = share, mDefendheContinueNum = turns; }
void Attribute::ReverTstimulate16(float share, float turns) { skDamage = _atk * share, sk16ContinueNum = turns; }
void Attribute::ReverTstimulate17(float share, float turns) { sk17Sp = sp * share, sk17ContinueNum = turns - 1; }

void Attribute::SetRevertAddDefend_hp() {
  for (float* left : {&mDefendheContinueNum, &sk16ContinueNum, &sk17ContinueNum}) *left = std::max(0.f, *left - 1);
}
void Attribute::SetKillCd() { skillCd = std::max(0.f, skillCd - 1); }

} // namespace Orbek
