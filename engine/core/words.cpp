/*
 * Cuts text into lines and words without copying: the words are views into the text, and their
 * vector is used again for the next line, so a visitor that keeps the list must copy it. Lower and
 * Quoted return new strings.
 */
#include "engine/core/words.h"

namespace ember {

void EachLine(std::string_view text,
              const std::function<void(int line, const std::vector<std::string_view>& words)>& visit) {
  constexpr std::string_view Blanks = " \t\r";
  std::vector<std::string_view> words;
  for (int number = 0; !text.empty(); ++number) {
    const size_t end = std::min(text.find('\n'), text.size());
    std::string_view line = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    words.clear();
    while (true) {
      line.remove_prefix(std::min(line.find_first_not_of(Blanks), line.size()));
      if (line.empty()) break;
      const size_t length = std::min(line.find_first_of(Blanks), line.size());
      words.push_back(line.substr(0, length));
      line.remove_prefix(length);
    }
    // Skipped lines still count in the number. A # that begins a later word is plain text.
    if (!words.empty() && words[0][0] != '#') visit(number, words);
  }
}

std::string Lower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower)
    if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
  return lower;
}

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

} // namespace ember
