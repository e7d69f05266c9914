/*
 * Keeps settings as text in a map that mirrors settings.txt in the persistent folder. Getters and
 * setters reach the map through Current, which loads the file when needed; numbers and bools
 * become text on the way in and are parsed on the way out. A change alters the map first, then
 * Save writes the whole file anew.
 */
#include "engine/core/settings.h"
#include "engine/core/files.h"
#include <charconv>
#include <map>

namespace ember::settings {
namespace {

// One "key=value" a line; line breaks and backslashes are escaped.
struct Store {
  Path file;
  std::map<std::string, std::string, std::less<>> values;
};

// A '=' is escaped too, or a key holding one would end early in Load: key a=b with value c is
// written as a\=b=c.
std::string Escaped(std::string_view text) {
  std::string result;
  for (char c : text) {
    if (c == '\n') result += "\\n";
    else if (c == '\\' || c == '=') (result += '\\') += c;
    else result += c;
  }
  return result;
}

// A file that can't be read gives an empty store. An entry is stored only at its line break, a
// line without a plain '=' is dropped, and of a repeated key the last value stays.
Store Load(const Path& file) {
  Store store{file, {}};
  std::string key, text;
  bool inValue = false, escaped = false;
  for (char c : ReadFile(file).value_or("")) {
    if (escaped) {
      text += c == 'n' ? '\n' : c;
      escaped = false;
    } else if (c == '\\') escaped = true;
    else if (c == '=' && !inValue) {
      key = std::exchange(text, {});
      inValue = true;
    } else if (c == '\n') {
      if (inValue) store.values[key] = text;
      text.clear();
      inValue = false;
    } else text += c;
  }
  return store;
}

Store& Current() {
  static Store store;
  const Path file = PersistentFolder() / "settings.txt";
  // Differs on the first call and whenever the persistent folder has changed since.
  if (store.file != file) store = Load(file);
  return store;
}

void Save() {
  std::string lines;
  for (auto& [key, value] : Current().values) lines += Escaped(key) + "=" + Escaped(value) + "\n";
  WriteFile(Current().file, lines);
}

const std::string* Find(std::string_view key) {
  auto& values = Current().values;
  auto found = values.find(key);
  return found == values.end() ? nullptr : &found->second;
}

template <class Number> Number Get(std::string_view key, Number otherwise) {
  // from_chars leaves the default alone when the text is no number or out of range; "12px" still
  // gives 12.
  if (const std::string* text = Find(key)) std::from_chars(text->data(), text->data() + text->size(), otherwise);
  return otherwise;
}

} // namespace

// Only a stored 1 is true; text that is no number counts as 0, not as the default.
bool GetBool(std::string_view key, bool otherwise) { return Has(key) ? GetInt(key) == 1 : otherwise; }
int GetInt(std::string_view key, int otherwise) { return Get(key, otherwise); }
float GetFloat(std::string_view key, float otherwise) { return Get(key, otherwise); }
std::string GetText(std::string_view key, std::string_view otherwise) {
  const std::string* text = Find(key);
  return text ? *text : std::string(otherwise);
}

void SetBool(std::string_view key, bool value) { SetInt(key, value); }
void SetInt(std::string_view key, int value) { SetText(key, std::to_string(value)); }
void SetFloat(std::string_view key, float value) {
  char text[32];
  SetText(key, {text, size_t(std::to_chars(text, text + sizeof(text), value).ptr - text)});
}
void SetText(std::string_view key, std::string_view value) {
  Current().values[std::string(key)] = value;
  Save();
}

bool Has(std::string_view key) { return Find(key); }
void Remove(std::string_view key) {
  auto& values = Current().values;
  if (auto found = values.find(key); found != values.end()) {
    values.erase(found);
    Save();
  }
}

} // namespace ember::settings
