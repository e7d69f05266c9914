#include "game/ui/store/ad_pack.h"
#include "engine/core/format.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/offer_tables.h"
#include "game/tables/static_value.h"
#include <map>

namespace Orbek {
namespace {

constexpr double Pause = 5 * 60; // between two videos

enum { Diamonds = StaticValue::DiamPropID, Wood = StaticValue::WoodPropID, Gold = StaticValue::GlobPropID };
enum { Pearls = StaticValue::ExpGemID, Stars = StaticValue::AdvanceGem };

} // namespace

AdPack AdPack::Resources() {
  static const std::vector<Stage> stages = {{1, {{Gold, 100}, {Wood, 5}}},
                                            {3, {{Gold, 300}, {Wood, 15}, {Diamonds, 60}}},
                                            {8, {{Gold, 1600}, {Wood, 80}, {Diamonds, 240}}}};
  PlayerData& data = *PlayerDataMgr::data;
  return {stages, data.ResourcePackAdTimes, data.ResourcePackClaimTimes, data.ResourcePackAdReadyDateTime,
          AdTypeID::ads_ResourcePack};
}

AdPack AdPack::Heroes() {
  const auto& row = Store_DataGetter::GetDataByID(StoreRow::HeroesPack);
  const auto hero = [&](size_t place) { return Goods{row.giftId.at(place), row.count.at(place)}; };
  const std::vector<Stage> stages = {{1, {{Diamonds, 90}, {Pearls, 50}}},
                                     {5, {{Pearls, 400}, {Stars, 30}, hero(0)}},
                                     {15, {{Diamonds, 320}, {Pearls, 1550}, {Stars, 90}, hero(1)}},
                                     {30, {{Diamonds, 600}, {Pearls, 3000}, {Stars, 180}, hero(2)}}};
  PlayerData& data = *PlayerDataMgr::data;
  return {stages, data.CharacterPackAdTimes, data.CharacterPackClaimTimes, data.CharacterPackAdReadyDateTime,
          AdTypeID::ads_CharacterPack};
}

std::vector<Goods> AdPack::HeroesShown() {
  const auto& row = Store_DataGetter::GetDataByID(StoreRow::HeroesPack);
  std::vector<Goods> heroes;
  for (size_t i = 0; i < row.giftId.size(); ++i) heroes.push_back({row.giftId[i], row.give.at(i)});
  return heroes;
}

std::vector<Goods> AdPack::ResourcesInAll() const {
  std::map<int, int> sums;
  for (const Stage& stage : Stages())
    for (const Goods& goods : stage.goods)
      if (!goods.Role()) sums[goods.id] += goods.num;
  std::vector<Goods> all;
  for (const auto& [id, num] : sums) all.push_back({id, num});
  return all;
}

AdPack::State AdPack::Of(size_t stage) const {
  if (int(stage) < *claimed_) return Claimed;
  return int(stage) == *claimed_ && Watched() >= Stages()[stage].videos ? Due : Locked;
}

bool AdPack::SomethingDue() {
  const auto due = [](const AdPack& pack) {
    for (size_t stage = 0; stage < pack.Stages().size(); ++stage)
      if (pack.Of(stage) == Due) return true;
    return false;
  };
  return due(Resources()) || (PlayerDataMgr::GetStoreSave().unlockBox && due(Heroes()));
}

int AdPack::NextGoal() const {
  for (const Stage& stage : Stages())
    if (stage.videos > Watched()) return stage.videos;
  return 0;
}

int AdPack::SecondsToVideo() const { return SDK_AD_Mgr::SecondsLeft(*ready_, Pause); }

float AdPack::Progress() const {
  float steps = 0; // from the middle of one stage to that of the next; the first begins half a step before
  int before = 0;
  for (const Stage& stage : Stages()) {
    const float step = before == 0 ? 0.5f : 1;
    if (Watched() <= stage.videos) {
      steps += step * float(Watched() - before) / float(stage.videos - before);
      break;
    }
    steps += step;
    before = stage.videos;
  }
  return steps / (float(Stages().size()) - 0.5f);
}

// The pause begins with a video that was watched: who has to break off may try again.
void AdPack::Watch(std::function<void()> then) const {
  SDK_AD_Mgr::PlayRewardVideo(place_, [pack = *this, then = std::move(then)] {
    *pack.ready_ = World::Get().clock.Utc().Plus(Pause);
    if (pack.place_ == AdTypeID::ads_ResourcePack) ++*pack.watched_;
    if (then) then();
  });
}

std::vector<int> AdPack::Claim(size_t stage) const {
  if (stage >= Stages().size() || Of(stage) != Due) return {};
  const char* event = place_ == AdTypeID::ads_ResourcePack ? "ShopResource_Gift{0}" : "ShopFighters_Gift{0}";
  SDK_AD_Mgr::SendData(Format(event, stage + 1));
  ++*claimed_;
  return Give(Stages()[stage].goods);
}

} // namespace Orbek
