#include "tools/pack/sound/recipe.h"
#include "engine/core/words.h"
#include "tools/pack/sound/notes.h"
#include <algorithm>
#include <iterator>
#include <map>
#include <memory>
#include <numbers>
#include <random>
#include <sstream>

namespace ember::pack {
namespace {

constexpr float Tau = 2 * std::numbers::pi_v<float>;
constexpr float Silence = 6.9f; // exp(-6.9) is a thousandth
constexpr float LongestSound = 30;

struct Partial {
  float ratio, gain, decay;
};
const std::map<std::string_view, std::vector<Partial>> Bodies = {
    {"sine", {{1, 1, 1}}},
    {"wood", {{1, 1, 1}, {3.93f, .35f, .35f}, {9.2f, .12f, .15f}}},
    {"log", {{1, 1, 1}, {2.31f, .45f, .5f}, {4.1f, .22f, .3f}, {6.3f, .1f, .2f}}},
    {"skin", {{1, 1, 1}, {1.59f, .5f, .6f}, {2.14f, .3f, .45f}, {2.65f, .2f, .35f}}},
    {"bell", {{1, 1, 1}, {2.76f, .45f, .55f}, {5.4f, .22f, .3f}, {8.93f, .1f, .15f}}},
    {"glass", {{1, 1, 1}, {2.32f, .5f, .7f}, {4.25f, .3f, .5f}, {6.63f, .2f, .35f}}},
    {"metal", {{1, .8f, 1}, {1.48f, .7f, .9f}, {2.31f, .6f, .7f}, {3.72f, .5f, .5f}, {5.9f, .35f, .35f}}},
};
constexpr std::string_view Waves[] = {"triangle", "saw", "noise", "pluck"};

struct Glide {
  float from = 0, to = 0;
  float At(float t) const { return from == to ? from : from * std::pow(to / from, std::clamp(t, 0.f, 1.f)); }
  explicit operator bool() const { return from > 0; }
};

struct Layer {
  std::string kind;
  std::vector<Glide> pitches;
  float at = 0, every = .08f, scatter = 0, fade = 1, gain = 1, attack = .002f, hold = 0, decay = .3f;
  float vibratoRate = 0, vibratoDepth = 0, drive = 0;
  int repeat = 1;
  Glide low, high;
  float Length() const { return attack + hold + decay; }
};

// ---- reading ----

std::optional<float> Frequency(std::string_view text) {
  if (const auto key = NoteKey(text)) return KeyFrequency(float(*key));
  const auto hertz = ReadNumber(text);
  return hertz && *hertz > 0 && *hertz < SampleRate / 2 ? hertz : std::nullopt;
}
std::optional<Glide> ReadGlide(std::string_view text) {
  const size_t arrow = text.find('>');
  const auto from = Frequency(text.substr(0, arrow));
  const auto to = arrow == text.npos ? from : Frequency(text.substr(arrow + 1));
  return from && to ? std::optional(Glide{*from, *to}) : std::nullopt;
}

struct Recipe {
  std::vector<Layer> layers;
  float room = 0, roomSeconds = .4f, loudness = -16;
};

class RecipeReader {
public:
  explicit RecipeReader(const SoundErrors& error) : error_(error) {}

  Recipe Read(std::string_view text) {
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
      ++line_;
      std::istringstream parts(line);
      words_.assign(std::istream_iterator<std::string>(parts), {});
      words_.erase(std::find_if(words_.begin(), words_.end(), [](auto& word) { return word[0] == '#'; }), words_.end());
      next_ = 0;
      if (!words_.empty()) ReadLine();
    }
    if (recipe_.layers.empty()) error_(0, "Nothing sounds here: add a layer such as \"wood C5 decay .2\".");
    return std::move(recipe_);
  }

private:
  void ReadLine() {
    const std::string kind = words_[next_++];
    if (kind == "room") {
      recipe_.room = Value(0, 1);
      recipe_.roomSeconds = Value(.05f, 5);
      return;
    }
    if (kind == "loud") {
      recipe_.loudness = Value(-60, 0);
      return;
    }
    if (!Bodies.contains(kind) && std::find(std::begin(Waves), std::end(Waves), kind) == std::end(Waves))
      return error_(line_, "\"" + kind + "\" is nothing that vibrates; see tools/pack/sound/recipe.h.");
    Layer layer;
    layer.kind = kind;
    for (; next_ < words_.size(); ++next_) {
      const auto pitch = ReadGlide(words_[next_]);
      if (!pitch) break;
      layer.pitches.push_back(*pitch);
    }
    if (layer.pitches.empty()) {
      if (kind != "noise") return error_(line_, "Say at which pitch: \"" + kind + " C5\".");
      layer.pitches.push_back({1000, 1000});
    }
    while (next_ < words_.size()) ReadKey(layer);
    recipe_.layers.push_back(std::move(layer));
  }

