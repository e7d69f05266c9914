// Authored tables into the rows that the game reads; content/tables/README.md shows the form.
#pragma once
#include "engine/core/node.h"
#include <functional>
#include <optional>

namespace ember::pack {

struct TableAsset {
  std::string name; // "DBuildingInfo_2"
  Node content;     // a list of rows, or a record; nodes know where they were written
};
using TableError = std::function<void(const Node& where, const std::string& what)>;
// Finds "5.camp": language table and place in it.
using FindText = std::function<std::optional<std::pair<int, int>>(std::string_view name)>;

std::vector<TableAsset> ExpandTable(const std::string& name, const Node& source, const FindText& findText,
                                    const TableError& error);
std::string WriteTable(const Node& content); // JSON, one row a line

} // namespace ember::pack
