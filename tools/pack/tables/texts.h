#pragma once
#include "engine/core/node.h"
#include <charconv>
#include <functional>
#include <map>
#include <optional>

namespace ember::pack {

// A text's number in its table: that after the one before, unless it says so, as in `at: 24`.
inline int TextNumber(const Node& text, int before) {
  const std::string_view at = text.Text("at");
  int number = before + 1;
  std::from_chars(at.data(), at.data() + at.size(), number);
  return number;
}

// Names of texts, so that nobody counts: "205.camp" is the entry called camp in content/texts/205.yaml.
class TextNames {
public:
  explicit TextNames(std::function<Node(int table)> read) : read_(std::move(read)) {}
  // Language table and place in it, from 1.
  std::optional<std::pair<int, int>> operator()(std::string_view name) {
    int table = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), table);
    if (error != std::errc() || end == name.data() + name.size() || *end != '.') return {};
    auto [known, isNew] = tables_.try_emplace(table);
    if (isNew) {
      const Node texts = read_(table);
      int number = 0;
      for (const Node& text : texts.items) known->second.emplace(text.Text("name"), number = TextNumber(text, number));
    }
    const auto place = known->second.find(name.substr(size_t(end + 1 - name.data())));
    return place == known->second.end() ? std::nullopt : std::optional(std::pair(table, place->second));
  }

private:
  std::function<Node(int)> read_;
  std::map<int, std::map<std::string, int, std::less<>>> tables_;
};

} // namespace ember::pack
