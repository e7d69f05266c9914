#include "game/ui/cards/ability_page.h"
#include "game/framework/language_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/cards/hero_words.h"
#include "texts/150.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(AbilityPage)
namespace {

// The lumberjack's skill counts turns; all others are shares.
std::string SkillNumber(int hero, int level) {
  const float value = PZB_SkillLevel_DataGetter::GetDataByID(level).Effect(HeroOf(hero).Skill);
  return hero == int(CardNpcType::Lumberjack) ? Format("{0}", value) : Format("{0}%", std::round(value * 100));
}

// "Attack  +18%"
std::string Bonus(const std::vector<float>& pairs, size_t at) {
  const TextName names[] = {texts::t150::health, texts::t150::attack, texts::t150::speed, texts::t150::defence};
  const int kind = std::clamp(int(pairs[at]), 1, 4) - 1;
  const float number = pairs[at + 1];
  return LanguageMgr::GetNewTranstion(names[kind]) + "  <color=#7BE85A>+" +
         (number < 9 ? Format("{0}%", std::round(number * 100)) : Format("{0}", number)) + "</color>";
}

} // namespace

void AbilityPage::OnCreate() {
  UpgradeBtn->clicked.Listen(*this, [this] { Upgrade(); });
}

void AbilityPage::Show(int hero) {
  hero_ = hero;
  const CardData* card = GMData::GetCard(hero);
  if (!card) return;
  const int level = LevelOf(*card, Kind()), top = TopLevelOf(Kind());
  Lev->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, Format("{0}/{1}", level, top)));
  if (gear) ShowGear(*card);
  else ShowSkill(*card);

  const bool grows = level < top;
  if (Next) Next->SetActive(grows);
  if (Limit) Limit->SetActive(!grows);
  Material->SetActive(grows);
  UpgradeBtn->Object().SetActive(grows);
  TipsTxt->Object().SetActive(false);
  if (!grows) return;
  if (!gear) NextValueTxt->Set(SkillNumber(hero, level + 1));

  const GrowthPrice price = PriceOf(*card, Kind());
  const bool starred = card->StarLv >= price.star;
  Material->SetActive(starred);
  TipsTxt->Object().SetActive(!starred);
  TipsTxt->Set(LanguageMgr::GetNewTranstion(texts::t150::needs_star, price.star));
  MaterialIcon->SetSprite(GlobalFunction::GetSmallPropIcon(price.resource));
  MaterialNum->Set(HasOf(GlobalFunction::GetProp(price.resource), price.num));
  UpgradeBtn->interactable = CanGrow(*card, Kind());
}

void AbilityPage::ShowSkill(const CardData& card) {
  const auto& skill = PZB_Skill_DataGetter::GetDataByID(HeroOf(card.id).Skill);
  Icon->SetSprite("cardicon/" + skill.cardicon);
  Title->Set(LanguageMgr::GetNewTranstion(skill.name));
  const float value = PZB_SkillLevel_DataGetter::GetDataByID(card.skill_lv).Effect(HeroOf(card.id).Skill);
  const bool turns = card.id == int(CardNpcType::Lumberjack);
  Desc->Set(LanguageMgr::GetNewTranstion(skill.desc, turns ? value : std::round(value * 100), skill.skillEffect));
  NowValueTxt->Set(SkillNumber(card.id, card.skill_lv));
}

void AbilityPage::ShowGear(const CardData& card) {
  const auto& piece = PZB_Equip_DataGetter::GetDataByID(HeroOf(card.id).Equip);
  Icon->SetSprite("cardicon/" + piece.equipicon);
  Title->Set(LanguageMgr::GetNewTranstion(piece.name));
  const auto& adds = card.GetEquip();
  AttackProperty->Set(adds.size() > 1 ? Bonus(adds, 0) : "");
  Other->SetActive(adds.size() > 3);
  if (adds.size() > 3) OtherProperty->Set(Bonus(adds, 2));
}

void AbilityPage::Upgrade() {
  CardData* card = GMData::GetCard(hero_);
  if (card && OrderGrowth(*card, Kind()) == Refusal::None) Show(hero_);
}

} // namespace Orbek
