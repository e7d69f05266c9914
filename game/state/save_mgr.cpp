#include "game/state/save_mgr.h"
#include "engine/core/timers.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(SaveMgr)

void SaveMgr::Init() {
  Every(*this, 60, 120, [this] { SaveGameData(); });
  Every(*this, 12, 61, [this] { SaveBackUpData(); });
}
void SaveMgr::SaveGameData() { PlayerDataMgr::Ins().SaveData(); }
void SaveMgr::SaveBackUpData() { PlayerDataMgr::Ins().SaveBackUpData(); }

void SaveMgr::OnPause(bool pause) {
  if (!pause) return OfflineMgr::Ins().OnGetFocus();
  OfflineMgr::Ins().OnLoseFocus();
  PlayerDataMgr::Ins().SaveData(true);
}

} // namespace Orbek
