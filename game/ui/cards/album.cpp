#include "game/ui/cards/album.h"
#include "game/cards/growth.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/framework/ui_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/cards/hero_window.h"
#include "game/ui/cards/hero_words.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(RoleillustratedItem)
COMPONENT(UIRoleCard)
namespace {

constexpr int StillAtSea = 9; // places for those who are still to come
constexpr float Pulse = 0.5f; // seconds one way

} // namespace

// ---- one hero ----

void RoleillustratedItem::OnCreate() {
  m_MyselfBtn->clicked.Listen(*this, [this] {
    UIMgr::Ins().ShowUI<UIRoleCardDes>({.hero = item, .among = UIRoleCard::Heroes(GMData::GetCard(item))});
    MusicMgr::Ins().PlayMusicEff(SoundType::Ill_OpenDes);
  });
}

void RoleillustratedItem::Show() {
  m_RoleCardBGObj->SetActive(item == 0);
  m_BorderObj->SetActive(item != 0);
  shines_ = false;
  if (item == 0) return;
  const Hero& hero = HeroOf(item);
  const CardData* card = GMData::GetCard(item);
  const bool comes = BuildIsHave(hero);
  ShowOnly(m_CompoundBGbjs, hero.rarity);
  m_RoleIcon->SetSprite("specialroleicon/" + hero.img);
  m_RoleIcon->grey = !card;
  Helps->SetActive(HelpsHere(hero));
  m_EffIcon->SetSprite("specialroleskillicon/" + hero.SkillImg);
  m_Compoundbjs->SetActive(card);
  CanGet->SetActive(!card && comes);
  NotCanGet->SetActive(!card && !comes);
  m_LockTip->SetActive(!card && !comes);
  m_NotCanGetStr->Set(BuildingNeeded(hero));
  if (!card) return;

  const bool learned = !card->IsCanUpLv() && !card->IsCanUpStarLv();
  const bool ready = card->IsCanUpStarLv() && CanGrow(*card, Growth::Level);
  const std::string level = LanguageMgr::GetNewTranstion(texts::t56::lv, card->lv);
  m_Level->Set(level);
  m_MaxCurrLeve->Set(level);
  m_TotalLvMaskbjs->SetActive(learned);
  m_CompoundBar->SetActive(ready);
  m_UoLevelObj->SetActive(ready);
  NeedsStar->SetActive(card->IsCanUpStarLv() && !card->IsCanUpLv());
  ShowFirst(m_StarBGIcons, card->StarLv);
  for (auto& star : m_StarBGIcons) star->Get<Image>()->color.a = 1;
  shines_ = CanGrow(*card, Growth::Star) && size_t(card->StarLv) < m_StarBGIcons.size();
  if (shines_) m_StarBGIcons[size_t(card->StarLv)]->SetActive(true);
}

void RoleillustratedItem::OnFrame() {
  const CardData* card = shines_ ? GMData::GetCard(item) : nullptr;
  if (!card) return;
  const auto time = float(std::fmod(InWorld().clock.UnscaledNow(), 2.0 * Pulse)) / Pulse;
  m_StarBGIcons[size_t(card->StarLv)]->Get<Image>()->color.a = time < 1 ? time : 2 - time;
}

// ---- all of them ----

std::vector<int> UIRoleCard::Heroes(bool owned) {
  std::vector<int> heroes, locked;
  for (const Hero& hero : PZBSpecialRole_DataGetter::GetArray())
    if (bool(GMData::GetCard(hero.ID)) == owned) (owned || BuildIsHave(hero) ? heroes : locked).push_back(hero.ID);
  heroes.insert(heroes.end(), locked.begin(), locked.end());
  return heroes;
}

void UIRoleCard::OnInit() { ClosedBy({Dim, close_Btn}); }

void UIRoleCard::OnShow() {
  Object().MoveLast();
  ShowAllItem();
  GameEventSystem::OnRoleCardDebrisChanange.Listen(Showing(), [this](int) { ShowAllItem(); });
  const auto refresh = [this](int) { titleUnlock_Obj.Refresh(); };
  GameEventSystem::OnRoleCardLvChanange.Listen(Showing(), refresh);
  GameEventSystem::OnRoleCardStarLvChanange.Listen(Showing(), refresh);
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int resource, int) {
    if (resource == StaticValue::ExpGemID || resource == StaticValue::AdvanceGem) titleUnlock_Obj.Refresh();
  });
}

void UIRoleCard::ShowAllItem() {
  const auto here = Heroes(true);
  auto others = Heroes(false);
  Count->Set(Format("{0} / {1}", here.size(), here.size() + others.size()));
  others.insert(others.end(), StillAtSea, 0);
  titleUnlock_Obj.Fill(here);
  titleWaitUnlock_Obj.Fill(others);
}

} // namespace Orbek
