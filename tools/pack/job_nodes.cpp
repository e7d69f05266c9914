#include "tools/pack/job_nodes.h"
#include "tools/pack/yaml.h"

namespace ember::pack {

Node ParseYaml(Job& job, const std::string& text, const std::string& file) {
  return ParseYaml(text, file, [&](int line, const std::string& what) { job.ErrorIn(file, line, what); });
}

std::function<void(const Node&, const std::string&)> ErrorsOf(Job& job) {
  return [&job](const Node& where, const std::string& what) { job.ErrorIn(where.file, where.line, what); };
}

TextNames TextsFor(Job& job) {
  return TextNames([&job](int table) {
    std::string file;
    const std::string* text = job.Read("texts/" + std::to_string(table), ".yaml", &file);
    return text ? ParseYaml(job, *text, file) : Node();
  });
}

} // namespace ember::pack
