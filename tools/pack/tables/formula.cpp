#include "tools/pack/tables/formula.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace ember::pack {
namespace {

// A price that people remember: 67 gives 65, 1234 gives 1200.
double Nice(double value) {
  if (std::abs(value) < 20) return std::round(value);
  const double step = std::abs(value) < 100 ? 5 : std::pow(10, std::floor(std::log10(std::abs(value))) - 1);
  return std::round(value / step) * step;
}

double Call(std::string_view name, const std::vector<double>& given) {
  const auto only = [&](size_t count) {
    if (given.size() != count)
      throw std::runtime_error(std::string(name) + " takes " + std::to_string(count) + " values");
  };
  if (name == "min" && !given.empty()) return *std::ranges::min_element(given);
  if (name == "max" && !given.empty()) return *std::ranges::max_element(given);
  if (name == "reached" && !given.empty()) // how many of the further values the first one has reached
    return double(std::count_if(given.begin() + 1, given.end(), [&](double mark) { return given[0] >= mark; }));
  if (name == "pick" && given.size() > 1) // the first value says which of the others; the last serves beyond them
    return given[size_t(std::clamp(given[0], 1.0, double(given.size() - 1)))];
  if (name == "round") return only(1), std::round(given[0]);
  if (name == "floor") return only(1), std::floor(given[0]);
  if (name == "ceil") return only(1), std::ceil(given[0]);
  if (name == "nice") return only(1), Nice(given[0]);
  throw std::runtime_error("there is no \"" + std::string(name) + "\"");
}

constexpr int kDeepest = 100; // formulas that use each other

} // namespace

// Reads and works out in one go. A curve sees the names of the row that uses it.
class Evaluation {
public:
  Evaluation(const Scope& scope, std::string_view text, int depth) : scope_(scope), rest_(text), depth_(depth) {
    if (depth > kDeepest) throw std::runtime_error("formulas that use each other without end");
  }
  double All() {
    const double value = Choice();
    Space();
    if (!rest_.empty()) throw std::runtime_error("\"" + std::string(rest_) + "\" doesn't fit there");
    return value;
  }

private:
  void Space() {
    while (!rest_.empty() && rest_.front() == ' ') rest_.remove_prefix(1);
  }
  bool Take(std::string_view sign) {
    Space();
    if (!rest_.starts_with(sign)) return false;
    rest_.remove_prefix(sign.size());
    return true;
  }
  double Choice() { // one value a chapter: 100 | 150 | 200
    std::vector<double> values{Comparison()};
    while (Take("|")) values.push_back(Comparison());
    if (values.size() == 1) return values[0];
    return values[std::min(size_t(Name("chapter")), values.size()) - 1];
  }
  double Comparison() {
    const double left = Sum();
    if (Take(">=")) return left >= Sum();
    if (Take("<=")) return left <= Sum();
    if (Take("=")) return left == Sum();
    if (Take(">")) return left > Sum();
    if (Take("<")) return left < Sum();
    return left;
  }
  double Sum() {
    double value = Product();
    while (true)
      if (Take("+")) value += Product();
      else if (Take("-")) value -= Product();
      else return value;
  }
  double Product() {
    double value = Power();
    while (true)
      if (Take("*")) value *= Power();
      else if (Take("/")) value /= Power();
      else return value;
  }
  double Power() {
    if (Take("-")) return -Power();
    const double base = Single();
    return Take("^") ? std::pow(base, Power()) : base;
  }
  double Single() {
    if (Take("(")) {
      const double value = Choice();
      if (!Take(")")) throw std::runtime_error("a bracket isn't closed");
      return value;
    }
    double value = 0;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
    if (error == std::errc() && std::isfinite(value)) { // a name may begin with inf or nan
      rest_.remove_prefix(size_t(end - rest_.data()));
      return value;
    }
    size_t length = 0;
    while (length < rest_.size() && (std::isalnum(static_cast<unsigned char>(rest_[length])) || rest_[length] == '_'))
      ++length;
    if (length == 0)
      throw std::runtime_error(rest_.empty() ? "something is missing at the end"
                                             : "a number or a name should stand before \"" + std::string(rest_) + "\"");
    const std::string_view name = rest_.substr(0, length);
    rest_.remove_prefix(length);
    if (!Take("(")) return Name(name);
    std::vector<double> given;
    while (!Take(")")) {
      given.push_back(Choice());
      if (!Take(",") && !rest_.starts_with(")")) throw std::runtime_error("a bracket isn't closed");
    }
    return Function(name, given);
  }

  double Name(std::string_view name) const {
    for (const Scope* scope = &scope_; scope; scope = scope->outer_) {
      if (auto found = scope->numbers_.find(name); found != scope->numbers_.end()) return found->second;
      if (scope->functions_.contains(name)) return Function(name, {});
    }
    throw std::runtime_error("there is no \"" + std::string(name) + "\"");
  }
  double Function(std::string_view name, const std::vector<double>& given) const {
    for (const Scope* scope = &scope_; scope; scope = scope->outer_)
      if (auto found = scope->functions_.find(name); found != scope->functions_.end()) {
        const auto& [parameters, formula] = found->second;
        if (parameters.size() != given.size())
          throw std::runtime_error(std::string(name) + " takes " + std::to_string(parameters.size()) + " values");
        Scope inner(&scope_);
        for (size_t i = 0; i < given.size(); ++i) inner.Set(parameters[i], given[i]);
        return Evaluation(inner, formula, depth_ + 1).All();
      }
    return Call(name, given);
  }

  const Scope& scope_;
  std::string_view rest_;
  int depth_;
};

void Scope::Define(std::string_view head, std::string formula) {
  Function function{{}, std::move(formula)};
  const size_t bracket = head.find('(');
  std::string parameter;
  for (char c : bracket == head.npos ? "" : head.substr(bracket + 1))
    if (c == ',' || c == ')') function.parameters.push_back(std::exchange(parameter, ""));
    else if (c != ' ') parameter += c;
  functions_[std::string(head.substr(0, bracket))] = std::move(function);
}

bool Scope::Knows(std::string_view name) const {
  return numbers_.contains(name) || functions_.contains(name) || (outer_ && outer_->Knows(name));
}

double Scope::Evaluate(std::string_view formula) const {
  const double value = Evaluation(*this, formula, 0).All();
  if (!std::isfinite(value)) throw std::runtime_error("the result is no number");
  return value;
}

} // namespace ember::pack
