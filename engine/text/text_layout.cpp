#include "engine/text/text_layout.h"
#include "engine/text/font_face.h"
#include "engine/text/line_breaks.h"
#include "engine/text/text_tags.h"

namespace ember {
namespace {

constexpr float LineHeight = 1.3f;
// The middle of a line is that of its capitals and digits, so that texts sit well in buttons.
constexpr float CapitalsMiddle = 0.345f;

// A text made of glyphs for font size 1, ready to be broken into lines at any size.
class ShapedText {
public:
  ShapedText(std::string_view text, const TextStyle& style) : signs_(ReadTags(text)), style_(style) {
    text_.reserve(signs_.size());
    for (auto& sign : signs_) text_ += sign.sign == '\t' ? U' ' : sign.sign;
    const Font& font = style.font ? *style.font : *Font::Default();
    for (size_t from = 0, to; from < text_.size(); from = to) { // runs of one face and size
      const FontFace* face = FaceAt(font, from);
      if (!face) break;
      for (to = from + 1; to < text_.size() && signs_[to].size == signs_[from].size; ++to)
        if ((!JoinsPrevious(text_[to]) || !face->Has(text_[to])) && FaceAt(font, to) != face) break;
      const size_t first = glyphs_.size();
      face->Shape(text_, from, to - from, glyphs_);
      faces_.resize(glyphs_.size(), face);
      for (size_t i = first; i < glyphs_.size(); ++i)
        if (text_[glyphs_[i].sign] < ' ') glyphs_[i].advance = 0;
    }
    characters_.reserve(text_.size());
    int character = -1;
    for (char32_t sign : text_) characters_.push_back(JoinsPrevious(sign) && character >= 0 ? character : ++character);
  }

  struct Line {
    size_t begin, end; // glyphs
    float width;
    bool torn; // it ends inside a word
  };

  int Characters() const { return characters_.empty() ? 0 : characters_.back() + 1; }

  // `scale` makes everything smaller than the style asks for. `phrases`: lines rather end with a phrase.
  std::vector<Line> Break(float scale, float room, bool phrases = false) const {
    std::vector<Line> lines;
    Line line{0, 0, 0, false};
    float width = 0; // with the spaces that may hang over the end
    struct {
      size_t glyph = 0;
      float lineWidth = 0, width = 0;
    } phrase, good, emergency; // the last places where the line may end
    const auto begin = [&](size_t glyph) {
      line = {glyph, glyph, 0, false};
      width = 0;
      phrase = good = emergency = {};
    };
    for (size_t i = 0; i < glyphs_.size(); ++i) {
      const size_t sign = glyphs_[i].sign;
      if (text_[sign] == '\n') {
        line.end = i;
        lines.push_back(line);
        begin(i + 1);
        continue;
      }
      const bool first = i == 0 || glyphs_[i - 1].sign != sign;
      if (first && i > line.begin) {
        const LineBreak may = BreakBefore(text_, sign);
        if (may == LineBreak::Good) good = {i, line.width, width};
        if (may == LineBreak::Good && phrases && line.width > room * 0.3f && EndsPhrase(text_, sign)) phrase = good;
        if (may != LineBreak::Never) emergency = {i, line.width, width};
      }
      const float advance = Advance(i) * scale;
      const float next = width + (first && i > line.begin ? Spacing(i) * scale : 0) + advance;
      if (IsVisible(i) && style_.wrap && next > room + 0.01f && emergency.glyph > line.begin) {
        const auto at = phrase.glyph > line.begin ? phrase : good.glyph > line.begin ? good : emergency;
        lines.push_back({line.begin, at.glyph, at.lineWidth, good.glyph <= line.begin});
        begin(at.glyph);
        i = at.glyph - 1; // again, on the new line
        continue;
      }
      width = next;
      if (IsVisible(i) || !style_.wrap) line.width = width;
    }
    line.end = glyphs_.size();
    lines.push_back(line);
    return lines;
  }

