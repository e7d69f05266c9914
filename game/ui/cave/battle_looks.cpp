/*
 * Draws the fighters' state with tweens and small figures; whether a fight is won or a skill may
 * be used is decided elsewhere. Reset puts a look in its state before a fight, Show then redraws
 * it from an Attribute, and the remaining calls play single moments such as a strike or a turned
 * card. Durations that follow the fight are divided by speed, so speed must not be zero. The boss
 * and the hero cards both hand their health to a HealthBar, which remembers the last share and
 * moves from there.
 */
#include "game/ui/cave/battle_looks.h"
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "engine/ui/tween_ui.h"
#include "game/cave/battle_mgr.h"
#include "game/cave/skills.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/ui/cards/hero_words.h"

namespace Orbek {
COMPONENT(HealthBar)
COMPONENT(BossLook)
COMPONENT(GMCardItem)
COMPONENT(CardTunOver)
namespace {

// Reset and Show switch these figures off, so the object is switched on before its clip is asked
// for.
void PlayOnce(SkeletonAnimPlay& figure) {
  figure.Object().SetActive(true);
  figure.PlayAnim("idle");
}

// Two quarter turns make one flip: the first face goes from 0 to 90 degrees, the faces are swapped
// while edge-on, and the second comes back from 90 to 0. Swapping at any other angle would be seen
// as a jump. The callback copies both Refs because it runs after this function has returned.
Sequence TurnFace(Component& card, Ref<SceneObject> from, Ref<SceneObject> to, float half) {
  Sequence turn(card);
  turn.Next().Turn(from, {0, 90, 0}, half).From({0, 0, 0}).Then([=] {
    from->SetActive(false);
    to->SetActive(true);
  });
  turn.Next().Turn(to, {}, half).From({0, 90, 0});
  return turn;
}

} // namespace

// ---- health ----

void HealthBar::Set(float share, float speed) {
  // Show is called for changes other than health too; an unchanged share leaves a running tween
  // alone instead of starting it again.
  const float before = std::exchange(share_, share);
  if (share == before) return;
  const bool heals = share > before;
  // A loss from 1 to 0.5 at speed 1 takes BossHP2_img 0.1 s and BossHP1_img 1.2 s, and the gap
  // between them is the pale part. When healing, BossHP1_img is the quick one.
  Tween(*this).Fill(BossHP2_img, share, (heals ? 0.6f : 0.1f) / speed);
  Tween(*this).Fill(BossHP1_img, share, (heals ? 0.2f : 1.2f) / speed);
}
void HealthBar::Reset(float share) {
  share_ = share;
  for (auto& bar : {BossHP1_img, BossHP2_img}) Tween(*this).Fill(*bar, share, 0); // ends what still moves it
}

// ---- the boss ----

void BossLook::OnCreate() { Tween(*this).Scale(Alarm, 1.25f, 0.35f).From(0.95f).BackAndForth(); }

void BossLook::Reset(const Attribute& boss, const std::string& figure) {
  Object().SetActive(true);
  // A name of one character or none keeps the skeleton that is already loaded.
  if (figure.size() > 1) skeletonBoss->LoadSkeleton("skeletons/" + figure);
  skeletonBoss->PlayAnim("idle", {}, true);
  shake_.Complete();
  _MoveObj->transform.SetLocalScale(1);
  // Must be cleared before Show below, which lights the alarm while it is set.
  attacks_ = false;
  // Goes before Show, so that the bar already holds this share and Show does not animate it from
  // the last fight's value.
  Health->Reset(boss.Share());
  Show(boss, 1);
}

void BossLook::Show(const Attribute& boss, float speed) {
  Health->Set(boss.Share(), speed);
  CurrHP_text->Set(Format("{0}/{1}", MathToolss::GetLongString(boss.hp), MathToolss::GetLongString(boss.hpAll)));
  const bool sleeps = boss.curBossSkill.Contains(skills::Timber) || boss.curBossSkill.Contains(skills::NapSpell);
  // Alarm and gauge agree: with sp 20 the gauge is half full at battle_sp 40, and full at 80, just
  // when 80 + 20 reaches the 100 that lights the alarm. A sleeping boss shows neither.
  Alarm->SetActive(!sleeps && (attacks_ || boss.battle_sp + boss.sp >= 100));
  Tween(*this).Fill(Gauge, sleeps ? 0 : std::min(1.f, boss.battle_sp / (100 - boss.sp)), 0.2f / speed);
}

void BossLook::Play(const char* clip, float speed) {
  skeletonBoss->GetSkeletonView().speed = speed;
  skeletonBoss->PlayAnim(clip, [this] { skeletonBoss->PlayAnim("idle", {}, true); });
}
void BossLook::Move(float speed) {
  // Stays set until Return, so Hurt keeps its clip out of the strike and the alarm stays lit.
  attacks_ = true;
  Tween(*this).Scale(_MoveObj, 1.2f, BattleMgr::BossMove / speed).Ease(Ease::InOutExpo);
}
void BossLook::Attack(float speed) {
  MusicMgr::Ins().PlayBattleMusicEff(77);
  Play("att", speed);
}
void BossLook::Return(float speed) {
  attacks_ = false;
  Tween(*this).Scale(_MoveObj, 1, 0.3f / speed).Ease(Ease::InOutExpo);
}
void BossLook::Hurt(float speed) {
  // The injured clip would replace the attack clip halfway through.
  if (!attacks_) Play("injured", speed);
}
void BossLook::Shake(float seconds) {
  shake_.Complete(); // or it would settle where the last one had pushed it
  shake_ = Tween(*this).ShakeMove(Boss_img, 10, seconds);
}

// ---- a hero ----

void GMCardItem::SetCard(int hero) {
  // Stored even for an empty place, since the page reads Card() to hide such places when a fight
  // begins. The pictures are left as they are, because card_obj hides them.
  curCard_ = hero;
  card_obj->SetActive(hero > 0);
  if (hero <= 0) return;
  const Hero& role = HeroOf(hero);
  ShowOnly(rarity, role.rarity);
  head_img->SetSprite("sp_head_icon/" + role.head);
  topJop->SetSprite("sp_job/" + PZB_PlayJob_DataGetter::GetDataByID(role.jop).icon);
  skillIcon_Img->SetSprite("cardicon/" + PZB_Skill_DataGetter::GetDataByID(role.Skill).cardicon);
}

void GMCardItem::Reset() {
  for (auto& effect : {efCast, efShieldCast, efDefendCast, efResurgence, efATstimulate16, efBTstimulate16,
                       efATstimulate17, efBTstimulate17})
    effect->SetActive(false);
  for (auto& figure : {skeletonSkill, skeletonClick, skeletonAttack}) figure->Object().SetActive(false);
  // No duration, so a card caught in mid-move is put back in the row at once.
  Tween(*this).Slide(move_obj, vec2(0), 0);
  turn_.Kill(); // or it would show the back after all
  Tween(*this).Turn(mFront, {}, 0);
  mFront->SetActive(true);
  mBack->SetActive(false);
  Shield_img->Object().SetActive(false);
  skillCd_Img->Object().SetActive(false);
  SkillCd_text->Set("");
  head_img->grey = false;
  card_btn->interactable = true;
  Health->Reset();
}

void GMCardItem::Show(const Attribute& hero, bool asked, float speed) {
  Health->Set(hero.Share(), speed);
  Shield_img->Object().SetActive(hero.Shield_hp > 0);
  // The shield is measured against full health: 50 points on a hero with 200 fill a quarter.
  if (hero.Shield_hp > 0) Tween(*this).Fill(Shield_img, hero.Shield_hp / hero.hpAll, 0.2f / speed);
  efDefendCast->SetActive(hero.mDefendheContinueNum > 0);
  efATstimulate16->SetActive(hero.sk16ContinueNum > 0);
  efBTstimulate16->SetActive(hero.sk16ContinueNum > 0);
  efATstimulate17->SetActive(hero.sk17ContinueNum > 0);
  efBTstimulate17->SetActive(hero.sk17ContinueNum > 0);
  head_img->grey = !hero.Alive();
  card_btn->interactable = hero.Alive();

  const bool ready = hero.skillCd <= 0 && hero.Alive();
  skillCd_Img->Object().SetActive(hero.skillCd > 0);
  skillCd_Img->SetFillAmount(MathToolss::Division(hero.skillCd, hero.skillCdAll));
  // Once the skill has been asked for, the number goes but the dark cover stays until the cooldown
  // ends.
  SkillCd_text->Set(hero.skillCd > 0 && !asked ? ToText(hero.skillCd) : "");
  // The figure's own active flag serves as memory of the last state. Without this check each
  // change of the hero would start the ready clip again.
  if (ready == skeletonSkill->Object().ActiveSelf()) return;
  if (ready) PlayOnce(*skeletonSkill);
  else skeletonSkill->Object().SetActive(false);
}

void GMCardItem::BattleMove(float speed) {
  // The attack figure waits for the card to arrive; CardMoveOnKill hides it and brings the card
  // home.
  Tween(*this).SlideY(move_obj, 80, BattleMgr::HeroMove / speed).Ease(Ease::InOutExpo).Then([this] {
    PlayOnce(*skeletonAttack);
  });
}
void GMCardItem::CardMoveOnKill() {
  Tween(*this).SlideY(move_obj, 0, 0.1f);
  skeletonAttack->Object().SetActive(false);
}

void GMCardItem::TurnOver(bool toBack, float speed) {
  // TurnFace takes the time of one half, hence the division by 2. The sequence is kept so that
  // Reset can kill it.
  turn_ = TurnFace(*this, toBack ? mFront : mBack, toBack ? mBack : mFront, BattleMgr::CardTurn / 2 / speed);
}

void GMCardItem::Helped(int skill) {
  if (skill == skills::FreshBun || skill == skills::Humming) PlayAgain(*efCast);
  if (skill == skills::BoltedOn || skill == skills::Scaffolding) PlayAgain(*efShieldCast);
  if (skill == skills::UpYouGet) PlayAgain(*efResurgence);
}
void GMCardItem::Click() { PlayOnce(*skeletonClick); }

// ---- anything with two faces ----

void CardTunOver::OnCreate() {
  mFront->SetActive(true);
  mBack->SetActive(false);
}
void CardTunOver::Start(const Ref<SceneObject>& from, const Ref<SceneObject>& to) {
  // A flip that has begun is finished first; calls during it are dropped. The flag is freed after
  // both halves, 0.6 s with the default mTime.
  if (std::exchange(isActive_, true)) return;
  TurnFace(*this, from, to, mTime);
  After(*this, 2 * mTime, [this] { isActive_ = false; });
}

} // namespace Orbek
