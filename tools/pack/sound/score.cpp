/*
 * Turns a text score into a stereo loop. `Perform` has the text read into a `Score`, lets
 * `Arranger` spell it out as a flat list of notes timed in bars, and has `Orchestra` play that
 * list through FluidSynth. Then it folds the ringing end back onto the beginning and levels the
 * result. A mistake found while reading or arranging is reported and stops the work before
 * anything is played.
 */
#include "tools/pack/sound/score.h"
#include "engine/core/files.h"
#include "tools/pack/sound/notes.h"
#include "tools/pack/sound/score_text.h"
#include <algorithm>
#include <fluidsynth.h>
#include <mutex>
#include <random>
#include <sstream>

namespace ember::pack {
namespace {

using namespace music;

constexpr double Sloppy = .006; // seconds that a player is early or late

// Times count from the start of the whole piece and stay in bars until `Orchestra::Play`
// multiplies them by the seconds a bar lasts.
struct Note {
  double start, end; // in bars
  int channel, key;
  float strength; // 0 to 1
};

// The synthesiser squares what it is told.
float Loudness(float volume) { return std::sqrt(std::clamp(volume, 0.f, 1.f)); }

// ---- notes ----

class Arranger {
public:
  Arranger(const Score& score, const SoundErrors& error) : score_(score), error_(error) {}
  std::vector<Note> notes;
  // Bars of the parts already written, which is where the next part begins.
  size_t bars = 0;

  void Arrange() {
    for (const std::string& name : score_.order) {
      const Part& part = score_.parts.at(name);
      for (auto& [voice, line] : part.lines) {
        // Cleared for each line, not for each bar: a - at the start of a bar lengthens the note
        // from the bar before, but never one of another voice.
        sounding_.clear();
        for (size_t bar = 0; bar < part.bars; ++bar)
          Write(part, score_.voices.at(voice), line, line.bars[bar % line.bars.size()], bar);
      }
      bars += part.bars;
    }
  }

private:
  void Write(const Part& part, const Voice& voice, const Line& line, const Bar& words, size_t bar) {
    // Word 2 of four stands at .5 and ends at .75. Both ends go through `Swung`, so neighbouring
    // words still meet.
    const double step = 1.0 / double(words.size());
    for (size_t i = 0; i < words.size(); ++i) {
      std::string word = words[i];
      const double place = double(i) * step, start = double(bars + bar) + Swung(place),
                   end = double(bars + bar) + Swung(place + step);
      // After a rest `sounding_` is empty, so a - there just prolongs the silence.
      if (word == "-") {
        for (size_t note : sounding_) notes[note].end = end;
        continue;
      }
      sounding_.clear();
      if (word == ".") continue;
      float strength = .72f;
      if (word.back() == '!' || word.back() == ',') {
        strength = word.back() == '!' ? .95f : .5f;
        word.pop_back();
      }
      if (i == 0) strength += .05f;
      // Drums share a channel, so their volume is in the stroke.
      const float touch = voice.drum >= 0 ? Loudness(voice.volume) : 1;
      // `late` is in bars, while `Sloppy` and `early` are in seconds and must be divided by the
      // length of a bar. The start can't fall before 0. The lower limit of .05 keeps the velocity
      // at 6 or more, since a MIDI note begun with velocity 0 counts as its end.
      const auto add = [&](int key, double late = 0, float weaker = 1) {
        sounding_.push_back(notes.size());
        const double slip = (Uneven() * Sloppy - voice.early) / score_.SecondsABar();
        notes.push_back({std::max(0.0, start + late + slip), start + late + (end - start) * voice.length, voice.channel,
                         std::clamp(key, 0, 127),
                         std::clamp((strength * weaker + float(Uneven()) * .05f) * touch, .05f, 1.f)});
      };
      if (voice.drum >= 0) {
        if (word == "x" || word == "o") add(voice.drum, 0, word == "x" ? 1 : .6f);
        else error_(line.number, "A drum knows x, o, - and ., not " + word + ".");
        continue;
      }
      const int up = 12 * voice.octave;
      if (const auto key = NoteKey(word)) {
        add(*key + up);
        continue;
      }
      const Chord* chord = ChordAt(part, bar, place);
      const bool number = word.size() == 1 && word[0] >= '0' && word[0] <= '9';
      if (!chord || (!number && word != "D" && word != "U")) {
        error_(line.number, chord ? word + " is no note." : word + " needs chords: add a line \"chords C F | G C\".");
        continue;
      }
      const int count = int(chord->tones.size());
      // Counting past the last tone goes on an octave higher: with the tones 55 60 64, a 4 gives
      // `which` 3, so 55 + 12 = 67. That is also how a chord of three tones fills the four strings
      // of a strum.
      const auto tone = [&](int which) { return chord->tones[size_t(which % count)] + 12 * (which / count) + up; };
      if (word == "0") add(chord->bass + up);
      else if (number) add(tone(word[0] - '1'));
      else
        for (int string = 0; string < 4; ++string)
          add(tone(word == "D" ? string : 3 - string), string * .006, word == "D" ? .85f : .7f);
    }
  }

