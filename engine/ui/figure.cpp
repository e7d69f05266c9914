/*
 * Reads a figure from its text: first the pieces, then the clips that move them. What a piece
 * hangs on is kept as a name until the last line is read and becomes an index then, so a piece may
 * hang on a later one. From these indices comes an order that has the carrier before what it
 * carries. A wrong line is reported with its number and reading goes on, so a figure comes back in
 * any case.
 */
#include "engine/ui/figure.h"
#include "engine/core/color.h"

namespace ember {
namespace {

// One line of a piece. Returns what is wrong.
std::string ReadPiece(Piece& piece, std::string& on, std::span<const std::string_view> words) {
  // The caller has seen to it that there are two words at least.
  piece.name = words[1];
  size_t next = 2;
  std::string wrong;
  const auto text = [&]() -> std::string_view {
    if (next < words.size()) return words[next++];
    wrong = "a value is missing at the end";
    return "";
  };
  const auto number = [&] {
    const std::string_view word = text();
    const auto value = ReadNumber(word);
    // For a missing value `text` has set `wrong` already, and that message is kept.
    if (!value && wrong.empty()) wrong = Quoted(word) + " should be a number";
    return value.value_or(0);
  };
  const auto two = [&] {
    // A statement of its own, because the arguments of one call may be evaluated in either order.
    const float x = number();
    return vec2(x, number());
  };
  while (next < words.size() && wrong.empty()) {
    const std::string_view key = words[next++];
    if (key == "on") on = text();
    else if (key == "at") piece.at = two();
    else if (key == "turn") piece.turn = number();
    else if (key == "size") piece.scale = vec2(number());
    else if (key == "scale") piece.scale = two();
    else if (key == "sprite") piece.sprite = text();
    else if (key == "pivot") piece.pivot = two();
    else if (key == "opacity") piece.color.a = number();
    else if (key == "color") piece.color = ReadColor(text());
    else if (key == "glow") piece.glow = true;
    else wrong = "a piece has: on, at, turn, size, scale, sprite, pivot, opacity, color, glow; not " + std::string(key);
  }
  return wrong;
}

} // namespace

Figure ReadFigure(std::string_view text, const LineError& error) {
  Figure figure;
  Clips clips;
  std::vector<std::pair<std::string, int>> on; // and the line, for each piece
  EachLine(text, [&](int line, const std::vector<std::string_view>& words) {
    std::string wrong;
    if (words[0] == "piece" && words.size() > 1 && clips.empty()) {
      // `on` and `pieces` grow together, even when the line turns out wrong, so one index serves
      // both.
      on.push_back({"", line});
      wrong = ReadPiece(figure.pieces.emplace_back(), on.back().first, words);
    } else if (words[0] == "clip") wrong = ReadClipHead(clips.emplace_back(), words);
    else if (clips.empty()) wrong = "a figure has pieces, each with a name, and then clips";
    else {
      wrong = ReadClipLine(clips.back(), words, Space::Flat);
      // No piece is accepted after the first clip, so the names are complete here.
      const bool known = words[0] == "event" || std::any_of(figure.pieces.begin(), figure.pieces.end(),
                                                            [&](const Piece& piece) { return piece.name == words[0]; });
      if (wrong.empty() && !known) wrong = "there is no piece " + Quoted(words[0]);
    }
    if (!wrong.empty()) error(line, wrong);
  });

  const int count = int(figure.pieces.size());
  // Of several pieces with the same name, the last one carries.
  for (int i = 0; i < count; ++i)
    for (int above = 0; above < count; ++above)
      if (above != i && figure.pieces[above].name == on[i].first) figure.pieces[i].above = above;
  std::vector<char> placed(count);
  // Goes over the pieces until a pass places none. For a lid on a box on a floor, written in this
  // order, the passes place the floor, the box and then the lid.
  for (bool more = true; more;) {
    more = false;
    for (int i = 0; i < count; ++i) {
      const int above = figure.pieces[i].above;
      if (placed[i] || (above >= 0 && !placed[above])) continue;
      figure.order.push_back(i);
      placed[i] = more = true;
    }
  }
  for (int i = 0; i < count; ++i) {
    if (!on[i].first.empty() && figure.pieces[i].above < 0)
      error(on[i].second, "there is no piece " + Quoted(on[i].first) + " to hang on");
    // What is left belongs to a circle or hangs on one, and is missing from `order`.
    if (!placed[i]) error(on[i].second, "it hangs on itself");
  }
  figure.clips = std::make_shared<Clips>(std::move(clips));
  return figure;
}

} // namespace ember
