// Plays the first chapter by its numbers alone: a sensible player who builds what they can afford, and comes back twice
// a day. It shows how long one waits for the next step, and for the next island. PACE=1 prints the story. The first
// hour is played for real, in player/first_hour_test, and so are the raids, in combat/balance_test.
#include "game/tables/building_tables.h"
#include "game/tables/constants.h"
#include "game/tables/defence_tables.h"
#include "game/tables/raid_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/villager_tables.h"
#include "game/tables/world_tables.h"
#include "tests/game/own_tables.h"
#include "tools/pack/tables/authored.h"

namespace ember {
namespace {

constexpr int Food = 2, Wood = 3, Stone = 4, Iron = 5, Planks = 6, Ingots = 7;
constexpr int Lighthouse = 1001, Hut = 1002, Lumber = 1003, Fishing = 1004, Farm = 1005, Quarry = 1008, Mine = 1009,
              Smelter = 1010, Lodge = 1011, Barracks = 1013, Hospital = 1014, Sawmill = 1018, Canteen = 1019,
              Field = 1020, Boat = 1023, Gleaners = 1031;

constexpr double kWorkingShare = 0.7; // of a day and its night

struct Step {
  double minute;
  std::string what;
};

class Player {
public:
  double seconds = 240; // the guide is over
  std::vector<Step> steps;
  std::map<int, std::vector<int>> levels; // of each building, by kind
  double people = 4;
  std::map<int, double> stock;

  Player() {
    for (int kind : {Lighthouse, Boat, Hut, Lumber, Canteen, Field}) levels[kind] = {1};
    stock = {{Food, 10}, {Wood, 60}};
  }

  static const DBuildingLevelInfo_PropertyBase& Level(int kind, int level) {
    return DBuildingLevelInfo_DataGetter::GetDataBySameID(kind, level - 1, 1);
  }
  static int Top(int kind) {
    int top = 0;
    for (auto& row : DBuildingLevelInfo_DataGetter::GetArray(1)) top += row.BuildID == kind;
    return top;
  }
  int Prosperity() const {
    int sum = Const_DataGetter::Data().HonorInitNum;
    Each([&](int, const auto& row) { sum += row.OfferHonorNum; });
    return sum;
  }
  double Beds() const {
    double sum = 0;
    Each([&](int, const auto& row) { sum += row.PeopleCap; });
    return sum;
  }

  void Second() {
    seconds += 1;
    GrowBack();
    if (people < Beds()) people = std::min(Beds(), people + 1 / double(Const_DataGetter::Data().CreateAICD));
    Work();
    for (auto& site : sites_) site.work -= 2 * std::min(3.0, builders_ / double(sites_.size()));
    std::erase_if(sites_, [&](const Site& site) {
      if (site.work > 0) return false;
      auto& all = levels[site.kind];
      if (site.copy < all.size()) ++all[site.copy];
      else all.push_back(1);
      return true;
    });
    if (sites_.size() < 2) Choose();
  }

  // Half a day, and what is paid for it.
  void BeAway() {
    const AppConst_Property& rule = Const_DataGetter::Data();
    for (auto& [resource, amount] : gain_)
      if (amount > 0) stock[resource] += 2 * rule.OffLineGetRatio2 * 60 * rule.InitOfflineMaxTime * amount;
    for (auto& [resource, amount] : stock) amount = std::min(amount, Room(resource));
  }

private:
  struct Site {
    int kind;
    size_t copy;
    double work;
  };
  struct Wish {
    int kind;
    size_t copy;
    int level;
    std::map<int, double> price;
    double order;
  };

  template <class Visit> void Each(const Visit& visit) const {
    for (auto& [kind, all] : levels)
      for (int level : all) visit(kind, Level(kind, level));
  }

  // The woods end. Each half-day some of what stood on the edge of sight comes back, and a brighter lighthouse shows
  // more.
  void GrowBack() {
    const int light = levels[Lighthouse][0];
    if (light > light_) {
      for (auto& [resource, amount] : AtFirst) woods_[resource] += amount * (light - light_);
      light_ = light;
    }
    if (int(seconds) % 210) return;
    const auto& grown = PZBResRecover_DataGetter::GetDataByID(light);
    woods_[Wood] = std::min(woods_[Wood] + grown.canWoodNum * 14, AtFirst.at(Wood) * light);
    woods_[Stone] = std::min(woods_[Stone] + grown.canStoneNum * 16, AtFirst.at(Stone) * light);
  }

