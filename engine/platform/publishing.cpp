/*
 * Plays the publisher's part locally: a video is a timer with an event at either end, analytics
 * are counted and logged, and addresses go to a replaceable browser function. One video at most
 * runs at a time, held in video_, and EndVideo is the one way out of it, for the timer as well as
 * for whoever leaves early.
 */
#include "engine/platform/publishing.h"
#include "engine/core/log.h"
#include "engine/core/timers.h"
#include <SDL_misc.h>

namespace ember {

Publishing::Publishing() : browser([](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }) {}

bool Publishing::VideoReady(const std::string&) const { return videosReady && !video_; }

void Publishing::ShowVideo(std::string placement, std::function<void()> finished) {
  if (!VideoReady(placement)) return LogWarning("No video is ready for " + placement + ".");
  // Unscaled, so that the video also ends while game time stands still.
  video_ = Video{std::move(finished), After(
                                          *this, VideoSeconds, [this] { EndVideo(true); }, TimeKind::Unscaled)};
  videoShown(placement);
}

void Publishing::EndVideo(bool watched) {
  if (!video_) return;
  // Emptied before anyone is told, so that a listener or the reward may show the next video and a
  // second call does nothing.
  const Video video = *std::exchange(video_, std::nullopt);
  // Otherwise the timer of a video left early could end the one after it.
  Cancel(video.timer);
  videoOver();
  if (watched && video.finished) video.finished();
}

void Publishing::EntryAdvertisement(const std::string& scene) { Send(scene); }

void Publishing::Send(const std::string& event, const Parameters& parameters) {
  ++sent[event];
  std::string line = "event " + event;
  for (auto& [name, value] : parameters) line += " " + name + "=" + value;
  LogInfo(line);
}

void Publishing::Exit(const std::string& why) {
  if (World::Get().Quitting()) return; // he knows
  World::Get().Quit();
  if (why.empty()) return;
  LogError(why);
  if (tell) tell(why);
}

bool Publishing::OpenAddress(const std::string& address) {
  if (address.starts_with("https://") || address.starts_with("http://")) return browser(address);
  LogError("This is no address of the web: " + address);
  return false;
}

} // namespace ember
