#include "game/cards/card_data.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "game/framework/game_event_system.h"

namespace Orbek {
namespace {

bool IsHero(int id) { return id >= int(CardNpcType::Lumberjack) && id <= int(CardNpcType::Npc_bj); }
constexpr int Abilities = 22;

} // namespace

const DRoleAdvanceLv_PropertyBase* CardData::Star(int star) const {
  for (const auto& row : DRoleAdvanceLv_DataGetter::GetArray())
    if (row.ID == id && row.StarLv == star) return &row;
  return nullptr;
}
int CardData::Column(int CardLevel::*column) const {
  const CardLevel* row = FindCardLevel(id, lv);
  return row ? row->*column : 1;
}

// ---- growing ----

int CardData::CurrStarMaxLv() const {
  int stars = 0;
  for (const auto& row : DRoleAdvanceLv_DataGetter::GetArray()) stars += row.ID == id;
  if (stars == 0) LogError(Format("Drelk---ID:{0} 这个卡片没有在升阶表中配置", id));
  return std::max(1, stars);
}
int CardData::GetMaxLevel() const {
  if (const auto* row = Star(std::min(StarLv, CurrStarMaxLv()))) return row->MaxLv;
  LogError(Format("Drelk---角色:{0}升级到了{1}星级，而表中没有配置对应等级的数据", id, StarLv));
  return 9999;
}
int CardData::NextMaxLv() const {
  if (const auto* row = Star(std::min(StarLv + 1, CurrStarMaxLv()))) return row->MaxLv;
  LogError(Format("Drelk---角色:{0}试图常识获取下个星级：{1}星级的数据，而表中没有配置对应等级的数据", id, StarLv + 1));
  return 999;
}
int CardData::GetNeedDebris() const {
  const auto* row = Star(StarLv);
  return row ? row->CardDebris : 9999;
}

bool CardData::UpCardLv() {
  if (!IsCanUpLv()) return LogError("Drelk---有升级超过当前最大等级的操作，已取消改操作！！！"), false;
  ++lv;
  GameEventSystem::OnRoleCardLvChanange(id);
  return true;
}
bool CardData::UpCardStarLv() {
  if (!IsCanUpStarLv()) return LogError("Drelk---有升星超过了最大星级的操作，已取消改操作！！！"), false;
  ++StarLv;
  GameEventSystem::OnRoleCardStarLvChanange(id);
  return true;
}

// ---- strength ----

float CardData::GetSkill() const {
  const int skill = IsHero(id) ? PZBSpecialRole_DataGetter::GetDataByID(id).Skill : 0;
  return skill >= 1 && skill <= Abilities ? PZB_SkillLevel_DataGetter::GetDataByID(skill_lv).Effect(skill) : 1;
}
const std::vector<float>& CardData::GetEquip() const {
  static const std::vector<float> none;
  const int piece = IsHero(id) ? PZBSpecialRole_DataGetter::GetDataByID(id).Equip : 0;
  return piece >= 1 && piece <= Abilities ? PZB_EquipLevel_DataGetter::GetDataByID(equip_lv).Effect(piece) : none;
}
float CardData::GetEeqAdd(int Type) const {
  const auto& pairs = GetEquip();
  for (size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (int(pairs[i]) == Type) return pairs[i + 1];
  return 0;
}
// Up to 9 the weapon adds a share, above that an amount.
int CardData::Fighting(int type, int CardLevel::*column, float& added) {
  added = GetEeqAdd(type);
  const int base = Column(column);
  if (added <= 0) return base;
  return added <= 9 ? Truncate((added + 1) * float(base)) : base + Truncate(added);
}

} // namespace Orbek
