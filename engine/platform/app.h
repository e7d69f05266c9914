// Runs a world in one of three ways: in a window, offscreen for pictures, or headless without any drawing. A script
// can play it in each of them.
#pragma once
#include "engine/core/world.h"
#include "engine/platform/window.h"
#include <optional>

namespace ember {

struct AppOptions {
  enum class Way { Window, Offscreen, Headless } way = Way::Window;
  std::string title = "Embershore";
  std::string damaged = "Some files of the game are damaged. Please install it again. Your saved game is untouched.\n\n"
                        "游戏文件已损坏，请重新安装。你的存档完好无损。\n\n"
                        "ไฟล์เกมเสียหาย กรุณาติดตั้งใหม่ ข้อมูลที่บันทึกไว้ยังอยู่ครบ";
  std::string content; // the packed content; beside the program when empty
  std::string save;    // folder of the saved game; when empty, simulated and scripted runs have one that ends with them
  ivec2 size{720, 1280};
  double seconds = 0; // ends after this much game time; 0: when the window closes
  double speed = 1;
  std::string script;   // commands, one a line; see script.h
  bool asks = false;    // for more of them, on standard input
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

  // Frames until the window closes, the script quits or the time is over. Returns what the program should: 1 when
  // something in the script has failed.
  int Run();
  // One frame. Simulated ways take steps of 1/60 s and never wait.
  bool Frame();

private:
  AppOptions options_;
  std::unique_ptr<TemporaryFolder> folder_;
  std::unique_ptr<FolderLock> lock_; // until the world has written its last file
  std::unique_ptr<Window> window_;   // outlives what the world has drawn with
  World world_;
  Span running_;
  double lastFrame_ = 0;
  int64_t frames_ = 0;
  int drawn_ = 0; // frames for the present picture
};

} // namespace ember
