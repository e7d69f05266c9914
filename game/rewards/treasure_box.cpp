#include "game/rewards/treasure_box.h"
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

  // What may come from a pool now, by its place there, with its weight.
  OrderedMap<int, int> Candidates(int pool) const {
    OrderedMap<int, int> weights;
    const Rows& rows = In(pool);
    for (size_t i = 0; i < rows.size(); ++i) {
      if (!MayCome(*rows[i])) continue;
      const bool owned = rows[i]->RewardType == 1 && GMData::GetCard(rows[i]->RewardID);
      const float share = owned ? Const_DataGetter::Data().CardWeightAdd : 1;
      weights.Set(int(i), Truncate(share * float(rows[i]->weight)));
    }
    return weights;
  }

  // What a row would bring: a new hero once, of a known one so many pieces.
  Goods Brings(const Row& row) const {
    if (row.RewardType == 2)
      return {row.RewardID,
              Truncate(std::max(GlobalFunction::GetPropTotalCreat(row.RewardID) * row.RewardNum, row.MinGetNum))};
    if (row.RewardType != 1 || GMData::GetCard(row.RewardID)) return {row.RewardID, Truncate(row.RewardNum)};
    if (!GMData::GetAllCard().empty()) return {row.RewardID, 1};
    return {int(type_ == BoxRewardType::Normal ? CardNpcType::Baker : CardNpcType::Lumberjack), 1}; // the very first
  }

  using Rows = std::vector<const Row*>;
  static const Rows& In(int pool) {
    static const Rows none;
    const Rows* rows = CatcheTable::m_CardRewardDic.Find(pool);
    return rows ? *rows : none;
  }

private:
  void Draw(int pool) {
    if (pool < 1) return;
    const int draws = PZBCardPool_DataGetter::GetDataByID(pool).CardPoolNum;
    for (int i = 0; i < draws; ++i) {
      const auto weights = Candidates(pool);
      if (weights.empty()) LogError(Format("Drelk---卡池:{0},没有符合条件的奖励，没有奖励", pool));
      else Grant(*In(pool)[size_t(MathToolss::GetWeight(weights))]);
    }
  }

  // Goods need a place to go to; heroes one to work in. Of new ones there is a limit.
  bool MayCome(const Row& row) const {
    if (row.RewardType != 1)
      return !GlobalFunction::PropisFromWareHouse(row.RewardID) ||
             !GlobalFunction::GetAllWareHouse(row.RewardID).empty();
    const auto& card = PZBSpecialRole_DataGetter::GetDataByID(row.RewardID);
    const bool isNew = !GMData::GetCard(row.RewardID);
    if (isNew && card.rarity == 2 && rare_ >= box_.RAREMaxNum) {
      LogError(Format("Drelk---因为超出每次紫卡获取的新卡上限，将该卡：{0}排除", row.RewardID));
      return false;
    }
    if (isNew && card.rarity == 1 && normal_ >= box_.AdvancedMaxNum) {
      LogInfo(Format("Drelk---因为超出每次蓝卡获取的新卡上限，将该卡：{0}排除", row.RewardID));
      return false;
    }
    for (size_t i = 0; i + 1 < card.needBuildLv.size(); i += 2)
      if (!BuildingMgr::Ins().GetBuildLv(card.needBuildLv[i], card.needBuildLv[i + 1])) return false;
    return true;
  }

  void Grant(const Row& row) {
    const Goods goods = Brings(row);
    if (!goods.Role()) {
      rewards_.push_back({RewardAddType::New, RewardType::Res, goods.id, goods.num, GlobalFunction::GetProp(goods.id)});
      GlobalFunction::AddProp(goods.id, goods.num, true);
    } else if (const CardData* owned = GMData::GetCard(goods.id)) {
      rewards_.push_back({RewardAddType::Add, RewardType::Role, goods.id, goods.num, owned->Debris});
      GMData::AddCard(goods.id, goods.num);
    } else {
      const int rarity = GMData::GetAllCard().empty() ? 0 : PZBSpecialRole_DataGetter::GetDataByID(goods.id).rarity;
      normal_ += rarity == 1;
      rare_ += rarity == 2;
      rewards_.push_back({RewardAddType::New, RewardType::Role, goods.id, 1, 1});
      GMData::AddCard(goods.id);
    }
  }

  const PZBBox_PropertyBase& box_;
  const BoxRewardType type_;
  std::vector<ShowRewardData> rewards_;
  int normal_ = 0, rare_ = 0; // new cards
};

StoreSave& Saved() { return PlayerDataMgr::GetStoreSave(); }

int Left(DateTime since, float wait) { return TimeHelp::SecondsLeft(since, wait, TimeHelp::Now()); }

} // namespace

std::vector<ShowRewardData> OpenBoxReward(BoxRewardType box) { return Opening(box).Run(); }

std::vector<BoxChance> BoxOdds(BoxRewardType box, int pool) {
  const Opening opening(box);
  const auto weights = opening.Candidates(pool);
  float all = 0;
  for (auto& [place, weight] : weights) all += float(weight);
  std::vector<BoxChance> odds;
  for (auto& [place, weight] : weights)
    odds.push_back({opening.Brings(*Opening::In(pool)[size_t(place)]), all > 0 ? float(weight) / all : 1});
  return odds;
}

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
