/*
 * Keeps the version record in a file of the player's data, with a resource of the game as the
 * fallback. Nothing is cached here: each question reads again. Adding a stage reads the whole
 * record, changes it and writes it back.
 */
#include "game/spare/game_version_mgr.h"
#include "engine/core/log.h"
#include "game/framework/json_serializ.h"
#include "game/framework/paths.h"

namespace Orbek {

LocalGameVersion GameVersionMgr::GetLocalGameVersion() {
  const Path file = PlayerDataPath::PlayerGameVersionSavePath();
  // With the error code, a check that fails counts as no file instead of throwing.
  if (std::error_code none; !std::filesystem::exists(file, none)) return GetBuildInGameVersion();
  if (auto kept = JsonSerializ::DeserializeObj<LocalGameVersion>(file)) return *kept;
  LogError("本地版本存档文件被破坏");
  return GetBuildInGameVersion();
}

LocalGameVersion GameVersionMgr::GetBuildInGameVersion() {
  // Without the resource both versions stay 0 and the stage list empty.
  LocalGameVersion version;
  if (const auto text = Use<Content>().Resource("BuildInGameVersion"))
    Read(ParseJson(*text, "BuildInGameVersion"), version, {LogMistake});
  return version;
}

bool GameVersionMgr::AddPlayerAssetStage(AssetStage assetStage) {
  LocalGameVersion version = GetLocalGameVersion();
  auto& stages = version.AssetStageList;
  if (std::find(stages.begin(), stages.end(), assetStage) == stages.end()) stages.push_back(assetStage);
  return SaveGameVersion(version);
}

bool GameVersionMgr::SaveGameVersion(const LocalGameVersion& gameVersion) {
  return JsonSerializ::SerializeObj(PlayerDataPath::PlayerGameVersionSavePath(), gameVersion);
}

} // namespace Orbek
