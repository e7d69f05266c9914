#include "tools/pack/thai.h"
#include "engine/core/signs.h"
#include <algorithm>
#include <stdexcept>
#include <unicode/ubrk.h>

namespace ember::pack {
namespace {

constexpr std::string_view Blank = "\u200B";

// Names, borrowed words and pairs that belong together; the dictionary would part them.
constexpr std::string_view Whole[] = {
    "อัปเกรด", "ไอเดีย",    "กัปตัน",    "โคโค่",   "โอลก้า",  "มัมโบ้",   "ป้าบีท",    "เรียไม้บรรทัด", "บูมเมอร์",   "วิลโลว์",
    "ริเวต",   "คาร์ป",     "กะรัต",    "พ่อครัว",  "โจรสลัด", "น้ำแข็ง",  "น้ำจืด",    "ที่นี่",         "ที่นั่น",      "แข็งแรง",
    "บาดเจ็บ", "หอยาม",    "หอคอย",   "โรงหมอ", "กองไฟ",  "แปลงผัก", "ชื่อเสียง",  "พวกเขา",     "พวกมัน",    "วันนี้",
    "ตอนนี้",   "ไม้กระดาน", "ไม้ลอยน้ำ", "แล้วกอง", "มอส",    "ฮัดชิ่ว",   "เอี๊ยดอ๊าด", "ตัดไม้",       "โครกคราก", "ทีละ"};

bool IsInside(std::string_view word, std::string_view text, size_t at) {
  const size_t found = text.find(word, at - std::min(at, word.size() - 1));
  return found < at && found + word.size() > at;
}

} // namespace

std::string PartThaiWords(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  UText* signs = utext_openUTF8(nullptr, text.data(), int64_t(text.size()), &error);
  UBreakIterator* words = ubrk_open(UBRK_LINE, "th", nullptr, 0, &error);
  ubrk_setUText(words, signs, &error);
  if (U_FAILURE(error)) throw std::runtime_error(u_errorName(error));
  std::string parted;
  char32_t before = 0;
  for (std::string_view left = text; !left.empty();) {
    const size_t at = text.size() - left.size();
    const char32_t sign = TakeSign(left);
    const bool filled = (before == '}' && IsThai(sign)) || (IsThai(before) && sign == '{'); // by code, with a word
    if (filled || (IsThai(before) && IsThai(sign) && ubrk_isBoundary(words, int32_t(at)) &&
                   std::ranges::none_of(Whole, [&](auto word) { return IsInside(word, text, at); })))
      parted += Blank;
    parted += text.substr(at, text.size() - left.size() - at);
    before = sign;
  }
  ubrk_close(words);
  utext_close(signs);
  return parted;
}

} // namespace ember::pack
