/*
 * Draws one price and answers whether one can pay it. Set stores the pair and calls Show; the
 * listener from OnCreate calls Show again when the stock of that resource changes. Held feeds both
 * Show and Enough, so the colour and the answer agree. List and Of turn table data into the costs
 * that rows are filled with.
 */
#include "game/ui/price.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(Price)

void Price::OnCreate() {
  GameEventSystem::m_OnResMatChanage.Listen(*this, [this](int resource, int) {
    if (item.resource == resource && Running()) Show();
  });
}

void Price::Set(int resource, int number) {
  item = {resource, number};
  Show();
}

bool Price::Enough() const { return Held() >= item.number; }
int Price::Held() const {
  // Fame is no stock item, so it is read from the settlement's prosperity.
  return item.resource == Fame ? GMData::Data()._UIMainData.prosperity : GlobalFunction::GetProp(item.resource);
}

void Price::Show() {
  if (item.resource == Fame) icon->SetSprite("icons/trophy");
  else icon->SetSprite(GlobalFunction::GetSmallPropIcon(item.resource));
  const int has = Held();
  const bool enough = has >= item.number;
  // With stock on, what one has comes first and takes the colour; otherwise the price itself does.
  const std::string first = MathToolss::GetLongString(stock ? has : item.number);
  std::string text = enough ? first : "<color=" + lacking + ">" + first + "</color>";
  if (stock) text += "<size=23><color=soft> /\u00A0" + MathToolss::GetLongString(item.number) + "</color></size>";
  amount->Set(text);
  if (Short) Short->SetActive(!enough);
}

void Price::TellShort(const Rows<Price>& prices) {
  for (const Price* price : prices.Made())
    if (!price->Enough()) {
      const auto& missing = PZBMainRes_DataGetter::GetDataByID(price->item.resource).name;
      return ShowGameTip(LanguageMgr::GetNewTranstion(texts::t56::get_more, LanguageMgr::GetNewTranstion(missing)));
    }
}

std::vector<Cost> Price::List(const OrderedMap<int, int>& resources) {
  std::vector<Cost> list;
  for (auto& [resource, number] : resources)
    if (number > 0) list.push_back({resource, number});
  return list;
}
std::vector<Cost> Price::Of(const OrderedMap<int, int>& resources, int fame) {
  // While UseHonor refuses, the fame row is the whole list.
  return GlobalFunction::UseHonor(fame) ? List(resources) : std::vector<Cost>{{Fame, fame}};
}
std::vector<Cost> Price::List(const std::vector<int>& pairs) {
  std::vector<Cost> list;
  // An unpaired last entry is dropped, and so are amounts of zero: {5, 20, 7, 0} gives one cost,
  // 20 of resource 5.
  for (size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (pairs[i + 1] > 0) list.push_back({pairs[i], pairs[i + 1]});
  return list;
}

} // namespace Orbek
