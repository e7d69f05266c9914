// Scenes, windows, buildings and parts of them: trees of objects as YAML.
#include "engine/core/template.h"
#include "engine/ui/text.h"
#include "tools/pack/job_nodes.h"
#include "tools/pack/map/map_text.h"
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

// "$28.buy" becomes the text's table and number.
void NameTexts(Node& node, TextNames& texts, Job& job) {
  if (node.text.size() > 1 && node.text[0] == '$' && std::isdigit(static_cast<unsigned char>(node.text[1]))) {
    const std::string name = node.text.substr(1);
    if (const auto found = texts(name))
      node.text = Text::Named + std::to_string(found->first) + "." + std::to_string(found->second);
    else
      job.ErrorIn(node.file, node.line,
                  "there is no text \"" + name + "\"; add it to content/texts/" + name.substr(0, name.find('.')) +
                      ".yaml");
  }
  for (Node& item : node.items) NameTexts(item, texts, job);
  for (auto& [key, value] : node.fields) NameTexts(value, texts, job);
}

void PackTemplate(Job& job) {
  const Node own = ParseYaml(job);
  if (!own) return;
  std::map<std::string, Node, std::less<>> others;
  const auto find = [&](std::string_view address) -> const Node* {
    const auto [known, isNew] = others.try_emplace(std::string(address));
    std::string file;
    if (const std::string* text = isNew ? job.Read(address, ".yaml", &file) : nullptr)
      known->second = ParseYaml(job, *text, file);
    else if (const std::string* map = isNew ? job.Read(address, ".map", &file) : nullptr)
      known->second = MapObjects(ParseMap(*map, file, std::string(address.substr(address.rfind('/') + 1)),
                                          [](Place, const std::string&) {}), // the map's own job complains
                                 file);
    return known->second ? &known->second : nullptr;
  };
  Node whole = Include(own, find, ErrorsOf(job));
  if (whole.is != Node::Is::Map) return job.Error(1, "a template is a map that begins with the object's name");
  TextNames texts = TextsFor(job);
  NameTexts(whole, texts, job);
  NoteNeeds(whole, job);
  job.Add(job.name + ".template", Pack(whole));
}
PACKS(".yaml", PackTemplate, "engine/core/template.cpp", "engine/core/node.cpp", "tools/pack/yaml.cpp",
      "tools/pack/map/map_text.cpp", "tools/pack/tables/texts.h")

} // namespace
} // namespace ember::pack
