#include "tools/check/check.h"

namespace ember::check {
namespace {

std::vector<Rule>& Rules() {
  static std::vector<Rule> rules;
  return rules;
}

} // namespace

bool AddRule(Rule rule) { return Rules().push_back(rule), true; }

void CheckAll(Checker& checker) {
  for (Rule rule : Rules()) rule(checker);
}

void Checker::Error(std::string_view file, int line, const std::string& what) {
  mistakes_.push_back({std::string(file), line, what});
}

const std::vector<Checker::Template>& Checker::Templates() {
  if (templates_) return *templates_;
  templates_.emplace();
  Content& content = Use<Content>();
  for (const std::string& archive : content.Archives())
    for (const std::string& name : content.All(archive, "template")) {
      std::string address = archive + "/" + name;
      auto node = content.Template(address);
      if (node) templates_->push_back({std::move(address), std::move(node)});
    }
  return *templates_;
}

int Checker::Print() {
  Sort(mistakes_);
  pack::Print(mistakes_);
  return int(mistakes_.size());
}

} // namespace ember::check
