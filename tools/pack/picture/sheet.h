#pragma once
#include "engine/core/files.h"

namespace ember::pack {

// Draws all pictures of an archive with their names into a PNG file.
bool DrawSheet(const Path& archive, const Path& png);

} // namespace ember::pack
