/*
 * Measures, levels and encodes interleaved audio. `Level` derives one gain for the whole sound
 * from its loudest tenth of a second, then eases down whatever that gain pushed too high. `ToOgg`
 * reads the values as they are and builds the Ogg file in memory, so any levelling has to come
 * before it.
 */
#include "tools/pack/sound/samples.h"
#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace ember::pack {
namespace {
constexpr float HighestPeak = 0.89f; // -1 dB; the codec overshoots a little
}

float Samples::Peak() const {
  float peak = 0;
  for (float value : values) peak = std::max(peak, std::abs(value));
  return peak;
}

float Samples::Loudness() const {
  const size_t window = size_t(SampleRate / 10 * channels);
  // Silence or empty input ends at -120 dB instead of the logarithm of zero.
  double loudest = 1e-12;
  // Windows overlap by half, so a burst cut by the end of one lies more fully in the next. Shorter
  // ones at the end are still divided by the full length and count as quieter.
  for (size_t start = 0; start < values.size(); start += window / 2) {
    double power = 0;
    // Ears hardly hear the deep end: a first difference takes it out below some 200 Hz.
    float slow = 0;
    for (size_t i = start; i < std::min(values.size(), start + window); ++i) {
      slow += (values[i] - slow) * 0.03f;
      power += double(values[i] - slow) * double(values[i] - slow);
    }
    loudest = std::max(loudest, power / double(window));
  }
  return float(10 * std::log10(loudest));
}

// Turns down what would stick out, a few milliseconds ahead and after, so gently that one doesn't hear it.
void Samples::SoftenPeaks() {
  // `least` gets, for each frame, the smallest factor wanted by a loud value within 176 frames.
  // Further than that from both ends, a peak of 1.78 has .5 or less all around it, so the average
  // over 353 frames brings it to .89 or below.
  const size_t frames = Frames(), width = size_t(SampleRate / 250), each = size_t(channels);
  std::vector<float> least(frames, 1), gain(frames);
  for (size_t i = 0; i < values.size(); ++i)
    if (const float size = std::abs(values[i]); size > HighestPeak)
      for (size_t frame = i / each - std::min(i / each, width); frame < std::min(frames, i / each + width + 1); ++frame)
        least[frame] = std::min(least[frame], HighestPeak / size);
  double sum = 0; // of `least` from `width` frames before to `width` after
  const auto at = [&](ptrdiff_t frame) { return frame < 0 || frame >= ptrdiff_t(frames) ? 1.f : least[size_t(frame)]; };
  const auto reach = ptrdiff_t(width);
  for (ptrdiff_t frame = -reach; frame < reach; ++frame) sum += double(at(frame));
  // The sum enters one frame short of a full window: each turn adds the newest frame, uses the
  // sum, then drops the oldest.
  for (ptrdiff_t frame = 0; frame < ptrdiff_t(frames); ++frame) {
    sum += double(at(frame + reach));
    gain[size_t(frame)] = float(sum / double(2 * width + 1));
    sum -= double(at(frame - reach));
  }
  // One gain for all channels of a frame keeps the stereo balance.
  for (size_t i = 0; i < values.size(); ++i) values[i] *= gain[i / each];
}

void Samples::Level(float loudness) {
  if (Peak() <= 0) return;
  // Divided by 20 because this scales amplitude: from -22 to -16 dB is a factor of about 2.
  const float gain = std::pow(10.f, (loudness - Loudness()) / 20);
  for (float& value : values) value *= gain;
  SoftenPeaks();
}

std::string ToOgg(const Samples& samples, float quality) {
  std::string ogg;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_info_init(&info);
  if (vorbis_encode_init_vbr(&info, samples.channels, SampleRate, quality))
    throw std::runtime_error("the Vorbis encoder doesn't take these settings");
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1); // always the same number: the same text gives the same bytes

  const auto take = [&](bool flush) {
    ogg_page page;
    while (flush ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page)) {
      ogg.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
      ogg.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    }
  };
  ogg_packet packet, comments, codes;
  vorbis_analysis_headerout(&state, &comment, &packet, &comments, &codes);
  for (ogg_packet* header : {&packet, &comments, &codes}) ogg_stream_packetin(&stream, header);
  // Flushing closes the page, so that the audio begins on a fresh one, as Vorbis demands.
  take(true);

  for (size_t frame = 0;;) {
    const size_t count = std::min<size_t>(4096, samples.Frames() - frame);
    float** buffer = vorbis_analysis_buffer(&state, int(std::max<size_t>(count, 1)));
    for (size_t i = 0; i < count; ++i)
      for (int c = 0; c < samples.channels; ++c)
        buffer[c][i] = samples.values[(frame + i) * size_t(samples.channels) + size_t(c)];
    vorbis_analysis_wrote(&state, int(count)); // 0 ends it
    frame += count;
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      while (vorbis_bitrate_flushpacket(&state, &packet)) {
        ogg_stream_packetin(&stream, &packet);
        take(false);
      }
    }
    if (count == 0) break;
  }
  take(true);

  // Taken down in reverse: the block refers to the state, and the state to the info.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return ogg;
}

} // namespace ember::pack
