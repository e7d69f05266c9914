/*
 * Turns a command line into a running game. Parse gathers the options and puts all commands into
 * one script text, the constructor sets up the world's systems from them, and Run repeats Frame
 * until the world quits. Only a run in a window goes by real time; the others count each frame as
 * 1/60 of a second, however long it took. Failures of the script, of publishing and of saving a
 * picture meet in script.failed, which becomes the result of Run.
 */
#include "engine/platform/app.h"
#include "engine/audio/audio.h"
#include "engine/content/content.h"
#include "engine/core/temporary_folder.h"
#include "engine/input/input.h"
#include "engine/platform/copies.h"
#include "engine/platform/device.h"
#include "engine/platform/folder_lock.h"
#include "engine/platform/frame_times.h"
#include "engine/platform/publishing.h"
#include "engine/platform/script.h"
#include "engine/platform/unbiased_clock.h"
#include "engine/render/unseen.h"
#include <chrono>
#include <cstdio>
#include <fstream>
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
  --script FILE            play the commands of a file, one a line; from - one reads them as one goes, and time stands
                           still until the next one comes
  --do "COMMAND"           play one command; may be repeated
  --size WIDTHxHEIGHT      of the screen (720x1280)
  --speed N                how fast time runs (1)
  --content FOLDER         the packed content
  --save FOLDER            where the game is saved. Without it, a run that plays commands or has no window is a new
                           game that isn't kept
  --fps                    print at the end how fast it was, and on what machine
Any other option --NAME VALUE plays the command "NAME VALUE" at the start.
Commands:
)";

// Shows the last picture when the next one is due.
struct Presenter : System {
  static constexpr Step Steps[] = {Step::Draw};
  // Null in a headless run, which has nothing to show.
  Window* window = nullptr;
  void OnStep(Step) override {
    if (window) window->Show();
  }
};

// Commands cheat: they stay out of the saved game that one plays, unless its folder is named.
bool Throwaway(const AppOptions& options) {
  // Taps, pictures and unknown options end up in the script as well, so even a run in a window
  // with just --shot counts as throwaway unless --save is given.
  return options.save.empty() && (options.way != AppOptions::Way::Window || !options.script.empty() || options.asks);
}

} // namespace

// Answers nothing after --help, when there is no game to run, and throws on an argument it can't
// use. The order matters for commands: those from --do and --script play as given, the taps after
// them, a picture last.
std::optional<AppOptions> AppOptions::Parse(int count, char** arguments) {
  AppOptions options;
  std::string shot, taps;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (name == "--offscreen") options.way = Way::Offscreen;
    else if (name == "--headless") options.way = Way::Headless;
    else if (name == "--fps") options.measure = true;
    else if (name == "--help") {
      std::fputs(Help, stdout);
      ScriptCommand::PrintAll();
      return std::nullopt;
    } else if (!name.starts_with("--")) throw std::runtime_error("\"" + name + "\" is no option; --help lists them");
    else if (i + 1 == count) throw std::runtime_error(name + " needs a value; see --help");
    else {
      // Whatever matches no name below becomes a command in front of the script: --level 3 plays
      // "level 3" first. Of several such options the last one given plays first.
      const std::string value = arguments[++i];
      if (name == "--seconds") options.seconds = NumberFrom(value);
      else if (name == "--speed") options.speed = NumberFrom(value);
      else if (name == "--content") options.content = value;
      else if (name == "--save") options.save = value;
      else if (name == "--shot") shot = value;
      else if (name == "--tap") taps += "wait 1\ntap " + value + "\n";
      else if (name == "--do") options.script += value + "\n";
      else if (name == "--size") options.size = PairFrom(value, 'x', "WIDTHxHEIGHT");
      else if (name == "--script" && value == "-") options.asks = true;
      else if (name == "--script") {
        std::ifstream file(value);
        if (!file) throw std::runtime_error("there is no script " + value);
        options.script += std::string(std::istreambuf_iterator<char>(file), {}) + "\n";
      } else options.script = name.substr(2) + " " + value + "\n" + options.script;
    }
  }
  // Each tap brings its own wait, so two of them come one after the other, a second apart.
  options.script += taps;
  if (!shot.empty()) { // at the end of the time, or when what the script began has had time to show
    // With --seconds 5 and a picture the script ends in until, shot and quit. The limit is then
    // cleared, because Frame would otherwise quit at that same moment, before the picture is
    // saved.
    options.script += options.seconds > 0 ? "until " + std::to_string(options.seconds) + "\n" : "wait 1\n";
    options.script += "shot " + shot + "\nquit\n";
    options.seconds = 0;
  }
  return options;
}

