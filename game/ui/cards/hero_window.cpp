/*
 * Runs the window of a single hero, the smaller one that buys a star, and the note about a hero
 * not met yet. In the first, mPanelData.hero is the one shared choice: Turn changes it, and
 * ShowPanel, UpCardLv and the star window read it afresh. Growth is asked of OrderGrowth, whose
 * Refusal decides between a tip and a success. A new star travels back by event: UIRoleUpStar
 * closes itself, and UIRoleCardDes redraws and plays the effect when OnRoleCardStarLvChanange
 * arrives.
 */
#include "game/ui/cards/hero_window.h"
#include "engine/input/input.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/particles.h"
#include "game/cards/growth.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/show.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/cards/hero_words.h"
#include "game/ui/store/store_panel.h"
#include "texts/10.h"
#include "texts/53.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(UIRoleCardDes)
COMPONENT(UIRoleUpStar)
COMPONENT(UINpcBulidTips)
namespace {

void OpenStore() { StorePanel::Open(StoreType::S_giftBag); }

} // namespace

// ---- one hero ----

void UIRoleCardDes::OnInit() {
  ClosedBy({Dim, close_Btn});
  m_LeftBtn->clicked.Listen(*this, [this] { Turn(-1); });
  m_RightBtn->clicked.Listen(*this, [this] { Turn(1); });
  m_UpLvBtn->clicked.Listen(*this, [this] { UpCardLv(); });
  // While it is held, UpCardLv runs again and again; each run asks OrderGrowth anew, so goods and
  // limits are checked for every single level.
  m_UpLvBtn->repeats = true;
  m_UpStarBtn->clicked.Listen(*this, [this] { UIMgr::Ins().ShowUI<UIRoleUpStar>({.m_CardID = mPanelData.hero}); });
  m_GetBtn->clicked.Listen(*this, OpenStore);
  m_EffBtn->clicked.Listen(*this, [this] {
    m_EffObj->SetActive(true);
    // OnFrame compares with this frame, or the release that belongs to this very click would close
    // the bubble at once.
    explained_ = InWorld().clock.Frame();
  });
  SkillBtn->clicked.Listen(*this, [this] { ShowAbility(false); });
  WiaponBtn->clicked.Listen(*this, [this] { ShowAbility(true); });
  ClosePropBtn->clicked.Listen(*this, [this] {
    propertyPanel->SetActive(false);
    ShowPanel(); // gear may have made it stronger
  });
}

void UIRoleCardDes::OnShow() {
  Object().MoveLast();
  // ShowPanel touches neither the ability panel, the bubble nor the effects, so what an earlier
  // showing left is put away here.
  propertyPanel->SetActive(false);
  m_EffObj->SetActive(false);
  HideEffects();
  ShowPanel();
  const auto refresh = [this](int) { ShowPanel(); };
  GameEventSystem::OnRoleCardDebrisChanange.Listen(Showing(), refresh);
  // The panel is redrawn first, so that the new star is lit before the effect is laid over it.
  GameEventSystem::OnRoleCardStarLvChanange.Listen(Showing(), [this](int) {
    ShowPanel();
    ShowStarEffect();
  });
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int resource, int) {
    // Only these two are counted in the prices of levels and stars; other goods don't change what
    // is shown.
    if (resource == StaticValue::ExpGemID || resource == StaticValue::AdvanceGem) ShowPanel();
  });
}
void UIRoleCardDes::OnHide() {
  // The callback is optional, and calling an empty std::function would throw.
  if (mPanelData.NpcShow) mPanelData.NpcShow();
}

// Any tap but the one that opened it closes the bubble.
void UIRoleCardDes::OnFrame() {
  // Opened in frame 100, the bubble ignores a release in frames 100 and 101; from 102 on a release
  // closes it.
  if (m_EffObj->ActiveSelf() && Use<Input>().Released() && InWorld().clock.Frame() > explained_ + 1)
    m_EffObj->SetActive(false);
}

