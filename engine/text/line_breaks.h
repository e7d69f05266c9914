// Where a line may end.
#pragma once
#include <cstddef>
#include <string_view>

namespace ember {

enum class LineBreak {
  Never,     // inside a character or before a closing sign
  Emergency, // inside a word, when it is longer than the whole line
  Good,
};

// Whether the line may end before text[at].
LineBreak BreakBefore(std::u32string_view text, size_t at);

// Whether a phrase ends before text[at]: after a comma or a full stop, and in Thai at a blank.
bool EndsPhrase(std::u32string_view text, size_t at);

// Chinese and Japanese are written without spaces; their words may be parted anywhere.
bool IsIdeograph(char32_t sign);

// Marks that belong to the sign before them.
bool JoinsPrevious(char32_t sign);

} // namespace ember
