// Which version of the game and which assets this device has. Nothing asks yet.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class AssetStage : int { Basic };
NAMES(AssetStage, Basic)

struct LocalGameVersion {
  int GameVersion = 0, BundleVersion = 0;
  std::vector<AssetStage> AssetStageList;
  FIELDS(GameVersion, BundleVersion, AssetStageList)
};

struct GameVersionMgr {
  static LocalGameVersion GetLocalGameVersion(); // the one that came with the game when there is no good other
  static LocalGameVersion GetBuildInGameVersion();
  static std::vector<AssetStage> GetAssetStageList() { return GetLocalGameVersion().AssetStageList; }
  static bool AddPlayerAssetStage(AssetStage assetStage);
  static bool SaveGameVersion(const LocalGameVersion& gameVersion);
};

} // namespace Orbek
