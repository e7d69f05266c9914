// Runs a world in one of three ways: in a window, offscreen for pictures, or headless without any drawing. A script
// can play it in each of them.
#pragma once
#include "engine/core/timed.h"
#include "engine/core/world.h"
#include "engine/platform/window.h"
#include <deque>
#include <optional>

namespace ember {

struct AppOptions {
  enum class Way { Window, Offscreen, Headless } way = Way::Window;
  std::string title = "Embershore";
  std::string content; // the packed content; beside the program when empty
  std::string save;    // folder of the saved game; when empty, simulated runs have one of their own that ends with them
  ivec2 size{720, 1280};
  double seconds = 0; // ends after this much game time; 0: when the window closes
  double speed = 1;
  std::string script;   // commands, one a line; see App::Play
  bool measure = false; // prints at the end how fast it was

  // Reads the command line. Gives none when it asked for help, which is printed. Throws std::runtime_error that says
  // what is wrong.
  static std::optional<AppOptions> Parse(int count, char** arguments);
};

struct TemporaryFolder;
class FolderLock;

class App {
public:
  explicit App(const AppOptions& options);
  ~App();

  World& GetWorld() { return world_; }
  bool Draws() const { return window_ != nullptr; }

  // Commands of a script. The engine's own:
  //   wait SECONDS        tap X,Y          press X,Y       drag X,Y X,Y SECONDS
  //   wheel NOTCHES X,Y   shot FILE.png    key NAME        type TEXT       quit
  // Points are pixels of the picture from its top left.
  void Command(std::string name, std::function<void(const std::string& arguments)> run);
  void Play(const std::string& script);
  void PlayFirst(const std::string& script); // before what is left of it
  // For commands that take their time: the script goes on when this says false. It is asked once a frame.
  void Wait(std::function<bool()> busy) { busy_ = std::move(busy); }

  // Frames until the window closes, the script quits or the time is over. Returns what the program should: 1 when
  // something in the script has failed.
  int Run();
  // One frame. Simulated ways take steps of 1/60 s and never wait.
  bool Frame();

private:
  bool PlayNext();
  void Measure(double seconds);
  void PlayApart(const std::string& commands);
  void HearFromCopies(size_t left);
  vec2 Point(const std::string& text) const;

  AppOptions options_;
  std::unique_ptr<TemporaryFolder> folder_;
  std::unique_ptr<FolderLock> lock_; // until the world has written its last file
  std::unique_ptr<Window> window_;   // outlives what the world has drawn with
  World world_;
  std::unordered_map<std::string, std::function<void(const std::string&)>> commands_;
  std::deque<std::string> script_;
  std::string line_; // the command that the script has come to
  std::vector<std::string> shots_;
  std::function<bool()> busy_; // the running command, until it returns false
  float circling_ = 0;         // the view, by so many units a second
  double waitUntil_ = 0, lastFrame_ = 0;
  int64_t frames_ = 0;
  struct Measured {
    double at, length, work; // seconds; the last is the main thread's own time
    std::vector<Timed::Share> shares;
  };
  std::optional<std::vector<Measured>> measured_; // frames
  std::function<void()> measuring_;               // after each of them
  std::deque<int> copies_;                        // of the game, at work; see PlayApart
  int drawn_ = 0;                                 // frames for the present pictures
  bool failed_ = false;
};

} // namespace ember