  void ReadKey(Layer& layer) {
    const std::string key = words_[next_++];
    if (key == "at") layer.at = Value(0, LongestSound);
    else if (key == "every") layer.every = Value(0, 10);
    else if (key == "repeat") layer.repeat = int(Value(1, 200));
    else if (key == "scatter") layer.scatter = Value(0, 1);
    else if (key == "fade") layer.fade = Value(0, 2);
    else if (key == "gain") layer.gain = Value(0, 10);
    else if (key == "attack") layer.attack = std::max(.0005f, Value(0, 10));
    else if (key == "hold") layer.hold = Value(0, 10);
    else if (key == "decay") layer.decay = std::max(.002f, Value(0, 10));
    else if (key == "drive") layer.drive = Value(0, 20);
    else if (key == "vibrato") {
      layer.vibratoRate = Value(0, 50);
      layer.vibratoDepth = Value(0, 12);
    } else if (key == "low" || key == "high") {
      const auto glide = next_ < words_.size() ? ReadGlide(words_[next_++]) : std::nullopt;
      if (glide) (key == "low" ? layer.low : layer.high) = *glide;
      else error_(line_, "\"" + key + "\" wants hertz, such as 2000 or 4000>300.");
    } else {
      next_ = words_.size();
      error_(line_, "There is no key \"" + key + "\"; see tools/pack/sound/recipe.h.");
    }
  }

  float Value(float least, float most) {
    const auto value = next_ < words_.size() ? ReadNumber(words_[next_]) : std::nullopt;
    if (value && *value >= least && *value <= most) {
      ++next_;
      return *value;
    }
    std::ostringstream what;
    what << "\"" << words_[next_ - 1] << "\" wants a number from " << least << " to " << most << ".";
    error_(line_, what.str());
    next_ = words_.size();
    return least;
  }

  const SoundErrors& error_;
  Recipe recipe_;
  std::vector<std::string> words_;
  size_t next_ = 0;
  int line_ = 0;
};

// ---- sounding ----

// Lets pass what is below or above a frequency that may move.
class Filter {
public:
  float Low(float in, float frequency) {
    Step(in, frequency);
    return low_;
  }
  float High(float in, float frequency) { return Step(in, frequency); }

private:
  float Step(float in, float frequency) {
    const float g = std::tan(std::numbers::pi_v<float> * std::min(frequency / SampleRate, .49f));
    constexpr float damping = 1.41f;
    const float high = (in - (damping + g) * band0_ - low0_) / (1 + damping * g + g * g);
    const float band = g * high + band0_;
    low_ = g * band + low0_;
    band0_ = g * high + band;
    low0_ = g * band + low_;
    return high;
  }
  float band0_ = 0, low0_ = 0, low_ = 0;
};

class String { // a burst of noise that runs round a loop and softens
public:
  String(float frequency, float decay, std::minstd_rand& random) : length_(SampleRate / frequency) {
    const float seconds = 1 / frequency;
    keep_ = std::exp(-Silence * seconds / decay);
    loop_.resize(size_t(length_) + 2);
    float soft = 0;
    for (float& value : loop_) value = soft += (float(random()) / 1073741824.f - 1 - soft) * .5f;
  }
  float Next() {
    const size_t size = loop_.size();
    const float back = length_ - .5f; // averaging two neighbours delays by half a sample
    const size_t whole = size_t(back);
    const float part = back - float(whole);
    const auto at = [&](size_t ago) { return loop_[(place_ + size - ago % size) % size]; };
    const float now = at(whole) * (1 - part) + at(whole + 1) * part;
    const float value = keep_ * .5f * (now + last_);
    last_ = now;
    loop_[place_] = value;
    place_ = (place_ + 1) % size;
    return value * 2;
  }

private:
  std::vector<float> loop_;
  float length_, keep_, last_ = 0;
  size_t place_ = 0;
};

class Player {
public:
  std::vector<float> out;

