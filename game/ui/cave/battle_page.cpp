/*
 * Runs the cave's page in two phases: choosing a team, then watching the fight. Prepare opens the
 * choice and gives up a fight still going on; Start checks with Cave that one may begin, hides the
 * choice and hands team and boss to BattleMgr. From then on OnFrame drives the manager, which
 * reports back through the BattleView methods, and these pass each moment to the boss, a hero's
 * card or the effects. OnOver closes the fight and raises ended with the reward.
 */
#include "game/ui/cave/battle_page.h"
#include "engine/core/settings.h"
#include "engine/core/timers.h"
#include "engine/ui/tween_ui.h"
#include "game/cave/cave.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/framework/tips.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_words.h"
#include "texts/139.h"
#include "texts/51.h"

namespace Orbek {
COMPONENT(HeroChoice)
COMPONENT(BattlePage)
namespace {

constexpr float Sinks = 420;                                      // the team, as a fight begins
constexpr const char *Auto = "BattleAuto", *Fast = "BattleSpeed"; // this device remembers them
constexpr vec4 On{0, 1, 1, 1}, Off{1, 1, 1, 0.7f};

} // namespace

// ---- a hero to choose ----

void HeroChoice::OnCreate() {
  // The hero is read at the tap and not when listening begins, so a row that is filled with
  // another hero chooses the right one.
  card_btn->clicked.Listen(*this, [this] { Object().GetAbove<BattlePage>()->Choose(item); });
}
void HeroChoice::Show() {
  const Hero& hero = HeroOf(item);
  ShowOnly(rarity, hero.rarity);
  head_img->SetSprite("sp_head_icon/" + hero.head);
  topJop->SetSprite("sp_job/" + PZB_PlayJob_DataGetter::GetDataByID(hero.jop).icon);
  Capability_Text->Set(MathToolss::GetLongString(GMData::GetCard(item)->GetCapability()));
  select_obj->SetActive(Cave::PlaceOf(item) >= 0);
}

// ---- before the fight ----

void BattlePage::OnCreate() {
  battle_.IsAuto = settings::GetBool(Auto);
  const float speed = settings::GetFloat(Fast, 1);
  // Only 1, 3 and 4 are valid speeds. Anything else read from the settings becomes 1, which also
  // keeps a stored 0 out of the durations divided by Speed().
  battle_.addBattleSp = speed == 3 || speed == 4 ? speed : 1;
  start_btn->clicked.Listen(*this, [this] { Start(); });
  skip2_btn->clicked.Listen(*this, [this] { Prepare(); });
  AUTO_BTN->clicked.Listen(*this, [this] {
    battle_.IsAuto = !battle_.IsAuto;
    settings::SetBool(Auto, battle_.IsAuto);
    ShowSwitches();
  });
  X2_BTN->clicked.Listen(*this, [this] {
    // A reference into the manager, so a switch during a fight takes effect on what starts next.
    float& speed = battle_.addBattleSp;
    // Goes round 1, 3, 4 and back to 1; ShowSwitches labels these X1, X2 and X3. Comparing floats
    // exactly works because these whole numbers have exact values.
    speed = speed == 1 ? 3 : speed == 3 ? 4 : 1;
    settings::SetFloat(Fast, speed);
    ShowSwitches();
  });
  for (size_t place = 0; place < topCards.size(); ++place)
    topCards[place]->card_btn->clicked.Listen(*this, [this, place] { Tap(int(place)); });
}

void BattlePage::Prepare() {
  // Comes first, so that no running fight reports to looks that are being reset below.
  battle_.Leave();
  // Past the last stage, the last one is shown again.
  const int level = std::min(Cave::Level(), Cave::maxLevel);
  const auto& stage = Cave::Row(level);
  BattleEff->SetHide();
  Boss_obj->Reset(Attribute::Of(stage), stage.bossSkeleton);
  death_obj->SetActive(false);
  BtnsR_Obj->SetActive(false);
  hide_obj->SetActive(true);
  SelectCard_obj->SetActive(true);
  Tween(*this).SlideY(Cards_obj, 0, 0.3f).Ease(Ease::OutExpo);
  for (auto& place : topCards) {
    // Start hides the empty places, so all are brought back before the team is shown.
    place->Object().SetActive(true);
    place->Reset();
  }
  LanguageMgr::SetTranstion(LevelTop_Text.get(), [this, level] {
    LevelTop_Text->Set(LanguageMgr::GetNewTranstion(texts::t139::stage) + std::to_string(level));
  });
  BossCapability_Text->Set(MathToolss::GetLongString(stage.capability));
  std::vector<int> heroes;
  for (auto& [id, card] : GMData::GetAllCard()) heroes.push_back(id);
  // Strongest first; heroes of equal capability keep the order in which GetAllCard gives them.
  std::ranges::stable_sort(heroes, std::greater{}, [](int id) { return GMData::GetCard(id)->GetCapability(); });
  jobCard.Fill(heroes);
  ShowTeam();
  ShowSwitches();
}

void BattlePage::ShowTeam() {
  for (size_t place = 0; place < topCards.size(); ++place) topCards[place]->SetCard(Cave::At(int(place)));
  // The ticks depend on the team, so the rows are redrawn whenever a place may have changed.
  jobCard.Refresh();
  const int strength = Cave::Capability();
  MyCapability_Text->Set(MathToolss::GetLongString(strength));
  lack_obj->SetActive(float(strength) < Cave::Row(Cave::Level()).capability);
}

// Works as a toggle: a hero already in the team leaves it, another one joins. ShowTeam then reads
// everything afresh from Cave, so a join that changes nothing needs no handling here.
void BattlePage::Choose(int hero) {
  const int place = Cave::PlaceOf(hero);
  if (place >= 0) Cave::Rest(place);
  else Cave::Join(hero);
  ShowTeam();
}

void BattlePage::Tap(int place) {
  // The same tap has two meanings: before a fight it sends the hero home, during one it asks for
  // the skill.
  if (!battle_.Goes()) {
    Cave::Rest(place);
    return ShowTeam();
  }
  // The list holds the boss as well, so the type is checked before card_count is taken for a
  // place. The tapped figure plays only if SetSkill accepts the wish.
  for (Attribute& hero : battle_.cardAttAll)
    if (hero.type == Attribute::Hero && hero.card_count == place && battle_.SetSkill(hero)) Look(hero).Click();
}

void BattlePage::ShowSwitches() {
  AUTO_text->color = battle_.IsAuto ? On : Off;
  X2_text->Set(Speed() == 1 ? "X1" : Speed() == 3 ? "X2" : "X3");
}

void BattlePage::Start() {
  // A second tap would otherwise call Cave::Begin again for a fight that is already running.
  if (battle_.Goes()) return;
  switch (Cave::MayFight()) {
  case Cave::Refusal::Stamina:
    return tired();
  case Cave::Refusal::Closed:
    return ShowGameTip(texts::t51::not_yet);
  case Cave::Refusal::Nobody:
    return ShowGameTip(texts::t139::no_team);
  case Cave::Refusal::None:
    break;
  }
  Cave::Begin();
  hide_obj->SetActive(false);
  for (auto& place : topCards) place->Object().SetActive(place->Card() > 0);
  // The callback runs 0.3 s later, when the fight may have been given up by Prepare. It therefore
  // asks Goes() again and leaves the choice visible in that case.
  Tween(*this).SlideY(Cards_obj, -Sinks, 0.3f).Ease(Ease::OutExpo).Then([this] {
    BtnsR_Obj->SetActive(battle_.Goes());
    SelectCard_obj->SetActive(!battle_.Goes());
  });
  battle_.StatrBattle(Cave::Team(), Attribute::Of(Cave::Row(Cave::Level())));
  // Draws everyone's opening values without waiting for the first change.
  for (Attribute& who : battle_.cardAttAll) OnChange(who);
}

// ---- the fight ----

void BattlePage::OnFrame() { battle_.Advance(InWorld().clock.Delta()); }
void BattlePage::OnDisable() { battle_.Leave(); } // given up

// Heroes are found through Look, which uses card_count as an index into topCards without a check,
// so it must name an existing place.
void BattlePage::OnChange(Attribute& who) {
  if (who.type == Attribute::Boss) Boss_obj->Show(who, Speed());
  else Look(who).Show(who, battle_.Asked(who), Speed());
}
void BattlePage::OnMove(Attribute& who) {
  if (who.type == Attribute::Boss) Boss_obj->Move(Speed());
  else Look(who).BattleMove(Speed());
}
void BattlePage::OnAttack(Attribute& who) {
  if (who.type == Attribute::Boss) {
    Boss_obj->Attack(Speed());
    // The blow lands a little after the clip begins: 0.5 s at speed 1, 0.125 s at speed 4. By then
    // the fight may be over and its effects hidden, hence the second question.
    After(*this, 0.5f / Speed(), [this] {
      if (battle_.Goes()) BattleEff->BossAttack();
    });
  } else if (who.isMelee) BattleEff->MeleeAttack();
  else BattleEff->RemoteAttack(*Look(who).move_obj, Speed());
}
void BattlePage::OnReturn(Attribute& who) {
  if (who.type == Attribute::Boss) Boss_obj->Return(Speed());
  else Look(who).CardMoveOnKill();
}
void BattlePage::OnBossHurt(int number, int skillType) {
  BattleEff->BossInjuredEF(number, skillType);
  // Hurt does nothing during the boss's own strike, but the shake below still shows the hit.
  Boss_obj->Hurt(Speed());
  Boss_obj->Shake(0.5f / Speed());
}

void BattlePage::OnCast(Attribute& hero) {
  // Shows the back of the card until OnCastEnd turns it over again.
  Look(hero).TurnOver(true, Speed());
  if (PZB_Skill_DataGetter::GetDataByID(hero.skillId).MeleeAttackEF == 1)
    BattleEff->MeleeAttackEF(*Look(hero).move_obj);
}
void BattlePage::OnCastShown(Attribute& hero) {
  MusicMgr::Ins().PlayBattleMusicEff(PZB_Skill_DataGetter::GetDataByID(hero.skillId).musicId);
}
void BattlePage::OnCastEnd(Attribute& hero) { Look(hero).TurnOver(false, Speed()); }
void BattlePage::OnEffect(Attribute& hero, Ef_SkilType stage) {
  BattleEff->SetSkillEff(hero.skillId, stage, *Look(hero).move_obj, Speed());
}
void BattlePage::OnEffectEnd(int skill, bool alsoWhatLasts) { BattleEff->SetSkillEffStop(skill, alsoWhatLasts); }
void BattlePage::OnHelp(Attribute& helped, int skill) { Look(helped).Helped(skill); }

// The win is the player's at once, whatever happens until it is on show.
void BattlePage::OnBossDeath() {
  reward_ = Cave::Win();
  BattleEff->BossDeathEff();
  // Stays hidden until Boss_obj->Reset, called from Prepare, shows it again.
  Boss_obj->Object().SetActive(false);
  death_obj->SetActive(true);
}
void BattlePage::OnOver(bool won) {
  BtnsR_Obj->SetActive(false);
  BattleEff->SetHide();
  // A defeat passes an empty list, as reward_ may still hold an earlier win. The list is a
  // temporary, so a listener that needs it later must copy it.
  ended(won, won ? reward_ : std::vector<int>());
}

} // namespace Orbek
