// Numbers in the tables that nothing in the game reads: whoever changes them waits for an effect in vain.
#include "engine/core/files.h"
#include "tools/check/check.h"
#include <set>

namespace ember::check {
namespace {

using Names = std::set<std::string, std::less<>>;

struct Word {
  std::string_view name, before, after; // the rest of the text on both sides
  int line;
};
// Those outside of comments and quotes.
void EachWord(std::string_view text, std::string_view comment, const std::function<void(const Word&)>& tell) {
  const auto letter = [](char one) { return std::isalnum(static_cast<unsigned char>(one)) || one == '_'; };
  int line = 1;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at++;
    if (text[begin] == '\n') {
      ++line;
    } else if (text.substr(begin).starts_with(comment)) {
      at = std::min(text.find('\n', begin), text.size());
    } else if (text[begin] == '"') {
      while (at < text.size() && text[at] != '"' && text[at] != '\n') at += text[at] == '\\' ? 2 : 1;
      if (at < text.size() && text[at] == '"') ++at;
    } else if (letter(text[begin])) {
      while (at < text.size() && letter(text[at])) ++at;
      tell({text.substr(begin, at - begin), text.substr(0, begin), text.substr(at), line});
    }
  }
}

void CheckColumns(Checker& checker) {
  const Path game = checker.sources / ".." / "game", tables = game / "tables";
  if (!std::filesystem::exists(game)) return;
  Names columns, reads;
  for (auto& entry : std::filesystem::recursive_directory_iterator(game)) {
    const Path& file = entry.path();
    if (!entry.is_regular_file() || file.parent_path() == tables / "check") continue;
    bool list = false; // of a record's columns
    EachWord(ReadFile(file).value_or(""), "//", [&](const Word& word) {
      const bool member = word.before.ends_with('.') || word.before.ends_with("->") || word.before.ends_with("::");
      if (member && !word.after.starts_with('(')) reads.emplace(word.name);
      if (file.parent_path() != tables) return;
      if (word.name.starts_with("FIELDS")) list = true;
      else if (list) columns.emplace(word.name);
      if (word.after.starts_with(')')) list = false;
    });
  }
  for (auto& entry : std::filesystem::directory_iterator(checker.sources / "tables"))
    if (entry.path().extension() == ".table")
      EachWord(ReadFile(entry.path()).value_or(""), "#", [&](const Word& word) {
        if (word.after.starts_with(':') && columns.contains(word.name) && !reads.contains(word.name))
          checker.Error("content/tables/" + entry.path().filename().string(), word.line,
                        "nothing in the game reads " + std::string(word.name) + "; use it, or leave it out");
      });
}
CHECKS(CheckColumns)

} // namespace
} // namespace ember::check