  void Play(const Layer& layer) {
    float start = layer.at, gain = layer.gain;
    const size_t strokes = layer.pitches.size() * size_t(layer.repeat);
    for (size_t i = 0; i < strokes; ++i) {
      const Glide& pitch = layer.pitches[i % layer.pitches.size()];
      const float bend = std::exp2(Uneven() * layer.scatter * .35f);
      Stroke(layer, {pitch.from * bend, pitch.to * bend}, start, gain * (1 - layer.scatter * .5f * (Uneven() + 1)));
      start += layer.every * (1 + layer.scatter * .9f * Uneven());
      gain *= layer.fade;
    }
  }

private:
  float Uneven() { return float(random_()) / 1073741824.f - 1; } // -1 to 1

  void Stroke(const Layer& layer, Glide pitch, float start, float gain) {
    const size_t first = size_t(start * SampleRate), count = size_t(layer.Length() * SampleRate);
    if (start + layer.Length() > LongestSound) return;
    out.resize(std::max(out.size(), first + count));
    const auto body = Bodies.find(layer.kind);
    std::unique_ptr<String> string;
    if (layer.kind == "pluck") string = std::make_unique<String>(pitch.from, layer.decay, random_);
    Filter low, high;
    double phase = 0;
    for (size_t i = 0; i < count; ++i) {
      const float t = float(i) / SampleRate, part = float(i) / float(count), dying = t - layer.attack - layer.hold;
      const float frequency =
          pitch.At(part) * std::exp2(layer.vibratoDepth / 12 * std::sin(Tau * layer.vibratoRate * t));
      phase += frequency / SampleRate;
      const float turn = float(phase - std::floor(phase));
      float value = 0;
      if (body != Bodies.end()) {
        for (const Partial& partial : body->second) {
          if (partial.ratio * frequency > SampleRate * .45f) continue;
          const float fading = dying > 0 ? std::exp(-Silence * dying / (layer.decay * partial.decay)) : 1;
          value += partial.gain * fading * std::sin(Tau * float(std::fmod(phase * partial.ratio, 1.0)));
        }
      } else {
        if (string) value = string->Next();
        else if (layer.kind == "noise") value = Uneven();
        else if (layer.kind == "triangle") value = 4 * std::abs(turn - .5f) - 1;
        else value = 1 - 2 * turn + Corner(turn, frequency / SampleRate);
        if (dying > 0 && !string) value *= std::exp(-Silence * dying / layer.decay);
      }
      if (layer.drive > 0) value = std::tanh(value * (1 + layer.drive));
      if (layer.low) value = low.Low(value, layer.low.At(part));
      if (layer.high) value = high.High(value, layer.high.At(part));
      const float rise = std::min(1.f, t / layer.attack), end = std::min(1.f, float(count - i) / 200);
      out[first + i] += value * gain * rise * end;
    }
  }

  // Rounds the jump of a saw, which would otherwise ring at wrong pitches.
  static float Corner(float turn, float step) {
    const float after = turn / step - 1, before = (turn - 1) / step + 1;
    if (turn < step) return -after * after;
    if (turn > 1 - step) return before * before;
    return 0;
  }

  std::minstd_rand random_{1};
};

// A small room: four echoes that feed themselves, smeared by two more.
void AddRoom(std::vector<float>& sound, float amount, float seconds) {
  const size_t dry = sound.size();
  sound.resize(dry + size_t(seconds * SampleRate));
  std::vector<float> wet(sound.size());
  for (const size_t delay : {1116, 1277, 1422, 1617}) {
    const float keep = std::exp(-Silence * float(delay) / SampleRate / seconds);
    std::vector<float> echo(sound.size());
    float soft = 0;
    for (size_t i = delay; i < sound.size(); ++i) {
      soft += (echo[i - delay] - soft) * .6f;
      echo[i] = sound[i - delay] + keep * soft;
      wet[i] += echo[i] * .25f;
    }
  }
  for (const size_t delay : {225, 556}) {
    std::vector<float> smeared(wet.size());
    for (size_t i = 0; i < wet.size(); ++i)
      smeared[i] = -.5f * wet[i] + (i < delay ? 0 : wet[i - delay] + .5f * smeared[i - delay]);
    wet = std::move(smeared);
  }
  for (size_t i = 0; i < sound.size(); ++i) sound[i] += amount * wet[i];
}

} // namespace

Samples Synthesise(std::string_view text, const SoundErrors& error) {
  const Recipe recipe = RecipeReader(error).Read(text);
  Player player;
  for (const Layer& layer : recipe.layers) player.Play(layer);
  if (recipe.room > 0) AddRoom(player.out, recipe.room, recipe.roomSeconds);
  Samples samples{1, std::move(player.out)};
  samples.Level(recipe.loudness);
  while (!samples.values.empty() && std::abs(samples.values.back()) < .001f) samples.values.pop_back();
  return samples;
}

} // namespace ember::pack
