#include "engine/audio/audio.h"
#include "engine/core/log.h"
#include <AL/al.h>
#include <AL/alc.h>

namespace ember {

COMPONENT(AudioSource)
COMPONENT(AudioListener)

namespace {
ALenum FormatOf(const Sound& sound) { return sound.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }
} // namespace

struct Audio::Device {
  ALCdevice* device = nullptr;
  ALCcontext* context = nullptr;
  // Decoded sounds stay with the device, for the next time.
  std::unordered_map<std::shared_ptr<const Sound>, ALuint> buffers;

  ALuint BufferOf(const std::shared_ptr<const Sound>& sound) {
    ALuint& buffer = buffers[sound];
    if (!buffer) {
      alGenBuffers(1, &buffer);
      const auto& samples = sound->Samples();
      alBufferData(buffer, FormatOf(*sound), samples.data(), ALsizei(samples.size() * sizeof(int16_t)), sound->Rate());
    }
    return buffer;
  }
  ~Device() {
    for (auto& [sound, buffer] : buffers) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
  }
};

// One sound that plays. Without a device, or when the device has no room for more, it just takes its time.
struct Audio::Voice {
  // A stream stays this far ahead, which covers the longest hitch.
  static constexpr size_t Pieces = 8;
  static constexpr double PieceLength = 0.25;

  Ref<AudioSource> source;
  std::shared_ptr<const Sound> sound;
  float volume = 1, pitch = 1;
  bool loop = false, isClip = false, paused = false;
  double played = 0;
  ALuint output = 0;
  std::unique_ptr<SoundStream> stream;
  std::vector<ALuint> pieces;

  ~Voice() {
    if (!output) return;
    alSourceStop(output);
    alDeleteSources(1, &output);
    if (!pieces.empty()) alDeleteBuffers(ALsizei(pieces.size()), pieces.data());
  }

  void Begin(Device& device, bool silent) {
    alGetError();
    alGenSources(1, &output);
    if (alGetError() != AL_NO_ERROR) {
      output = 0;
      return;
    }
    alSourcef(output, AL_PITCH, pitch);
    if (sound->Streams()) {
      stream = std::make_unique<SoundStream>(sound->Bytes());
      pieces.resize(Pieces);
      alGenBuffers(Pieces, pieces.data());
      for (ALuint piece : pieces) Queue(piece);
    } else {
      alSourcei(output, AL_BUFFER, ALint(device.BufferOf(sound)));
      alSourcei(output, AL_LOOPING, loop);
    }
    Place();
    if (!silent) alSourcePlay(output);
  }

  void Queue(ALuint piece) {
    const size_t size = size_t(sound->Rate() * PieceLength) * size_t(sound->Channels());
    auto samples = stream->Read(size);
    if (samples.empty() && loop) {
      stream->Rewind();
      samples = stream->Read(size);
    }
    if (samples.empty()) return;
    alBufferData(piece, FormatOf(*sound), samples.data(), ALsizei(samples.size() * sizeof(int16_t)), sound->Rate());
    alSourceQueueBuffers(output, 1, &piece);
  }

  void Place() {
    const bool positional = source->positional && sound->Channels() == 1;
    const vec3 at = positional ? source->Where().Position() : vec3(0);
    alSourcei(output, AL_SOURCE_RELATIVE, !positional);
    alSource3f(output, AL_POSITION, at.x, at.y, at.z);
    alSourcef(output, AL_REFERENCE_DISTANCE, source->near);
    alSourcef(output, AL_MAX_DISTANCE, source->far);
    alSourcef(output, AL_GAIN, std::max(0.f, volume * source->Volume()));
  }

  void Hold(bool silent) const {
    if (!output) return;
    if (silent) alSourcePause(output);
    else alSourcePlay(output);
  }

