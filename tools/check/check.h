// Rules that the content must keep, found out before anybody plays. Each rule is a function in a file of this folder:
//
//   static void CheckBuildings(Checker& checker) {
//     for (...) if (...) checker.Error("content/tables/DBuildingInfo.table", 12, "has no level 1; add it");
//   }
//   CHECKS(CheckBuildings)
//
// The packed content lies behind Use<Content>(), in a world that runs no frames.
#pragma once
#include "engine/content/content.h"
#include "tools/pack/mistake.h"
#include <functional>

namespace ember::check {

class Checker {
public:
  explicit Checker(Path sources) : sources(std::move(sources)) {}
  const Path sources; // the folder content/

  void Error(std::string_view file, int line, const std::string& what);
  void Error(const Node& where, const std::string& what) { Error(where.file, where.line, what); }

  // Everything that was packed from a template.
  struct Template {
    std::string address;
    std::shared_ptr<const Node> node;
  };
  const std::vector<Template>& Templates();

  // Prints the mistakes by place; returns how many.
  int Print();

private:
  std::vector<pack::Mistake> mistakes_;
  std::optional<std::vector<Template>> templates_;
};

using Rule = void (*)(Checker&);
bool AddRule(Rule rule);
void CheckAll(Checker& checker);

#define CHECKS(function) [[maybe_unused]] static const bool checks##function = ::ember::check::AddRule(function);

} // namespace ember::check
