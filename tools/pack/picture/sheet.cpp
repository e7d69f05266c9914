#include "tools/pack/picture/sheet.h"
#include "engine/content/archive.h"
#include "engine/content/sprite.h"
#include <cairo.h>

namespace ember::pack {

bool DrawSheet(const Path& file, const Path& png) {
  const auto archive = Archive::Open(file);
  if (!archive) {
    std::fprintf(stderr, "%s is no archive.\n", file.c_str());
    return false;
  }
  constexpr int Cell = 120, Columns = 14;
  const int rows = int(archive->Names().size()) / Columns + 1;
  cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, Cell * Columns, (Cell + 20) * rows);
  cairo_t* cairo = cairo_create(sheet);
  cairo_set_source_rgb(cairo, 0.56, 0.72, 0.5);
  cairo_paint(cairo);
  cairo_set_source_rgb(cairo, 0, 0, 0);
  int place = 0;
  for (const std::string& name : archive->Names()) {
    const auto sprite = name.ends_with(".sprite") ? UnpackSprite(archive->Read(name).value_or("")) : nullptr;
    if (!sprite) continue;
    const int x = place % Columns * Cell, y = place / Columns * (Cell + 20);
    ++place;
    std::vector<uint8_t> pixels = sprite->rgba;
    for (size_t i = 0; i < pixels.size(); i += 4) std::swap(pixels[i], pixels[i + 2]);
    const ivec2 size = sprite->Texels();
    cairo_surface_t* picture =
        cairo_image_surface_create_for_data(pixels.data(), CAIRO_FORMAT_ARGB32, size.x, size.y, size.x * 4);
    const double scale = std::min(1.0, (Cell - 12.0) / std::max(size.x, size.y));
    cairo_save(cairo);
    cairo_translate(cairo, x + 6, y + 6);
    cairo_scale(cairo, scale, scale);
    cairo_set_source_surface(cairo, picture, 0, 0);
    cairo_paint(cairo);
    cairo_restore(cairo);
    cairo_surface_destroy(picture);
    cairo_move_to(cairo, x + 6, y + Cell + 8);
    cairo_show_text(cairo, name.substr(0, name.size() - 7).c_str());
  }
  const bool written = cairo_surface_write_to_png(sheet, png.c_str()) == CAIRO_STATUS_SUCCESS;
  cairo_destroy(cairo);
  cairo_surface_destroy(sheet);
  return written;
}

} // namespace ember::pack
