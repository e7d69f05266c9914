// Formulas in tables: numbers, names, functions and the usual signs. What each function does stands in
// content/tables/README.md.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace ember::pack {

// Names that formulas may use. An inner scope (a row) sees the outer ones (its file).
class Scope {
public:
  explicit Scope(const Scope* outer = nullptr) : outer_(outer) {}
  void Set(const std::string& name, double value) { numbers_[name] = value; }
  // "cost" or "cost(level, base)". The formula is worked out at each use, so it may name what is set later.
  void Define(std::string_view head, std::string formula);
  bool Knows(std::string_view name) const;
  // Throws std::runtime_error, which says what is wrong.
  double Evaluate(std::string_view formula) const;

private:
  friend class Evaluation;
  struct Function {
    std::vector<std::string> parameters;
    std::string formula;
  };
  const Scope* outer_;
  std::map<std::string, double, std::less<>> numbers_;
  std::map<std::string, Function, std::less<>> functions_;
};

} // namespace ember::pack
