// Every text that players read, by table and place in it (from 1), in the language they chose. Texts on the screen
// that were bound here change with the language.
#pragma once
#include "engine/core/format.h"
#include "engine/ui/text.h"
#include "game/framework/text_name.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct LanguageData {
  OrderedMap<int, std::vector<std::string>> _languageData;
  FIELDS(_languageData)
};

// What may fill a placeholder of a bound text. A pair of numbers is a text itself and follows the language.
struct TextArgument {
  std::string text;
  std::vector<int> pair;
  TextArgument(TextValue value) : text(value.Text()) {}
  template <class T>
  requires std::is_constructible_v<TextValue, const T&> TextArgument(const T& value) : text(TextValue(value).Text()) {}
  TextArgument(std::vector<int> pair) : pair(std::move(pair)) {}
  TextArgument(TextName name) : pair(name) {}
};

struct LanguageMgr {
  static void Init(bool defaultLanguage = true); // loads the texts of the saved language
  static void ChangeLanguage();                  // loads them anew and writes every bound text

  template <class... Args> static std::string GetNewTranstion(int table, int index, const Args&... args) {
    return Format(Stored(table, index), args...);
  }
  template <class... Args> static std::string GetNewTranstion(const std::vector<int>& pair, const Args&... args) {
    const std::string* stored = Stored(pair);
    return stored ? Format(*stored, args...) : "";
  }

  template <class... Args> static std::string GetNewTranstion(TextName name, const Args&... args) {
    return GetNewTranstion(name.table, name.number, args...);
  }

  // Binds the element to a text and writes it. A later binding of the same element takes its place.
  static std::string SetTranstion(Text* element, int table, int index, std::vector<TextArgument> args = {});
  static std::string SetTranstion(Text* element, TextName name, std::vector<TextArgument> args = {}) {
    return SetTranstion(element, name.table, name.number, std::move(args));
  }
  static std::string SetTranstion(Text* element, const std::vector<int>& pair, std::vector<TextArgument> args = {});
  // For texts that are put together by their owner: runs now and with each change of the language.
  static std::string SetTranstion(Text* element, std::function<void()> write);

  static void SetLanguageMgrText(); // gives every AutoSetFont the font of the language

private:
  static void Load();
  static const std::string& Stored(int table, int index);
  static const std::string* Stored(const std::vector<int>& pair);
};

struct PhoneLanguage {
  static int GetDefaultLanguageID() { return 1; }
  static std::string GetCurSelectLanguageName();
};

// Exchanges the text's font for the one language that needs its own.
class AutoSetFont : public Component {
public:
  void OnStart() override;
  void SetFont();

private:
  Ref<Text> text_;
};

} // namespace Orbek
