// Texts: every sign must be in a font, and a translation must have room for the same values.
#include "tools/check/check.h"
#include "tools/pack/yaml.h"
#include <hb.h>
#include <set>

namespace ember::check {
namespace {

using Signs = std::unique_ptr<hb_set_t, decltype(&hb_set_destroy)>;

Signs SignsOfFonts() {
  Signs signs(hb_set_create(), hb_set_destroy);
  for (const char* file : {"fonts/latin.ttf", "fonts/chinese.ttf", "new_thai/new_thai.ttf"})
    if (const auto bytes = Use<Content>().Read(file)) {
      hb_blob_t* blob =
          hb_blob_create(bytes->data(), unsigned(bytes->size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
      hb_face_t* face = hb_face_create(blob, 0);
      hb_face_collect_unicodes(face, signs.get());
      hb_face_destroy(face);
      hb_blob_destroy(blob);
    }
  return signs;
}

std::string MissingSigns(const std::string& text, hb_set_t* there) {
  hb_buffer_t* buffer = hb_buffer_create(); // decodes the text
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
  unsigned count = 0;
  const hb_glyph_info_t* signs = hb_buffer_get_glyph_infos(buffer, &count);
  std::string missing;
  for (unsigned i = 0; i < count; ++i) {
    if (signs[i].codepoint < ' ' || hb_set_has(there, signs[i].codepoint)) continue;
    const unsigned from = signs[i].cluster, to = i + 1 < count ? signs[i + 1].cluster : unsigned(text.size());
    missing += text.substr(from, to - from);
  }
  hb_buffer_destroy(buffer);
  return missing;
}

// "{0}", "{1:00}" and so on, by number.
std::set<int> Placeholders(const std::string& text) {
  std::set<int> numbers;
  for (size_t at = 0; (at = text.find('{', at)) != text.npos; ++at)
    if (at + 1 < text.size() && std::isdigit(static_cast<unsigned char>(text[at + 1])))
      numbers.insert(std::atoi(text.c_str() + at + 1));
  return numbers;
}

// Whether somebody has to read it: tags and single letters, as in "30s", don't count.
bool HasWords(std::string_view text) {
  int letters = 0;
  bool tag = false;
  for (const char sign : text) {
    if (sign == '<' || sign == '>') tag = sign == '<';
    letters = !tag && std::isalpha(static_cast<unsigned char>(sign)) ? letters + 1 : 0;
    if (letters == 2) return true;
  }
  return false;
}

// In a window every word is a text of content/texts: written plainly it would stay English.
void CheckWords(const Node& node, const std::string& window, Checker& checker) {
  if (const Node* component = node.Find("Text"))
    if (const Node* text = component->Find("text"); text && HasWords(text->text))
      checker.Error(*text,
                    "\"" + text->text + "\" in " + window +
                        " would be English for everybody; name a text, such as $1.build, or leave it to the code");
  if (const Node* children = node.Find("children"))
    for (const Node& child : children->items) CheckWords(child, window, checker);
}
void CheckWindows(Checker& checker) {
  for (const auto& [address, node] : checker.Templates()) {
    const std::string window(node->Text("name"));
    if (node->file.find("/windows/") != node->file.npos && window != "KitPage") CheckWords(*node, window, checker);
  }
}
CHECKS(CheckWindows)

void CheckTexts(Checker& checker) {
  const Signs signs = SignsOfFonts();
  for (auto& entry : std::filesystem::directory_iterator(checker.sources / "texts")) {
    const std::string file = "content/texts/" + entry.path().filename().string();
    const Node table = pack::ParseYaml(ReadFile(entry.path()).value_or(""), file, [](int, const std::string&) {});
    for (const Node& text : table.items) {
      const Node* english = text.Find("en");
      for (auto& [language, here] : text.fields) {
        if (language == "name" || language == "at" || !english) continue;
        if (const std::string missing = MissingSigns(here.text, signs.get()); !missing.empty())
          checker.Error(here,
                        "no font has \"" + missing + "\"; use other signs, or add them to content/fonts/chinese.font");
        if (Placeholders(here.text) != Placeholders(english->text))
          checker.Error(here, "\"" + language + "\" should have the same {0}, {1} as the English text");
      }
    }
  }
}
CHECKS(CheckTexts)

} // namespace
} // namespace ember::check
