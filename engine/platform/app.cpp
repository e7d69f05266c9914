#include "engine/platform/app.h"
#include "engine/audio/audio.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/temporary_folder.h"
#include "engine/input/input.h"
#include "engine/platform/unbiased_clock.h"
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <thread>

namespace ember {
namespace {

constexpr double SimulatedFrame = 1 / 60.0;
// The screen sets the pace. One that is much faster, or holds nothing back, would only drain the battery.
constexpr double ShortestFrame = 1 / 100.0;

constexpr const char* Help = R"(Ways to run:
  (none)                   in a window
  --offscreen              without a display; for pictures
  --headless               without drawing
Options:
  --seconds N              end after N seconds of play
  --shot FILE.png          save a picture at the end
  --tap X,Y                tap there after a second; may be repeated
  --script FILE            play the commands of a file, one a line
  --do "COMMAND"           play one command; may be repeated
  --size WIDTHxHEIGHT      of the screen (720x1280)
  --speed N                how fast time runs (1)
  --content FOLDER         the packed content
  --save FOLDER            where the game is saved; without a window it is a new game each time unless you say so
  --fps                    print frames per second at the end
Commands: wait S | tap X,Y | press X,Y | drag X,Y X,Y S | shot FILE | key NAME | type TEXT | quit,
and those of the game; --do help lists them
Any other option --NAME VALUE plays the command "NAME VALUE" at the start.
)";

double RealTime() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

} // namespace

std::optional<AppOptions> AppOptions::Parse(int count, char** arguments) {
  AppOptions options;
  std::string shot, taps;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (name == "--offscreen") options.way = Way::Offscreen;
    else if (name == "--headless") options.way = Way::Headless;
    else if (name == "--fps") options.measure = true;
    else if (name == "--help" || name.rfind("--", 0) != 0 || i + 1 == count) {
      std::fputs(Help, name == "--help" ? stdout : stderr);
      return {};
    } else {
      const std::string value = arguments[++i];
      if (name == "--seconds") options.seconds = std::atof(value.c_str());
      else if (name == "--speed") options.speed = std::atof(value.c_str());
      else if (name == "--content") options.content = value;
      else if (name == "--save") options.save = value;
      else if (name == "--shot") shot = value;
      else if (name == "--tap") taps += "wait 1\ntap " + value + "\n";
      else if (name == "--do") options.script += value + "\n";
      else if (name == "--size") std::sscanf(value.c_str(), "%dx%d", &options.size.x, &options.size.y);
      else if (name == "--script") {
        std::ifstream file(value);
        if (!file) return std::fprintf(stderr, "There is no script %s.\n", value.c_str()), std::nullopt;
        options.script += std::string(std::istreambuf_iterator<char>(file), {}) + "\n";
      } else options.script = name.substr(2) + " " + value + "\n" + options.script;
    }
  }
  options.script += taps;
  if (!shot.empty()) { // at the end of the time, or of the script
    options.script += options.seconds > 0 ? "until " + std::to_string(options.seconds) + "\n" : "";
    options.script += "shot " + shot + "\nquit\n";
    options.seconds = 0;
  }
  return options;
}