  template <class Put> void Place(const Line& line, float scale, const Put& put) const {
    float x = 0;
    for (size_t i = line.begin; i < line.end; ++i) {
      const auto& glyph = glyphs_[i];
      if (i > line.begin && glyphs_[i - 1].sign != glyph.sign) x += Spacing(i) * scale;
      const float size = Size(i) * scale;
      if (IsVisible(i))
        put(TextLayout::Glyph{faces_[i], glyph.glyph, size, glm::vec2(x, 0) + glyph.offset * size,
                              characters_[glyph.sign], signs_[glyph.sign].color});
      x += Advance(i) * scale;
    }
  }

private:
  // An ellipsis beside ideographs is one of theirs: its dots stand in the middle of the line.
  const FontFace* FaceAt(const Font& font, size_t at) const {
    constexpr char32_t Ellipsis = 0x2026;
    const FontFace* face = font.FaceFor(text_[at]).get();
    if (text_[at] != Ellipsis) return face;
    for (size_t beside : {text_.find_last_not_of(Ellipsis, at), text_.find_first_not_of(Ellipsis, at)}) {
      if (beside == text_.npos || !IsIdeograph(text_[beside])) continue;
      if (const FontFace* theirs = font.FaceFor(text_[beside]).get(); theirs->Has(Ellipsis)) return theirs;
    }
    return face;
  }
  float Size(size_t glyph) const {
    const float size = signs_[glyphs_[glyph].sign].size;
    return size > 0 ? size : style_.size;
  }
  float Spacing(size_t glyph) const { return text_[glyphs_[glyph].sign] == 0x200B ? 0 : style_.letterSpacing; }
  float Advance(size_t glyph) const { return glyphs_[glyph].advance * Size(glyph); }
  bool IsVisible(size_t glyph) const {
    const char32_t sign = text_[glyphs_[glyph].sign];
    return sign > ' ' && sign != 0x3000 && sign != 0xA0 && sign != 0x200B;
  }

  std::vector<TextSign> signs_;
  const TextStyle& style_;
  std::u32string text_;
  std::vector<FontFace::Placed> glyphs_;
  std::vector<const FontFace*> faces_; // of each glyph
  std::vector<int> characters_;        // of each sign
};

float Widest(const std::vector<ShapedText::Line>& lines) {
  float width = 0;
  for (auto& line : lines) width = std::max(width, line.width);
  return width;
}

// Makes a few lines as good to read as can be without a further one: they end with phrases, and no word is left alone
// on the last.
void Balance(std::vector<ShapedText::Line>& lines, const ShapedText& text, float scale, float room, bool centered) {
  if (lines.size() < 2 || lines.size() > 4) return;
  const auto fits = [&](float width, bool phrases) {
    auto other = text.Break(scale, width, phrases);
    if (other.size() != lines.size() || std::ranges::any_of(other, &ShapedText::Line::torn)) return false;
    lines = std::move(other);
    return true;
  };
  const bool phrases = fits(room, true);
  const float widest = Widest(lines);
  if (!centered && lines.back().width > widest / 3) return;
  for (float least = widest / 2, most = widest; most - least > 8;) {
    const float width = (least + most) / 2;
    (fits(width, phrases) ? most : least) = width;
  }
}

} // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, glm::vec2 room)
    : font_(style.font ? style.font : Font::Default()), fontSize_(style.size) {
  if (text.empty()) return;
  const ShapedText shaped(text, style);
  characters_ = shaped.Characters();
  std::vector<ShapedText::Line> lines;
  float scale = 1, lineHeight = 0;
  for (;; fontSize_ = std::max(fontSize_ - 1, style.smallest)) {
    scale = fontSize_ / style.size;
    lines = shaped.Break(scale, room.x);
    lineHeight = fontSize_ * LineHeight * style.lineSpacing;
    size_ = {Widest(lines), lineHeight * float(lines.size())};
    const float needed = size_.y - lineHeight + fontSize_; // the space above and below the letters may go
    const bool fits = size_.x <= room.x + 0.01f && needed <= room.y &&
                      std::none_of(lines.begin(), lines.end(), [](auto& line) { return line.torn; });
    if (fits || style.smallest <= 0 || fontSize_ <= style.smallest) break;
  }
  if (style.wrap) Balance(lines, shaped, scale, room.x, int(style.align) % 3 == 1);
  size_.x = Widest(lines);
  lines_ = int(lines.size());

  const float across = float(int(style.align) % 3) / 2, down = float(int(style.align) / 3) / 2;
  float y = -(room.y - size_.y) * down - lineHeight / 2 - fontSize_ * CapitalsMiddle;
  for (auto& line : lines) {
    const glm::vec2 start((room.x - line.width) * across, y);
    shaped.Place(line, scale, [&](Glyph glyph) {
      glyph.position += start;
      glyphs_.push_back(glyph);
    });
    y -= lineHeight;
  }
}

} // namespace ember
