#include "game/ui/main/day_bar.h"
#include "engine/motion/tween.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "texts/1.h"

namespace Orbek {
COMPONENT(DayBar)

void DayBar::OnCreate() {
  const auto& night = PZBDayNight_DataGetter::GetDataByID(int(DayTimest::night));
  const auto percent = [](float share) { return Format("{0}%", std::round(share * 100)); };
  LanguageMgr::SetTranstion(tipsday1_Text.get(), texts::t1::night_fire, {percent(night.bonfire)});
  LanguageMgr::SetTranstion(tipsday2_Text.get(), texts::t1::night_work, {percent(night.efficiency)});
  day_bar_btn->clicked.Listen(*this, [this] { Explain(); });
  for (auto& closes : {OK_Button, x_btn, DAY_TIPS_close_Btn})
    closes->clicked.Listen(*this, [this] { DAY_TIPS_Obj->SetActive(false); });

  DayClock::second.Listen(*this, [this](int) { Show(); });
  GameEventSystem::OnDayOrRightChanage.Listen(*this, [this] { Show(); });
  Show();
}

// Wood is worth a word only while the fire will lack some.
void DayBar::Explain() {
  DAY_TIPS_Obj->SetActive(true);
  const auto& fire = BuildingMgr::Ins().m_LightHouseBuildInfo;
  const int lacks = fire ? fire->WantedAt(DayTimest::night) - fire->g_FullMatNumForFire() : 0;
  wz_Text->Object().SetActive(lacks > 0);
  wz_Text->Set(LanguageMgr::GetNewTranstion(texts::t1::night_wood, lacks));
}

// The sky goes half round in a day, and half round in a night.
void DayBar::Show() {
  const bool day = GMData::Data().mDayData.isDayOrNight;
  const int left = DayClock::Left();
  const float gone = 1 - float(left) / float(DayClock::Length(day));
  day_cd->Set(MathToolss::SetTextCD(float(std::max(0, left))));
  day_bar->SetFillAmount(float(left) / float(DayClock::Length(false))); // by day it only runs out towards its end
  day_obj->SetActive(!day);
  Tween(*this).Turn(*Sky, {0, 0, (day ? 90 : -90) - 180 * gone}, 1).Ease(Ease::Linear);
}

} // namespace Orbek
