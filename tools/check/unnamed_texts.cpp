// Texts that neither the game nor its content names any more.
#include "tools/check/check.h"
#include "tools/pack/yaml.h"
#include <regex>
#include <set>

namespace ember::check {
namespace {

void EachMatch(const Path& folder, const std::regex& pattern,
               const std::function<void(const Path& file, std::string found)>& visit) {
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string text = ReadFile(entry.path()).value_or("");
    for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at)
      visit(entry.path(), at->str());
  }
}

void CheckNames(Checker& checker) {
  std::set<std::string> named;    // "$10.no_food"
  std::vector<std::string> begun; // "$208.skill_{": a formula goes on
  EachMatch(checker.sources, std::regex(R"(\$\d+\.\w+\{?)"), [&](const Path&, std::string name) {
    if (name.ends_with('{')) begun.push_back(name.substr(0, name.size() - 1));
    else named.insert(std::move(name));
  });
  // Code may say the table once for many names.
  std::map<Path, std::set<std::string>> code;
  EachMatch(checker.sources.parent_path() / "game", std::regex(R"(\b[a-z]\w*)"),
            [&](const Path& file, std::string word) { code[file].insert(std::move(word)); });

  for (auto& entry : std::filesystem::directory_iterator(checker.sources / "texts")) {
    const std::string number = entry.path().stem(), file = "content/texts/" + number + ".yaml";
    const Node table = pack::ParseYaml(ReadFile(entry.path()).value_or(""), file, [](int, const std::string&) {});
    for (const Node& text : table.items) {
      const std::string name(text.Text("name")), address = "$" + number + "." + name;
      const auto inCode = [&](auto& words) {
        return words.second.contains("t" + number) &&
               (words.second.contains(name) || words.second.contains(name + "_"));
      };
      if (name.empty() || named.contains(address) || std::ranges::any_of(code, inCode) ||
          std::ranges::any_of(begun, [&](auto& start) { return address.starts_with(start); }))
        continue;
      checker.Error(text,
                    "nobody names \"" + name + "\" any more; remove it, or only its name if code asks for its place");
    }
  }
}
CHECKS(CheckNames)

} // namespace
} // namespace ember::check
