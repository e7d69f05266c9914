/*
 * Sells technology levels. MayLearn finds what stands in the way; OrderIdea asks it again, pays,
 * and raises the level in GameMgr::mUpTyData, whose listeners then sum the effects anew. Prices
 * aren't stored but worked out from the present level at each call.
 */
#include "game/state/idea_order.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/technology_tables.h"

namespace Orbek {

bool IdeaIsOpen(int technology) {
  const auto& before = PZBTey_DataGetter::GetDataByID(technology).tyLV;
  return before.size() < 2 || GameMgr::mUpTyData.Get(before[0]) >= before[1];
}

// The step from nothing to the first level has a price of its own.
OrderedMap<int, int> IdeaPrice(int technology) {
  const int level = GameMgr::mUpTyData.Get(technology);
  if (level >= GameMgr::GetTYMaxLevel(technology)) return {};
  std::vector<int> pairs = PZBTey_DataGetter::GetDataByID(technology).Exp;
  // The row of the present level holds the price of the next: at level 2, the step to 3 is read
  // from row 2.
  if (const auto* row = level > 0 ? GameMgr::GetTYLevelData(technology, level) : nullptr) {
    pairs = row->EXP;
    pairs.insert(pairs.end(), row->goldExp.begin(), row->goldExp.end());
  }
  OrderedMap<int, int> cost;
  for (size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (pairs[i] > 0) cost[pairs[i]] += pairs[i + 1];
  return cost;
}

Refusal MayLearn(int technology) {
  const auto price = IdeaPrice(technology);
  // Empty stands for the highest level, so each step needs a cost in its table to be learnt.
  if (price.empty()) return Refusal::Top;
  if (!IdeaIsOpen(technology)) return Refusal::First;
  return GlobalFunction::UseProp(price, false) ? Refusal::None : Refusal::Goods;
}

Refusal OrderIdea(int technology) {
  const Refusal refusal = MayLearn(technology);
  if (refusal != Refusal::None) return refusal;
  // Paid before the level rises, as IdeaPrice would then give the price of the following step.
  GlobalFunction::UseProp(IdeaPrice(technology), true);
  GameMgr::mUpTyData.Set(technology, GameMgr::mUpTyData.Get(technology) + 1);
  return refusal;
}

bool SomethingToLearn() {
  return std::ranges::any_of(PZBTey_DataGetter::GetArray(),
                             [](const auto& row) { return MayLearn(row.ID) == Refusal::None; });
}

} // namespace Orbek
