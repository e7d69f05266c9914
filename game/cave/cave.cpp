/*
 * Keeps the way through the cave: which stages are open, who is in the team, what fights cost and
 * pay, stamina, the next islands, and what is found while exploring. The functions work directly
 * on the one saved GameLevelData that Cave::Data returns, so a change by one counts at once for
 * the others. Prices and rates come from table rows, by stage or by rule. A fight goes from
 * MayFight to Begin, and after a victory to Win, which pays and moves one stage on.
 */
#include "game/cave/cave.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/cards/growth.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_tables.h"
#include "game/tables/static_value.h"
#include "game/tables/world_tables.h"
#include "texts/128.h"
#include "texts/149.h"
#include "texts/51.h"

namespace Orbek {
namespace {

const auto& Rule(int id) { return PZB_PlayOnHook_DataGetter::GetDataByID(id); }
enum { Resource = 0, HowMuch = 1 }; // places in a rule's `time`
int Value(int rule, int place) { return MathToolss::_GetArrayValue(Rule(rule).time, place); }

} // namespace

GameLevelData& Cave::Data() { return PlayerDataMgr::data->gameLevelData; }

void Cave::Mend() {
  GameLevelData& data = Data();
  // One more than maxLevel, 201, is allowed: that is where Win leaves whoever has passed the last
  // stage. Row still gives stage 200 then, but IsUnlockMap refuses.
  data.levelId = std::clamp(data.levelId, 1, maxLevel + 1);
  data.levelVit = std::max(0, data.levelVit);
  std::erase_if(data.awardPzbId, [](int level) { return level < 1 || level > maxLevel; });
  OrderedMap<int, int> team;
  for (auto& [place, hero] : data.card_pos_id)
    if (place >= 0 && place < Places && GMData::GetCard(hero)) team.Set(place, hero);
  data.card_pos_id = team;
}

bool Cave::IsUnlock() {
  const auto& rule = PZB_PlayUnlock_DataGetter::GetDataByID(PlayerDataMgr::CurChapterID());
  return rule.BuildId <= 0 || BuildingMgr::Ins().GetBuildLv(rule.BuildId, rule.BuildLV);
}
std::string Cave::Missing() {
  const auto& rule = PZB_PlayUnlock_DataGetter::GetDataByID(PlayerDataMgr::CurChapterID());
  const auto name = LanguageMgr::GetNewTranstion(DBuildingInfo_DataGetter::GetDataByID(rule.BuildId).Name);
  return LanguageMgr::GetNewTranstion(texts::t128::stage_closed, name, rule.BuildLV);
}

// ---- the way ----

bool Cave::IsUnlockMap(int level) {
  if (level < 1 || level > maxLevel) return false;
  // What is noted here stays open. Stage 100, opened by the exception below, is still open when
  // the level has gone on to 101.
  auto& open = Data().awardPzbId;
  if (std::ranges::count(open, level)) return true;
  // Whoever has come as far as stage 100 may try it: the next island lies behind it.
  if (Row(level).unlockMap > 0 && !(level == 100 && Level() == 100)) return false;
  open.push_back(level);
  return true;
}

int Cave::FirstClosed() {
  // This look also opens the stages it passes that ask for no pieces, since IsUnlockMap notes
  // them.
  for (int level = Level(); level <= maxLevel; ++level)
    if (!IsUnlockMap(level)) return level;
  return 0;
}

std::vector<int> Cave::UnlockMap() {
  const int first = FirstClosed();
  if (!first || GlobalFunction::GetProp(StaticValue::MapFragPropID) < Row(first).unlockMap) return {};
  std::vector<int> opened;
  // For stage 137, 136 / 100 * 100 is 100, so the loop goes from 101 to 200. Without the - 1,
  // stage 200 would count to the next hundred.
  const int map = (first - 1) / 100 * 100; // each hundred has its own, and its own lock
  // Opens what asks for no more pieces than the first closed stage does. Stages that ask for none
  // are opened by IsUnlockMap itself and don't appear in the result.
  for (int level = map + 1; level <= map + 100; ++level)
    if (!IsUnlockMap(level) && Row(level).unlockMap <= Row(first).unlockMap) {
      Data().awardPzbId.push_back(level);
      opened.push_back(level);
    }
  return opened;
}

// ---- the team ----

int Cave::At(int place) { return Data().card_pos_id.Get(place); }
int Cave::PlaceOf(int hero) {
  for (int place = 0; place < Places; ++place)
    if (At(place) == hero) return place;
  return -1;
}
bool Cave::Join(int hero) {
  // An empty place holds 0, so looking for hero 0 finds the first free one.
  const int place = PlaceOf(0);
  if (place < 0 || PlaceOf(hero) >= 0 || !GMData::GetCard(hero)) return false;
  Data().card_pos_id[place] = hero;
  return true;
}
void Cave::Rest(int place) { Data().card_pos_id[place] = 0; }

int Cave::Capability() {
  int sum = 0;
  for (int place = 0; place < Places; ++place)
    if (const CardData* card = GMData::GetCard(At(place))) sum += card->GetCapability();
  return sum;
}
std::vector<Attribute> Cave::Team() {
  std::vector<Attribute> team;
  for (int place = 0; place < Places; ++place)
    if (CardData* card = GMData::GetCard(At(place))) team.push_back(Attribute::Of(*card, place));
  return team;
}

std::string Cave::Advice() {
  const auto name = [](const CardData* card) {
    return LanguageMgr::GetNewTranstion(PZBSpecialRole_DataGetter::GetDataByID(card->id).name);
  };
  const CardData *weakest = nullptr, *atHome = nullptr, *learns = nullptr, *shines = nullptr;
  bool topped = true;  // none of the team can learn more, whatever one has
  bool equips = false; // but a skill or gear can be had
  for (auto& [id, card] : GMData::GetAllCard()) {
    const bool fights = PlaceOf(id) >= 0;
    const CardData*& found = fights ? weakest : atHome;
    // One comparison serves both searches. In the team a weaker card replaces the one found; at
    // home `== fights` turns it round, so a card at least as strong does: 70 is not below 50,
    // false equals false, and 70 is taken.
    if (!found || (card.GetCapability() < found->GetCapability()) == fights) found = &card;
    if (fights && card.IsCanUpLv() && GlobalFunction::GetProp(StaticValue::ExpGemID) >= card.GetNeedExpNum())
      learns = &card;
    if (!fights) continue;
    topped &= !card.IsCanUpLv();
    if (card.IsCanUpStarLv()) shines = &card;
    equips |= CanGrow(card, Growth::Skill) || CanGrow(card, Growth::Gear);
  }
  // The first advice that fits is given, so the order here is the order of importance.
  if (atHome && PlaceOf(0) >= 0) return LanguageMgr::GetNewTranstion(texts::t149::lost_room);
  if (learns) return LanguageMgr::GetNewTranstion(texts::t149::lost_learn, name(learns));
  if (atHome && weakest && atHome->GetCapability() > weakest->GetCapability())
    return LanguageMgr::GetNewTranstion(texts::t149::lost_swap, name(atHome), name(weakest));
  // Somebody in the team can still learn, but the stock is too small for it, or `learns` would
  // have answered above.
  if (!topped) return LanguageMgr::GetNewTranstion(texts::t149::lost_hint);
  return shines && !equips ? LanguageMgr::GetNewTranstion(texts::t149::lost_star, name(shines))
                           : LanguageMgr::GetNewTranstion(texts::t149::lost_gear);
}

// ---- a fight ----

Cave::Refusal Cave::MayFight() {
  if (Data().levelVit <= 0) return Refusal::Stamina;
  // Asking isn't without effect: a stage that needs no pieces is opened here.
  if (!IsUnlockMap(Level())) return Refusal::Closed;
  return Capability() > 0 ? Refusal::None : Refusal::Nobody;
}

std::vector<int> Cave::Win() {
  // Copied before levelId goes up, because afterwards Row(Level()) is the next stage.
  const std::vector<int> reward = Row(Level()).awardId;
  Pay(reward);
  ++Data().levelId;
  return reward;
}
void Cave::Pay(const std::vector<int>& pairs) {
  // A last number without a partner is left out: {7, 2, 9} pays 2 of resource 7 and nothing else.
  for (size_t i = 0; i + 1 < pairs.size(); i += 2) GlobalFunction::AddProp(pairs[i], pairs[i + 1], true);
}

// ---- the other islands ----

int Cave::FurthestIsland() { return std::max(PlayerDataMgr::data->unlockChapyerID, PlayerDataMgr::CurChapterID()); }
int Cave::PriceOf(int island) { return MathToolss::_GetArrayValue(Map_DataGetter::GetDataByID(island).needGold, 1); }
bool Cave::MaySail() {
  const int next = FurthestIsland() + 1;
  // Level is the stage one stands before, so 100 isn't enough; at 101 a hundred stages are passed.
  return next <= Islands && Level() > Behind && GlobalFunction::GetProp(StaticValue::MapFragPropID) >= PriceOf(next);
}
std::string Cave::Lacks() {
  const int next = FurthestIsland() + 1;
  if (next > Islands || MaySail()) return "";
  if (Level() <= Behind) return LanguageMgr::GetNewTranstion(texts::t51::first_cave, Behind, Level() - 1);
  const int pieces = GlobalFunction::GetProp(StaticValue::MapFragPropID);
  // There is an island left and the level is high enough, so only pieces can be lacking and the
  // difference is above 0.
  return LanguageMgr::GetNewTranstion(texts::t51::first_pieces, PriceOf(next) - pieces);
}
int Cave::Waiting() { return FurthestIsland() > PlayerDataMgr::CurChapterID() ? FurthestIsland() : 0; }

// ---- stamina ----

int Cave::StaminaPrice() { return Value(CaveRule::StaminaSale, HowMuch) * Level(); }
// The price grows with the stage: with 20 in the rule, stage 15 asks for 300. Nothing is added
// unless it could be paid.
bool Cave::BuyStamina() {
  if (!GlobalFunction::UseProp(Value(CaveRule::StaminaSale, Resource), StaminaPrice(), true)) return false;
  Data().levelVit += Rule(CaveRule::StaminaSale).Vit;
  return true;
}
void Cave::WatchForStamina() {
  ++Data().adNum;
  Data().levelVit += Rule(CaveRule::StaminaSale).Vit;
}
int Cave::SecondsToStamina() {
  // Only waiting ends at this limit. Stamina that was bought may lie above it.
  if (Data().levelVit >= Rule(CaveRule::StaminaReturn).cd) return 0;
  return Truncate(CDAllMgr::Get_AllCD(NextStamina));
}

// ---- exploring ----

namespace {

int TripSeconds() { return Rule(CaveRule::Exploring).cd; }
// eCompleteLevelId holds the minutes of this trip that are counted already, so looking twice pays
// once. At minute 7 with 4 counted, 3 are added, at the rate of the present stage.
void Count(int minutes) {
  GameLevelData& data = Cave::Data();
  const int found = minutes - data.eCompleteLevelId;
  if (found <= 0) return;
  data.award_phase = Exploration::Found() + found * Exploration::Rate();
  data.eCompleteLevelId = minutes;
}
void SetOut() {
  GameLevelData& data = Cave::Data();
  CDAllMgr::Set_CDReplace(Exploration::Trip, float(TripSeconds()));
  data.isSuccessful = true;
  data.isExplorationIng = false;
  data.eCompleteLevelId = 0;
}

} // namespace

// While time is left, the minutes gone by are counted: of 3600 seconds with 3300 left, 5. With
// none left, isSuccessful tells a finished trip from one that never began. A finished one is
// counted to its end and waits for Collect; further looks add nothing.
void Exploration::OnHook() {
  GameLevelData& data = Cave::Data();
  if (Left() > 0) return Count(Truncate((float(TripSeconds()) - Left()) / 60));
  if (!data.isSuccessful) return SetOut();
  Count(TripSeconds() / 60);
  data.isExplorationIng = true;
}

int Exploration::Found() { return std::max(0, Cave::Data().award_phase); }
int Exploration::FirstRate() { return Value(CaveRule::Exploring, HowMuch); }
int Exploration::Rate() {
  return Cave::Level() > 1 ? MathToolss::_GetArrayValue(Cave::Row(Cave::Level()).time, HowMuch) : FirstRate();
}
float Exploration::Left() { return CDAllMgr::Get_AllCD(Trip); }
float Exploration::Progress() { return 1 - std::clamp(MathToolss::Division(Left(), float(TripSeconds())), 0.f, 1.f); }

// Pays only what OnHook has counted. With nothing found the trip goes on untouched; otherwise a
// new one begins, even if time was left.
int Exploration::Collect(int times) {
  const int found = Found() * times;
  if (found <= 0) return 0;
  GlobalFunction::AddProp(StaticValue::ExpGemID, found);
  Cave::Data().award_phase = 0;
  SetOut();
  return found;
}

} // namespace Orbek
