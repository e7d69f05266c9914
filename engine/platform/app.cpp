#include "engine/platform/app.h"
#include "engine/audio/audio.h"
#include "engine/content/content.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/temporary_folder.h"
#include "engine/input/input.h"
#include "engine/platform/device.h"
#include "engine/platform/folder_lock.h"
#include "engine/platform/unbiased_clock.h"
#include "engine/render/unseen.h"
#include "engine/world/camera.h"
#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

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
  --fps                    print at the end how fast it was, and on what machine
Any other option --NAME VALUE plays the command "NAME VALUE" at the start.
Commands:
  wait S | tap X,Y | press X,Y | drag X,Y X,Y S | wheel NOTCHES X,Y | shot FILE | key NAME | type TEXT | quit
  view X,Z [DISTANCE]                          looks at this place, from so far
  measure S [COMMAND]                          prints how fast the frames of so many seconds were, and what the longest
                                               did; the command is played in the first
  circle SPEED                                 moves the view round by so many units a second, 0: no more
  apart COMMAND; COMMAND ...                   a copy of the game plays them from this moment on; here nothing happens
)";

// Complains about anything that isn't written just so.
double NumberFrom(const std::string& text) {
  double number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size())
    throw std::runtime_error("\"" + text + "\" should be a number");
  return number;
}
vec2 PairFrom(const std::string& text, char between, const char* wanted) {
  const size_t middle = text.find(between);
  if (middle == text.npos) throw std::runtime_error("\"" + text + "\" should be " + wanted);
  return {NumberFrom(text.substr(0, middle)), NumberFrom(text.substr(middle + 1))};
}

// Of the thread that plays; the driver draws on others.
double OwnTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}
// Shows the last picture when the next one is due.
struct Presenter : System {
  static constexpr Step Steps[] = {Step::Draw};
  Window* window = nullptr;
  void OnStep(Step) override {
    if (window) window->Show();
  }
};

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
    else if (name == "--help") return std::fputs(Help, stdout), std::nullopt;
    else if (!name.starts_with("--")) throw std::runtime_error("\"" + name + "\" is no option; --help lists them");
    else if (i + 1 == count) throw std::runtime_error(name + " needs a value; see --help");
    else {
      const std::string value = arguments[++i];
      if (name == "--seconds") options.seconds = NumberFrom(value);
      else if (name == "--speed") options.speed = NumberFrom(value);
      else if (name == "--content") options.content = value;
      else if (name == "--save") options.save = value;
      else if (name == "--shot") shot = value;
      else if (name == "--tap") taps += "wait 1\ntap " + value + "\n";
      else if (name == "--do") options.script += value + "\n";
      else if (name == "--size") options.size = PairFrom(value, 'x', "WIDTHxHEIGHT");
      else if (name == "--script") {
        std::ifstream file(value);
        if (!file) throw std::runtime_error("there is no script " + value);
        options.script += std::string(std::istreambuf_iterator<char>(file), {}) + "\n";
      } else options.script = name.substr(2) + " " + value + "\n" + options.script;
    }
  }
  options.script += taps;
  if (!shot.empty()) { // at the end of the time, or when what the script began has had time to show
    options.script += options.seconds > 0 ? "until " + std::to_string(options.seconds) + "\n" : "wait 1\n";
    options.script += "shot " + shot + "\nquit\n";
    options.seconds = 0;
  }
  return options;
}