  // What one worker gathers in a second: strokes until the bag is full, then the way home.
  static double Gathered(const DBuildingLevelInfo_PropertyBase& row, int resource) {
    const auto& villager = PZBCharacterID_DataGetter::GetDataByID(1);
    const auto& goods = PZBMainRes_DataGetter::GetDataByID(resource, 1);
    const double speed = row.WorkerArrack / villager.Collect[0] / goods.GatherBar;
    const double load = std::min<double>(row.WorkerBagNum / goods.weight, speed * goods.ColleCD);
    return load / (load / speed + Const_DataGetter::Data().PathMean);
  }

  void Work() {
    // One worker each, then a second each, and so on, so that everything runs a little.
    const double building = double(sites_.size()) * std::min(3.0, 1 + people / 20);
    double free = people - building;
    std::map<int, double>& gain = gain_;
    gain.clear();
    std::map<const void*, int> crews;
    for (int place = 1; place <= 6 && free > 1; ++place)
      for (int kind : {Canteen, Field, Lumber, Quarry, Sawmill, Mine, Smelter, Lodge, Fishing, Farm, 1012, Barracks,
                       Hospital, 1015, 1022, 1024, Gleaners})
        for (const int& level : levels[kind])
          if (free > 1 && Level(kind, level).WorkerNum >= place) crews[&level] = place, free -= 1;
    builders_ = std::max(1.0, free) + building;
    const auto add = [&](int resource, double amount) { gain[resource] += amount * kWorkingShare; };
    for (auto& [kind, all] : levels)
      for (const int& level : all) {
        const auto& row = Level(kind, level);
        const auto& building = DBuildingInfo_DataGetter::GetDataByID(kind, 1);
        const double crew = crews[&level], made = row.CostTime > 0 ? crew * row.CreatNum / row.CostTime : 0;
        if (kind == Lumber || kind == Quarry || kind == Gleaners) {
          double& left = woods_[building.SavePropID];
          const double found = std::min(crew * Gathered(row, building.SavePropID), left);
          left -= found * kWorkingShare;
          add(building.SavePropID, found);
        }
        if (kind == Field) add(Food, made * crew);
        if (kind == Fishing || kind == Farm) add(Food, made);
        if (kind == Lodge) add(Food, 2 * row.WorkerBagNum * crew / 240);
        if (kind == Mine) add(Iron, made);
        if (kind == Sawmill || kind == Smelter) {
          const double input = made * building.ConvertRota;
          if (stock[building.NeedPropID] < input || stock[building.SavePropID] >= Room(building.SavePropID)) continue;
          add(building.NeedPropID, -input);
          add(building.SavePropID, made);
        }
      }
    gain[Food] += std::max(1.0, free) * 2.5 / 60 * kWorkingShare - people / 60;
    for (auto& [resource, amount] : gain)
      stock[resource] = std::clamp(stock[resource] + amount, 0.0, std::max(stock[resource], Room(resource)));
  }

  double Room(int resource) const {
    if (resource == Food) return 1e9;
    double room = 0;
    Each([&](int kind, const auto& row) {
      if (kind != Canteen && DBuildingInfo_DataGetter::GetDataByID(kind, 1).SavePropID == resource)
        room += row.WareHouseCap;
    });
    return room;
  }

