#include "engine/text/font_face.h"
#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>
#include <hb.h>
#include <stdexcept>

namespace ember {
namespace {

// One for all faces, which keep it alive.
struct Library {
  FT_Library library = nullptr;
  FT_Stroker stroker = nullptr;
  Library() {
    if (FT_Init_FreeType(&library) || FT_Stroker_New(library, &stroker))
      throw std::runtime_error("The font library doesn't start");
  }
  ~Library() {
    FT_Stroker_Done(stroker);
    FT_Done_FreeType(library);
  }
};

const std::shared_ptr<Library>& TheLibrary() {
  static const auto library = std::make_shared<Library>();
  return library;
}

// Adds the glyph's coverage to the picture. Where several pieces cover a pixel, the fullest counts.
void Paint(FT_Outline& outline, FontFace::Picture& picture) {
  std::vector<uint8_t> coverage(picture.coverage.size());
  FT_Bitmap bitmap{};
  bitmap.width = unsigned(picture.width);
  bitmap.rows = unsigned(picture.height);
  bitmap.pitch = picture.width;
  bitmap.buffer = coverage.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  FT_Outline_Get_Bitmap(TheLibrary()->library, &outline, &bitmap);
  for (size_t i = 0; i < coverage.size(); ++i) picture.coverage[i] = std::max(picture.coverage[i], coverage[i]);
}

} // namespace

struct FontFace::Handles {
  std::shared_ptr<Library> library = TheLibrary();
  FT_Face face = nullptr;
  hb_font_t* font = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();
  float unitsPerEm = 1;
  ~Handles() {
    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
    if (face) FT_Done_Face(face);
  }
};

FontFace::FontFace(const Font::File& file) : handles_(std::make_unique<Handles>()), bytes_(file.bytes) {
  static int lastId = 0;
  id_ = ++lastId;
  const auto* data = reinterpret_cast<const FT_Byte*>(bytes_->data());
  if (FT_New_Memory_Face(TheLibrary()->library, data, FT_Long(bytes_->size()), file.face, &handles_->face) ||
      !FT_IS_SCALABLE(handles_->face))
    throw std::runtime_error("A font file is damaged");
  handles_->unitsPerEm = float(handles_->face->units_per_EM);

  hb_blob_t* blob = hb_blob_create(bytes_->data(), unsigned(bytes_->size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  hb_face_t* face = hb_face_create(blob, unsigned(file.face));
  handles_->font = hb_font_create(face); // its scale is units per em
  hb_face_destroy(face);
  hb_blob_destroy(blob);
}

FontFace::~FontFace() = default;

bool FontFace::Has(char32_t sign) const { return FT_Get_Char_Index(handles_->face, sign) != 0; }

void FontFace::Shape(std::u32string_view text, size_t from, size_t count, std::vector<Placed>& placed) const {
  hb_buffer_t* buffer = handles_->buffer;
  hb_buffer_clear_contents(buffer);
  static_assert(sizeof(char32_t) == sizeof(uint32_t));
  hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), unsigned(from),
                      int(count));
  hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_GRAPHEMES);
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer);
  // Without joined letters each one can be typed out and coloured by itself.
  static const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)},
                                          {HB_TAG('c', 'l', 'i', 'g'), 0, 0, unsigned(-1)}};
  hb_shape(handles_->font, buffer, features, 2);
  unsigned length = 0;
  const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &length);
  const hb_glyph_position_t* position = hb_buffer_get_glyph_positions(buffer, &length);
  const float scale = 1 / handles_->unitsPerEm;
  for (unsigned i = 0; i < length; ++i)
    placed.push_back({info[i].codepoint, info[i].cluster, glm::vec2(position[i].x_offset, position[i].y_offset) * scale,
                      float(position[i].x_advance) * scale});
}

FontFace::Picture FontFace::Draw(uint32_t index, float pixels, float shift, float outline) const {
  FT_Face face = handles_->face;
  Picture picture;
  FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64 + 0.5f), 72, 72);
  if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return picture;
  FT_Glyph letter = nullptr, ring = nullptr;
  if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE || FT_Get_Glyph(face->glyph, &letter)) return picture;
  if (outline > 0) {
    FT_Stroker_Set(TheLibrary()->stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                   0);
    ring = letter;
    if (FT_Glyph_Stroke(&ring, TheLibrary()->stroker, false)) ring = nullptr;
  }
  FT_Outline& inner = reinterpret_cast<FT_OutlineGlyph>(letter)->outline;
  FT_Outline& widest = ring ? reinterpret_cast<FT_OutlineGlyph>(ring)->outline : inner;
  FT_BBox box;
  FT_Outline_Translate(&widest, FT_Pos(shift * 64), 0);
  FT_Outline_Get_CBox(&widest, &box);
  picture.left = int(box.xMin >> 6);
  picture.top = int((box.yMax + 63) >> 6);
  picture.width = int((box.xMax + 63) >> 6) - picture.left;
  picture.height = picture.top - int(box.yMin >> 6);
  const FT_Pos x = -picture.left * 64, y = (picture.height - picture.top) * 64;
  if (picture.width > 0 && picture.height > 0) {
    picture.coverage.resize(size_t(picture.width) * size_t(picture.height));
    FT_Outline_Translate(&widest, x, y);
    Paint(widest, picture);
    if (ring) { // the ring is hollow
      FT_Outline_Translate(&inner, FT_Pos(shift * 64) + x, y);
      Paint(inner, picture);
    }
  }
  if (ring) FT_Done_Glyph(ring);
  FT_Done_Glyph(letter);
  return picture;
}

} // namespace ember
