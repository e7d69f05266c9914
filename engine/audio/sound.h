// A sound as it was packed: Ogg Vorbis.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace ember {

// Short ones are decoded at once; long ones while they play: ten seconds take longer than a frame may.
class Sound {
public:
  static constexpr double LongestDecoded = 3;

  // Null when the bytes are no sound.
  static std::shared_ptr<const Sound> FromBytes(std::shared_ptr<const std::string> bytes);
  double Length() const { return double(frames_) / rate_; }
  int Rate() const { return rate_; }
  int Channels() const { return channels_; } // those with one can come from a place in the world
  bool Streams() const { return Length() > LongestDecoded; }
  const std::shared_ptr<const std::string>& Bytes() const { return bytes_; }
  // Every sample, channels taking turns; empty for those that stream.
  const std::vector<int16_t>& Samples() const { return samples_; }

private:
  friend class SoundStream;
  std::shared_ptr<const std::string> bytes_;
  int rate_ = 1, channels_ = 1;
  int64_t frames_ = 0;
  std::vector<int16_t> samples_;
};

// Decodes a sound piece by piece.
class SoundStream {
public:
  explicit SoundStream(std::shared_ptr<const std::string> bytes);
  ~SoundStream();
  bool Good() const;
  // Up to this many samples; none at the end.
  std::vector<int16_t> Read(size_t samples);
  void Rewind();

private:
  friend class Sound;
  struct File;
  std::unique_ptr<File> file_;
};

} // namespace ember
