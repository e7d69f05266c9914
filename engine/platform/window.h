// The window with its drawing context. It also exists without a display, for pictures.
#pragma once
#include "engine/core/maths.h"
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace ember {

class World;

class Window {
public:
  struct Options {
    std::string title;
    ivec2 size{720, 1280};
    bool offscreen = false;
  };
  // Throws std::runtime_error that says what is missing.
  explicit Window(const Options& options);
  ~Window();

  ivec2 PixelSize() const;
  bool Offscreen() const { return offscreen_; }
  // Hands events on to the world's input; false once the window was closed.
  bool ReadEvents(World& world);
  // A picture is complete. Where the processor draws by itself it goes on doing so while the next frame is played, up
  // to Show; a graphics card shows it at once.
  void Drawn();
  void Show();
  // What was drawn last, as rows from the top, four bytes a pixel. Call it before Drawn.
  std::vector<uint8_t> Pixels() const;
  bool SavePng(const std::string& path) const;
  // In a box of the device, which needs none of our content. Waits until it is closed.
  void Tell(const std::string& text);

private:
  bool Open(const std::string& title, ivec2 size, int samples);
  void Close();
  void* window_ = nullptr;
  void* context_ = nullptr;
  bool offscreen_ = false;
  bool waiting_ = false; // a picture is drawn, but not shown
};

} // namespace ember
