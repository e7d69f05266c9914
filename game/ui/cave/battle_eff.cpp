/*
 * Places, turns and moves the effects of a fight, which are scene objects switched on and off
 * rather than made anew. Most stages go through ShowAt, and whatever flies goes through Fly, which
 * aims at LookAt_pos and hides the object on arrival. Skills are numbered from 1, so each lookup
 * in skillEffs takes one off.
 */
#include "game/ui/cave/battle_eff.h"
#include "engine/motion/tween.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/scene/map_cw_mgr.h"

namespace Orbek {
COMPONENT(SkillEff)
COMPONENT(BattleEff)
namespace {

void ShowAt(SceneObject& effect, SceneObject& at) {
  effect.transform.SetPosition(at.transform.Position());
  PlayAgain(effect);
}

} // namespace

SceneObject& SkillEff::Of(Ef_SkilType stage) const {
  // stage is the index, so this order must follow the values of Ef_SkilType.
  const Ref<SceneObject>* all[] = {&efCast, &efFlightIng, &efContinue, &efHit};
  return **all[int(stage)];
}

void BattleEff::SetHide() {
  for (auto& effect :
       {EF_BossDeath_OBJ, EF_BossInjured_obj, EF_BossAttack_obj, EF_PopAttack_OBJ, EF_PopAttack_2F, MeleeAttackObj})
    effect->SetActive(false);
  for (int skill = 1; skill <= int(skillEffs.size()); ++skill) SetSkillEffStop(skill, true);
}

void BattleEff::Aim(SceneObject& what) const {
  const vec3 way = LookAt_pos->transform.Position() - what.transform.Position();
  // Zero degrees points up, hence the swapped and negated arguments: a target straight above gives
  // 0, one to the right gives -90.
  what.transform.SetLocalEuler({0, 0, glm::degrees(std::atan2(-way.x, way.y))});
}

void BattleEff::Fly(SceneObject& what, SceneObject& from, float seconds) {
  ShowAt(what, from);
  Aim(what);
  // The goal is read once at the start, so a shot doesn't follow LookAt_pos if that moves during
  // the flight.
  Tween(*this).Move(what, LookAt_pos->transform.Position(), seconds).Then([what = Ref(&what)] {
    what->SetActive(false);
  });
}

// ---- plain attacks ----

void BattleEff::MeleeAttack() {
  MusicMgr::Ins().PlayBattleMusicEff(78);
  ShowAt(*EF_PopAttack_2F, *LookAt_pos);
}
void BattleEff::RemoteAttack(SceneObject& from, float speed) {
  MusicMgr::Ins().PlayBattleMusicEff(76);
  // Speed shortens the flight: at 2 it takes 0.2 seconds.
  Fly(*EF_PopAttack_OBJ, from, 0.4f / speed);
}
void BattleEff::MeleeAttackEF(SceneObject& at) { ShowAt(*MeleeAttackObj, at); }
void BattleEff::BossAttack() { PlayAgain(*EF_BossAttack_obj); }

void BattleEff::BossInjuredEF(int num, int skillType) {
  MapCWMgr::Ins().ComUIIconMoveY(*BOSSInjured_Text, "-" + MathToolss::GetLongString(num));
  // The sign picks the effect: 2 plays the hit of skillEffs[1] at the place of EF_BossInjured_obj,
  // a negative number plays the plain one, and 0 shows only the damage.
  if (skillType > 0) ShowAt(skillEffs[size_t(skillType) - 1]->Of(Ef_SkilType::efHit), *EF_BossInjured_obj);
  if (skillType < 0) ShowAt(*EF_BossInjured_obj, *LookAt_pos);
}
void BattleEff::BossDeathEff() { ShowAt(*EF_BossDeath_OBJ, *LookAt_pos); }

// ---- skills ----

void BattleEff::SetSkillEff(int skill, Ef_SkilType stage, SceneObject& hero, float speed) {
  SceneObject& effect = skillEffs[size_t(skill) - 1]->Of(stage);
  // Leaves early because Fly already places and aims the effect. Of the others, a cast starts at
  // the hero and is turned to the target, while the rest appear at the target unturned.
  if (stage == Ef_SkilType::efFlightIng) return Fly(effect, hero, BattleMgr::Flight / speed);
  ShowAt(effect, stage == Ef_SkilType::efCast ? hero : *LookAt_pos);
  if (stage == Ef_SkilType::efCast) Aim(effect);
}
void BattleEff::SetSkillEffStop(int skill, bool alsoWhatLasts) {
  const SkillEff& all = *skillEffs[size_t(skill) - 1];
  for (auto& effect : {all.efCast, all.efFlightIng, all.efHit}) effect->SetActive(false);
  // Without alsoWhatLasts the continuing effect stays on; SetHide passes true to clear it too.
  if (alsoWhatLasts) all.efContinue->SetActive(false);
}

} // namespace Orbek
