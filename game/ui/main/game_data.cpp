#include "game/ui/main/game_data.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/production/minute.h"
#include "game/production/wild_yield.h"
#include "game/tables/constants.h"
#include "game/tables/static_value.h"
#include "game/ui/small/introduce.h"
#include "game/ui/tasks/way_to_task.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"
#include "texts/13.h"
#include <cmath>

namespace Orbek {
COMPONENT(ServivalResItem)
COMPONENT(ResCreatItemBase)
COMPONENT(UIGameData)
namespace {

enum Way { Food, Meals, Health };
enum Level { Good, Middle, Bad };

// A share of the villagers below the first limit is good, below the second middling. Who is `helped` doesn't count.
Level Share(const std::vector<float>& limits, const std::function<bool(const AIData&)>& suffers, int helped = 0) {
  const auto& all = AIMgr::Ins()._AllAI;
  const auto count =
      std::count_if(all.begin(), all.end(), [&](auto& villager) { return suffers(*villager->aIData); }) - helped;
  for (Level level : {Good, Middle})
    if (limits[size_t(level)] * float(all.size()) > float(count)) return level;
  return Bad;
}
// Minutes that the food lasts.
Level Stock(const std::vector<float>& limits) {
  const auto food = float(GlobalFunction::GetProp(StaticValue::RouPropID));
  const float used = GlobalFunction::GetPropTotalCost(StaticValue::RouPropID);
  return used * limits[0] >= food ? Bad : used * limits[1] >= food ? Middle : Good;
}
// The same of soup. While more is eaten than cooked there is never plenty.
Level Soup(const std::vector<float>& limits) {
  constexpr int soup = StaticValue::SoupPropID;
  const float lacking =
      GlobalFunction::GetPropTotalCost_IncludeCost(soup).num - GlobalFunction::GetPropTotalCreat_IncludeCost(soup).num;
  if (lacking <= 0) return Good;
  return lacking * limits[0] >= float(GlobalFunction::GetProp(soup)) ? Bad : Middle;
}
Level LevelOf(int way) {
  const AppConst_Property& rule = Const_DataGetter::Data();
  if (way == Food) return Stock(rule.FoodStandard);
  if (way == Meals) { // at dawn all are hungry, and on their way to full pots
    const auto hungry = [](const AIData& one) { return one._eatValue <= 0; };
    return std::max(Soup(rule.FoodStandard), Share(rule.VegetableStandard, hungry, BuildingMgr::Ins().GetFoodNum()));
  }
  return Share(rule.HospitalStandard, [](const AIData& one) { return one._HealthValue <= 0 || one.isInjury; });
}

std::string AMinute(float number) { // -0 is no number
  return Format("{0}", MathExtension::ConvertTwoDecimal(number, 1) + 0.f);
}

// A resource counts from the first building that makes or keeps it.
bool Listed(int resource) {
  if (resource == StaticValue::RouPropID) return true;
  if (resource != StaticValue::SoupPropID) return !GlobalFunction::GetAllWareHouse(resource).empty();
  const auto& canteens = BuildingMgr::Ins().OfID(StaticValue::m_CanteenBuildID);
  return std::any_of(canteens.begin(), canteens.end(), [](auto& one) { return one->m_BuildComplete(); });
}

// Its makers rest, but only until something is used. A full pot is what one wishes for.
bool WaitsForRoom(int resource) {
  return resource != StaticValue::SoupPropID && GlobalFunction::GetPropTatalMAXCap(resource) > 0 &&
         std::ranges::all_of(Stores::Of(resource), [](auto* store) { return store->Room() == 0; }) &&
         GlobalFunction::GetPropTotalCreat_IncludeCost(resource).num > 0;
}

} // namespace

// ---- what they live on ----

void ServivalResItem::ShowItem() {
  const Level level = LevelOf(m_ItemTyoe);
  StateIcon01->SetActive(level == Good);
  StateIcon02->SetActive(level == Middle);
  StateIcon03->SetActive(level == Bad);
  const TextName words[] = {texts::t13::good, texts::t13::middle, texts::t13::bad};
  StateStr->Set(LanguageMgr::GetNewTranstion(words[level]));
}

// ---- a resource ----

void ResCreatItemBase::OnCreate() {
  TipBtn->clicked.Listen(*this, [this] { Explain(); });
  Get<Button>()->clicked.Listen(*this, [this] { WayToGood(item); });
}

void ResCreatItemBase::Show() {
  const Minute minute(WorkSong::Now());
  const auto made = minute.CreatIncludingCost(item), used = minute.CostIncludingCost(item);
  const bool worry = !made.covered || (item == StaticValue::SoupPropID && made.num < used.num);
  const bool full = WaitsForRoom(item);
  ResIcon->SetSprite(GlobalFunction::GetBigPropIcon(item));
  CurrResNum->Set(MathToolss::GetLongString(GlobalFunction::GetProp(item)));
  const auto write = [](Text& text, const std::string& number, const char* color) {
    text.Set(color ? Format("<color={0}>{1}</color>", color, number) : number);
  };
  write(*CreatResNum, AMinute(made.num), full ? "soft" : worry ? "short" : nullptr);
  write(*CostResNum, (used.num > 0 ? "-" : "") + AMinute(used.num), used.covered ? nullptr : "short");
  TipBtn->Object().SetActive(worry || full);
}

void ResCreatItemBase::Explain() {
  using namespace texts;
  TextName title = t10::short_title, words = t10::short_des;
  if (WaitsForRoom(item)) title = t10::store_full, words = t10::full_des;
  else if (item == StaticValue::SoupPropID && GlobalFunction::GetPropTotalCreat_IncludeCost(item).covered)
    title = t10::soup_title, words = t10::soup_des;
  else if (std::isfinite(WildYield(item))) title = t10::bare_title, words = t10::bare_des;
  ShowPropDesTip(ShowTipPos->transform.Position(), LanguageMgr::GetNewTranstion(title),
                 LanguageMgr::GetNewTranstion(words));
}

// ---- the window ----

void UIGameData::OnInit() {
  ClosedBy({m_CloseBtnBig, m_CloseBtn});
  const auto turnsOver = [this](Button& help, const Ref<SceneObject>& rows, const Ref<SceneObject>& words) {
    help.clicked.Listen(*this, [rows, words] {
      rows->SetActive(words->ActiveSelf());
      words->SetActive(!words->ActiveSelf());
    });
  };
  turnsOver(*m_ServivalResTipBtn, m_ServivalResItemParent, m_ServivalResTipStr);
  turnsOver(*m_ResCreatTipBtn, m_ResCreatItemParent, m_ResCreatTipStr);
}

void UIGameData::OnShow() {
  Object().MoveLast();
  for (const auto& rows : {m_ServivalResItemParent, m_ResCreatItemParent}) rows->SetActive(true);
  for (const auto& words : {m_ServivalResTipStr, m_ResCreatTipStr}) words->SetActive(false);
  ShowPanel();
  Every(Showing(), 1, 1, [this] { ShowPanel(); });
}

void UIGameData::ShowPanel() {
  for (ServivalResItem* one : Object().GetAllBelow<ServivalResItem>(true)) one->ShowItem();
  std::vector<int> all = {StaticValue::RouPropID, StaticValue::SoupPropID};
  for (int resource : Stores::keptInStores)
    if (std::find(all.begin(), all.end(), resource) == all.end()) all.push_back(resource);
  std::erase_if(all, [](int resource) { return !Listed(resource); });
  m_ResCreatItemCreatParent.Fill(all);
  Song->SetActive(WorkSong::Now().Runs());
  constexpr float Head = 44, Row = 88;
  Beach->Object().SetActive(Head + Row * float(all.size()) + Beach->Height() <= Beach->Above()->Height());
}

} // namespace Orbek
