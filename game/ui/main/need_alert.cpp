#include "game/ui/main/need_alert.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/tables/villager_tables.h"
#include "game/villagers/ai_mgr.h"
#include "texts/1.h"

namespace Orbek {
COMPONENT(NeedAlert)
COMPONENT(NeedAlerts)
namespace {

constexpr float BubbleStays = 5;
constexpr double Interval = 0.5;
enum Need { Sleep = 1, Food, Health };

int InNeed(int need) {
  int count = 0;
  for (const auto& villager : AIMgr::Ins()._AllAI) {
    const AIData& state = *villager->aIData;
    count += (need == Sleep ? state._SleepValue : need == Food ? state._eatValue : state._HealthValue) <= 0;
  }
  return need == Food ? count - BuildingMgr::Ins().GetFoodNum() : count; // they are on their way to the table
}

// Help is on its way: a doctor is there, or the tired ones have their beds.
bool Helped(int need) {
  if (need == Health)
    return std::ranges::any_of(BuildingMgr::Ins().GetHospitals(), [](auto& one) { return !one->_MonkeyGarr.empty(); });
  return need == Sleep && std::ranges::all_of(AIMgr::Ins()._AllAI,
                                              [](auto& one) { return one->aIData->_SleepValue > 0 || one->Home(); });
}

} // namespace

void NeedAlerts::OnCreate() {
  for (NeedAlert* alert : Object().GetAllBelow<NeedAlert>(true))
    alert->button->clicked.Listen(*this, [this, alert] { Explain(*alert); });
  tips_obj->clicked.Listen(*this, [this] { Close(); });
  Every(*this, 0, Interval, [this] { SetAITips(); });
}

void NeedAlerts::SetAITips() {
  for (NeedAlert* alert : Object().GetAllBelow<NeedAlert>(true)) {
    const int count = InNeed(alert->need);
    if (std::exchange(alert->in_need, count) != count) alert->count->Set(std::to_string(count));
    alert->Object().SetActive(count > 0);
  }
}

void NeedAlerts::Explain(const NeedAlert& alert) {
  using namespace texts::t1;
  struct {
    TextName who, harm, hint, helped;
  } constexpr Words[] = {{tired, tired_slow, tired_hint, tired_soon},
                         {hungry, hungry_slow, hungry_hint, hungry_hint},
                         {ill, ill_danger, ill_hint, ill_cared}};
  const auto& words = Words[alert.need - 1];
  const float slower = PZBPlayerLiveID_DataGetter::GetDataByID(alert.need).efficiency;
  LanguageMgr::SetTranstion(tips_Text.get(), words.who, {alert.in_need});
  LanguageMgr::SetTranstion(tips1_Text.get(), words.harm, {std::round(slower * 100)});
  LanguageMgr::SetTranstion(tips2_Text.get(), Helped(alert.need) ? words.helped : words.hint);
  move_Tips->transform.SetPosition(alert.spot->transform.Position());
  move_Tips->SetActive(true);
  tips_obj->Object().SetActive(true);
  left_ = BubbleStays;
}
void NeedAlerts::Close() {
  move_Tips->SetActive(false);
  tips_obj->Object().SetActive(false);
}
void NeedAlerts::OnFrame() {
  if (left_ > 0 && (left_ -= InWorld().clock.Delta()) <= 0) Close();
}

} // namespace Orbek
