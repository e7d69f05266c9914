// Small helpers for reading what authors write.
#pragma once
#include <charconv>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ember {

// The number that a word is, as a whole.
template <class T = float> std::optional<T> ReadNumber(std::string_view word) {
  T value{};
  const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  return error == std::errc() && end == word.data() + word.size() ? std::optional(value) : std::nullopt;
}

// Cuts a text into lines and words, without empty lines and those that begin with #. Lines count from 0.
void EachLine(std::string_view text,
              const std::function<void(int line, const std::vector<std::string_view>& words)>& visit);

std::string Lower(std::string_view text); // of A to Z only
std::string Quoted(std::string_view text);

} // namespace ember
