// What the shop that publishes the game offers it: rewarded videos, entry advertisements, analytics, facts about the
// application. On a desk this stands in for it: a video is a card that lasts 3 seconds, events are counted.
#pragma once
#include "engine/core/ordered_map.h"
#include "engine/core/world.h"

namespace ember {

class Publishing : public System {
public:
  static constexpr std::array<Step, 0> Steps = {};
  static constexpr double VideoSeconds = 3;
  void OnStep(Step) override {}

  // ---- rewarded videos ----
  bool VideoReady(const std::string& scene) const;
  bool VideoRuns() const { return video_.has_value(); }
  // `finished` is called when the video was watched to its end, and never otherwise. Whoever asked for it may be gone
  // by then, and the player has still earned the reward: hold objects by a Ref.
  void ShowVideo(std::string placement, std::function<void()> finished);

  // The game draws the card between these two and may offer to leave.
  Event<const std::string&> videoShown; // its placement
  Event<> videoOver;
  void EndVideo(bool watched);
  bool videosReady = true; // for tests and developers

  // ---- told to the publisher, who never answers ----
  using Parameters = OrderedMap<std::string, std::string>;
  void EntryAdvertisement(const std::string& scene);
  void Send(const std::string& event, const Parameters& parameters = {});
  OrderedMap<std::string, int> sent;   // how often each event and entry was
  Event<const std::string&> milestone; // of play, by its name; nobody listens here

  // ---- the application ----
  struct Application {
    std::string name = "Embershore", version = "1.0.0", identifier = "embershore", installer;
  } application;
  // Ends it. The player is told why, if there is something to tell.
  void Exit(const std::string& why = "");
  std::function<void(const std::string&)> tell;
  // In the device's browser; only addresses of the web. False when it can't.
  bool OpenAddress(const std::string& address);
  std::function<bool(const std::string&)> browser;
  Publishing();

private:
  struct Video {
    std::function<void()> finished;
    int64_t timer;
  };
  std::optional<Video> video_;
};

} // namespace ember
