#include "tools/pack/fonts.h"
#include "tools/pack/picture/picture.h"
#include <cairo.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <stdexcept>

namespace ember::pack {
namespace {

struct Face { // one for each thread
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  Face() {
    const FontFile file = FindFont("Noto Color Emoji");
    if (FT_Init_FreeType(&library) || FT_New_Face(library, file.path.c_str(), file.face, &face) ||
        FT_Select_Size(face, 0))
      throw std::runtime_error("the font Noto Color Emoji is missing; install fonts-noto-color-emoji");
  }
  ~Face() {
    FT_Done_Face(face);
    FT_Done_FreeType(library);
  }
};

} // namespace

std::string EmojiPng(char32_t sign) {
  thread_local Face emoji;
  const FT_UInt glyph = FT_Get_Char_Index(emoji.face, sign);
  if (!glyph || FT_Load_Glyph(emoji.face, glyph, FT_LOAD_COLOR))
    throw std::runtime_error("the emoji font has no picture for this sign");
  const FT_Bitmap& bitmap = emoji.face->glyph->bitmap; // the same bytes as cairo's: blue first, times alpha
  cairo_surface_t* surface = cairo_image_surface_create_for_data(bitmap.buffer, CAIRO_FORMAT_ARGB32, int(bitmap.width),
                                                                 int(bitmap.rows), bitmap.pitch);
  std::string png;
  cairo_surface_write_to_png_stream(
      surface,
      [](void* out, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(out)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
      },
      &png);
  cairo_surface_destroy(surface);
  return png;
}

} // namespace ember::pack
