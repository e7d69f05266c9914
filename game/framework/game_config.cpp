#include "game/framework/game_config.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"

namespace Orbek {

GameConfig& GameConfig::GameSetting() {
  static GameConfig setting = [] {
    GameConfig loaded;
    if (auto stored = Use<Content>().Template("resources/ModulesAssets/GameSetting"))
      Read(*stored, loaded, {LogMistake});
    return loaded;
  }();
  return setting;
}

} // namespace Orbek
