// Sound on its way from text to the packed file.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace ember::pack {

inline constexpr int SampleRate = 44100;

using SoundErrors = std::function<void(int line, const std::string& what)>;

struct Samples {
  int channels = 1;
  std::vector<float> values; // from -1 to 1, channels taking turns

  size_t Frames() const { return values.size() / size_t(channels); }
  float Peak() const;
  // Of the loudest tenth of a second, in decibels below full scale.
  float Loudness() const;
  // Brings it to this loudness and softens its peaks: nothing ever clips.
  void Level(float loudness);

private:
  void SoftenPeaks();
};

// Ogg Vorbis; quality from 0 to 1.
std::string ToOgg(const Samples& samples, float quality);

} // namespace ember::pack