  // Chords repeat when a part is longer than they are. With two chords in a bar, a `place` of .5
  // picks the second; the 1e-6 keeps a product rounded to just under a whole number from picking
  // the chord before.
  const Chord* ChordAt(const Part& part, size_t bar, double place) const {
    if (part.chords.empty()) return nullptr;
    const auto& chords = part.chords[bar % part.chords.size()];
    return chords.empty() ? nullptr
                          : &chords[std::min(chords.size() - 1, size_t(place * double(chords.size()) + 1e-6))];
  }

  // Makes the second of two eighths later.
  double Swung(double place) const {
    // With 4 beats and a swing of .1, `middle` is .55: the place .125, half a beat in, moves to
    // .55 / 4 = .1375. Each half of the beat is stretched or squeezed evenly, so whole beats stay
    // where they are.
    const double beats = place * score_.beats, beat = std::floor(beats + 1e-6), part = beats - beat;
    const double middle = .5 + score_.swing / 2;
    return (beat + (part < .5 ? part * 2 * middle : middle + (part - .5) * 2 * (1 - middle))) / score_.beats;
  }
  // From about -1 to 1. The generator starts from a fixed seed, so the same score gives the same
  // unevenness each time; an added or removed call shifts all that follow.
  double Uneven() { return double(random_()) / 1073741824.0 - 1; }

  const Score& score_;
  const SoundErrors& error_;
  std::vector<size_t> sounding_; // notes that a - makes longer
  std::minstd_rand random_{1};
};

// ---- sounding ----

// The packaged sound font lies below one of the system's data folders.
Path FindSoundFont() {
  const char* set = std::getenv("XDG_DATA_DIRS");
  // Folders from the environment come first and the first hit wins. Empty entries are skipped, and
  // without a hit the path returned is empty.
  std::istringstream folders(std::string(set ? set : "") + ":/usr/local/share:/usr/share");
  for (std::string folder; std::getline(folders, folder, ':');)
    for (const char* place : {"sounds/sf3", "soundfonts"})
      if (const Path font = Path(folder) / place / "MuseScore_General_Lite.sf3";
          !folder.empty() && std::filesystem::exists(font))
        return font;
  return {};
}

class Orchestra {
public:
  Orchestra(const Score& score, const std::string& font) {
    // The settings have to be complete before the synthesiser is made from them.
    fluid_settings_setnum(settings_.get(), "synth.sample-rate", SampleRate);
    fluid_settings_setnum(settings_.get(), "synth.gain", .5);
    fluid_settings_setint(settings_.get(), "synth.chorus.active", 0);
    fluid_settings_setint(settings_.get(), "synth.polyphony", 512);
    fluid_settings_setnum(settings_.get(), "synth.reverb.room-size", .6);
    fluid_settings_setnum(settings_.get(), "synth.reverb.damp", .3);
    fluid_settings_setnum(settings_.get(), "synth.reverb.width", .8);
    fluid_settings_setnum(settings_.get(), "synth.reverb.level", std::clamp(score.room, 0.f, 1.f));
    {
      // The first one sets the library up without a lock; others that don't wait for it sound wrong now and then.
      static std::mutex opening;
      std::lock_guard lock(opening);
      synth_.reset(new_fluid_synth(settings_.get()));
    }
    // The font must be loaded before the voices below can choose their programs from it.
    good_ = synth_ && fluid_synth_sfload(synth_.get(), font.c_str(), 1) != FLUID_FAILED;
    if (!good_) return;
    for (auto& [name, voice] : score.voices) {
      if (voice.drum >= 0) continue;
      fluid_synth_program_change(synth_.get(), voice.channel, voice.program);
      fluid_synth_cc(synth_.get(), voice.channel, 7, int(Loudness(voice.volume) * 127));
      // A `pan` of -.3 gives 64 - 18.9, cut to 45; 64 is the middle.
      fluid_synth_cc(synth_.get(), voice.channel, 10, std::clamp(int(64 + voice.pan * 63), 0, 127));
      fluid_synth_cc(synth_.get(), voice.channel, 91, 60);
    }
    // Full volume, because each drum stroke already carries the volume of its voice.
    fluid_synth_cc(synth_.get(), DrumChannel, 7, 127);
    fluid_synth_cc(synth_.get(), DrumChannel, 91, 40);
  }
  bool Good() const { return good_; }

