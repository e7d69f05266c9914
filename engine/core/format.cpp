/*
 * Turns values into text, plainly or by a pattern, and fills the placeholders of a longer text
 * with them. FormatList cuts its pattern into literal text and placeholders and asks the TextValue
 * for each part. TextValue::Text with a pattern tries three readings in turn: fixed places,
 * sections of 0 and #, then a time. The first two work on a Decimal that is rounded first and then
 * written digit by digit by Plain. A pattern that fits none of them is logged, and the value
 * appears as it would without one.
 */
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include <charconv>
#include <cmath>
#include <optional>
#include <vector>

namespace ember {
namespace {

using Value = std::variant<bool, int64_t, float, double, std::string_view>;

// A text counts as 0 just so that the visitor compiles for every alternative; Text deals with
// texts before it asks for a number.
double AsDouble(const Value& value) {
  return std::visit(
      [](auto v) {
        if constexpr (std::is_same_v<decltype(v), std::string_view>) return 0.0;
        else return double(v);
      },
      value);
}

// Whole numbers and floats go in as they are: an int64_t above 2^53 would lose digits as a double,
// and a float would show digits that it doesn't really have.
Decimal Digits(const Value& value) {
  if (auto* whole = std::get_if<int64_t>(&value)) return Decimal(*whole);
  if (auto* single = std::get_if<float>(&value)) return Decimal(*single);
  return Decimal(AsDouble(value));
}

// At least `before` digits before the point, exactly `after` after it.
std::string Plain(const Decimal& number, int before, int after) {
  std::string text;
  // `point` is the count of digits before the point, so 12.5 has the digits 125 and point 2, and
  // its powers run 1, 0, -1. With `before` at 0 a number such as 0.5 becomes ".5".
  for (int power = std::max(number.point, before) - 1; power >= 0; --power) text += number.Digit(power);
  if (after > 0) text += '.';
  for (int power = -1; power >= -after; --power) text += number.Digit(power);
  return text;
}

// 12.5 has three digits and point 2, so one decimal. For 1200 the difference may be negative,
// which counts as none.
int Decimals(const Decimal& number) { return std::max(0, int(number.digits.size()) - number.point); }

// One section of a pattern such as +#.0: each 0 is a digit that always shows, each # one that shows if it must.
std::string WriteSection(Decimal number, std::string_view section, bool sign) {
  const size_t first = section.find_first_of("0#."), last = section.find_last_of("0#.");
  if (first == section.npos) return std::string(section);
  const std::string_view places = section.substr(first, last - first + 1);
  const std::string_view before = places.substr(0, places.find('.'));
  const std::string_view after = places.substr(std::min(places.size(), before.size() + 1));
  // The outermost zeros set the least number of digits: "#00" asks for two before the point, and
  // "0#" after the point for one decimal at least and two at most.
  const size_t firstZero = before.find('0'), lastZero = after.rfind('0');
  const int most = int(after.size()), least = lastZero == after.npos ? 0 : int(lastZero) + 1;
  std::string text(section.substr(0, first));
  // With "0.0#" the number 2 becomes "2.0" and 2.5 stays "2.5"; the caller has already rounded
  // away what goes beyond the last place.
  text += Plain(number, firstZero == before.npos ? 0 : int(before.size() - firstZero),
                std::clamp(Decimals(number), least, most));
  text += section.substr(last + 1);
  return sign && number.negative ? "-" + text : text;
}

std::string WriteNumber(const Value& value, std::string_view pattern) {
  std::vector<std::string_view> sections;
  // The <= lets an empty pattern, or one that ends in a semicolon, still yield an empty last
  // section, so sections[0] exists in any case.
  for (size_t start = 0; start <= pattern.size();) {
    const size_t end = std::min(pattern.find(';', start), pattern.size());
    sections.push_back(pattern.substr(start, end - start));
    start = end + 1;
  }
  // What rounds to zero is written as zero.
  const auto rounded = [&](std::string_view section) {
    const size_t point = section.find('.');
    Decimal number = Digits(value);
    // "0.##" has its point at 1 and its last place at 3, so it rounds to two decimals.
    number.Round(point == section.npos ? 0 : int(section.find_last_of("0#.") - point), Ties::Away);
    return number;
  };
  // An empty second section counts as missing: negative numbers then use the first one and get a
  // minus sign from WriteSection.
  const bool below = AsDouble(value) < 0 && sections.size() > 1 && !sections[1].empty();
  const std::string_view section = below ? sections[1] : sections[0];
  const Decimal number = rounded(section);
  if (number.digits.empty() && sections.size() > 2) return WriteSection(number, sections[2], false);
  // The section for negative numbers brings its own sign: -3 with "+#;-#;0" is "-3", and a further
  // minus would double it.
  return WriteSection(number, section, !below);
}

std::string WriteTime(double seconds, std::string_view pattern) {
  // The sign is dropped and fractions are cut off, not rounded: 59.9 seconds show as 59.
  const int64_t whole = Truncate<int64_t>(std::abs(seconds));
  std::string text;
  for (size_t i = 0; i < pattern.size();) {
    const char c = pattern[i];
    const size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
    // A backslash lets the next character through as it is. This must come before the letters, so
    // that \h gives an h and not the hours.
    if (c == '\\') {
      text += pattern.substr(i + 1, 1);
      i += 2;
      continue;
    }
    if (c == 'h' || c == 'm' || c == 's') {
      // The length of the run is the least number of digits: 125 seconds with mm\:ss give 2 and 5,
      // so "02:05". Hours start again at 24.
      const int64_t part = c == 'h' ? whole / 3600 % 24 : c == 'm' ? whole / 60 % 60 : whole % 60;
      text += Plain(Decimal(part), int(end - i), 0);
    } else text += pattern.substr(i, end - i);
    i = end;
  }
  return text;
}

// D2 and F2; nothing when the pattern is none of them.
std::optional<std::string> WriteFixed(const Value& value, std::string_view pattern) {
  const bool whole = pattern[0] == 'D' || pattern[0] == 'd';
  if (!whole && pattern[0] != 'F' && pattern[0] != 'f') return std::nullopt;
  // A letter alone means D1 or F2. The caller makes sure that the pattern isn't empty, as its
  // first character is read unchecked.
  unsigned places = whole ? 1 : 2;
  const char* end = pattern.data() + pattern.size();
  if (pattern.size() > 1 && std::from_chars(pattern.data() + 1, end, places).ptr != end) return std::nullopt;
  if (places > 50) return std::nullopt;
  Decimal number = Digits(value);
  number.Round(whole ? 0 : int(places), Ties::Away);
  // For D the count pads the whole part, for F it sets the decimals: 7 is "07" by D2 and "7.00" by
  // F2.
  return (number.negative ? "-" : "") + Plain(number, whole ? int(places) : 1, whole ? 0 : int(places));
}

} // namespace

std::string TextValue::Text() const {
  if (auto* text = std::get_if<std::string_view>(&value_)) return std::string(*text);
  if (auto* truth = std::get_if<bool>(&value_)) return *truth ? "True" : "False";
  if (auto* whole = std::get_if<int64_t>(&value_)) return std::to_string(*whole);
  const double number = AsDouble(value_);
  // Neither of these has digits to write, so they must be gone before a Decimal is made.
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  const Decimal digits = Digits(value_);
  return (digits.negative ? "-" : "") + Plain(digits, 1, Decimals(digits));
}

std::string TextValue::Text(std::string_view pattern) const {
  const bool number = !std::holds_alternative<bool>(value_) && !std::holds_alternative<std::string_view>(value_);
  if (!number || pattern.empty() || !std::isfinite(AsDouble(value_))) return Text();
  // Fixed places come first because D10 also contains a 0 and would otherwise be taken for a
  // section. For the same reason a pattern with both 0 and letters of time is read as a number.
  if (auto text = WriteFixed(value_, pattern)) return *std::move(text);
  if (pattern.find_first_of("0#") != pattern.npos) return WriteNumber(value_, pattern);
  if (pattern.find_first_of("hms") != pattern.npos) return WriteTime(AsDouble(value_), pattern);
  LogError("A number can't be written as \"" + std::string(pattern) + "\".");
  return Text();
}

std::string FormatList(std::string_view pattern, std::span<const TextValue> values) {
  if (values.size() == 0) return std::string(pattern);
  std::string text;
  bool mistake = false;
  for (size_t i = 0; i < pattern.size();) {
    const char c = pattern[i];
    if (c != '{' && c != '}') {
      const size_t end = std::min(pattern.find_first_of("{}", i), pattern.size());
      text += pattern.substr(i, end - i);
      i = end;
      continue;
    }
    if (pattern.substr(i + 1, 1) == pattern.substr(i, 1)) { // {{ stands for one brace
      text += c;
      i += 2;
      continue;
    }
    // A lone } can't open anything, and a { that meets another { before its end isn't closed. Both
    // are copied as one character, and reading goes on right behind it.
    const size_t end = c == '{' ? pattern.find_first_of("{}", i + 1) : pattern.npos;
    if (end == pattern.npos || pattern[end] == '{') {
      mistake = true;
      text += c;
      ++i;
      continue;
    }
    const std::string_view inside = pattern.substr(i + 1, end - i - 1);
    // Cut at the first colon, so that the pattern behind it may hold more of them, as in
    // {0:mm\:ss}.
    const std::string_view number = inside.substr(0, inside.find(':'));
    size_t which = 0;
    const auto [rest, error] = std::from_chars(number.data(), number.data() + number.size(), which);
    const bool numbered = error == std::errc() && rest == number.data() + number.size();
    mistake |= !numbered;
    // A number beyond the values leaves the placeholder as written without counting as a mistake;
    // one that isn't a plain number, such as {} or {x}, is also logged.
    if (!numbered || which >= values.size()) text += pattern.substr(i, end + 1 - i);
    else if (number.size() == inside.size()) text += values.begin()[which].Text();
    else text += values.begin()[which].Text(inside.substr(number.size() + 1));
    i = end + 1;
  }
  if (mistake) LogError("This text has a wrong placeholder: " + std::string(pattern));
  return text;
}

} // namespace ember
