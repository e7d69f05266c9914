// What a score says; score.h tells how it is written.
#pragma once
#include "tools/pack/sound/samples.h"
#include <map>

namespace ember::pack::music {

constexpr int DrumChannel = 9;

struct Voice {
  int channel = 0, drum = -1;
  float volume = 1, pan = 0;
  int octave = 0, program = 0;
  float length = 1; // how much of its time a note sounds
  float early = 0;  // seconds: horns and strings need a while to speak
};

struct Chord {
  int bass = 48;
  std::vector<int> tones;
};
using Bar = std::vector<std::string>;
struct Line {
  int number = 0;
  std::vector<Bar> bars;
};
struct Part {
  std::vector<std::vector<Chord>> chords; // by bar
  std::vector<std::pair<std::string, Line>> lines;
  size_t bars = 0;
};
struct Score {
  float tempo = 100, swing = 0, loudness = -20, beats = 4, room = .4f;
  std::map<std::string, Voice> voices;
  std::map<std::string, Part> parts;
  std::vector<std::string> order;
  double SecondsABar() const { return 60 / double(tempo) * beats; }
};

Score ReadScore(std::string_view text, const SoundErrors& error);

} // namespace ember::pack::music