App::App(const AppOptions& options)
    : options_(options),
      folder_(options.save.empty() && options.way != AppOptions::Way::Window ? std::make_unique<TemporaryFolder>()
                                                                             : nullptr),
      lock_(std::make_unique<FolderLock>(options.save.empty() ? PersistentFolder() : Path(options.save))),
      window_(options.way == AppOptions::Way::Headless
                  ? nullptr
                  : std::make_unique<Window>(
                        Window::Options{options.title, options.size, options.way == AppOptions::Way::Offscreen})) {
  if (!options.save.empty()) SetPersistentFolder(options.save);
  Input& input = world_.Use<Input>();             // the first system: what it reads serves the whole frame
  world_.Use<Presenter>().window = window_.get(); // before anything draws
  input.SetScreenSize(window_ ? vec2(window_->PixelSize()) : vec2(options.size));
  Content& content = world_.Use<Content>(); // now, so that pools have their templates
  if (!options.content.empty()) content.SetFolder(options.content);
  world_.clock.SetSpeed(float(options.speed));
  if (options.way == AppOptions::Way::Window) world_.Use<Audio>().OpenDevice();
  else world_.Use<UnbiasedClock>().FollowFrames(DeviceDate());

  Command("wait",
          [this](const std::string& seconds) { waitUntil_ = world_.clock.UnscaledNow() + NumberFrom(seconds); });
  Command("until", [this](const std::string& seconds) { waitUntil_ = NumberFrom(seconds); });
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
  Command("wheel", [this](const std::string& arguments) {
    std::istringstream words(arguments);
    std::string notches, point;
    words >> notches >> point;
    world_.Use<Input>().ReportWheel(float(NumberFrom(notches)), Point(point));
  });
  Command("shot", [this](const std::string& file) {
    if (!window_) throw std::runtime_error("a headless run draws nothing; use --offscreen");
    shots_.push_back(file);
  });
  Command("view", [](const std::string& arguments) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) throw std::runtime_error("nothing can be seen yet");
    std::istringstream words(arguments);
    std::string place, far;
    words >> place >> far;
    const vec2 middle = PairFrom(place, ',', "X,Z");
    const vec3 at(middle.x, 0, middle.y);
    const vec3 eye = camera->Where().Position(), forward = camera->Where().Forward();
    const float distance =
        far.empty() ? glm::distance(eye, Ray{eye, forward}.Meet(vec3(0)).value_or(eye)) : float(NumberFrom(far));
    camera->Where().SetPosition(at - forward * distance);
  });
  Command("circle", [this](const std::string& speed) { circling_ = float(NumberFrom(speed)); });
  Command("measure", [this](const std::string& arguments) {
    const size_t end = std::min(arguments.find(' '), arguments.size());
    const std::string seconds = arguments.substr(0, end);
    Measure(NumberFrom(seconds));
    // From the next frame on: this one has begun already.
    PlayFirst("wait 0.001\n" + (end < arguments.size() ? arguments.substr(end + 1) + "\n" : "") + "wait " + seconds);
  });
  Command("key", [this](const std::string& name) { world_.Use<Input>().ReportKey(name); });
  Command("type", [this](const std::string& text) { world_.Use<Input>().ReportText(text); });
  Command("apart", [this](const std::string& commands) { PlayApart(commands); });
  Command("quit", [this](const std::string&) {
    script_.clear();
    world_.Quit();
  });
  Play(options.script);
}

App::~App() { frameUnseen = framePictured = false; }

void App::Command(std::string name, std::function<void(const std::string&)> run) { commands_[name] = std::move(run); }

void App::Play(const std::string& script) {
  std::istringstream lines(script);
  for (std::string line; std::getline(lines, line);) {
    line.erase(line.find_last_not_of(" \t\r") + 1);
    if (!line.empty() && line[0] != '#') script_.push_back(line);
  }
}
void App::PlayFirst(const std::string& script) {
  const auto rest = std::exchange(script_, {});
  Play(script);
  script_.insert(script_.end(), rest.begin(), rest.end());
}

// When it draws, the driver must do without threads of its own: LP_NUM_THREADS=0.
void App::PlayApart(const std::string& commands) {
  HearFromCopies(std::thread::hardware_concurrency());
  std::fflush(nullptr);
  const pid_t copy = fork();
  if (copy < 0) throw std::runtime_error("there is no room for another copy of the game");
  if (copy > 0) return copies_.push_back(copy);
  std::optional<TemporaryFolder> saved(std::in_place); // what it saves is its own
  const LogListener strict([this](const LogLine& line) { failed_ |= line.level == LogLevel::Exception; });
  failed_ = false;
  copies_.clear();
  script_.clear();
  std::istringstream all(commands);
  for (std::string command; std::getline(all >> std::ws, command, ';');) Play(command);
  Play("quit");
  while (Frame()) {}
  if (failed_) LogError("apart " + commands + ": failed");
  std::fflush(nullptr);
  PrintLogFrom(LogLevel::Exception); // a worker may just be saving
  saved.reset();
  _exit(failed_);
}
void App::HearFromCopies(size_t left) {
  for (; copies_.size() > left; copies_.pop_front()) {
    int result = 0;
    waitpid(copies_.front(), &result, 0);
    failed_ |= result != 0;
  }
}

vec2 App::Point(const std::string& text) const {
  const vec2 point = PairFrom(text, ',', "X,Y");
  return {point.x, World::Get().Use<Input>().ScreenSize().y - point.y};
}

// False when the next command has to wait for a later frame.
bool App::PlayNext() {
  try {
    if (busy_ && busy_()) return false;
    busy_ = nullptr;
    if (script_.empty() || !shots_.empty() || world_.clock.UnscaledNow() < waitUntil_ - 1e-9) return false;
    line_ = script_.front();
    script_.pop_front();
    const size_t space = line_.find(' ');
    const auto command = commands_.find(line_.substr(0, space));
    if (command == commands_.end()) throw std::runtime_error("there is no such command; --help lists them");
    command->second(space == line_.npos ? "" : line_.substr(space + 1));
    return true;
  } catch (const std::exception& error) { LogError(line_ + ": " + error.what()); }
  busy_ = nullptr;
  failed_ = true;
  world_.Quit();
  return false;
}