void UIRoleCardDes::Turn(int way) {
  const auto& all = mPanelData.among;
  const auto here = std::find(all.begin(), all.end(), mPanelData.hero);
  // Also covers an empty list, which would otherwise lead to a remainder by zero below.
  if (here == all.end()) return;
  const int count = int(all.size());
  // Adding count keeps the sum from going negative, as % would keep the sign. Of 5 heroes, left
  // from the first gives (0 - 1 + 5) % 5 = 4, the last; right from the last gives 10 % 5 = 0.
  mPanelData.hero = all[size_t((int(here - all.begin()) + way + count) % count)];
  HideEffects();
  ShowPanel();
  MusicMgr::Ins().PlayMusicEff(SoundType::Ill_ChanageRole);
}

void UIRoleCardDes::ShowPanel() {
  const Hero& hero = HeroOf(mPanelData.hero);
  CardData* owned = GMData::GetCard(hero.ID);
  // card is good for reading strength either way, but pieces and growth must go through owned,
  // since a hero who isn't here has neither.
  CardData& card = owned ? *owned : GMData::GetNweCard(hero.ID); // as it would begin
  const bool comes = BuildIsHave(hero);

  m_UnlockObj->SetActive(owned);
  Unknown->SetActive(!owned);
  // Exactly one of three cases holds: the hero is here, can be got from the store, or first needs
  // a building. The button and the building text therefore never show together.
  m_GetBtn->Object().SetActive(!owned && comes);
  m_UnlockBuildTipDes->Object().SetActive(!owned && !comes);
  m_UnlockBuildTipDes->Set(BuildingNeeded(hero));
  m_Lockobj->SetActive(!owned);
  for (const auto& ability : {SkillBtn, WiaponBtn}) ability->interactable = owned;
  SkillDot->SetActive(owned && CanGrow(*owned, Growth::Skill));
  GearDot->SetActive(owned && CanGrow(*owned, Growth::Gear));

  for (const auto& arrow : {m_LeftBtn, m_RightBtn}) arrow->Object().SetActive(mPanelData.among.size() > 1);
  m_RoleName->Set(LanguageMgr::GetNewTranstion(hero.name));
  const std::string here = owned ? "\n" + LanguageMgr::GetNewTranstion(hero.CurrDes, card.GetChangeNum()) : "";
  m_RoleDes->Set(LanguageMgr::GetNewTranstion(hero.des) + here);
  ShowOnly(m_RareBGs, hero.rarity);
  m_RoleIcon->SetSprite("specialrolebigicon/" + hero.Bigimg);
  m_RoleIcon->grey = !owned;
  jobImg->SetSprite("sp_job/" + PZB_PlayJob_DataGetter::GetDataByID(hero.jop).icon);
  SkillBtn->Get<Image>()->SetSprite("cardicon/" + PZB_Skill_DataGetter::GetDataByID(hero.Skill).cardicon);
  WiaponBtn->Get<Image>()->SetSprite("cardicon/" + PZB_Equip_DataGetter::GetDataByID(hero.Equip).equipicon);

  // An empty text means that the hero does nothing for this island; then the badge is hidden and
  // the explanation is left as it was.
  const std::string help = HelpOf(card);
  Helps->SetActive(!help.empty());
  m_RoleAttStr->Set(help);
  if (!help.empty()) m_EffDes->Set(LanguageMgr::GetNewTranstion(hero.SkillDes));
  m_Efficon->SetSprite("specialroleskillicon/" + hero.SkillImg);
  HPValue->Set(MathToolss::GetLongString(card.GetHp()));
  AttackValue->Set(MathToolss::GetLongString(card.GetAtk()));
  SpeedValue->Set(MathToolss::GetLongString(card.GetSp()));
  DefenseValue->Set(MathToolss::GetLongString(card.GetDef()));
  m_DebrisIcon->SetSprite("specialroleminicon/" + hero.Minimg);
  m_DebrisNum->Set(std::to_string(owned ? owned->Debris : 0));
  // Has to follow the plain count of pieces, which ShowGrowth replaces with "has/needs" while
  // another star can be won.
  if (owned) ShowGrowth(*owned);
}

