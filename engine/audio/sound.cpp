#include "engine/audio/sound.h"
#include <algorithm>
#include <cstring>
#include <vorbis/vorbisfile.h>

namespace ember {

struct SoundStream::File {
  std::shared_ptr<const std::string> bytes;
  size_t at = 0;
  OggVorbis_File vorbis{};
  bool good = false;

  static size_t Read(void* to, size_t size, size_t count, void* self) {
    File& file = *static_cast<File*>(self);
    const size_t taken = std::min(size * count, file.bytes->size() - file.at);
    std::memcpy(to, file.bytes->data() + file.at, taken);
    file.at += taken;
    return size ? taken / size : 0;
  }
  static int Seek(void* self, ogg_int64_t offset, int from) {
    File& file = *static_cast<File*>(self);
    const auto size = int64_t(file.bytes->size());
    const int64_t at = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? int64_t(file.at) : size);
    if (at < 0 || at > size) return -1;
    file.at = size_t(at);
    return 0;
  }
  static long Tell(void* self) { return long(static_cast<File*>(self)->at); }
};

SoundStream::SoundStream(std::shared_ptr<const std::string> bytes) : file_(std::make_unique<File>()) {
  file_->bytes = std::move(bytes);
  file_->good =
      ov_open_callbacks(file_.get(), &file_->vorbis, nullptr, 0, {&File::Read, &File::Seek, nullptr, &File::Tell}) == 0;
}
SoundStream::~SoundStream() {
  if (file_->good) ov_clear(&file_->vorbis);
}
bool SoundStream::Good() const { return file_->good; }

std::vector<int16_t> SoundStream::Read(size_t samples) {
  std::vector<int16_t> result(samples);
  size_t filled = 0;
  while (file_->good && filled < samples) {
    int section = 0;
    const long bytes = ov_read(&file_->vorbis, reinterpret_cast<char*>(result.data() + filled),
                               int((samples - filled) * sizeof(int16_t)), 0, sizeof(int16_t), 1, &section);
    if (bytes == OV_HOLE) continue;
    if (bytes <= 0) break;
    filled += size_t(bytes) / sizeof(int16_t);
  }
  result.resize(filled);
  return result;
}
void SoundStream::Rewind() {
  if (file_->good) ov_pcm_seek(&file_->vorbis, 0);
}

std::shared_ptr<const Sound> Sound::FromBytes(std::shared_ptr<const std::string> bytes) {
  if (!bytes) return nullptr;
  SoundStream stream(bytes);
  if (!stream.Good()) return nullptr;
  auto sound = std::make_shared<Sound>();
  const vorbis_info* info = ov_info(&stream.file_->vorbis, -1);
  sound->rate_ = int(info->rate);
  sound->channels_ = info->channels;
  sound->frames_ = std::max<int64_t>(0, ov_pcm_total(&stream.file_->vorbis, -1));
  if (sound->rate_ < 1 || sound->channels_ < 1 || sound->channels_ > 2) return nullptr;
  if (!sound->Streams()) sound->samples_ = stream.Read(size_t(sound->frames_) * size_t(sound->channels_));
  sound->bytes_ = std::move(bytes);
  return sound;
}

} // namespace ember