  // False when it is over.
  bool GoOn(double seconds) {
    played += seconds * pitch;
    if (!output) return loop || played < sound->Length();
    Place();
    ALint done = 0, state = 0, left = 0;
    alGetSourcei(output, AL_BUFFERS_PROCESSED, &done);
    for (; stream && done > 0; --done) {
      ALuint piece = 0;
      alSourceUnqueueBuffers(output, 1, &piece);
      Queue(piece);
    }
    alGetSourcei(output, AL_SOURCE_STATE, &state);
    if (state == AL_PLAYING) return true;
    if (stream) alGetSourcei(output, AL_BUFFERS_QUEUED, &left);
    if (left > 0) alSourcePlay(output); // a hitch was longer than what lay ready
    return left > 0;
  }
};

Audio::Audio() = default;
Audio::~Audio() { voices_.clear(); }

bool Audio::OpenDevice() {
  auto opened = std::make_unique<Device>();
  opened->device = alcOpenDevice(nullptr);
  if (opened->device) opened->context = alcCreateContext(opened->device, nullptr);
  if (!opened->context || !alcMakeContextCurrent(opened->context)) {
    LogInfo("There is no sound device; the game stays silent.");
    return false;
  }
  alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
  device_ = std::move(opened);
  return true;
}

void Audio::OnStep(Step) {
  if (suspended_) return;
  const double seconds = World::Get().clock.UnscaledDelta();
  std::erase_if(voices_, [&](auto& voice) { return !voice->source || (!voice->paused && !voice->GoOn(seconds)); });
}

void Audio::Suspend(bool suspended) {
  if (std::exchange(suspended_, suspended) == suspended) return;
  for (auto& voice : voices_)
    if (!voice->paused) voice->Hold(suspended);
}

void Audio::Start(AudioSource& source, std::shared_ptr<const Sound> sound, float volume, float pitch, bool isClip) {
  const bool loop = isClip && source.loop;
  if (!sound || !source.Object().Active() || (suspended_ && !loop)) return;
  auto voice = std::make_unique<Voice>();
  voice->source = &source;
  voice->sound = std::move(sound);
  voice->volume = volume;
  voice->pitch = std::clamp(pitch, 0.1f, 10.f);
  voice->isClip = isClip;
  voice->loop = loop;
  if (device_) voice->Begin(*device_, suspended_);
  voices_.push_back(std::move(voice));
}

void Audio::Stop(const AudioSource& source, bool onlyClip) {
  std::erase_if(voices_, [&](auto& voice) { return voice->source == &source && (voice->isClip || !onlyClip); });
}

void Audio::SetPaused(const AudioSource& source, bool paused) {
  for (auto& voice : voices_)
    if (voice->source == &source && std::exchange(voice->paused, paused) != paused && !suspended_) voice->Hold(paused);
}

void AudioSource::Play(float pitch) {
  Use<Audio>().Stop(*this, true);
  Use<Audio>().Start(*this, clip, 1, pitch, true);
}
void AudioSource::PlayOnce(std::shared_ptr<const Sound> sound, float volume, float pitch) {
  Use<Audio>().Start(*this, std::move(sound), volume, pitch, false);
}
void AudioSource::Stop() { Use<Audio>().Stop(*this, false); }
void AudioSource::Pause() { Use<Audio>().SetPaused(*this, true); }
void AudioSource::Resume() { Use<Audio>().SetPaused(*this, false); }
bool AudioSource::Playing() const {
  auto& voices = Use<Audio>().voices_;
  return std::any_of(voices.begin(), voices.end(),
                     [&](auto& voice) { return voice->source == this && !voice->paused; });
}
bool AudioSource::Free() const {
  auto& voices = Use<Audio>().voices_;
  return std::none_of(voices.begin(), voices.end(), [&](auto& voice) { return voice->source == this; });
}

void AudioListener::OnLate() {
  if (!Use<Audio>().device_) return;
  const vec3 at = Where().Position(), forward = Where().Forward(), up = Where().Up();
  const float turn[] = {forward.x, forward.y, forward.z, up.x, up.y, up.z};
  alListener3f(AL_POSITION, at.x, at.y, at.z);
  alListenerfv(AL_ORIENTATION, turn);
}

} // namespace ember
