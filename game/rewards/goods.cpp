#include "game/rewards/goods.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

std::vector<Goods> AsGoods(const std::vector<int>& pairs) {
  std::vector<Goods> all;
  for (size_t i = 0; i + 1 < pairs.size(); i += 2) all.push_back({pairs[i], pairs[i + 1]});
  return all;
}

std::vector<int> Give(const std::vector<Goods>& all) {
  std::vector<int> heroes;
  for (const Goods& goods : all) {
    if (!goods.Role()) {
      GlobalFunction::AddProp(goods.id, goods.num, true);
      continue;
    }
    if (!GMData::GetCard(goods.id)) {
      GMData::AddCard(goods.id);
      heroes.push_back(goods.id);
    }
    GMData::AddCard(goods.id, goods.num);
  }
  return heroes;
}

} // namespace Orbek
