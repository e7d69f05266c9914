// Scenes, windows, buildings and parts of them: trees of objects as YAML.
#include "engine/core/template.h"
#include "tools/pack/kind.h"
#include "tools/pack/map/map_text.h"
#include "tools/pack/yaml.h"
#include <map>

namespace ember::pack {
namespace {

void NoteNeeds(const Node& node, Job& job) {
  const bool address =
      node.text.find('/') != std::string::npos && node.text.find_first_of(" \t\n") == std::string::npos;
  if (node.is == Node::Is::Text && address) job.Needs(node.text);
  for (const Node& item : node.items) NoteNeeds(item, job);
  for (auto& [key, value] : node.fields) NoteNeeds(value, job);
}

void PackTemplate(Job& job) {
  const auto parse = [&](const std::string& text, const std::string& file) {
    return ParseYaml(text, file, [&](int line, const std::string& what) { job.ErrorIn(file, line, what); });
  };
  const Node own = parse(job.Text(), job.file);
  if (!own) return;
  std::map<std::string, Node, std::less<>> others;
  const auto find = [&](std::string_view address) -> const Node* {
    const auto [known, isNew] = others.try_emplace(std::string(address));
    std::string file;
    if (const std::string* text = isNew ? job.Read(address, ".yaml", &file) : nullptr)
      known->second = parse(*text, file);
    else if (const std::string* map = isNew ? job.Read(address, ".map", &file) : nullptr)
      known->second = MapObjects(ParseMap(*map, file, std::string(address.substr(address.rfind('/') + 1)),
                                          [](Place, const std::string&) {}), // the map's own job complains
                                 file);
    return known->second ? &known->second : nullptr;
  };
  const Node whole = Include(
      own, find, [&](const Node& where, const std::string& what) { job.ErrorIn(where.file, where.line, what); });
  if (whole.is != Node::Is::Map) return job.Error(1, "a template is a map that begins with the object's name");
  NoteNeeds(whole, job);
  job.Add(job.name + ".template", Pack(whole));
}
PACKS(".yaml", PackTemplate, "engine/core/template.cpp", "engine/core/node.cpp", "tools/pack/yaml.cpp",
      "tools/pack/map/map_text.cpp")

} // namespace
} // namespace ember::pack
