// The text that models, islands and maps are written in: one line a thing, `word what key values ...`. Indented lines
// belong to the line above. `# ` begins a comment.
#pragma once
#include "engine/core/maths.h"
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace ember::pack {

struct Place {
  std::string_view file; // must outlive what is made from it
  int line = 0;
};
// Gets each mistake: where it stands, and a sentence that says what to do.
using Complain = std::function<void(Place, const std::string& what)>;

struct Line {
  Place place;
  std::string word, what;         // `box`, `plank`
  std::vector<std::string> words; // everything after the first word
  std::map<std::string, std::vector<std::string>, std::less<>> values;
  std::vector<Line> below;

  bool Has(std::string_view key) const { return values.contains(key); }
  float Number(std::string_view key, float otherwise, size_t place = 0) const;
  vec3 Vector(std::string_view key, vec3 otherwise) const;
  std::vector<float> Numbers(std::string_view key) const;
  std::string Word(std::string_view key, std::string_view otherwise) const;
  float NumberAt(size_t place, float otherwise = 0) const; // of `words`
};

// A key that a line may have, and how many values it takes. Texts are marked by a `*` behind the name.
struct Key {
  std::string_view name;
  int least, most;
};
// The keys that may follow a word; null when there is no such word. Lines whose word has an empty list are free text.
using Vocabulary = std::function<const std::vector<Key>*(std::string_view word)>;

std::vector<Line> ParseLines(std::string_view text, std::string_view file, const Vocabulary& vocabulary,
                             const Complain& complain);

} // namespace ember::pack
