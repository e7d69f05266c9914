#pragma once
#include "engine/core/files.h"
#include "tools/pack/kind.h"

namespace ember::pack {

// Writes the archive in one step; assets that are `kept` come from the one that it replaces. Throws on failure.
void WriteArchive(const Path& file, const std::vector<Asset*>& assets);

} // namespace ember::pack
