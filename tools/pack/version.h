// content/resources/game.version tells one edition of the content from the next: two numbers, of the archives and of
// the program that they need.
//
//   version 2
//   bundle 1
//
// To update games that are installed already, raise `version`, pack, and put MD5File.txt and the archives that have
// changed on the server: Andriod/MD5File.txt and Andriod/AssetBundle/gamedatas.ab. A game reads the tables and texts
// that it has fetched if it was shipped with `excleLoadMode: Archive` and `UseOnlineServerDownload: true` in
// GameSetting.settings. It takes no edition that is older than its own.
#pragma once
#include "engine/core/files.h"
#include "tools/pack/tree.h"

namespace ember::pack {

// As JSON: the version, and every archive of the folder but one with its digest.
std::string ArchiveList(const Source& version, const Path& folder, const std::string& without);

} // namespace ember::pack