// On a busy machine the processor's time tells more than frames a second.
void App::Measure(double seconds) {
  measured_.emplace();
  measuring_ = [this, end = world_.clock.UnscaledNow() + seconds, started = RealTime(), used = std::clock()] {
    if (world_.clock.UnscaledNow() < end) return;
    auto frames = *std::exchange(measured_, std::nullopt);
    if (frames.empty()) return;
    const double passed = RealTime() - started, all = double(std::clock() - used) / CLOCKS_PER_SEC;
    double own = 0, longestOwn = 0;
    for (const Measured& frame : frames) own += frame.work, longestOwn = std::max(longestOwn, frame.work);
    std::ranges::sort(frames, std::greater(), &Measured::length);
    const auto count = double(frames.size());
    std::printf("%.1f frames/s, half of them within %.1f ms, one in a hundred takes %.1f ms or more, the longest %.1f "
                "ms; %.1f ms of the processor's time a frame, %.1f of them in the main thread, there at most %.1f\n",
                count / passed, frames[frames.size() / 2].length * 1000, frames[frames.size() / 100].length * 1000,
                frames[0].length * 1000, all * 1000 / count, own * 1000 / count, longestOwn * 1000);
    // What only waits may do so for the machine: those in which the main thread worked the most tell more.
    for (auto by : {&Measured::length, &Measured::work}) {
      std::ranges::sort(frames, std::greater(), by);
      std::puts(by == &Measured::length ? "The longest frames:" : "Those in which the main thread did the most:");
      for (const Measured& frame : std::span(frames).first(std::min<size_t>(5, frames.size()))) {
        std::printf("  at %.2f s %.1f ms, the main thread's own %.1f:", frame.at, frame.length * 1000,
                    frame.work * 1000);
        for (const Timed::Share& share : frame.shares)
          if (share.seconds > .0005) std::printf(" %s %.1f,", share.what.c_str(), share.seconds * 1000);
        std::puts("");
      }
    }
  };
}

bool App::Frame() {
  const double began = RealTime(), work = OwnTime();
  const bool measured = measured_.has_value();
  if (measured) Timed::Begin();
  while (PlayNext()) {}
  if (window_ && !window_->ReadEvents(world_)) world_.Quit();
  double passed = SimulatedFrame;
  if (options_.way == AppOptions::Way::Window) {
    const double now = RealTime();
    passed = frames_ == 0 ? SimulatedFrame : now - lastFrame_;
    lastFrame_ = now;
  }
  if (const Ref<Camera> camera = Camera::Main(); camera && circling_ != 0) {
    const float angle = float(world_.clock.UnscaledNow()) * 2;
    camera->Where().SetPosition(camera->Where().Position() +
                                vec3(std::cos(angle), 0, std::sin(angle)) * (circling_ * float(passed)));
  }
  frameUnseen = options_.way != AppOptions::Way::Window && !options_.measure && !measured_ && shots_.empty();
  framePictured = !shots_.empty();
  world_.Frame(passed);
  ++frames_;
  if (window_ && !frameUnseen) {
    // What nobody has looked at moves again once it has been drawn.
    constexpr int UntilAllMoves = 3;
    if (!shots_.empty() && ++drawn_ == UntilAllMoves) {
      for (auto& file : std::exchange(shots_, {})) failed_ |= !window_->SavePng(file);
      drawn_ = 0;
    }
    window_->Drawn();
  }
  if (measured) {
    auto shares = Timed::End();
    measured_->push_back({world_.clock.UnscaledNow(), RealTime() - began, OwnTime() - work, std::move(shares)});
    measuring_();
  }
  if (options_.way == AppOptions::Way::Window)
    std::this_thread::sleep_for(std::chrono::duration<double>(lastFrame_ + ShortestFrame - RealTime()));
  if (options_.seconds > 0 && world_.clock.UnscaledNow() >= options_.seconds) world_.Quit();
  return !world_.Quitting();
}

int App::Run() {
  const double started = RealTime();
  double longest = 0;
  for (double before = started, now; Frame(); before = now) {
    now = RealTime();
    if (frames_ > 1) longest = std::max(longest, now - before); // the first one prepares everything
  }
  if (options_.way != AppOptions::Way::Window && !failed_ && (busy_ || !script_.empty())) {
    LogError((busy_ ? line_ : script_.front()) + ": the time was over before this could be done");
    failed_ = true;
  }
  HearFromCopies(0);
  world_.SetFocus(false);
  world_.SetPaused(true);
  if (options_.measure) {
    std::printf("%.1f frames/s, the longest %.1f ms\n", double(frames_) / (RealTime() - started), longest * 1000);
    std::printf("memory in use: %d MB\n", int(UsedMemory() >> 20));
    for (const Fact& fact : DeviceFacts()) std::printf("%s: %s\n", fact.name.c_str(), fact.value.c_str());
  }
  return failed_;
}

} // namespace ember
