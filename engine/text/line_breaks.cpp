/*
 * Judges the gap between two signs: whether a line may end there, and whether a phrase does.
 * BreakBefore runs through fixed rules of which the first that matches wins, so their order is
 * part of the result. Neither function measures widths or remembers a call; the layout asks about
 * gap after gap and weighs the answers against its room.
 */
#include "engine/text/line_breaks.h"
#include "engine/core/signs.h"
#include <hb.h>

namespace ember {

bool IsIdeograph(char32_t sign) {
  return (sign >= 0x2E80 && sign < 0xA4D0) || (sign >= 0xF900 && sign < 0xFB00) || (sign >= 0xFF00 && sign < 0xFFF0) ||
         (sign >= 0x20000 && sign < 0x40000);
}

namespace {

// Currency signs, # and + - stay with what follows them, usually a number.
constexpr std::u32string_view Opening =
    U"([{<\u2018\u201C\u3008\u300A\u300C\u300E\u3010\u3014\u3016\uFF08\uFF3B\uFF5B$\u00A5\uFFE5#+-/";
constexpr std::u32string_view Closing =
    U")]}>\u2019\u201D\u3009\u300B\u300D\u300F\u3011\u3015\u3017\uFF09\uFF3D\uFF5D"
    U",.:;!?%/\u2026\u2014\u00B7\u2103\u3001\u3002\uFF0C\uFF0E\uFF1A\uFF1B\uFF01\uFF1F\uFF05\u3005\u30FC";

bool In(std::u32string_view signs, char32_t sign) { return signs.find(sign) != signs.npos; }
bool IsSpace(char32_t sign) { return sign == ' ' || sign == '\t' || sign == 0x3000 || sign == 0x200B; }
// Thai words are parted by 0x200B when the content is packed. These vowels are written before the consonant after which
// they are spoken: a syllable begins with them.
bool BeginsThaiSyllable(char32_t sign) { return sign >= 0x0E40 && sign <= 0x0E44; }
bool FollowsThaiConsonant(char32_t sign) {
  return sign == 0x0E2F || sign == 0x0E30 || sign == 0x0E32 || sign == 0x0E33 || sign == 0x0E45 || sign == 0x0E46;
}

} // namespace

bool JoinsPrevious(char32_t sign) {
  if (sign < 0x300) return false;
  switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), sign)) {
  case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
  case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
  case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
    return true;
  default:
    // The zero width joiner counts as a format character in Unicode, not as a mark, so the
    // categories above miss it.
    return sign == 0x200D || sign == 0xFE0F;
  }
}

LineBreak BreakBefore(std::u32string_view text, size_t at) {
  if (at == 0 || at >= text.size()) return LineBreak::Never;
  const char32_t before = text[at - 1], after = text[at];
  if (IsSpace(after) || JoinsPrevious(after)) return LineBreak::Never; // spaces hang over the line's end
  if (BeginsThaiSyllable(before) || FollowsThaiConsonant(after)) return LineBreak::Never;
  // Has to come before the punctuation: in "a -5" the gap before the minus is Good, the one after
  // it only Emergency.
  if (IsSpace(before)) return LineBreak::Good;
  if (In(Closing, after) || In(Opening, before)) return LineBreak::Emergency;
  if (IsIdeograph(before) || IsIdeograph(after)) return LineBreak::Good;
  return LineBreak::Emergency;
}

bool EndsPhrase(std::u32string_view text, size_t at) {
  size_t end = at;
  while (end > 0 && IsSpace(text[end - 1])) --end;
  if (end == 0 || at >= text.size()) return false;
  const char32_t last = text[end - 1];
  if (In(U",.:;!?\u2026\u3001\u3002\uFF0C\uFF1A\uFF1B\uFF01\uFF1F", last)) return true;
  // In Thai a blank after 0x0E46, the repetition sign, is ordinary spelling and ends no phrase.
  return text[at - 1] == ' ' && IsThai(last) && last != 0x0E46 && IsThai(text[at]);
}

} // namespace ember
