// Texts with numbers in them, for patterns that are only known at run time: Format("{0:00}:{1:00}", 5, 7) is "05:07".
//
// After the colon may stand: D2 (whole number of two digits or more), F2 (two decimals), a pattern of 0 and # such as
// 00, 0.# or +#;-#;0 (positive; negative; zero), or mm\:ss for a number of seconds.
//
// Patterns come from translators, so nothing here throws: a mistake is logged and stays visible in the text.
#pragma once
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

namespace ember {

// Anything that can stand in a text. Only for handing over: it doesn't keep texts alive.
class TextValue {
public:
  TextValue(bool value) : value_(value) {}
  TextValue(std::integral auto value) : value_(int64_t(value)) {}
  TextValue(float value) : value_(value) {}
  TextValue(double value) : value_(value) {}
  TextValue(const char* value) : value_(std::string_view(value ? value : "")) {}
  TextValue(std::string_view value) : value_(value) {}
  TextValue(const std::string& value) : value_(std::string_view(value)) {}

  // Floats show up to 7 digits and doubles 15, without trailing zeros; booleans are "True" and "False".
  std::string Text() const;
  // Written by what may stand after the colon.
  std::string Text(std::string_view pattern) const;

private:
  std::variant<bool, int64_t, float, double, std::string_view> value_;
};

inline std::string ToText(TextValue value) { return value.Text(); }
inline std::string ToText(TextValue value, std::string_view pattern) { return value.Text(pattern); }

// A placeholder without a value stays as written. Without values the pattern isn't read at all, so its braces survive.
std::string FormatList(std::string_view pattern, std::span<const TextValue> values);
template <class... Values> std::string Format(std::string_view pattern, const Values&... values) {
  if constexpr (sizeof...(values) == 0) return std::string(pattern);
  else {
    const TextValue list[] = {TextValue(values)...};
    return FormatList(pattern, list);
  }
}

} // namespace ember
