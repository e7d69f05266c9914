/*
 * Sorts the heroes of the table into three lists and lets the player open one of them and raise it
 * with its pieces. A tapped CardItem calls SetCardTips of the window above it, which fills Shown,
 * itself a CardItem, through the same Show that the rows use. Shown->item then also tells UpLevel
 * which hero to raise, so a hero must have been opened before the level button means anything.
 */
#include "game/ui/cards/collection.h"
#include "engine/core/format.h"
#include "game/cards/growth.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_words.h"
#include "texts/139.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(CardItem)
COMPONENT(UICard)
namespace {

// The values index the array in ShowAll, so their order in CardType must match the order of the
// three Fill calls.
CardType TypeOf(int hero) {
  if (GMData::GetCard(hero)) return CardType::Unlock;
  return BuildIsHave(HeroOf(hero)) ? CardType::NotUnlock : CardType::WaitUnlock;
}
// Its pieces as a share of what the next level takes.
float Gathered(const CardData& card) {
  // Pieces are divided as floats to keep the fraction: 5 of 20 give 0.25. Without a next level the
  // bar is full. More pieces than needed give over 1, which Show cuts.
  return card.IsCanUpLv() ? MathToolss::Division(float(card.Debris), float(card.GetNeedExpNum())) : 1;
}
bool CanRise(const CardData* card) { return card && CanGrow(*card, Growth::Collected); }

} // namespace

void CardItem::OnCreate() {
  up_Btn->clicked.Listen(*this, [this] { Object().GetAbove<UICard>()->SetCardTips(item); });
}

void CardItem::Show() {
  static constexpr const char* frames[] = {"heroes/card-normal", "heroes/card-advanced", "heroes/card-rare"};
  const Hero& hero = HeroOf(item);
  const CardData* card = GMData::GetCard(item);
  const CardType type = TypeOf(item);
  // Rarity counts from 1 and the frames from 0: rarity 2 takes frames[1], and anything beyond 3
  // takes the last.
  Item_img->SetSprite(frames[std::clamp(hero.rarity, 1, 3) - 1]);
  npc_img->SetSprite("specialroleicon/" + hero.img);
  npc_img->grey = !card;
  lv_Text->Object().SetActive(card);
  progress_Obj->Object().SetActive(card);
  green_Obj->SetActive(CanRise(card));
  lock_img->SetActive(type == CardType::WaitUnlock);
  tips_obj->SetActive(!card);
  tips_Text->Set(type == CardType::WaitUnlock ? BuildingNeeded(hero)
                                              : LanguageMgr::GetNewTranstion(texts::t139::unknown));
  // Below this line card is dereferenced; for a hero who isn't here the level and the bar were
  // hidden above.
  if (!card) return;
  lv_Text->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card->lv));
  progress_Obj->Set(std::min(1.f, Gathered(*card)));
  progress_Text->Set(card->IsCanUpLv() ? Format("{0}/{1}", card->Debris, card->GetNeedExpNum()) : "Max");
}

void UICard::OnInit() {
  ClosedBy({close_Btn});
  closeTp_Btn->clicked.Listen(*this, [this] { tips_Obj->SetActive(false); });
  up_Btn->clicked.Listen(*this, [this] { UpLevel(); });
}
void UICard::OnShow() {
  Object().MoveLast();
  tips_Obj->SetActive(false);
  ShowAll();
}

void UICard::ShowAll() {
  std::array<std::vector<int>, 3> heroes;
  for (const Hero& hero : PZBSpecialRole_DataGetter::GetArray()) heroes[size_t(TypeOf(hero.ID))].push_back(hero.ID);
  titleUnlock_Obj.Fill(heroes[0]);
  titleNotUnlock_Obj.Fill(heroes[1]);
  titleWaitUnlock_Obj.Fill(heroes[2]);
}

void UICard::SetCardTips(int id) {
  const Hero& hero = HeroOf(id);
  const CardData* card = GMData::GetCard(id);
  tips_Obj->SetActive(true);
  Shown->item = id;
  Shown->Show();
  titleTop_Text->Set(LanguageMgr::GetNewTranstion(hero.name));
  titleTips_Text->Set(LanguageMgr::GetNewTranstion(hero.des));
  skAdd_Text->Set(card ? HelpOf(*card) : "");
  up_Btn->Object().SetActive(card && card->IsCanUpLv());
  up_Btn->interactable = CanRise(card);
}

void UICard::UpLevel() {
  CardData* card = GMData::GetCard(Shown->item);
  if (!card || OrderGrowth(*card, Growth::Collected) != Refusal::None) return;
  // Both views need drawing again, as the panel and the rows each hold their own copy of the level
  // and pieces.
  SetCardTips(card->id);
  ShowAll();
}

} // namespace Orbek