  // Renders from one event to the next, so that each note begins and ends on its exact frame. The
  // events point into `notes`, which must stay unchanged meanwhile.
  Samples Play(const std::vector<Note>& notes, double secondsABar, double seconds) {
    struct Happening {
      size_t at;
      bool on;
      const Note* note;
    };
    std::vector<Happening> all;
    for (const Note& note : notes) {
      all.push_back({size_t(note.start * secondsABar * SampleRate), true, &note});
      // Before the next one can begin: its end would silence a note of the same tone that came a little early.
      const double end = std::max(note.end * secondsABar - 2 * Sloppy, note.start * secondsABar + .02);
      all.push_back({size_t(end * SampleRate), false, &note});
    }
    // In the same frame ends go before beginnings, or a repeated key would be silenced as soon as
    // it is struck.
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.at != b.at ? a.at < b.at : a.on < b.on; });
    Samples samples{2, std::vector<float>(size_t(seconds * SampleRate) * 2)};
    size_t done = 0;
    const auto upTo = [&](size_t frame) {
      frame = std::min(frame, samples.Frames());
      if (frame <= done) return;
      // Left and right go to every second value, from neighbouring offsets, which interleaves them
      // in place.
      fluid_synth_write_float(synth_.get(), int(frame - done), samples.values.data(), int(done * 2), 2,
                              samples.values.data(), int(done * 2 + 1), 2);
      done = frame;
    };
    for (const Happening& happening : all) {
      upTo(happening.at);
      const Note& note = *happening.note;
      if (happening.on) fluid_synth_noteon(synth_.get(), note.channel, note.key, int(note.strength * 127));
      else fluid_synth_noteoff(synth_.get(), note.channel, note.key);
    }
    upTo(samples.Frames());
    return samples;
  }

private:
  template <auto free> struct Free {
    template <class T> void operator()(T* thing) const { free(thing); }
  };
  // Declared before `synth_` and so destroyed after it: the synthesiser uses its settings until it
  // is gone.
  std::unique_ptr<fluid_settings_t, Free<delete_fluid_settings>> settings_{new_fluid_settings()};
  std::unique_ptr<fluid_synth_t, Free<delete_fluid_synth>> synth_;
  bool good_ = false;
};

} // namespace

Samples Perform(std::string_view text, const SoundErrors& error) {
  int errors = 0;
  // A named `SoundErrors`, not a bare lambda: `Arranger` keeps a reference, which would be left
  // dangling by a converted temporary.
  const SoundErrors counted = [&](int line, const std::string& what) {
    ++errors;
    error(line, what);
  };
  const Score score = ReadScore(text, counted);
  Arranger arranger(score, counted);
  if (errors == 0) arranger.Arrange();
  if (errors > 0) return {};
  fluid_set_log_function(FLUID_WARN, nullptr, nullptr); // it has much to say about the sound font
  Orchestra orchestra(score, FindSoundFont().string());
  if (!orchestra.Good()) {
    error(0, "The sound font is missing: install the package musescore-general-soundfont-small.");
    return {};
  }

  constexpr double tail = 4;
  const double secondsABar = score.SecondsABar(), length = double(arranger.bars) * secondsABar;
  Samples samples = orchestra.Play(arranger.notes, secondsABar, length + tail);
  // Counted in values, two a frame. In a loop of 10 seconds, what rings at second 11 is added to
  // second 1.
  const size_t loop = size_t(length * SampleRate) * 2;
  for (size_t i = loop; i < samples.values.size(); ++i) samples.values[i - loop] += samples.values[i];
  samples.values.resize(loop);
  // Comes last, since the folded end makes the beginning louder.
  samples.Level(score.loudness);
  return samples;
}

} // namespace ember::pack
