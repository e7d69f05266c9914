// The game's only door to rewarded videos, and one to analytics.
#pragma once
#include "engine/platform/publishing.h"
#include "game/tables/orbek.h"

namespace ember {
class Button;
} // namespace ember

namespace Orbek {

// Where a video is shown; the publisher knows the places by these names.
enum class AdTypeID : int {
  UnKnow, // a treasure box
  Add_food,
  Add_work,
  Add_sp,
  ads_repair, // these four are the offers that take turns, by their IDs
  Add_resource,
  Surprise_chest,
  ads_offline,
  ads_monsterBox,
  ads_SearchPop,
  ads_LuckyBox,
  ads_gameLevel,
  ads_PartTimeJob,
  ads_gameLevel_Vit,
  ads_advReward,
  ads_DiamondAdFree,
  ads_ResourcePack,
  ads_CharacterPack,
  ads_DailySign
};

struct SDK_AD_Mgr {
  // The reward is called when the video was watched to its end, and never otherwise. The window that asked may be gone
  // by then: hold it by a Ref, and pay what the player was promised.
  static void PlayRewardVideo(AdTypeID place, std::function<void()> reward);
  // Until the next video of a place may be watched.
  static int SecondsLeft(DateTime due, double pause);
  static bool CheckAdReady() { return Use<Publishing>().VideoReady("default"); }
  // Grey while there is no video. `onlyIfEnabled`: a button that is disabled for another reason stays so.
  static void SetBtnInteractable(Button& button, bool onlyIfEnabled = false);

  static void SendData(const std::string& event, const Publishing::Parameters& parameters = {}) {
    Use<Publishing>().Send(event, parameters);
  }
  // Milestones of play. They aren't reported; a publisher who wants to hear of them listens to Publishing::milestone.
  static void SetEvent(const std::string& milestone) { Use<Publishing>().milestone(milestone); }
  static void AdNumm(); // counts an advertisement, for developers
  static void HandleEntryAdScenario(const std::string& scene) { Use<Publishing>().EntryAdvertisement(scene); }
};

} // namespace Orbek