  void Choose() {
    std::vector<Wish> wishes;
    const auto& unlocked = Level(Boat, levels[Boat][0]).unlockBuildIdNum;
    const int prosperity = Prosperity();
    const auto wish = [&](int kind, size_t copy, int level, double order) {
      for (auto& site : sites_)
        if (site.kind == kind && site.copy == copy) return;
      const auto& row = Level(kind, level);
      if (prosperity < row.HonorNum) return;
      Wish made{kind, copy, level, {}, order};
      double factor = 1;
      if (level == 1) {
        const auto& dearer = DBuildCreatCost_DataGetter::GetDataByID(kind, 1).CreatCost;
        if (copy < dearer.size()) factor = dearer[copy];
      } else
        for (size_t i = 0; i + 1 < row.MainConsume.size(); i += 2)
          made.price[row.MainConsume[i]] += row.MainConsume[i + 1];
      for (size_t i = 0; i + 1 < row.MinorConsume.size(); i += 2)
        made.price[row.MinorConsume[i]] += std::ceil(row.MinorConsume[i + 1] * factor);
      for (auto& [resource, amount] : made.price)
        if (amount > Room(resource)) return;
      wishes.push_back(std::move(made));
    };
    for (size_t i = 0; i + 1 < unlocked.size(); i += 2) {
      const size_t placed = levels[unlocked[i]].size();
      size_t building = 0;
      for (auto& site : sites_) building += site.kind == unlocked[i] && site.copy >= placed;
      if (int(placed + building) < unlocked[i + 1]) wish(unlocked[i], placed + building, 1, 1);
    }
    for (auto& [kind, all] : levels)
      for (size_t copy = 0; copy < all.size(); ++copy)
        if (all[copy] < Top(kind))
          wish(kind, copy, all[copy] + 1, kind == Boat ? 0 : kind == Lighthouse ? 1.5 : 2 + all[copy]);
    std::ranges::stable_sort(wishes, {}, &Wish::order);
    // Saves for the boat, and spends the rest.
    std::map<int, double> saved;
    for (const Wish& next : wishes) {
      bool enough = true;
      for (auto& [resource, amount] : next.price) enough &= stock[resource] - saved[resource] >= amount;
      if (enough) {
        for (auto& [resource, amount] : next.price) stock[resource] -= amount;
        sites_.push_back({next.kind, next.copy, double(Level(next.kind, next.level).BuildLabor)});
        steps.push_back({seconds / 60, std::to_string(next.kind) + " to level " + std::to_string(next.level)});
        return;
      }
      if (next.kind == Boat) saved = next.price;
    }
  }

  inline static const std::map<int, double> AtFirst{{Wood, 860}, {Stone, 240}}; // what stands round a new village
  std::map<int, double> woods_, gain_; // what is left, and what a second brings
  int light_ = 0;
  std::vector<Site> sites_;
  double builders_ = 1;
};

TEST(Pace, TheNextStepIsNeverFarInTheFirstChapter) {
  const OwnTables own(pack::AuthoredTables("content", [](const Node&, const std::string&) {}));
  Player player;
  double last = player.seconds, worst[2] = {};
  const bool print = std::getenv("PACE");
  size_t told = 0;
  double done = 0; // hours of play
  int evenings = 1, wave = 1, mapPieces = 0;
  while (player.seconds < 8 * 3600) { // nine days
    player.Second();
    if (player.seconds >= 75 * 60 && int(player.seconds) % (15 * 60) == 0) player.BeAway();
    const bool night = int(player.seconds - 240) % 420 == 300;
    if (night && !player.levels[1012].empty() && --evenings <= 0) {
      const auto& row = MonsterInvasion_DataGetter::GetDataByIndex(std::min(wave, 30) - 1, 1);
      for (size_t i = 0; i + 1 < row.BoundReveuenProp.size(); i += 2)
        if (row.BoundReveuenProp[i] == 14) mapPieces += row.BoundReveuenProp[i + 1];
      evenings = row.intervalDay;
      ++wave;
    }
    for (; told < player.steps.size(); ++told) {
      const double minute = player.steps[told].minute, gap = minute - last / 60;
      last = minute * 60;
      double& wait = worst[minute > 180];
      wait = std::max(wait, gap);
      if (print)
        std::printf("%6.1f %5.1f  %-20s people %3.0f/%3.0f  prosperity %4d  food %5.0f wood %5.0f stone %5.0f planks "
                    "%5.0f iron %5.0f ingots %5.0f\n",
                    minute, gap, player.steps[told].what.c_str(), player.people, player.Beds(), player.Prosperity(),
                    player.stock[Food], player.stock[Wood], player.stock[Stone], player.stock[Planks],
                    player.stock[Iron], player.stock[Ingots]);
    }
    if (!done && player.levels[Boat][0] == 8 && player.levels[Lighthouse][0] == 5) done = player.seconds / 3600;
  }
  if (print)
    std::printf("waits %.1f %.1f, done after %.1f hours, %zu steps\n", worst[0], worst[1], done, player.steps.size());
  EXPECT_LE(worst[0], 18); // it saves for the boat and spends nothing meanwhile
  EXPECT_LE(worst[1], 30);
  EXPECT_GE(done, 3.5);
  EXPECT_LE(done, 7);
  EXPECT_GE(mapPieces, Map_DataGetter::GetDataByID(2).needGold[1]) << "the way to the second island";
}

} // namespace
} // namespace ember
