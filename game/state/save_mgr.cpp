/*
 * Marks the player as present, then has PlayerDataMgr write the game. The main save and the backup
 * run on timers of their own; a finished change of map and a pause bring a main save, too.
 */
#include "game/state/save_mgr.h"
#include "engine/core/timers.h"
#include "game/framework/game_event_system.h"
#include "game/state/cd_mgr.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(SaveMgr)
namespace {

// Time away counts from here, even if the game never gets to say goodbye.
void StampPresence() {
  // Comes before each save, so that what is written already holds the new stamp.
  OfflineMgr::Ins().OnLoseFocus();
  CDMgr::Ins().OnFocus(false);
  CDAllMgr::Ins().OnFocus(false);
}

} // namespace

void SaveMgr::Init() {
  Every(*this, 60, 120, [this] { SaveGameData(); });
  Every(*this, 12, 61, [this] { SaveBackUpData(); });
  GameEventSystem::OnMapChanageComplete.Listen(*this, [this](int) { SaveGameData(); });
}
void SaveMgr::SaveGameData() {
  StampPresence();
  PlayerDataMgr::Ins().SaveData();
}
void SaveMgr::SaveBackUpData() {
  StampPresence();
  PlayerDataMgr::Ins().SaveBackUpData();
}

void SaveMgr::OnPause(bool pause) {
  if (!pause) return OfflineMgr::Ins().OnGetFocus();
  StampPresence();
  // True keeps the write on this thread; one in the background might not finish once the
  // application is paused.
  PlayerDataMgr::Ins().SaveData(true);
}

} // namespace Orbek
