/*
 * Starts the game: OnCreate keeps the object across scenes and launches InitManagers, which brings
 * up one manager after another and finally the loading window. OnCreate doesn't await that task,
 * so other code may run before the later managers are ready.
 */
#include "game/start/game_entry.h"
#include "engine/platform/unbiased_clock.h"
#include "game/devtools/develop_mgr.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/game_config.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/third_party_sdk_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/start/loading_panel.h"
#include "game/state/cd_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/table.h"

namespace Orbek {
COMPONENT(GameEntry)

void GameEntry::OnCreate() {
  GameConfig::GameSetting().gameModel = GameModel::Release;
  Object().Survive();
  InitManagers();
}

// Each step may rely on those before it. An error ends the start-up there.
Task<> GameEntry::InitManagers() {
  m_IsInit = false;
  DevelopMgr::Ins().Init();
  Use<UnbiasedClock>().Now(); // it counts from here
  AssetMgr::Ins().Init();
  ReadTablesFrom(AssetMgr::GetExcleData);
  // Passes the function, not its result: the player's data comes in only further down.
  ChapterForTables(PlayerDataMgr::CurChapterID);
  PoolMgr::Ins().Init();
  // Everything below waits for the player's data. Without it the start-up ends, and the loading
  // window never begins.
  co_await PlayerDataMgr::Ins().Init();
  if (!PlayerDataMgr::data) co_return; // it is quitting
  CDAllMgr::Ins().Init();
  GlobalFunction::Ins().Init();
  ThirdPartySdkMgr::Ins().InitSDK();
  LanguageMgr::Init();
  MusicMgr::Ins().Init();
  UIMgrLoader::Init();
  // Last, because the window soon asks for the current chapter and loads it.
  _loadPanel->StartLoading();
}

} // namespace Orbek
