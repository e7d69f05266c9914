// How this copy of the game runs: its model, and where its assets and texts come from.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class GameModel : int { Debug, Release };
enum class ExcleLoadMode : int { Archive, Resources };
NAMES(GameModel, Debug, Release)
NAMES(ExcleLoadMode, Archive, Resources)

struct GameConfig {
  GameModel gameModel = GameModel::Release; // the start-up sets Release, whatever is stored
  int gameLanguageID = 1;                   // what the player has picked last; the game goes by the saved game's
  ExcleLoadMode excleLoadMode = ExcleLoadMode::Resources;
  bool UseOnlineServerDownload = false; // prefer downloaded copies of tables and languages
  FIELDS(gameModel, gameLanguageID, excleLoadMode, UseOnlineServerDownload)

  // Loaded on first use and kept for the run.
  static GameConfig& GameSetting();
  static GameConfig LoadGameConfig(); // as they are stored
  static bool IsDebugModel() { return GameSetting().gameModel == GameModel::Debug; }

  static std::optional<GameConfig> gameConfig;
};

} // namespace Orbek
