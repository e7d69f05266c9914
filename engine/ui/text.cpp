/*
 * Words are laid out only when needed, and the layout and measured sizes are kept until text,
 * style, font or room differ. A named text is looked up through the function given to SetNames and
 * remembered with a counter of languages. The setters of text, style, size and font end in
 * Changed, which drops these results and asks for a new layout of the interface only where the
 * rectangle fits its content.
 */
#include "engine/ui/text.h"
#include "engine/core/read_fields.h"

namespace ember {

COMPONENT(Text)

namespace {

constexpr vec4 Ink{22 / 255.f, 48 / 255.f, 74 / 255.f, 1};
constexpr struct {
  float size, outline;
} Styles[] = {{46, 4}, {34, 3}, {34, 0}, {30, 3}, {28, 0}, {26, 3}, {24, 0}}; // in the order of Lettering

std::function<std::string(std::string_view)> sayNamed;
// Starts above the 0 of a new text, so a named one is looked up at its first reading.
int language = 1;

} // namespace

void Text::SetNames(std::function<std::string(std::string_view)> say) {
  sayNamed = std::move(say);
  ++language;
  Rect::LayoutChanged();
}

const std::string& Text::Get() const {
  if (text_.empty() || text_[0] != Named) return text_;
  if (language_ != language) {
    said_ = sayNamed ? sayNamed(std::string_view(text_).substr(1)) : "";
    language_ = language;
    Forget();
  }
  return said_;
}

Text::Text() { color = Ink; }

void Text::SetStyle(Lettering style) {
  style_ = style;
  size_ = Styles[int(style)].size;
  outline_ = Styles[int(style)].outline;
  color = outline_ > 0 ? vec4(1) : Ink; // on light ground ink; on colour and over the world white with an outline
  Changed();
}

void Text::Read(const Node& node, const ReadOptions& options) {
  // The style goes first, as it sets size, outline and colour; fields written beside it then win.
  // Body with size 32 gets 28 here and 32 below.
  if (const Node* style = node.Find("style")) {
    ember::Read(*style, style_, options);
    SetStyle(style_);
  }
  Component::Read(node, options);
}

void Text::Forget() const {
  stale_ = true;
  // -1 stands for unmeasured; measuredHeight_ needs no reset, as it is read only once measuredIn_
  // matches the width.
  oneLine_ = measuredIn_ = -1;
}
void Text::Changed() {
  Forget();
  const Rect* rect = Rect::Of(Object());
  if (rect && rect->Fits()) Rect::LayoutChanged();
}
void Text::Set(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  language_ = 0;
  Changed();
}
void Text::SetSize(float size) {
  size_ = size;
  Changed();
}
void Text::SetFont(std::shared_ptr<const Font> font) {
  font_ = std::move(font);
  Changed();
}
void Text::ShowCharacters(int count) {
  // Kept for later layouts and passed to the present one, so that revealing letters starts no new
  // layout.
  shown_ = count;
  layout_.ShowCharacters(count);
}

TextStyle Text::Style() const {
  TextStyle style;
  style.font = font_;
  style.size = size_;
  style.align = align_;
  style.wrap = wrap_;
  style.lineSpacing = lineSpacing_;
  style.letterSpacing = outline_ > 0 ? 1.2f : 0;
  style.smallest = smallest_;
  return style;
}

const TextLayout& Text::Layout() const {
  // Get comes before the test of stale_, as a new language is noticed there and marks the layout
  // stale.
  const std::string& text = Get();
  const Rect* rect = Rect::Of(Object());
  const vec2 room = rect ? rect->Size() : vec2(0);
  const auto& font = font_ ? font_ : Font::Default();
  if (stale_ || room != laidOutIn_ || font != laidOutWith_) {
    layout_ = TextLayout(text, Style(), room);
    layout_.ShowCharacters(shown_);
    laidOutIn_ = room;
    laidOutWith_ = font;
    stale_ = false;
  }
  return layout_;
}

float Text::Natural(int axis) const {
  const std::string& text = Get();
  const auto& font = font_ ? font_ : Font::Default();
  if (font != measuredWith_) {
    measuredWith_ = font;
    oneLine_ = measuredIn_ = -1;
  }
  TextStyle style = Style();
  // The need is that of letters in full size; shrinking is left to Layout, which knows the room
  // given.
  style.smallest = 0;
  if (axis == 0) {
    style.wrap = false;
    if (oneLine_ < 0) oneLine_ = std::ceil(TextLayout(text, style, vec2(0)).Size().x);
    return oneLine_;
  }
  const Rect* rect = Rect::Of(Object());
  const float width = rect ? rect->Width() : 0;
  if (width != measuredIn_) {
    measuredHeight_ = std::ceil(TextLayout(text, style, {width, 0}).Size().y);
    measuredIn_ = width;
  }
  return measuredHeight_;
}

void Text::Paint(Painter& painter, const Painted& as) {
  if (text_.empty()) return;
  TextInk ink;
  ink.outline = outline_;
  ink.outlineColor = outlineColor;
  painter.Draw(Layout(), as.spot, ink, as.Ink(color));
}

} // namespace ember
