// A text broken into lines, with its tags read: <color=#RRGGBB>, <color=name> and <size=n>, nested. Unknown or
// unclosed tags are shown as text. Needs no drawing context.
#pragma once
#include "engine/core/fields.h"
#include "engine/text/font.h"
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ember {

enum class TextAlign {
  TopLeft,
  Top,
  TopRight,
  Left,
  Center,
  Right,
  BottomLeft,
  Bottom,
  BottomRight,
};
NAMES(TextAlign, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

struct TextStyle {
  std::shared_ptr<const Font> font; // the default font when empty
  float size = 28;
  TextAlign align = TextAlign::TopLeft;
  bool wrap = true;
  float lineSpacing = 1;   // times the height of a line
  float letterSpacing = 0; // 1.2 suits texts with an outline
  float smallest = 0;      // when above 0, the text shrinks down to this size rather than leave its room
};

// What a text is drawn with, besides its colour.
struct TextInk {
  float outline = 0; // width, measured outside the letters
  glm::vec4 outlineColor{22 / 255.f, 48 / 255.f, 74 / 255.f, 1};
};

class TextLayout {
public:
  struct Glyph {
    const FontFace* face; // alive as long as the layout
    uint32_t index;       // in the face
    float size;
    glm::vec2 position; // of its origin on the base line, from the top left of the room; y grows upwards
    int character;      // its place in the text as read
    std::optional<glm::vec4> color;
  };

  TextLayout() = default;
  // `room` is the size of the rectangle to fill. Without wrapping it only aligns.
  TextLayout(std::string_view text, const TextStyle& style, glm::vec2 room);

  const std::vector<Glyph>& Glyphs() const { return glyphs_; }
  glm::vec2 Size() const { return size_; } // of the text itself: its longest line, all lines' height
  int Lines() const { return lines_; }
  float FontSize() const { return fontSize_; } // smaller than asked for when the text had to shrink

  // For typing it out: characters as read, tags don't count.
  int Characters() const { return characters_; }
  void ShowCharacters(int count) { shown_ = count; } // negative: all
  int Shown() const { return shown_ < 0 ? characters_ : shown_; }

private:
  std::shared_ptr<const Font> font_;
  std::vector<Glyph> glyphs_;
  glm::vec2 size_{0};
  int lines_ = 0, characters_ = 0, shown_ = -1;
  float fontSize_ = 0;
};

} // namespace ember
