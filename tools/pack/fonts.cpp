// Fonts: installed ones, cut down to the signs that the game may show.
//
//   font Noto Sans CJK SC:bold     a pattern as fontconfig reads it
//   signs GB2312                   all that this character set knows; several lines add up; none: the whole font
//   also 瞭                        single signs
#include "tools/pack/fonts.h"
#include "engine/core/signs.h"
#include "tools/pack/kind.h"
#include <fontconfig/fontconfig.h>
#include <hb-subset.h>
#include <iconv.h>
#include <sstream>
#include <stdexcept>

namespace ember::pack {

FontFile FindFont(const std::string& pattern) {
  FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(pattern.c_str()));
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  FcPattern* match = FcFontMatch(nullptr, wanted, &result);
  FontFile file;
  FcChar8 *path = nullptr, *family = nullptr;
  bool fits = false;
  if (match && FcPatternGetString(match, FC_FILE, 0, &path) == FcResultMatch) {
    file.path = reinterpret_cast<const char*>(path);
    FcPatternGetInteger(match, FC_INDEX, 0, &file.face);
    const std::string name = pattern.substr(0, pattern.find(':'));
    for (int i = 0; FcPatternGetString(match, FC_FAMILY, i, &family) == FcResultMatch; ++i)
      fits = fits || name == reinterpret_cast<const char*>(family);
  }
  if (match) FcPatternDestroy(match);
  FcPatternDestroy(wanted);
  if (!fits) throw std::runtime_error("the font " + pattern + " isn't installed; see tools/packages");
  return file;
}

namespace {

// The signs of a character set with one or two bytes a sign.
bool AddSigns(const std::string& charset, hb_set_t* signs) {
  const iconv_t converter = iconv_open("UTF-32LE", charset.c_str());
  if (converter == iconv_t(-1)) return false;
  const auto add = [&](char* from, size_t length) {
    char32_t sign = 0;
    char* to = reinterpret_cast<char*>(&sign);
    size_t room = sizeof sign;
    iconv(converter, nullptr, nullptr, nullptr, nullptr);
    if (iconv(converter, &from, &length, &to, &room) != size_t(-1) && length == 0 && room == 0 && sign >= ' ')
      hb_set_add(signs, sign);
  };
  for (int first = 0; first < 256; ++first) {
    char bytes[2] = {char(first), 0};
    add(bytes, 1);
    for (int second = 128; first >= 128 && second < 256; ++second) {
      bytes[1] = char(second);
      add(bytes, 2);
    }
  }
  iconv_close(converter);
  return true;
}

void PackFont(Job& job) {
  std::istringstream lines(job.Text());
  std::string pattern;
  hb_subset_input_t* input = hb_subset_input_create_or_fail();
  hb_set_t* signs = hb_subset_input_unicode_set(input);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    std::istringstream words(line);
    std::string key, value;
    words >> key >> std::ws;
    std::getline(words, value);
    if (key.empty() || key[0] == '#') continue;
    if (key == "font") pattern = value;
    else if (key == "also") {
      for (std::string_view rest = value; !rest.empty();) hb_set_add(signs, TakeSign(rest));
    } else if (key != "signs") job.Error(number, "a font takes lines `font PATTERN`, `signs CHARSET` and `also SIGNS`");
    else if (!AddSigns(value, signs)) job.Error(number, "there is no character set " + value + "; iconv -l lists them");
  }
  const FontFile file = FindFont(pattern);
  hb_blob_t* blob = hb_blob_create_from_file(file.path.c_str());
  hb_face_t* face = hb_face_create(blob, unsigned(file.face));
  if (hb_set_is_empty(signs)) hb_face_collect_unicodes(face, signs);
  hb_face_t* small = hb_subset_or_fail(face, input);
  if (small) {
    hb_blob_t* bytes = hb_face_reference_blob(small);
    unsigned length = 0;
    const char* data = hb_blob_get_data(bytes, &length);
    job.Add(job.name + ".ttf", std::string(data, length));
    hb_blob_destroy(bytes);
    hb_face_destroy(small);
  } else job.Error(1, "the font can't be cut down");
  hb_face_destroy(face);
  hb_blob_destroy(blob);
  hb_subset_input_destroy(input);
}
PACKS(".font", PackFont)

} // namespace
} // namespace ember::pack
