/*
 * Holds the faces of a font in order of preference and finds the one for a sign, and keeps the
 * font that is used by default.
 */
#include "engine/ui/font.h"
#include "engine/core/log.h"
#include "engine/ui/font_face.h"

namespace ember {

// Made at first use, without faces, so there is a font before `SetDefault`.
static std::shared_ptr<const Font>& TheDefault() {
  static std::shared_ptr<const Font> font = std::make_shared<Font>(std::vector<Font::File>());
  return font;
}

Font::Font(const std::vector<File>& files) {
  for (auto& file : files) {
    try {
      if (file.bytes) faces_.push_back(std::make_shared<FontFace>(file));
    } catch (const std::runtime_error& error) { LogError(error.what()); }
  }
}

Font::~Font() = default;

const std::shared_ptr<FontFace>& Font::FaceFor(char32_t sign) const {
  static const std::shared_ptr<FontFace> none;
  for (auto& face : faces_)
    if (face->Has(sign)) return face;
  // The first face stands in for signs that no face has; without faces the pointer is null.
  return faces_.empty() ? none : faces_.front();
}

const std::shared_ptr<const Font>& Font::Default() { return TheDefault(); }
void Font::SetDefault(std::shared_ptr<const Font> font) { TheDefault() = std::move(font); }

} // namespace ember
