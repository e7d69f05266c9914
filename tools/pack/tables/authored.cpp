#include "tools/pack/tables/authored.h"
#include "tools/pack/tables/texts.h"
#include "tools/pack/yaml.h"
#include <map>

namespace ember::pack {

std::function<Node(const std::string&)> AuthoredTables(const Path& content, const TableError& error) {
  const auto parse = [&](const std::string& text, const std::string& file) {
    return ParseYaml(text, file, [&](int line, const std::string& what) {
      Node where;
      where.file = InternFile(file);
      where.line = line;
      error(where, what);
    });
  };
  TextNames texts([&](int table) {
    const std::string name = std::to_string(table) + ".yaml";
    return parse(ReadFile(content / "texts" / name).value_or(""), "content/texts/" + name);
  });
  auto assets = std::make_shared<std::map<std::string, Node>>();
  for (auto& entry : std::filesystem::directory_iterator(content / "tables")) {
    if (entry.path().extension() != ".table") continue;
    const Node source =
        parse(ReadFile(entry.path()).value_or(""), "content/tables/" + entry.path().filename().string());
    for (TableAsset& asset : ExpandTable(entry.path().stem(), source, std::ref(texts), error))
      assets->emplace(std::move(asset.name), std::move(asset.content));
  }
  return [assets](const std::string& name) {
    const auto found = assets->find(name);
    return found == assets->end() ? Node() : found->second;
  };
}

} // namespace ember::pack
