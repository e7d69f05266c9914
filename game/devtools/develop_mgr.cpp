/*
 * Loads the developers' panel when the game is in its debug model, at the start or later by
 * command.
 */
#include "game/devtools/develop_mgr.h"
#include "game/devtools/develop_panel_mgr.h"
#include "game/devtools/test_input.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/game_config.h"
#include "game/start/game_command.h"

namespace Orbek {

void DevelopMgr::Init() {
  Object().Survive();
  if (GameConfig::IsDebugModel()) LoadDebugPanel();
}

void DevelopMgr::LoadDebugPanel() {
  // Init may run again through the command; a panel that is there, even switched off, isn't loaded
  // twice.
  if (Object().GetBelow<DevelopPanelMgr>(true)) return;
  SceneObject* panel = AssetMgr::Ins().LoadResource("ModulesAssets/DevelopPanel");
  if (!panel) return LogError("找不到调试面板预制体");
  panel->SetParent(Object(), false);
  Object().GetOrAdd<TestInput>();
  DevelopPanelMgr::Ins().Init();
}

GAME_COMMAND(developer, "", "leaves the release model, and opens the developers' panel") {
  // Has to come before Init, which loads the panel in the debug model only.
  GameConfig::GameSetting().gameModel = GameModel::Debug;
  DevelopMgr::Ins().Init();
  DevelopPanelMgr::Ins().ShowFullIcon();
}

} // namespace Orbek
