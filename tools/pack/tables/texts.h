#pragma once
#include "engine/core/node.h"
#include <charconv>
#include <functional>
#include <map>
#include <optional>

namespace ember::pack {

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
      for (size_t i = 0; i < texts.items.size(); ++i) known->second.emplace(texts.items[i].Text("name"), int(i) + 1);
    }
    const auto place = known->second.find(name.substr(size_t(end + 1 - name.data())));
    return place == known->second.end() ? std::nullopt : std::optional(std::pair(table, place->second));
  }

private:
  std::function<Node(int)> read_;
  std::map<int, std::map<std::string, int, std::less<>>> tables_;
};

} // namespace ember::pack
