/*
 * Splits a text into signs that carry the size and colour in force at their place. A first pass
 * collects the tags and keeps those with a partner; a second walks the text, skips the kept tags
 * and holds the current style on a stack. As the kept tags are properly nested pairs, the second
 * pass can pop without checking.
 */
#include "engine/text/text_tags.h"
#include "engine/core/color.h"
#include "engine/core/signs.h"
#include "engine/core/words.h"

namespace ember {
namespace {

struct Tag {
  size_t begin = 0, end = 0; // where it stands in the text
  bool closes = false;
  std::string_view name;
  std::optional<glm::vec4> color;
  float size = 0;
  bool paired = false;
};

std::optional<Tag> TagAt(std::string_view text, size_t begin) {
  const size_t end = text.find('>', begin);
  if (end == text.npos) return {};
  std::string_view inside = text.substr(begin + 1, end - begin - 1);
  Tag tag;
  tag.begin = begin;
  tag.end = end + 1;
  if (inside == "/color" || inside == "/size") {
    tag.closes = true;
    tag.name = inside.substr(1);
    return tag;
  }
  const size_t equals = inside.find('=');
  if (equals == inside.npos) return {};
  tag.name = inside.substr(0, equals);
  inside.remove_prefix(equals + 1);
  if (tag.name == "color") {
    tag.color = ParseColor(inside);
    return tag.color ? std::optional(tag) : std::nullopt;
  }
  if (tag.name != "size") return {};
  // What can't be read becomes 0 and is refused, as 0 would mean the size of the whole text.
  tag.size = ReadNumber(inside).value_or(0);
  return tag.size > 0 && tag.size < 1000 ? std::optional(tag) : std::nullopt;
}

std::vector<Tag> FindTags(std::string_view text) {
  std::vector<Tag> tags;
  std::vector<size_t> open;
  // Goes on right after the '<', not after the '>': in "a < b <size=30>" the first try fails, the
  // second finds the tag.
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    std::optional<Tag> tag = TagAt(text, at);
    if (!tag) continue;
    // Only the innermost open tag can be closed. In <size=30><color=#FF0000>a</size> the end meets
    // the colour, so all three stay text.
    if (!tag->closes) open.push_back(tags.size());
    else if (!open.empty() && tags[open.back()].name == tag->name) {
      tags[open.back()].paired = tag->paired = true;
      open.pop_back();
    }
    tags.push_back(*tag);
  }
  // Not earlier, since `open` holds indices into `tags`.
  std::erase_if(tags, [](const Tag& tag) { return !tag.paired; });
  return tags;
}

} // namespace

std::vector<TextSign> ReadTags(std::string_view text) {
  const std::vector<Tag> tags = FindTags(text);
  std::vector<TextSign> signs;
  signs.reserve(text.size());
  std::vector<TextSign> styles{{0, 0, {}}};
  auto tag = tags.begin();
  for (std::string_view left = text; !left.empty();) {
    if (tag != tags.end() && tag->begin == text.size() - left.size()) {
      if (tag->closes) styles.pop_back();
      else {
        styles.push_back(styles.back());
        if (tag->color) styles.back().color = tag->color;
        else styles.back().size = tag->size;
      }
      left = text.substr(tag++->end);
      continue;
    }
    TextSign sign = styles.back();
    sign.sign = TakeSign(left);
    // Dropped so that "\r\n" makes a single line break.
    if (sign.sign != '\r') signs.push_back(sign);
  }
  return signs;
}

} // namespace ember
