#include "game/ads/treasure_box.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"

namespace Orbek {
namespace {

using Row = PZBCardReward_PropertyBase;

class Opening {
public:
  explicit Opening(BoxRewardType type) : box_(PZBBox_DataGetter::GetDataByID(int(type))), type_(type) {}

  std::vector<ShowRewardData> Run() {
    for (int pool : box_.MustId) Draw(pool);
    if (type_ == BoxRewardType::Normal)
      for (int pool : box_.ProbabilityID)
        if (pool > 0 && PZBCardPool_DataGetter::GetDataByID(pool).probability > float(ruleRandom.Int(0, 100)))
          Draw(pool);
    return std::move(rewards_);
  }

private:
  void Draw(int pool) {
    if (pool < 1) return;
    const int draws = PZBCardPool_DataGetter::GetDataByID(pool).CardPoolNum;
    for (int i = 0; i < draws; ++i)
      if (const Row* row = AffirmCardReward(pool)) AffirmReward(*row);
  }

  const Row* AffirmCardReward(int pool) const {
    const auto* rows = CatcheTable::m_CardRewardDic.Find(pool);
    OrderedMap<int, int> weights; // by place
    for (size_t i = 0; rows && i < rows->size(); ++i) {
      const Row& row = *(*rows)[i];
      if (!MayCome(row)) continue;
      const bool owned = row.RewardType == 1 && GMData::GetCard(row.RewardID);
      weights.Set(int(i), owned ? Truncate(Const_DataGetter::Data().CardWeightAdd * float(row.weight)) : row.weight);
    }
    if (!weights.empty()) return (*rows)[size_t(MathToolss::GetWeight(weights))];
    LogError(Format("Drelk---卡池:{0},没有符合条件的奖励，没有奖励", pool));
    return nullptr;
  }

  // Goods need a place to go to; heroes one to work in. Of new ones there is a limit.
  bool MayCome(const Row& row) const {
    if (row.RewardType != 1)
      return !GlobalFunction::PropisFromWareHouse(row.RewardID) ||
             !GlobalFunction::GetAllWareHouse(row.RewardID).empty();
    const auto& card = PZBSpecialRole_DataGetter::GetDataByID(row.RewardID);
    if (!GMData::GetCard(row.RewardID) &&
        ((card.rarity == 2 && rare_ >= box_.RAREMaxNum) || (card.rarity == 1 && normal_ >= box_.AdvancedMaxNum)))
      return false;
    for (size_t i = 0; i + 1 < card.needBuildLv.size(); i += 2)
      if (!BuildingMgr::Ins().GetBuildLv(card.needBuildLv[i], card.needBuildLv[i + 1])) return false;
    return true;
  }

  void AffirmReward(const Row& row) {
    if (row.RewardType == 1) return Hero(row);
    const float scaled = row.RewardType == 2 ? GlobalFunction::GetPropTotalCreat(row.RewardID) * row.RewardNum : 0;
    const int num = Truncate(row.RewardType == 2 ? std::max(scaled, row.MinGetNum) : row.RewardNum);
    Note(RewardAddType::New, RewardType::Res, row.RewardID, num, GlobalFunction::GetProp(row.RewardID));
    GlobalFunction::AddProp(row.RewardID, num, true);
  }

  void Hero(const Row& row) {
    int id = row.RewardID;
    if (const CardData* owned = GMData::GetCard(id)) {
      Note(RewardAddType::Add, RewardType::Role, id, Truncate(row.RewardNum), owned->Debris);
      GMData::AddCard(id, Truncate(row.RewardNum));
      return;
    }
    if (GMData::GetAllCard().empty()) // the very first one is always the same
      id = int(type_ == BoxRewardType::Normal ? CardNpcType::Baker : CardNpcType::Lumberjack);
    else {
      const int rarity = PZBSpecialRole_DataGetter::GetDataByID(id).rarity;
      normal_ += rarity == 1;
      rare_ += rarity == 2;
    }
    Note(RewardAddType::New, RewardType::Role, id, 1, 1);
    GMData::AddCard(id);
  }

  void Note(RewardAddType add, RewardType type, int id, int num, int before) {
    rewards_.push_back({add, type, id, num, before});
  }

  const PZBBox_PropertyBase& box_;
  const BoxRewardType type_;
  std::vector<ShowRewardData> rewards_;
  int normal_ = 0, rare_ = 0; // new cards
};

StoreSave& Saved() { return PlayerDataMgr::GetStoreSave(); }

int Left(DateTime since, float wait) {
  const DateTime due = since.Plus(wait), now = TimeHelp::Now();
  return due > now ? SecondsBetween(due, now) : 0;
}

} // namespace

std::vector<ShowRewardData> OpenBoxReward(BoxRewardType box) { return Opening(box).Run(); }

int NormalBox::SecondsToFree() { return Left(Saved().getBoxTime, float(Const_DataGetter::Data().boxFreeTime * 3600)); }
int NormalBox::SecondsToVideo() { return Left(Saved().playAdsTime_box, Const_DataGetter::Data().playBoxAdsTime * 60); }
NormalBox::Way NormalBox::Now() { return SecondsToFree() == 0 ? Free : SecondsToVideo() == 0 ? Video : Wait; }

void NormalBox::Opened(Way way) {
  StoreSave& saved = Saved();
  if (way == Video) {
    ++saved.playAds_box;
    saved.playAdsTime_box = TimeHelp::Now();
    return;
  }
  saved.playAds_box = 0;
  saved.playAdsTime_box = {}; // a video opens the next one at once
  if (++saved.freeCount_box < Const_DataGetter::Data().boxFreeCount) return;
  saved.freeCount_box = 0;
  saved.getBoxTime = TimeHelp::Now();
}

} // namespace Orbek
