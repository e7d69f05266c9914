// Pictures as SVG. A comment in the file may say how it is cut in nine, and how sharp it must be:
//   nine-slice: left 35 top 35 right 35 bottom 35
//   density: 1                                      texels a design pixel; 2 unless said
#include "engine/content/sprite.h"
#include "engine/core/signs.h"
#include "tools/pack/kind.h"
#include "tools/pack/picture/picture.h"
#include <librsvg/rsvg.h>
#include <regex>
#include <stdexcept>

namespace ember::pack {
namespace {

constexpr const char* Ink = R"(<filter id="ink" color-interpolation-filters="sRGB" x="0" y="0" width="160" height="160"
 filterUnits="userSpaceOnUse"><feGaussianBlur in="SourceAlpha" stdDeviation="3.5"/><feComponentTransfer result="fat">
<feFuncA type="linear" slope="16" intercept="-1"/></feComponentTransfer><feFlood flood-color="#16304A"/>
<feComposite in2="fat" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>)";

void PutEmojis(std::string& svg) {
  constexpr std::string_view Mark = "href=\"emoji:";
  for (size_t at = 0; (at = svg.find(Mark, at)) != svg.npos;) {
    const size_t from = at + 6, end = svg.find('"', from);
    std::string_view sign = std::string_view(svg).substr(at + Mark.size());
    const std::string png = EmojiPng(TakeSign(sign));
    gchar* text = g_base64_encode(reinterpret_cast<const guchar*>(png.data()), png.size());
    const std::string link = std::string("data:image/png;base64,") + text;
    g_free(text);
    svg.replace(from, end - from, link);
    at = from + link.size();
  }
}

} // namespace

std::string WithParts(Job& job, std::string svg, const std::string& it) {
  static const std::regex Part(R"re(<use href="part:([^"]+)"([^>]*)/>)re");
  for (std::smatch found; std::regex_search(svg, found, Part);) {
    const std::string address = found[1];
    const std::string* text = address == "it" ? &it : job.Read(address, ".svg");
    if (!text) {
      job.Error(0, "there is no picture \"" + address + "\"");
      return svg;
    }
    std::string part = *text;
    if (const size_t root = part.find("<svg"); root != part.npos) part.insert(root + 4, " overflow=\"visible\"");
    svg = found.prefix().str() + "<g" + found[2].str() + ">" + part + "</g>" + found.suffix().str();
  }
  return svg;
}

Sprite DrawSvg(std::string svg, float density) {
  PutEmojis(svg);
  if (svg.find("url(#ink)") != svg.npos) svg.insert(svg.find('>', svg.find("<svg")) + 1, Ink);
  GError* error = nullptr;
  const auto check = [&](bool good) {
    if (good) return;
    const std::string what = error ? error->message : "it has no size";
    if (error) g_error_free(error);
    throw std::runtime_error(what);
  };
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
  check(handle != nullptr);
  double width = 0, height = 0;
  check(rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height));

  Sprite sprite;
  sprite.width = int(std::ceil(width));
  sprite.height = int(std::ceil(height));
  sprite.density = density;
  const ivec2 size = sprite.Texels();
  sprite.rgba.resize(size_t(size.x) * size_t(size.y) * 4);
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(sprite.rgba.data(), CAIRO_FORMAT_ARGB32, size.x, size.y, size.x * 4);
  cairo_t* cairo = cairo_create(surface);
  const RsvgRectangle whole{0, 0, width * density, height * density};
  const bool drawn = rsvg_handle_render_document(handle.get(), cairo, &whole, &error);
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  check(drawn);
  for (size_t i = 0; i < sprite.rgba.size(); i += 4) std::swap(sprite.rgba[i], sprite.rgba[i + 2]); // blue came first
  return sprite;
}

namespace {

void PackSvg(Job& job) {
  static const std::regex Slice("nine-slice: left (\\d+) top (\\d+) right (\\d+) bottom (\\d+)");
  static const std::regex Density("density: ([0-9.]+)"), Line("line (\\d+)");
  const std::string& text = job.Text();
  std::smatch found;
  const float density = std::regex_search(text, found, Density) ? std::stof(found[1]) : 2;
  try {
    Sprite sprite = DrawSvg(WithParts(job, text), density);
    if (std::regex_search(text, found, Slice))
      sprite.border = {std::stof(found[1]), std::stof(found[2]), std::stof(found[3]), std::stof(found[4])};
    if (sprite.border.x + sprite.border.z > float(sprite.width) ||
        sprite.border.y + sprite.border.w > float(sprite.height))
      job.Error(0, "the nine-slice borders are wider than the picture");
    job.Add(job.name + ".sprite", Pack(sprite));
  } catch (const std::runtime_error& error) {
    const std::string what = error.what();
    job.Error(std::regex_search(what, found, Line) ? std::stoi(found[1]) : 0, what);
  }
}
PACKS(".svg", PackSvg, "engine/content/sprite.cpp")

} // namespace
} // namespace ember::pack
