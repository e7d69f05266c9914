#include "game/rewards/sdk_ad_mgr.h"
#include "engine/ui/button.h"
#include "game/framework/math_tools.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

void SDK_AD_Mgr::PlayRewardVideo(AdTypeID place, std::function<void()> reward) {
  static constexpr const char* names[] = {
      "UnKnow",           "Add_food",          "Add_work",       "Add_sp",
      "ads_repair",       "Add_resource",      "Surprise_chest", "ads_offline",
      "ads_monsterBox",   "ads_SearchPop",     "ads_LuckyBox",   "ads_gameLevel",
      "ads_PartTimeJob",  "ads_gameLevel_Vit", "ads_advReward",  "ads_DiamondAdFree",
      "ads_ResourcePack", "ads_CharacterPack", "ads_DailySign"};
  Use<Publishing>().ShowVideo(names[int(place)], [reward = std::move(reward)] {
    ++PlayerDataMgr::data->CharacterPackAdTimes; // every video brings the heroes' pack nearer
    if (reward) reward();
  });
}

int SDK_AD_Mgr::SecondsLeft(DateTime due, double pause) {
  return TimeHelp::SecondsLeft(due.Plus(-pause), pause, World::Get().clock.Utc());
}

void SDK_AD_Mgr::AdNumm() {
  const int watched = ++PlayerDataMgr::data->isPlayAdNum;
  for (int milestone : {1, 3, 5, 10, 15, 20})
    if (watched == milestone) SetEvent("AD_" + std::to_string(watched));
}

void SDK_AD_Mgr::SetBtnInteractable(Button& button, bool onlyIfEnabled) {
  if (button.Object().Active() && (!onlyIfEnabled || button.interactable)) button.interactable = CheckAdReady();
}

} // namespace Orbek