App::App(const AppOptions& options)
    : options_(options), folder_(Throwaway(options) ? std::make_unique<TemporaryFolder>() : nullptr),
      lock_(std::make_unique<FolderLock>(options.save.empty() ? PersistentFolder() : Path(options.save))),
      window_(options.way == AppOptions::Way::Headless
                  ? nullptr
                  : std::make_unique<Window>(
                        Window::Options{options.title, options.size, options.way == AppOptions::Way::Offscreen})) {
  // The lock above is given the named folder directly, as this call comes only after it.
  if (!options.save.empty()) SetPersistentFolder(options.save);
  Input& input = world_.Use<Input>();             // the first system: what it reads serves the whole frame
  world_.Use<Presenter>().window = window_.get(); // before anything draws
  // Without a window the size from the options stands in, so that taps have a screen to refer to.
  input.SetScreenSize(window_ ? vec2(window_->PixelSize()) : vec2(options.size));
  Content& content = world_.Use<Content>(); // now, so that pools have their templates
  if (!options.content.empty()) content.SetFolder(options.content);
  world_.clock.SetSpeed(float(options.speed));
  if (options.way == AppOptions::Way::Window) world_.Use<Audio>().OpenDevice();
  if (options.way != AppOptions::Way::Window || options.asks) world_.Use<UnbiasedClock>().FollowFrames(DeviceDate());

  Script& script = world_.Use<Script>();
  Publishing& publishing = world_.Use<Publishing>();
  // Every failure counts for the result, but only a run in a window has someone to tell. The
  // references stay good because the systems belong to world_.
  publishing.tell = [this, &script](const std::string& why) {
    script.failed = true;
    if (options_.way == AppOptions::Way::Window) window_->Tell(why);
  };
  content.damaged.Listen(running_, [this, &publishing](const std::string&) { publishing.Exit(options_.damaged); });
  script.Play(options.script);
  script.asks = options.asks;
  script.alone = options.way != AppOptions::Way::Window;
  // Lets the script run whole frames by itself. It holds this App's address, so the App must stay
  // where it is.
  script.frame = [this] { return Frame(); };
}

// Frame sets both flags anew each time; clearing them here keeps the values of the last frame from
// outliving the App.
App::~App() { frameUnseen = framePictured = false; }

// Runs one frame and answers whether another should follow. A request to quit doesn't cut the
// frame short: it is still played to the end.
bool App::Frame() {
  Script& script = world_.Use<Script>();
  FrameTimes& times = world_.Use<FrameTimes>();
  const bool inWindow = options_.way == AppOptions::Way::Window;
  times.BeginFrame();
  // Comes before the flags below are set, since a command may ask for a picture and this frame
  // must then be drawn.
  script.PlayDue();
  if (window_ && !window_->ReadEvents(world_)) world_.Quit();
  // A fixed step makes runs without a window independent of the speed of the machine. The first
  // frame in a window takes it too, as there is no earlier time to subtract.
  double passed = SimulatedFrame;
  if (inWindow) {
    const double now = RealTime();
    if (frames_ > 0) passed = now - lastFrame_;
    lastFrame_ = now;
  }
  framePictured = !script.picture.empty();
  // Must be known before the world's frame, which does the drawing. Frames that are being measured
  // count as seen, or the figures would leave out the cost of drawing.
  frameUnseen = !inWindow && !options_.measure && !times.Measuring() && !framePictured;
  world_.Frame(passed);
  ++frames_;
  if (window_ && !frameUnseen) {
    // What nobody has looked at moves again once it has been drawn.
    constexpr int UntilAllMoves = 3;
    // Counts only frames with a picture pending and saves on the third. The exchange empties the
    // request, so the next frame doesn't save it again.
    if (framePictured && ++drawn_ == UntilAllMoves) {
      script.failed |= !window_->SavePng(std::exchange(script.picture, {}));
      drawn_ = 0;
    }
    window_->Drawn();
  }
  times.EndFrame();
  // Fills the frame up to 10 ms from its start: after 4 ms of work it sleeps 6. When the time is
  // already over the duration is negative and the sleep returns at once.
  if (inWindow) std::this_thread::sleep_for(std::chrono::duration<double>(lastFrame_ + ShortestFrame - RealTime()));
  if (options_.seconds > 0 && world_.clock.UnscaledNow() >= options_.seconds) world_.Quit();
  return !world_.Quitting();
}

int App::Run() {
  const double started = RealTime();
  double longest = 0;
  // Measures from the end of one frame to the end of the next, so the sleep is part of it. The
  // last frame, which answers false, is left out.
  for (double before = started, now; Frame(); before = now) {
    now = RealTime();
    if (frames_ > 1) longest = std::max(longest, now - before); // the first one prepares everything
  }
  Script& script = world_.Use<Script>();
  if (options_.way != AppOptions::Way::Window) script.MustBeOver();
  world_.Use<Copies>().HearFrom();
  world_.SetFocus(false);
  world_.SetPaused(true);
  if (options_.measure) {
    // The average covers all frames, with the slow first one and the closing steps above; only the
    // longest time leaves the first one out.
    std::printf("%.1f frames/s, the longest %.1f ms\n", double(frames_) / (RealTime() - started), longest * 1000);
    std::printf("memory in use: %d MB\n", int(UsedMemory() >> 20));
    for (const Fact& fact : DeviceFacts()) std::printf("%s: %s\n", fact.name.c_str(), fact.value.c_str());
  }
  // As an exit code this is 0 when all went well, and 1 after a failure.
  return script.failed;
}

} // namespace ember
