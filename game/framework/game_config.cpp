/*
 * Reads the stored settings at the first request and keeps them for later ones.
 */
#include "game/framework/game_config.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"

namespace Orbek {

std::optional<GameConfig> GameConfig::gameConfig;

GameConfig& GameConfig::GameSetting() {
  if (!gameConfig) gameConfig = LoadGameConfig();
  return *gameConfig;
}

GameConfig GameConfig::LoadGameConfig() {
  // Starts from the defaults in the struct, so callers get a usable configuration even when
  // nothing is stored.
  GameConfig loaded;
  if (const auto stored = Use<Content>().Resource("ModulesAssets/GameSetting"))
    Read(Unpack(*stored), loaded, {LogMistake});
  else LogError("There are no settings: content/resources/ModulesAssets/GameSetting.settings");
  return loaded;
}

} // namespace Orbek
