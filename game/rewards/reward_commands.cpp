// Rewards for scripts.
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/store/gain_flights.h"
#include <cstdio>

namespace Orbek {

GAME_COMMAND(reward, "RESOURCE AMOUNT X,Z", "flies from there to its counter") {
  int resource = 0, amount = 0;
  vec3 from(0);
  std::sscanf(arguments.c_str(), "%d %d %f,%f", &resource, &amount, &from.x, &from.z);
  GlobalFunction::AddProp(resource, amount);
  RewardFly::Show(from, resource, amount);
}
GAME_COMMAND(away, "MINUTES", "the player comes back after so long") {
  DateTime& left = PlayerDataMgr::data->S_OfflineTime;
  left = left.Plus(-60.0 * std::atoi(arguments.c_str()));
  OfflineMgr::Ins().OnGetFocus();
}

} // namespace Orbek
