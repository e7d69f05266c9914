#include "engine/text/font.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/text/font_face.h"

namespace ember {

static std::shared_ptr<const Font> theDefault;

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
  return faces_.empty() ? none : faces_.front();
}

std::shared_ptr<const Font> Font::Load(std::initializer_list<std::string_view> addresses) {
  std::vector<File> files;
  for (auto address : addresses)
    if (Use<Content>().Has(address)) files.push_back({Use<Content>().Read(address)});
  return std::make_shared<Font>(files);
}

const std::shared_ptr<const Font>& Font::Default() {
  if (!theDefault || theDefault->Faces().empty()) // the content may come later
    theDefault = Load({"fonts/latin.ttf", "fonts/chinese.ttf", "fonts/thai.ttf"});
  return theDefault;
}
void Font::SetDefault(std::shared_ptr<const Font> font) { theDefault = std::move(font); }

} // namespace ember
