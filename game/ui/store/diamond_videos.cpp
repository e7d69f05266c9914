#include "game/ui/store/diamond_videos.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"

namespace Orbek {

bool DiamondVideos::FirstToday() const {
  const Clock& clock = World::Get().clock;
  const DateTime last = clock.Local(PlayerDataMgr::data->DiaPreviousWatchAdDateTime.Get(diamonds)), now = clock.Date();
  return last.Year() != now.Year() || last.DayOfYear() != now.DayOfYear();
}
int DiamondVideos::SecondsToVideo() const {
  const double pause = minutes * 60;
  return SDK_AD_Mgr::SecondsLeft(PlayerDataMgr::data->DiaPreviousWatchAdDateTime.Get(diamonds).Plus(pause), pause);
}
int DiamondVideos::Progress() const {
  const int total = PlayerDataMgr::data->DiaTotalWatchAdTime.Get(diamonds);
  return videos == 0 ? total : videos < 0 ? 0 : total % videos;
}

int DiamondVideos::Watched() const {
  PlayerData& data = *PlayerDataMgr::data;
  const int num = diamonds + (FirstToday() ? extra : 0);
  data.DiaPreviousWatchAdDateTime.Set(diamonds, World::Get().clock.Utc());
  ++data.DiaTotalWatchAdTime[diamonds];
  if (Progress() > 0) return 0;
  GlobalFunction::AddProp(StaticValue::DiamPropID, num, true);
  return num;
}

} // namespace Orbek
