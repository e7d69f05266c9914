// Fonts: faces that stand in for one another, so that every text finds its signs.
#pragma once
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace ember {

class FontFace;

class Font {
public:
  struct File {
    std::shared_ptr<const std::string> bytes;
    int face = 0; // in a collection
  };
  // The first file has the word; the others are asked in turn for signs that it lacks.
  explicit Font(const std::vector<File>& files);
  ~Font();

  const std::vector<std::shared_ptr<FontFace>>& Faces() const { return faces_; }
  // The face that has the sign; the first when none has it, and null for a font without faces.
  const std::shared_ptr<FontFace>& FaceFor(char32_t sign) const;

  // From the packed content: Load({"fonts/latin.ttf", "fonts/thai.ttf"}). Files that are missing are left out.
  static std::shared_ptr<const Font> Load(std::initializer_list<std::string_view> addresses);
  // What texts without a font of their own use; the game's face unless set.
  static const std::shared_ptr<const Font>& Default();
  static void SetDefault(std::shared_ptr<const Font> font);

private:
  std::vector<std::shared_ptr<FontFace>> faces_;
};

} // namespace ember
