// The fixed names of the game's files and folders.
#pragma once
#include "engine/content/content.h"
#include "engine/core/files.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct PlayerDataPath {
  static Path PlayerDataSaveDir() { return PersistentFolder(); }
  static Path PlayerDataSavePath() { return PersistentFolder() / "PlayerData.data"; }
  static Path PlayerBackUpDataSavePath() { return PersistentFolder() / "PlayerBackUpData.data"; }
  static Path PlayerGameVersionSavePath() { return PersistentFolder() / "GameVersion.data"; }
};

struct PlatformLoadPath {
  static const char* GetRunTimePlatformName() { return "Andriod"; } // also the name of the archives' manifest
  static Path GetStreamingAssetPath() { return Use<Content>().Folder(); }
  static Path GetArchiveDirPath() { return GetStreamingAssetPath() / "AllAssetBundles" / GetRunTimePlatformName(); }
  static Path GetArchiveLocalPath() { return PersistentFolder() / "AssetBundles"; } // what was downloaded
};

} // namespace Orbek
