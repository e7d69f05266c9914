// A text in one of the kit's styles.
//
//   Text: {style: heading, text: "Lumber camp"}
//   Text: {style: body, text: "Level 8", color: soft, align: right}
#pragma once
#include "engine/text/text_layout.h"
#include "engine/ui/graphic.h"

namespace ember {

enum class Lettering { Title, Button, Heading, Number, Body, Label, Small };
NAMES(Lettering, title, button, heading, number, body, label, small)

class Text : public Graphic {
public:
  Text();
  const std::string& Get() const;
  void Set(std::string text);
  void operator=(std::string text) { Set(std::move(text)); }
  void SetStyle(Lettering style); // with its colour and outline
  void SetSize(float size);
  void SetFont(std::shared_ptr<const Font> font); // the default one when empty
  float FontSize() const { return size_; }
  vec4 outlineColor = TextInk().outlineColor;

  // Templates may name a text instead of writing it: "$28.buy". `say` tells how it reads in the present language; give
  // it again when that has changed.
  static constexpr char Named = '\x1'; // what the packer writes in place of the $, then table and number
  static void SetNames(std::function<std::string(std::string_view name)> say);

  int Characters() const { return Layout().Characters(); } // as read: tags don't count
  void ShowCharacters(int count);                          // negative: all
  int Lines() const { return Layout().Lines(); }
  TextStyle Style() const; // for measuring other texts
  const TextLayout& Layout() const;

  void Paint(Painter& painter, const Painted& as) override;
  float Natural(int axis) const override;
  void Read(const Node& node, const ReadOptions& options) override;
  FIELDS_AFTER(Graphic, text_, style_, size_, outline_, outlineColor, align_, wrap_, lineSpacing_, smallest_)

private:
  void Changed();
  void Forget() const;
  std::string text_;
  mutable std::string said_; // what it reads when it is named
  mutable int language_ = 0; // and since which SetNames
  Lettering style_ = Lettering::Body;
  float size_ = 28, outline_ = 0;
  TextAlign align_ = TextAlign::Left;
  bool wrap_ = true;
  float lineSpacing_ = 1;
  float smallest_ = 0; // shrinks down to this size rather than leave its rectangle
  int shown_ = -1;
  std::shared_ptr<const Font> font_;

  mutable TextLayout layout_;
  mutable vec2 laidOutIn_{-1};
  mutable std::shared_ptr<const Font> laidOutWith_;
  // What it needs: its width on one line, and its height in a width.
  mutable std::shared_ptr<const Font> measuredWith_;
  mutable float oneLine_ = -1, measuredIn_ = -1;
  mutable float measuredHeight_ = 0;
  mutable bool stale_ = true;
};

} // namespace ember
