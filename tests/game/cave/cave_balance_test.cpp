// Fights through all 200 stages with the heroes that somebody has by then who plays half an hour a day: one crate that
// washes ashore each day, now and then a chest for diamonds, pearls from exploring and from fights, map pieces from
// raids. PACE=1 prints the story.
#include "engine/core/format.h"
#include "game/cave/battle_mgr.h"
#include "game/tables/box_tables.h"
#include "game/tables/raid_tables.h"
#include "tests/game/own_tables.h"
#include "tests/precompiled.h"
#include "tools/pack/tables/authored.h"
#include <random>

namespace Orbek {
namespace {

struct Outcome {
  bool won;
  float seconds;
  float left; // share of the boss's health
};

Outcome Fight(std::vector<CardData*> team, const PZB_PlayLevel_PropertyBase& stage, bool skills = true) {
  BattleMgr battle;
  battle.IsAuto = skills;
  std::vector<Attribute> heroes;
  for (CardData* card : team) heroes.push_back(Attribute::Of(*card, int(heroes.size())));
  battle.StatrBattle(heroes, Attribute::Of(stage));
  float seconds = 0;
  for (; battle.Goes() && seconds < 600; seconds += 0.1f) battle.Advance(0.1f);
  return {battle.Won(), seconds, battle.Boss().Share()};
}

class Player {
public:
  explicit Player(uint32_t seed) : random_(seed) {}
  int stage = 1, stamina = 5;
  int won = 0, decided = 0; // fights; those that skills have won
  double pearls = 0, stars = 0, pieces = 0, raids = 0;
  std::map<int, CardData> cards;
  std::map<int, std::vector<CardData>> met; // by whom each stage was fought first
  std::vector<float> lengths, lost;         // seconds of a fight; what was left of the boss

  void Day(int day) {
    Crate(1);
    if (day % 4 == 3) Crate(6), Crate(6), Crate(6), pearls += 180, stars += 8;
    for (const double until = raids + 1.4; raids + 1 <= until; ++raids) // every third evening, and one in five is lost
      pieces += 0.8 * MonsterInvasion_DataGetter::GetDataByID(std::min(30, int(raids) + 1)).BoundReveuenProp[1];
    raids += 0.4;
    const int rate = PZB_PlayLevel_DataGetter::GetDataByID(std::min(stage, 200)).time[1];
    pearls += rate * (120 + 30); // the trip of the night, and half an hour
    stamina = std::min(20, stamina) + 15;
    int losses = 0;
    while (stamina > 0 && stage <= 200 && losses < 2 &&
           PZB_PlayLevel_DataGetter::GetDataByID(stage).unlockMap <= pieces) {
      Learn();
      --stamina;
      const auto& row = PZB_PlayLevel_DataGetter::GetDataByID(stage);
      if (auto& team = met[stage]; team.empty())
        for (const CardData* card : Team()) team.push_back(*card);
      const Outcome fight = Fight(Team(), row);
      lengths.push_back(fight.seconds);
      if (!fight.won) {
        lost.push_back(fight.left);
        ++losses;
        continue;
      }
      for (size_t i = 0; i + 1 < row.awardId.size(); i += 2) {
        if (row.awardId[i] == 15) pearls += row.awardId[i + 1];
        if (row.awardId[i] == 16) stars += row.awardId[i + 1];
      }
      won += 1, decided += !Fight(Team(), row, false).won;
      ++stage;
    }
  }