void UIRoleCardDes::ShowGrowth(CardData& card) {
  static constexpr const char* Bands[] = {"heroes/band-normal", "heroes/band-advanced", "heroes/band-rare"};
  Band->SetSprite(Bands[std::clamp(HeroOf(card.id).rarity, 1, 3) - 1]);
  ShowFirst(m_StarBGObjs, card.StarLv);
  if (card.IsCanUpStarLv()) m_DebrisNum->Set(HasOf(card.Debris, PriceOf(card, Growth::Star).fragments));
  m_UpStarBtn->Object().SetActive(card.IsCanUpStarLv());
  // Grey is set here without touching interactable, and the star window checks the price again on
  // its own.
  m_UpStarBtn->grey = !CanGrow(card, Growth::Star);
  m_MaxUpStarObj->SetActive(!card.IsCanUpStarLv());
  m_LvDes->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, Format("{0}/{1}", card.lv, card.GetMaxLevel())));
  m_ExpDes->Set(HasOf(GlobalFunction::GetProp(StaticValue::ExpGemID), card.GetNeedExpNum()));
  m_UpLvBtn->grey = !CanGrow(card, Growth::Level);
}

void UIRoleCardDes::UpCardLv() {
  CardData* card = GMData::GetCard(mPanelData.hero);
  if (!card) return;
  // Each of these refusals leaves with its own tip, so the redraw, the bounce and the sound come
  // only after none of them was returned.
  const Refusal refusal = OrderGrowth(*card, Growth::Level);
  if (refusal == Refusal::Top) return ShowGameTip(texts::t10::hero_top);
  if (refusal == Refusal::First) return ShowGameTip(texts::t10::star_first);
  if (refusal == Refusal::Goods) return ShowGameTip(texts::t10::short_);
  ShowPanel();
  // 12.f / 120 is 0.1; with two whole numbers it would be 0 and the picture wouldn't move.
  Tween(*this).PunchMove(m_RoleIcon, {0, 12.f / 120, 0}, 0.25f, 4, 0);
  ShowUpLvEff();
  MusicMgr::Ins().PlayMusicEff(SoundType::Ill_UpLv);
}

// Both pages share propertyPanel, so one is switched off whenever the other is switched on. The
// page is filled with the hero chosen at this moment.
void UIRoleCardDes::ShowAbility(bool gear) {
  propertyPanel->SetActive(true);
  SkillPanel->Object().SetActive(!gear);
  WiaponPanel->Object().SetActive(gear);
  (gear ? WiaponPanel : SkillPanel)->Show(mPanelData.hero);
}

// Each level has its own, for they follow quickly while the button is held.
void UIRoleCardDes::ShowUpLvEff() {
  // Spawned below m_UpLvShowTran, where HideEffects looks for them to give them back to the pool.
  if (SceneObject* effect = PoolMgr::Ins().Spawn("RoleUpLvEff", m_UpLvShowTran.get())) effect->transform.Reset();
}
void UIRoleCardDes::HideEffects() {
  // These two belong to the window and are only hidden, while the level effects are pooled and
  // must be returned.
  for (const auto& effect : {m_UpStarBigEff, m_UpStarMinEff}) effect->SetActive(false);
  for (Particles* effect : m_UpLvShowTran->GetAllBelow<Particles>(true)) PoolMgr::Ins().Despawn(&effect->Object());
}

