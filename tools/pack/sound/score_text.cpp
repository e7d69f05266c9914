/*
 * Reads the text of a score line by line into a `Score`. `ScoreReader` chooses by the first word
 * of a line and by whether a part has been opened: before the first part, lines set the tempo or
 * name voices, and after it they are chords or patterns of that part. Mistakes are reported with
 * their line and reading goes on, so one run can show several; a caller has to watch for errors
 * itself, as a score comes back either way.
 */
#include "tools/pack/sound/score_text.h"
#include "engine/core/words.h"
#include "tools/pack/sound/notes.h"
#include <algorithm>
#include <sstream>

namespace ember::pack::music {
namespace {

// The instruments of General MIDI that suit an island.
const std::map<std::string_view, int> Instruments = {
    {"piano", 0},         {"celesta", 8},       {"glockenspiel", 9}, {"music_box", 10},    {"vibraphone", 11},
    {"marimba", 12},      {"xylophone", 13},    {"accordion", 21},   {"harmonica", 22},    {"nylon_guitar", 24},
    {"steel_guitar", 25}, {"bass", 32},         {"violin", 40},      {"cello", 42},        {"pizzicato", 45},
    {"harp", 46},         {"timpani", 47},      {"strings", 48},     {"slow_strings", 49}, {"choir", 52},
    {"trumpet", 56},      {"trombone", 57},     {"tuba", 58},        {"horn", 60},         {"brass", 61},
    {"oboe", 68},         {"bassoon", 70},      {"clarinet", 71},    {"piccolo", 72},      {"flute", 73},
    {"recorder", 74},     {"pan_flute", 75},    {"whistle", 78},     {"ocarina", 79},      {"warm_pad", 89},
    {"kalimba", 108},     {"steel_drums", 114}, {"woodblock", 115},  {"taiko", 116},       {"tom", 117},
    {"wind", 122},        {"birds", 123},
};

// Semitones above the root, looked up by what follows the root in a chord's name. Steps beyond an
// octave are fine, as `ReadChord` folds them back.
const std::map<std::string_view, std::vector<int>> ChordKinds = {
    {"", {0, 4, 7}},         {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
    {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},     {"sus4", {0, 5, 7}},  {"sus2", {0, 2, 7}},
    {"dim", {0, 3, 6}},      {"add9", {0, 4, 7, 14}}, {"5", {0, 7}},        {"m6", {0, 3, 7, 9}},
};

std::optional<Chord> ReadChord(std::string_view name) {
  if (name.empty()) return std::nullopt;
  const std::string_view whole = name;
  const size_t slash = name.find('/');
  name = name.substr(0, slash);
  // The root takes a second character for # or b, so F#m splits into F# and m.
  const size_t root = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
  const auto key = NoteKey(std::string(name.substr(0, root)) + "3");
  const auto kind = ChordKinds.find(name.substr(root));
  if (!key || kind == ChordKinds.end()) return std::nullopt;
  Chord chord;
  chord.bass = *key - (*key >= 55 ? 24 : 12); // from G1 to F#2
  if (slash != whole.npos) {
    const auto bass = NoteKey(std::string(whole.substr(slash + 1)) + "2");
    if (!bass) return std::nullopt;
    // The same range as above: the G in C/G is read as G2, 43, and drops to 31, while a C stays at
    // 36.
    chord.bass = *bass - (*bass >= 43 ? 12 : 0);
  }
  // Close to the middle, whatever the root, so that chords follow each other smoothly.
  for (int step : kind->second) {
    // Every tone lands from 55 to 66. F is 53 57 60, which becomes 65 57 60 and is then sorted to
    // 57 60 65; the arranger relies on that order when it counts tones from the lowest.
    int tone = *key + step;
    while (tone >= 67) tone -= 12;
    while (tone < 55) tone += 12;
    chord.tones.push_back(tone);
  }
  std::sort(chord.tones.begin(), chord.tones.end());
  return chord;
}

// Good for one text: `Read` moves the score out at its end.
class ScoreReader {
public:
  explicit ScoreReader(const SoundErrors& error) : error_(error) {}

  Score Read(std::string_view text) {
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
      // Counts blank lines and remarks too, so that errors name the line as an editor shows it.
      ++number_;
      std::istringstream in(line);
      std::vector<std::string> words;
      // A # opens a remark at the start of a word but not within one, so F#m stays whole.
      for (std::string word; in >> word && word[0] != '#';) words.push_back(word);
      if (!words.empty()) ReadLine(words);
    }
    if (score_.order.empty()) error_(0, "Say at the end which parts to play: \"play A A B\".");
    return std::move(score_);
  }

private:
  void ReadLine(const std::vector<std::string>& words) {
    const std::string& first = words[0];
    if (first == "play") {
      for (size_t i = 1; i < words.size(); ++i) {
        // Parts must stand above the line that plays them. Further play lines add to the order.
        if (score_.parts.contains(words[i])) score_.order.push_back(words[i]);
        else error_(number_, "There is no part " + words[i] + ".");
      }
    } else if (first == "part") {
      if (words.size() != 2) return error_(number_, "Name the part: \"part A\".");
      // Naming a part again reopens it and adds to what it has.
      part_ = &score_.parts[words[1]];
    } else if (part_ && first == "chords") ReadChords(Bars(words));
    else if (part_) {
      if (!score_.voices.contains(first)) return error_(number_, "There is no voice " + first + "; name it above.");
      part_->lines.push_back({first, {number_, Bars(words)}});
      // The longest line sets the length of the part: beside a flute of four bars, chords of two
      // bars are heard twice.
      part_->bars = std::max(part_->bars, part_->lines.back().second.bars.size());
    } else if (first == "tempo") {
      // Starts at word 0 because "tempo" is itself one of the settings.
      Settings(words, 0,
               {{"tempo", &score_.tempo},
                {"swing", &score_.swing},
                {"loud", &score_.loudness},
                {"beats", &score_.beats},
                {"room", &score_.room}});
      score_.tempo = std::clamp(score_.tempo, 20.f, 400.f);
    } else ReadVoice(words);
  }

  void ReadVoice(const std::vector<std::string>& words) {
    Voice voice;
    size_t next = 2;
    const auto instrument = words.size() > 1 ? Instruments.find(words[1]) : Instruments.end();
    if (instrument != Instruments.end()) {
      voice.program = instrument->second;
      // `channels_` is the next free channel and steps over the one for drums. The 15th voice
      // brings it to 16; one more makes it 17 and is refused. Naming a voice again replaces it but
      // takes another channel.
      voice.channel = channels_ == DrumChannel ? ++channels_ : channels_;
      if (++channels_ > 16) return error_(number_, "There is room for 15 voices besides the drums.");
    } else if (words.size() > 2 && words[1] == "drum" && ReadNumber(words[2])) {
      voice.channel = DrumChannel;
      voice.drum = std::clamp(int(*ReadNumber(words[2])), 27, 87);
      next = 3;
    } else return error_(number_, "Which instrument? \"" + words[0] + " marimba\" or \"" + words[0] + " drum 70\".");
    // `Settings` writes floats, so the octave takes a detour and loses its fraction: 1.5 becomes
    // 1.
    float octave = 0;
    Settings(words, next,
             {{"volume", &voice.volume},
              {"pan", &voice.pan},
              {"octave", &octave},
              {"length", &voice.length},
              {"early", &voice.early}});
    voice.octave = int(octave);
    // Reached even after a bad setting, so that the patterns of this voice don't cause errors of
    // their own.
    score_.voices[words[0]] = voice;
  }

  // Takes pairs of name and number. The first bad pair ends the line, and what was set before it
  // stays.
  void Settings(const std::vector<std::string>& words, size_t next, const std::map<std::string, float*>& known) {
    for (; next < words.size(); next += 2) {
      const auto setting = known.find(words[next]);
      const auto value = next + 1 < words.size() ? ReadNumber(words[next + 1]) : std::nullopt;
      if (setting == known.end()) return error_(number_, "There is no setting " + words[next] + ".");
      if (!value) return error_(number_, words[next] + " wants a number.");
      *setting->second = *value;
    }
  }

  static std::vector<Bar> Bars(const std::vector<std::string>& words) {
    // Begins with one bar, so the result is never empty; the arranger takes a remainder by its
    // size. A | at the end of a line adds an empty bar.
    std::vector<Bar> bars(1);
    for (size_t i = 1; i < words.size(); ++i) {
      if (words[i] == "|") bars.emplace_back();
      else bars.back().push_back(words[i]);
    }
    return bars;
  }

  void ReadChords(const std::vector<Bar>& bars) {
    for (const Bar& bar : bars) {
      // A second line of chords in a part continues the first, unlike lines of a voice, which each
      // start at the part's first bar.
      auto& chords = part_->chords.emplace_back();
      for (const std::string& name : bar) {
        if (const auto chord = ReadChord(name)) chords.push_back(*chord);
        else error_(number_, name + " is no chord that I know.");
      }
      if (chords.empty()) error_(number_, "A bar has no chord.");
    }
    part_->bars = std::max(part_->bars, part_->chords.size());
  }

  const SoundErrors& error_;
  Score score_;
  // Null until the first part, and by that tells `ReadLine` which kind of lines to expect.
  Part* part_ = nullptr;
  int number_ = 0, channels_ = 0;
};

} // namespace

Score ReadScore(std::string_view text, const SoundErrors& error) { return ScoreReader(error).Read(text); }

} // namespace ember::pack::music
