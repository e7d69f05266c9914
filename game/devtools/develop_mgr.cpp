#include "game/devtools/develop_mgr.h"
#include "engine/core/log.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/game_config.h"

namespace Orbek {

void DevelopMgr::Init() {
  Object().Survive();
  if (GameConfig::IsDebugModel()) LoadDebugPanel();
}

void DevelopMgr::LoadDebugPanel() {
  SceneObject* panel = AssetMgr::Ins().LoadResource("ModulesAssets/DevelopPanel");
  if (!panel) return LogError("找不到调试面板预制体");
  panel->SetParent(Object(), false);
}

} // namespace Orbek
