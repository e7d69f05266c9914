// The only file that includes the YAML library: it is slow to compile.
#include "tools/pack/yaml.h"
#include <yaml-cpp/yaml.h>

namespace ember::pack {
namespace {

using Error = std::function<void(int, const std::string&)>;

// Calls itself for each item and field, so the nodes nest as the YAML does. An empty value, as in
// "a:", fits none of the branches and stays Nothing.
Node Convert(const YAML::Node& from, std::string_view file, const Error& error) {
  Node node;
  node.file = file;
  node.line = from.Mark().line + 1;
  if (from.IsScalar()) {
    node.is = Node::Is::Text;
    node.text = from.Scalar();
  } else if (from.IsSequence()) {
    node.is = Node::Is::List;
    for (const auto& item : from) node.items.push_back(Convert(item, file, error));
  } else if (from.IsMap()) {
    node.is = Node::Is::Map;
    for (const auto& field : from) {
      std::string name = field.first.IsScalar() ? field.first.Scalar() : "";
      const int line = field.first.Mark().line + 1;
      // Neither mistake stops the work: the field is added all the same, and one run reports every
      // such key in the text.
      if (name.empty()) error(line, "a key should be a plain word");
      if (node.Find(name)) error(line, "\"" + name + "\" stands here twice; keep one");
      Node& value = node.fields.emplace_back(std::move(name), Convert(field.second, file, error)).second;
      // Takes the line of the key, so that a complaint about the empty value has a place to point
      // to.
      if (!value) value.line = line; // nothing stands nowhere
    }
  }
  return node;
}

} // namespace

Node ParseYaml(std::string_view text, std::string_view file, const Error& error) {
  try {
    return Convert(YAML::Load(std::string(text)), InternFile(file), error);
  } catch (const YAML::Exception& mistake) {
    error(mistake.mark.is_null() ? 0 : mistake.mark.line + 1, mistake.msg + "; check the indentation and the brackets");
    return {};
  }
}

} // namespace ember::pack