  std::vector<CardData*> All() {
    std::vector<CardData*> all;
    for (auto& [id, card] : cards) all.push_back(&card);
    std::ranges::stable_sort(all, std::greater{}, [](CardData* card) { return card->GetCapability(); });
    return all;
  }
  std::vector<CardData*> Team() {
    auto all = All();
    all.resize(std::min<size_t>(5, all.size()));
    return all;
  }

private:
  // A hero of the pool, or pieces of one.
  void Crate(int pool) {
    std::vector<const PZBCardReward_PropertyBase*> rows;
    std::vector<int> weights;
    for (const auto& row : PZBCardReward_DataGetter::GetArray())
      if (row.resId == pool && row.RewardType == 1 &&
          !(PZBSpecialRole_DataGetter::GetDataByID(row.RewardID).needBuildLv.size() && cards.size() < 5))
        rows.push_back(&row), weights.push_back(row.weight);
    const auto& drawn = *rows[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random_)];
    const int id = cards.empty() ? int(CardNpcType::Baker) : drawn.RewardID; // the first one is always the same
    auto& card = cards[id];
    if (card.id) card.Debris += int(drawn.RewardNum);
    card.id = id;
    if (pool == 1) pearls += 40;
  }
  // The weakest of the team first.
  void Learn() {
    while (Ability()) {}
    for (;;) {
      CardData* next = nullptr;
      for (CardData* card : All())
        if ((card->IsCanUpLv() || Shines(*card)) && (!next || card->lv < next->lv)) next = card;
      if (!next) return;
      if (!next->IsCanUpLv()) {
        stars -= Star(*next).AdvanceGemNum;
        next->Debris -= Star(*next).CardDebris;
        next->UpCardStarLv();
      } else if (pearls >= next->GetNeedExpNum()) {
        pearls -= next->GetNeedExpNum();
        next->UpCardLv();
      } else return;
    }
  }
  // The cheapest step of a skill or a piece of gear, when that is little of what one has.
  bool Ability() {
    for (CardData* card : Team())
      for (bool gear : {false, true}) {
        int& level = gear ? card->equip_lv : card->skill_lv;
        const auto& skill = PZB_SkillLevel_DataGetter::GetDataByID(level);
        const auto& piece = PZB_EquipLevel_DataGetter::GetDataByID(level);
        const int price = (gear ? piece.expIdNum : skill.expIdNum)[1];
        if (level >= 10 || card->StarLv < (gear ? piece.needStarLev : skill.needStarLv) || price * 3 > pearls) continue;
        pearls -= price;
        return ++level;
      }
    return false;
  }
  static const DRoleAdvanceLv_PropertyBase& Star(const CardData& card) {
    for (const auto& row : DRoleAdvanceLv_DataGetter::GetArray())
      if (row.ID == card.id && row.StarLv == card.StarLv) return row;
    throw std::logic_error("a hero without stars");
  }
  bool Shines(const CardData& card) const {
    return card.IsCanUpStarLv() && card.Debris >= Star(card).CardDebris && stars >= Star(card).AdvanceGemNum;
  }
  std::mt19937 random_;
};

// The same heroes, but with so much strength in all, and with the skills and gear that players have by then. All are as
// far, or the first one so many times as far. Nobody when they can't be so weak.
std::vector<CardData> AsStrongAs(float strength, std::vector<CardData> team, int ahead = 1) {
  const auto sum = [&] {
    float all = 0;
    for (const CardData& card : team) all += float(card.GetCapability());
    return all;
  };
  for (CardData& card : team) card.lv = 1;
  if (sum() > strength) return {};
  const auto far = [&](const CardData& card) { return &card == &team.front() ? card.lv / ahead : card.lv; };
  while (sum() < strength) ++std::ranges::min_element(team, {}, far)->lv;
  for (CardData& card : team) card.skill_lv = card.equip_lv = std::clamp(card.lv / 5, 1, 10);
  return team;
}

float Median(std::vector<float> all) {
  if (all.empty()) return 0;
  std::ranges::sort(all);
  return all[all.size() / 2];
}

// The first hero has just come out of the first crate, and learns from what the fights bring.
TEST(Cave, ANewcomerWinsThreeFightsByWatchingAndTheNextWithTheSkill) {
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  CardData baker;
  baker.id = int(CardNpcType::Baker);
  int pearls = 0;
  for (int stage = 1; stage <= 6; ++stage) {
    const auto& row = PZB_PlayLevel_DataGetter::GetDataByID(stage);
    const Outcome fight = Fight({&baker}, row, stage > 3);
    EXPECT_TRUE(fight.won) << "stage " << stage << " at level " << baker.lv << ", " << fight.left;
    for (pearls += row.awardId[1]; pearls >= baker.GetNeedExpNum(); baker.UpCardLv()) pearls -= baker.GetNeedExpNum();
  }
}

// All 200, ten at a time, fought by the heroes of twenty players, and by as many teams of any heroes with a favourite
// among them. PACE=1 prints how many win.
TEST(Cave, TheStrengthOfAStageIsTrueForEveryTeam) {
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  constexpr size_t Teams = 20;
  std::vector<Player> players;
  for (uint32_t seed = 1; seed <= Teams; ++seed)
    for (int day = (players.emplace_back(seed), 1); day <= 60; ++day) players.back().Day(day);
  std::mt19937 random(1);
  std::vector<int> ids;
  for (const auto& role : PZBSpecialRole_DataGetter::GetArray()) ids.push_back(role.ID);
  const auto any = [&](int stage) {
    std::ranges::shuffle(ids, random);
    std::vector<CardData> team(stage > 20 ? 4 + random() % 2 : 1 + random() % 4);
    for (size_t i = 0; i < team.size(); ++i) team[i].id = ids[i];
    return team;
  };
  for (int first = 1; first <= 200; first += 10)
    for (const bool own : {true, false}) {
      const auto winners = [&](float share) { // of the strength that the stage shows
        int fights = 0, won = 0;
        for (int stage = first; stage < first + 10; ++stage)
          for (const Player& player : players) {
            const auto& row = PZB_PlayLevel_DataGetter::GetDataByID(stage);
            auto team = AsStrongAs(row.capability * share,
                                   own ? std::prev(player.met.upper_bound(stage))->second : any(stage), own ? 1 : 2);
            std::vector<CardData*> heroes;
            for (CardData& card : team) heroes.push_back(&card);
            if (!heroes.empty()) ++fights, won += Fight(heroes, row).won;
          }
        return float(won) / float(std::max(1, fights));
      };
      const float weaker = winners(0.7f), equal = winners(1), stronger = winners(1.4f);
      if (std::getenv("PACE"))
        std::printf(
            "stages %3d to %3d, %s heroes: of the weaker %3.0f%% win, of equals %3.0f%%, of the stronger %3.0f%%\n",
            first, first + 9, own ? "players'" : "any", 100 * weaker, 100 * equal, 100 * stronger);
      EXPECT_GT(stronger, 0.8f) << first;
      if (own && first == 1) continue; // the first hero of all heals himself, and does better
      EXPECT_LT(weaker, own ? 0.2f : 0.45f) << first;
    }
}

TEST(Cave, TheSecondIslandIsWithinReachOfWhoPlaysHalfAnHourADay) {
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  const bool tell = std::getenv("PACE");
  std::vector<float> lengths, lost;
  int won = 0, decided = 0;
  for (uint32_t seed = 1; seed <= 5; ++seed) {
    SCOPED_TRACE(seed);
    Player player(seed);
    int hundred = 0;
    for (int day = 1; day <= (tell ? 120 : 21); ++day) {
      player.Day(day);
      if (player.stage > 100 && !hundred) hundred = day;
      if (!tell || (day > 25 && day % 10)) continue;
      std::string team;
      for (CardData* card : player.Team()) team += Format(" {0}:{1}", card->id, card->lv);
      std::printf("day %3d: stage %3d, %zu heroes, team%s, %.0f pearls, %.0f stars, %.0f map pieces\n", day,
                  player.stage, player.cards.size(), team.c_str(), player.pearls, player.stars, player.pieces);
    }
    EXPECT_GE(hundred, 8) << "there should be something left to do next week";
    EXPECT_LE(hundred, 21);
    won += player.won, decided += player.decided;
    lengths.insert(lengths.end(), player.lengths.begin(), player.lengths.end());
    lost.insert(lost.end(), player.lost.begin(), player.lost.end());
  }
  if (tell)
    std::printf("a fight lasts %.0f s; a lost one leaves %.0f%% of the boss\n", Median(lengths), 100 * Median(lost));
  if (tell) std::printf("%d of %d were won by skills\n", decided, won);
  EXPECT_GT(decided, won / 5) << "it should matter whether one uses skills";
  EXPECT_GT(Median(lengths), 25);
  EXPECT_LT(Median(lengths), 60);
  EXPECT_LT(Median(lost), 0.5f) << "a lost fight should be close";
}

} // namespace
} // namespace Orbek
