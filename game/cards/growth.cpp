#include "game/cards/growth.h"
#include "game/buildings/catche_table.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {
namespace {

bool IsAtTop(const CardData& card, Growth growth) {
  switch (growth) {
  case Growth::Level:
  case Growth::Collected:
    return !card.IsCanUpLv() && !card.IsCanUpStarLv();
  case Growth::Star:
    return !card.IsCanUpStarLv();
  default:
    return LevelOf(card, growth) >= TopLevelOf(growth);
  }
}

} // namespace

GrowthPrice PriceOf(const CardData& card, Growth growth) {
  const int star = card.IsCanUpLv() ? 0 : card.StarLv + 1; // a level's
  switch (growth) {
  case Growth::Level:
    return {.resource = StaticValue::ExpGemID, .num = card.GetNeedExpNum(), .star = star};
  case Growth::Collected:
    return {.fragments = card.GetNeedExpNum(), .star = star};
  case Growth::Star: { // its present star holds the price
    const auto* stars = CatcheTable::m_RoleStarLvDic.Find(card.id);
    const auto* const* row = stars ? stars->Find(card.StarLv) : nullptr;
    if (!row || !*row) return {};
    return {.resource = StaticValue::AdvanceGem, .num = (*row)->AdvanceGemNum, .fragments = (*row)->CardDebris};
  }
  case Growth::Skill: {
    const auto& row = PZB_SkillLevel_DataGetter::GetDataByID(card.skill_lv);
    return {.resource = row.expIdNum.at(0), .num = row.expIdNum.at(1), .star = row.needStarLv};
  }
  case Growth::Gear: {
    const auto& row = PZB_EquipLevel_DataGetter::GetDataByID(card.equip_lv);
    return {.resource = row.expIdNum.at(0), .num = row.expIdNum.at(1), .star = row.needStarLev};
  }
  }
  return {};
}

int LevelOf(const CardData& card, Growth ability) { return ability == Growth::Gear ? card.equip_lv : card.skill_lv; }
int TopLevelOf(Growth ability) {
  return int(ability == Growth::Gear ? PZB_EquipLevel_DataGetter::GetArray().size()
                                     : PZB_SkillLevel_DataGetter::GetArray().size());
}

Refusal MayGrow(const CardData& card, Growth growth) {
  if (IsAtTop(card, growth)) return Refusal::Top;
  const GrowthPrice price = PriceOf(card, growth);
  if (card.StarLv < price.star) return Refusal::First;
  const bool paid = card.Debris >= price.fragments && GlobalFunction::UseProp(price.resource, price.num, false);
  return paid ? Refusal::None : Refusal::Goods;
}

Refusal OrderGrowth(CardData& card, Growth growth) {
  const Refusal refusal = MayGrow(card, growth);
  if (refusal != Refusal::None) return refusal;
  const GrowthPrice price = PriceOf(card, growth);
  GlobalFunction::UseProp(price.resource, price.num, true);
  if (growth == Growth::Star) card.UpCardStarLv();
  else if (growth == Growth::Skill) ++card.skill_lv;
  else if (growth == Growth::Gear) ++card.equip_lv;
  else card.UpCardLv();
  if (price.fragments > 0) GMData::RemoveCard(card, price.fragments);
  return refusal;
}

} // namespace Orbek
