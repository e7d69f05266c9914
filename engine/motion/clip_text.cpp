/*
 * Turns lines of words into clips with tracks, keys and events. ReadClips hands a line that begins
 * with `clip` to ReadClipHead, and other lines to ReadClipLine together with the clip added last,
 * so a head has to come before its lines. Both return a message, empty when all went well;
 * ReadClips passes it on with the line number and goes on with the next line. How many numbers a
 * channel takes comes from the table Ways.
 */
#include "engine/motion/clip_text.h"
#include "engine/core/color.h"

namespace ember {
namespace {

using Words = std::span<const std::string_view>;

struct Way {
  std::string_view name;
  Channel channel;
  int numbers, flatNumbers; // a value's; 0: it is a text
};
// `size` writes to the same channel as `scale`, but takes one number for all axes.
constexpr Way Ways[] = {{"move", Channel::Move, 3, 2},       {"turn", Channel::Turn, 3, 1},
                        {"scale", Channel::Scale, 3, 2},     {"size", Channel::Scale, 1, 1},
                        {"active", Channel::Active, 1, 1},   {"color", Channel::Color, 0, 0},
                        {"opacity", Channel::Opacity, 1, 1}, {"sprite", Channel::Sprite, 0, 0},
                        {"fill", Channel::Fill, 1, 1},       {"parameter", Channel::Parameter, 1, 1}};

} // namespace

std::string ReadClipHead(Clip& clip, Words words) {
  // A length that is absent or not a number becomes 0, so the test below for length <= 0 catches
  // it too.
  const float length = words.size() > 2 ? ReadNumber(words[2]).value_or(0) : 0;
  if (words.empty() || words[0] != "clip" || length <= 0 || words.size() > 4 ||
      (words.size() == 4 && words[3] != "once"))
    return "a clip begins with: clip NAME LENGTH, and `once` unless it loops";
  clip.name = words[1];
  clip.length = length;
  // After the check there are three words, or four with `once` at the end.
  clip.loop = words.size() == 3;
  return "";
}

std::string ReadClipLine(Clip& clip, Words words, Space space) {
  if (!words.empty() && words[0] == "event") {
    const auto time = words.size() == 3 ? ReadNumber(words[1]) : std::nullopt;
    if (!time) return "an event needs a time and a name: event .5 landed";
    if (*time < 0 || *time > clip.length) return "the event lies outside the clip";
    // Inserting before the first later event keeps them sorted by time; two events at .6 stay in
    // the order of the text.
    const auto later = std::find_if(clip.events.begin(), clip.events.end(), [&](auto& e) { return e.time > *time; });
    clip.events.insert(later, {*time, std::string(words[2])});
    return "";
  }
  // With fewer than two words it counts as an unknown channel, so words[0] and words[1] exist
  // further down.
  const auto way = words.size() < 2 ? std::end(Ways)
                                    : std::find_if(std::begin(Ways), std::end(Ways),
                                                   [&](const Way& way) { return way.name == words[1]; });
  if (way == std::end(Ways))
    return "a line of a clip is: PART move|turn|scale|size|active|color|opacity|sprite|fill|parameter TIME VALUE ...";
  Track track{words[0] == "." ? "" : std::string(words[0]), way->channel};
  Words rest = words.subspan(2);
  if (way->channel == Channel::Parameter) {
    if (rest.empty()) return "a parameter needs its name";
    track.parameter = rest[0];
    rest = rest.subspan(1);
  }
  const int numbers = space == Space::Flat ? way->flatNumbers : way->numbers;
  // A key is its time and its value, where a text counts as one word. A solid move has a step of
  // 4, so `0 0 0 0 .6 0 .1 0` makes two keys; a colour has a step of 2.
  const size_t step = size_t(std::max(numbers, 1)) + 1;
  if (rest.empty() || rest.size() % step)
    return "each key needs a time and " + (numbers > 1 ? std::to_string(numbers) + " numbers" : "a value");
  for (size_t i = 0; i < rest.size(); i += step) {
    const auto time = ReadNumber(rest[i]);
    if (!time) return Quoted(rest[i]) + " should be a time";
    if (*time < 0 || *time > clip.length) return "the key at " + std::string(rest[i]) + " lies outside the clip";
    if (!track.keys.empty() && *time <= track.keys.back().time) return "times must grow: " + std::string(rest[i]);
    Key key{*time};
    // A flat scale gives just x and y; z has to stay 1 and not 0.
    if (way->channel == Channel::Scale) key.value = vec4(1);
    if (way->channel == Channel::Color) {
      const auto color = ParseColor(rest[i + 1]);
      if (!color) return Quoted(rest[i + 1]) + " should be a colour such as #ff8800";
      key.value = *color;
    } else if (way->channel == Channel::Sprite) key.name = rest[i + 1];
    else
      for (int n = 0; n < numbers; ++n) {
        const auto value = ReadNumber(rest[i + 1 + n]);
        if (!value) return Quoted(rest[i + 1 + n]) + " should be a number";
        // A single number for a turn is the angle about z; for other channels it fills all four,
        // so `size 1.2` scales x, y and z alike.
        if (way->channel == Channel::Turn && numbers == 1) key.value.z = *value;
        else if (numbers == 1) key.value = vec4(*value);
        else key.value[n] = *value;
      }
    track.keys.push_back(std::move(key));
  }
  // Reached when the whole line was right: one bad key leaves the clip without this track.
  clip.tracks.push_back(std::move(track));
  return "";
}

Clips ReadClips(std::string_view text, const LineError& error) {
  Clips clips;
  EachLine(text, [&](int line, const std::vector<std::string_view>& words) {
    std::string wrong;
    // The clip is added before its head is read, so the lines below a bad head don't end up in the
    // clip before it.
    if (words[0] == "clip") wrong = ReadClipHead(clips.emplace_back(), words);
    else if (clips.empty()) wrong = "it should begin with: clip NAME LENGTH";
    else wrong = ReadClipLine(clips.back(), words);
    if (!wrong.empty()) error(line, wrong);
  });
  return clips;
}

} // namespace ember
