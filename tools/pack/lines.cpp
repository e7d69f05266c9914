#include "tools/pack/lines.h"
#include <algorithm>
#include <sstream>

namespace ember::pack {
namespace {

bool IsNumber(const std::string& text) {
  char* end = nullptr;
  std::strtof(text.c_str(), &end);
  return !text.empty() && *end == 0;
}
float ToNumber(const std::string& text) { return std::strtof(text.c_str(), nullptr); }

const Key* FindKey(const std::vector<Key>& keys, std::string_view word) {
  for (const Key& key : keys)
    if (key.name.substr(0, key.name.find('*')) == word) return &key;
  return nullptr;
}

void CheckValues(const Line& line, const std::vector<Key>& keys, const Complain& complain) {
  for (auto& [name, values] : line.values) {
    const Key& key = *FindKey(keys, name);
    const bool texts = key.name.back() == '*';
    const auto wrong =
        std::find_if(values.begin(), values.end(), [=](auto& value) { return !texts && !IsNumber(value); });
    const int count = int(values.size());
    if (wrong != values.end()) {
      std::string all;
      for (const Key& known : keys) all += " " + std::string(known.name.substr(0, known.name.find('*')));
      complain(line.place,
               "`" + *wrong + "` is neither a number for `" + name + "` nor a key; `" + line.word + "` knows:" + all);
    } else if (count < key.least || count > key.most)
      complain(line.place, "`" + name + "` takes " + std::to_string(key.least) +
                               (key.most == key.least ? "" : " to " + std::to_string(key.most)) + " values, not " +
                               std::to_string(count));
  }
}

} // namespace

float Line::Number(std::string_view key, float otherwise, size_t place) const {
  const auto found = values.find(key);
  return found == values.end() || found->second.size() <= place ? otherwise : ToNumber(found->second[place]);
}
vec3 Line::Vector(std::string_view key, vec3 otherwise) const {
  return {Number(key, otherwise.x, 0), Number(key, otherwise.y, 1), Number(key, otherwise.z, 2)};
}
std::vector<float> Line::Numbers(std::string_view key) const {
  std::vector<float> numbers;
  if (const auto found = values.find(key); found != values.end())
    for (auto& value : found->second) numbers.push_back(ToNumber(value));
  return numbers;
}
std::string Line::Word(std::string_view key, std::string_view otherwise) const {
  const auto found = values.find(key);
  return found == values.end() || found->second.empty() ? std::string(otherwise) : found->second[0];
}
float Line::NumberAt(size_t place, float otherwise) const {
  return place < words.size() ? ToNumber(words[place]) : otherwise;
}

std::vector<Line> ParseLines(std::string_view text, std::string_view file, const Vocabulary& vocabulary,
                             const Complain& complain) {
  struct Flat {
    size_t indent;
    Line line;
  };
  std::vector<Flat> flat;
  std::istringstream rows{std::string(text)};
  int number = 0;
  for (std::string row; std::getline(rows, row);) {
    ++number;
    if (const size_t comment = row.find("# "); comment != row.npos) row.resize(comment);
    const size_t indent = row.find_first_not_of(" \t\r");
    if (indent == row.npos || row[indent] == '#') continue;
    if (row[indent] == '\t') complain({file, number}, "write spaces in place of tabs");
    std::istringstream words(row);
    Line line;
    line.place = {file, number};
    words >> line.word;
    const std::vector<Key>* keys = vocabulary(line.word);
    std::vector<std::string>* values = nullptr;
    for (std::string word; words >> word;) {
      line.words.push_back(word);
      if (keys && FindKey(*keys, word)) {
        if (line.Has(word)) complain({file, number}, "`" + word + "` stands here twice; keep one of them");
        values = &line.values[word];
      } else if (values) values->push_back(word);
      else if (line.what.empty()) line.what = word;
      else if (keys && !keys->empty()) complain({file, number}, "`" + line.word + "` has no key `" + word + "`");
    }
    if (keys) CheckValues(line, *keys, complain);
    flat.push_back({indent, std::move(line)});
  }

  size_t next = 0;
  const auto block = [&](const auto& self, size_t indent) -> std::vector<Line> {
    std::vector<Line> lines;
    while (next < flat.size() && flat[next].indent >= indent) {
      if (flat[next].indent != indent) complain(flat[next].line.place, "this line's indentation fits no line above");
      Line line = std::move(flat[next++].line);
      if (next < flat.size() && flat[next].indent > indent) line.below = self(self, flat[next].indent);
      lines.push_back(std::move(line));
    }
    return lines;
  };
  return block(block, 0);
}

} // namespace ember::pack
