#include "game/framework/game_config.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"

namespace Orbek {

GameConfig& GameConfig::GameSetting() {
  static GameConfig setting = [] {
    GameConfig loaded;
    if (auto text = Use<Content>().Resource("ModulesAssets/GameSetting"))
      Read(ParseJson(*text, "GameSetting"), loaded,
           {[](const Node& where, const std::string& what) { LogError(where.Place() + ": " + what); }});
    return loaded;
  }();
  return setting;
}

} // namespace Orbek
