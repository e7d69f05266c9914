// What one sees of the fighters: health bars, the boss, the heroes' places in the row.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/particles.h"
#include "game/cave/attribute.h"
#include "game/framework/skeleton_anim_play.h"

namespace Orbek {

// What was lost stays pale for a moment.
class HealthBar : public Component {
public:
  Ref<Image> BossHP1_img, BossHP2_img; // trails behind; leads
  FIELDS(BossHP1_img, BossHP2_img)
  void Set(float share, float speed); // from where it is
  void Reset(float share = 1);

private:
  float share_ = 1;
};

class BossLook : public Component {
public:
  Ref<SceneObject> _MoveObj, Boss_img;
  Ref<SkeletonAnimPlay> skeletonBoss;
  Ref<HealthBar> Health;
  Ref<Text> CurrHP_text;
  Ref<Image> Gauge;       // full: it strikes
  Ref<SceneObject> Alarm; // it strikes next
  FIELDS(_MoveObj, Boss_img, skeletonBoss, Health, CurrHP_text, Gauge, Alarm)

  void OnCreate() override;
  void Reset(const Attribute& boss, const std::string& figure);
  void Show(const Attribute& boss, float speed);
  void Move(float speed);
  void Attack(float speed);
  void Return(float speed);
  void Hurt(float speed);
  void Shake(float seconds);

private:
  void Play(const char* clip, float speed);
  Tween shake_;
  bool attacks_ = false;
};

// A place in the row: empty, or a hero with its health and its skill. A tap lets it go home, or asks for the skill.
class GMCardItem : public Component {
public:
  std::vector<Ref<SceneObject>> rarity;
  Ref<Button> card_btn;
  Ref<SceneObject> card_obj, move_obj, mFront, mBack;
  Ref<Image> head_img, topJop, Shield_img, skillIcon_Img, skillCd_Img;
  Ref<Text> SkillCd_text;
  Ref<HealthBar> Health;
  Ref<SkeletonAnimPlay> skeletonSkill, skeletonClick, skeletonAttack; // ready, tapped, attacks
  Ref<SceneObject> efCast, efShieldCast, efDefendCast, efResurgence;  // healed, shielded, guarded, woken
  Ref<SceneObject> efATstimulate16, efBTstimulate16, efATstimulate17, efBTstimulate17; // stronger, faster
  FIELDS(rarity, card_btn, card_obj, move_obj, mFront, mBack, head_img, topJop, Shield_img, skillIcon_Img, skillCd_Img,
         SkillCd_text, Health, skeletonSkill, skeletonClick, skeletonAttack, efCast, efShieldCast, efDefendCast,
         efResurgence, efATstimulate16, efBTstimulate16, efATstimulate17, efBTstimulate17)

  void SetCard(int hero); // 0: nobody
  int Card() const { return curCard_; }
  void Reset(); // as before a fight
  void Show(const Attribute& hero, bool asked, float speed);
  void BattleMove(float speed);
  void CardMoveOnKill();
  void TurnOver(bool toBack, float speed);
  void Helped(int skill);
  void Click();

private:
  Sequence turn_; // the card turns over
  int curCard_ = 0;
};

// Turns anything with two faces over.
class CardTunOver : public Component {
public:
  Ref<SceneObject> mFront, mBack;
  float mTime = 0.3f; // seconds for half of it
  FIELDS(mFront, mBack, mTime)
  void StartBack() { Start(mFront, mBack); }
  void StartFront() { Start(mBack, mFront); }
  void OnCreate() override;

private:
  void Start(const Ref<SceneObject>& from, const Ref<SceneObject>& to);
  bool isActive_ = false;
};

} // namespace Orbek
