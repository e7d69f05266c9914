#pragma once
#include "engine/core/files.h"
#include "tools/pack/tables/expand.h"

namespace ember::pack {

// All tables as they are authored, without archives: for tests, the check and trying out numbers. Answers with the
// content of an asset ("PZBWall"), as ReadTablesFrom wants it.
std::function<Node(const std::string& asset)> AuthoredTables(const Path& content, const TableError& error);

} // namespace ember::pack
