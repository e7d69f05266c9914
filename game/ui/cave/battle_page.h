// Choosing the team, and the fight.
#pragma once
#include "game/cave/battle_mgr.h"
#include "game/framework/rows.h"
#include "game/ui/cave/battle_eff.h"
#include "game/ui/cave/battle_looks.h"

namespace Orbek {

// A hero to choose; a tick when it comes along.
class HeroChoice : public RowOf<int> {
public:
  std::vector<Ref<SceneObject>> rarity;
  Ref<Button> card_btn;
  Ref<Image> head_img, topJop;
  Ref<Text> Capability_Text;
  Ref<SceneObject> select_obj;
  FIELDS(rarity, card_btn, head_img, topJop, Capability_Text, select_obj)
  void OnCreate() override;
  void Show() override;
};

class BattlePage : public Component, public BattleView {
public:
  Ref<BossLook> Boss_obj;
  std::vector<Ref<GMCardItem>> topCards;
  Rows<HeroChoice> jobCard;
  Ref<Orbek::BattleEff> BattleEff;
  Ref<SceneObject> SelectCard_obj;                                      // the heroes to choose from
  Ref<SceneObject> death_obj, hide_obj, BtnsR_Obj, Cards_obj, lack_obj; // loot; away in a fight; only then
  Ref<Text> LevelTop_Text, MyCapability_Text, BossCapability_Text, AUTO_text, X2_text;
  Ref<Button> start_btn, skip2_btn, AUTO_BTN, X2_BTN;
  FIELDS(Boss_obj, topCards, jobCard, BattleEff, SelectCard_obj, death_obj, hide_obj, BtnsR_Obj, Cards_obj, lack_obj,
         LevelTop_Text, MyCapability_Text, BossCapability_Text, AUTO_text, X2_text, start_btn, skip2_btn, AUTO_BTN,
         X2_BTN)

  Event<> tired;                              // no stamina to begin
  Event<bool, const std::vector<int>&> ended; // won, and what that paid

  void Prepare(); // the team may be chosen; a fight that still goes on is given up
  void Choose(int hero);
  bool Fighting() const { return battle_.Goes(); }

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void Start();
  void Tap(int place);
  void ShowTeam();
  void ShowSwitches();
  GMCardItem& Look(const Attribute& hero) { return *topCards[size_t(hero.card_count)]; }
  float Speed() const { return battle_.addBattleSp; }

  void OnChange(Attribute& who) override;
  void OnMove(Attribute& who) override;
  void OnAttack(Attribute& who) override;
  void OnReturn(Attribute& who) override;
  void OnBossHurt(int number, int skillType) override;
  void OnCast(Attribute& hero) override;
  void OnCastShown(Attribute& hero) override;
  void OnCastEnd(Attribute& hero) override;
  void OnEffect(Attribute& hero, Ef_SkilType stage) override;
  void OnEffectEnd(int skill, bool alsoWhatLasts) override;
  void OnHelp(Attribute& helped, int skill) override;
  void OnBossDeath() override;
  void OnOver(bool won) override;

  BattleMgr battle_{this};
  std::vector<int> reward_;
};

} // namespace Orbek