App::App(const AppOptions& options)
    : options_(options),
      folder_(options.save.empty() && options.way != AppOptions::Way::Window ? std::make_unique<TemporaryFolder>()
                                                                             : nullptr),
      window_(options.way == AppOptions::Way::Headless
                  ? nullptr
                  : std::make_unique<Window>(
                        Window::Options{options.title, options.size, options.way == AppOptions::Way::Offscreen})) {
  if (!options.save.empty()) SetPersistentFolder(options.save);
  Input& input = world_.Use<Input>(); // the first system: what it reads serves the whole frame
  input.SetScreenSize(window_ ? vec2(window_->PixelSize()) : vec2(options.size));
  Content& content = world_.Use<Content>(); // now, so that pools have their templates
  if (!options.content.empty()) content.SetFolder(options.content);
  world_.clock.SetSpeed(float(options.speed));
  if (options.way == AppOptions::Way::Window) world_.Use<Audio>().OpenDevice();
  else world_.Use<UnbiasedClock>().FollowFrames(DeviceDate());

  Command("wait",
          [this](const std::string& seconds) { waitUntil_ = world_.clock.UnscaledNow() + std::atof(seconds.c_str()); });
  Command("until", [this](const std::string& seconds) { waitUntil_ = std::atof(seconds.c_str()); });
  Command("press",
          [this](const std::string& point) { world_.Use<Input>().Report(0, TouchPhase::Began, Point(point)); });
  Command("tap", [this](const std::string& point) {
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) world_.Use<Input>().Report(0, phase, Point(point));
    waitUntil_ = world_.clock.UnscaledNow() + 0.1;
  });
  Command("drag", [this](const std::string& arguments) {
    std::istringstream words(arguments);
    std::string from, to;
    double seconds = 0.3;
    words >> from >> to >> seconds;
    Input& input = world_.Use<Input>();
    const double start = world_.clock.UnscaledNow();
    const vec2 a = Point(from), b = Point(to);
    input.Report(0, TouchPhase::Began, a);
    busy_ = [=, this, &input] {
      const double part = seconds > 0 ? std::min((world_.clock.UnscaledNow() - start) / seconds, 1.0) : 1;
      input.Report(0, part < 1 ? TouchPhase::Moved : TouchPhase::Ended, glm::mix(a, b, float(part)));
      return part < 1;
    };
  });
  Command("shot", [this](const std::string& file) { shots_.push_back(file); });
  Command("key", [this](const std::string& name) { world_.Use<Input>().ReportKey(name); });
  Command("type", [this](const std::string& text) { world_.Use<Input>().ReportText(text); });
  Command("quit", [this](const std::string&) { world_.Quit(); });
  Play(options.script);
}

App::~App() = default;

void App::Command(std::string name, std::function<void(const std::string&)> run) { commands_[name] = std::move(run); }

void App::Play(const std::string& script) {
  std::istringstream lines(script);
  for (std::string line; std::getline(lines, line);)
    if (!line.empty() && line[0] != '#') script_.push_back(line);
}

vec2 App::Point(const std::string& text) const {
  vec2 point(0);
  std::sscanf(text.c_str(), "%f,%f", &point.x, &point.y);
  return {point.x, World::Get().Use<Input>().ScreenSize().y - point.y};
}

// False when the next command has to wait for a later frame.
bool App::PlayNext() {
  if (busy_) {
    if (busy_()) return false;
    busy_ = nullptr;
  }
  if (script_.empty() || !shots_.empty() || world_.clock.UnscaledNow() < waitUntil_ - 1e-9) return false;
  const std::string line = script_.front();
  script_.pop_front();
  const size_t space = line.find(' ');
  auto command = commands_.find(line.substr(0, space));
  if (command == commands_.end()) {
    LogError("There is no command \"" + line + "\".");
    world_.Quit();
    return false;
  }
  command->second(space == line.npos ? "" : line.substr(space + 1));
  return true;
}

bool App::Frame() {
  while (PlayNext()) {}
  if (window_ && !window_->ReadEvents(world_)) world_.Quit();
  double passed = SimulatedFrame;
  if (options_.way == AppOptions::Way::Window) {
    const double now = RealTime();
    passed = frames_ == 0 ? SimulatedFrame : now - lastFrame_;
    lastFrame_ = now;
  }
  world_.Frame(passed);
  ++frames_;
  if (window_) {
    for (auto& file : std::exchange(shots_, {})) window_->SavePng(file);
    window_->Show();
  }
  if (options_.way == AppOptions::Way::Window)
    std::this_thread::sleep_for(std::chrono::duration<double>(lastFrame_ + ShortestFrame - RealTime()));
  if (options_.seconds > 0 && world_.clock.UnscaledNow() >= options_.seconds) world_.Quit();
  return !world_.Quitting();
}

int App::Run() {
  started_ = RealTime();
  while (Frame()) {}
  world_.SetFocus(false);
  world_.SetPaused(true);
  if (options_.measure) std::printf("%.1f frames/s\n", double(frames_) / (RealTime() - started_));
  return 0;
}

} // namespace ember
