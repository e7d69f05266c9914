// One font file: which signs it has, how they stand side by side, and what they look like.
#pragma once
#include "engine/text/font.h"
#include <glm/glm.hpp>
#include <span>

namespace ember {

class FontFace {
public:
  // Throws std::runtime_error when the file is damaged.
  explicit FontFace(const Font::File& file);
  ~FontFace();
  FontFace(const FontFace&) = delete;

  // Differs from that of every other face, also of those that are gone.
  int Id() const { return id_; }
  bool Has(char32_t sign) const;

  struct Placed {
    uint32_t glyph;
    size_t sign; // its place in the text
    glm::vec2 offset;
    float advance; // both for font size 1
  };
  // Appends the glyphs of text[from, from + count).
  void Shape(std::u32string_view text, size_t from, size_t count, std::vector<Placed>& placed) const;

  struct Picture {
    int width = 0, height = 0;
    int left = 0, top = 0; // of its first row, from the glyph's origin; up is positive
    std::vector<uint8_t> coverage;
  };
  // `pixels` is the font size, `shift` moves the glyph to the right by less than a pixel, `outline` makes it fatter on
  // all sides.
  Picture Draw(uint32_t glyph, float pixels, float shift, float outline) const;

private:
  struct Handles;
  std::unique_ptr<Handles> handles_;
  std::shared_ptr<const std::string> bytes_;
  int id_;
};

} // namespace ember