// On the star that has just been won.
void UIRoleCardDes::ShowStarEffect() {
  const CardData* card = GMData::GetCard(mPanelData.hero);
  // Stars count from 1, their pictures from 0: the third star lies at m_StarBGObjs[2]. No star, or
  // more stars than pictures, has no place to show the effect.
  if (!card || card->StarLv < 1 || size_t(card->StarLv) > m_StarBGObjs.size()) return;
  m_UpStarMinEff->transform.SetPosition(m_StarBGObjs[size_t(card->StarLv) - 1]->transform.Position());
  for (const auto& effect : {m_UpStarBigEff, m_UpStarMinEff}) {
    effect->SetActive(true);
    Tween(*this).Scale(effect, 1, 0.5f).From(0).Ease(Ease::OutBack);
    // The fade waits 1.5 seconds and takes one more, so the effect is gone after 2.5. effect is
    // captured by copy because the list of this loop no longer exists by then.
    Tween(*this).Fade(effect, 0, 1).From(1).Delay(1.5f).Then([effect] { effect->SetActive(false); });
  }
}

// ---- one more star ----

void UIRoleUpStar::OnInit() {
  ClosedBy({Bigclose_Btn, close_Btn});
  m_UpStar_Btn->clicked.Listen(*this, [this] { UpStar(); });
}

void UIRoleUpStar::OnShow() {
  Object().MoveLast();
  const CardData* card = GMData::GetCard(mPanelData.m_CardID);
  if (!card) return;
  // Inside this class Hero names the picture and hides the type, hence auto.
  const auto& row = HeroOf(card->id);
  const auto price = PriceOf(*card, Growth::Star);
  Hero->SetSprite("specialrolebigicon/" + row.Bigimg);
  m_RoleIcon->SetSprite("specialroleminicon/" + row.Minimg);
  m_CurrMaxLv->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card->GetMaxLevel()));
  m_NextMaxLv->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card->NextMaxLv()));
  m_RoleNum->Set(HasOf(card->Debris, price.fragments));
  m_UpStatPropNum->Set(HasOf(GlobalFunction::GetProp(StaticValue::AdvanceGem), price.num));
  m_UpStar_Btn->grey = !CanGrow(*card, Growth::Star);
  ShowFirst(m_StarBGObjs, card->StarLv);
  // StarLv is also the index of the first star not yet won: with 2 stars, Next moves to
  // m_StarBGObjs[2]. The size check keeps that index within the list.
  Next->SetActive(card->IsCanUpStarLv() && size_t(card->StarLv) < m_StarBGObjs.size());
  if (Next->ActiveSelf()) Next->transform.SetPosition(m_StarBGObjs[size_t(card->StarLv)]->transform.Position());
  Tween(Showing()).Scale(Next, 1.15f, 0.5f).From(1).BackAndForth();
  // A full turn in 20 seconds is 18 degrees a second; the linear ease keeps the loop free of a
  // visible halt.
  Tween(Showing()).Spin(Rays, {0, 0, 360}, 20).Ease(Ease::Linear).Loop();
}

void UIRoleUpStar::UpStar() {
  CardData* card = GMData::GetCard(mPanelData.m_CardID);
  if (!card) return;
  const Refusal refusal = OrderGrowth(*card, Growth::Star);
  if (refusal == Refusal::Top) return ShowGameTip(texts::t10::star_top);
  // Tells which goods were short. With 30 pieces of 20 it must be the other price, so the general
  // tip is shown; with 10 of 20 the tip is the one about crates. After a success the value isn't
  // used.
  const bool pieces = card->Debris >= PriceOf(*card, Growth::Star).fragments;
  if (refusal == Refusal::Goods) return ShowGameTip(pieces ? texts::t10::short_ : texts::t53::in_crates);
  // The stars aren't redrawn here; the window of the hero does so when the event reaches it.
  ClosePanel();
  MusicMgr::Ins().PlayMusicEff(SoundType::Ill_UpStar);
}

// ---- not met yet ----

void UINpcBulidTips::OnInit() {
  ClosedBy({closeBG_Btn, close_Btn});
  affirm_Btn->clicked.Listen(*this, [this] {
    // Closes itself before the store opens, so the two don't lie over each other.
    ClosePanel();
    OpenStore();
  });
}
void UINpcBulidTips::OnShow() {
  Object().MoveLast();
  npc_img->SetSprite("specialrolebigicon/" + HeroOf(mPanelData.npc_id).Bigimg);
}

} // namespace Orbek
