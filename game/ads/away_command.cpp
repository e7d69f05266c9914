// Coming back, for scripts.
#include "game/devtools/script_command.h"
#include "game/framework/math_tools.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

SCRIPT_COMMAND(away, "MINUTES", "the player comes back after so long") {
  PlayerDataMgr::data->S_OfflineTime = TimeHelp::Now().Plus(-60 * std::atof(arguments.c_str()));
  OfflineMgr::Ins().OnGetFocus();
}

} // namespace Orbek
