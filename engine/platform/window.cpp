/*
 * Opens an SDL window with an OpenGL ES context, feeds its events to the world's input and brings
 * finished pictures to the screen. Positions reach Input in pixels of the drawable, counted from
 * the bottom left, whichever device they come from. A frame is drawn, read back with Pixels or
 * SavePng if wanted, then passed to Drawn and Show, which share a flag so that each picture is
 * shown once.
 */
#include "engine/platform/window.h"
#include "engine/audio/audio.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/render/gl.h"
#include <SDL.h>
#include <filesystem>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

namespace ember {
namespace {
[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what + ": " + SDL_GetError()); }
} // namespace

Window::Window(const Options& options) : offscreen_(options.offscreen) {
  if (offscreen_) SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
  // Without a display the library may draw for nobody, by itself.
  const bool chosen = offscreen_ || SDL_getenv("SDL_VIDEODRIVER");
  if (SDL_Init(SDL_INIT_VIDEO) != 0 || (!chosen && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))) {
    // The destructor doesn't run for an object whose constructor throws, so SDL is shut down here.
    SDL_Quit();
    throw std::runtime_error("There is no display. For pictures without one use --offscreen.");
  }
  // SDL looks at these attributes when it creates the window and context, so they must be set
  // before Open.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  for (auto channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE})
    SDL_GL_SetAttribute(channel, 8);

  ivec2 size = options.size;
  SDL_Rect room;
  // Both sides shrink by one factor, to keep the shape. With 1040 usable rows, 720 x 1280 is
  // scaled by 1000 / 1280 and becomes 562 x 1000.
  if (!offscreen_ && SDL_GetDisplayUsableBounds(0, &room) == 0 && size.y > room.h - 40) // a phone is higher than a desk
    size = ivec2(vec2(size) * (float(room.h - 40) / float(size.y)));
  // Soft edges cost a graphics card next to nothing, and a processor that draws by itself two thirds of its frames.
  const bool smooth = !offscreen_ && Open(options.title, size, 4) && !gl::DrawnByProcessor();
  // The number of samples belongs to the window's format, so changing it takes a new window. Close
  // also clears up after an Open that got a window but no context.
  if (!smooth) {
    Close();
    if (!Open(options.title, size, 0)) Fail("No window with OpenGL ES 3.0");
  }
  SDL_GL_SetSwapInterval(offscreen_ ? 0 : 1);
}

bool Window::Open(const std::string& title, ivec2 size, int samples) {
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
  SDL_Window* window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                       SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | (offscreen_ ? 0 : SDL_WINDOW_RESIZABLE));
  // Kept before the context is tried, so that Close can destroy the window if that fails.
  window_ = window;
  context_ = window ? SDL_GL_CreateContext(window) : nullptr;
  return context_ != nullptr;
}

void Window::Close() {
  // The context goes before its window. Both pointers end as null, which makes another Close do
  // nothing.
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(static_cast<SDL_Window*>(window_));
  context_ = window_ = nullptr;
}

Window::~Window() {
  Close();
  SDL_Quit();
}

ivec2 Window::PixelSize() const {
  ivec2 size;
  SDL_GL_GetDrawableSize(static_cast<SDL_Window*>(window_), &size.x, &size.y);
  return size;
}

void Window::Tell(const std::string& text) {
  auto* window = static_cast<SDL_Window*>(window_);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, SDL_GetWindowTitle(window), text.c_str(), window);
}

bool Window::ReadEvents(World& world) {
  Input& input = world.Use<Input>();
  const vec2 pixels = PixelSize();
  // Compared before SetScreenSize replaces the old size; the viewport is set only when the size
  // has changed.
  if (pixels != input.ScreenSize()) glViewport(0, 0, GLsizei(pixels.x), GLsizei(pixels.y));
  input.SetScreenSize(pixels);
  ivec2 points;
  SDL_GetWindowSize(static_cast<SDL_Window*>(window_), &points.x, &points.y);
  // Mouse positions are in the window's points, of which a dense display has fewer than pixels,
  // and count from the top. In a window of 360 x 640 points with 720 x 1280 pixels, the mouse at
  // 90,160 gives 180,960.
  const auto fromMouse = [&](int x, int y) {
    return vec2(float(x) / float(points.x) * pixels.x, (1 - float(y) / float(points.y)) * pixels.y);
  };
  const auto finger = [&](const SDL_TouchFingerEvent& touch, TouchPhase phase) {
    // Fingers come as parts of the window from 0 to 1. Their numbers move up by one because 0 is
    // the mouse's.
    input.Report(int(touch.fingerId) + 1, phase, vec2(touch.x, 1 - touch.y) * pixels);
  };
  bool open = true;
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
    case SDL_QUIT:
      open = false;
      break;
    case SDL_FINGERDOWN:
      finger(event.tfinger, TouchPhase::Began);
      break;
    case SDL_FINGERMOTION:
      finger(event.tfinger, TouchPhase::Moved);
      break;
    case SDL_FINGERUP:
      finger(event.tfinger, TouchPhase::Ended);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      // SDL also makes mouse events out of touches. Without this test one finger would be reported
      // twice, as itself and as 0.
      if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
        input.Report(0, event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                     fromMouse(event.button.x, event.button.y));
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
        input.Report(0, TouchPhase::Moved, fromMouse(event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEWHEEL:
      input.ReportWheel(event.wheel.preciseY, fromMouse(event.wheel.mouseX, event.wheel.mouseY));
      break;
    case SDL_KEYDOWN:
      input.ReportKey(SDL_GetKeyName(event.key.keysym.sym));
      // SDL sends no text event for this key, so whoever reads the text gets the character from
      // here.
      if (event.key.keysym.sym == SDLK_BACKSPACE) input.ReportText("\b");
      break;
    case SDL_TEXTINPUT:
      input.ReportText(event.text.text);
      break;
    case SDL_APP_WILLENTERBACKGROUND:
      world.SetFocus(false); // first the focus: the pause writes what its handlers stamped
      world.SetPaused(true);
      world.Use<Audio>().Suspend(true);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      world.Use<Audio>().Suspend(false);
      world.SetPaused(false);
      world.SetFocus(true);
      break;
    }
  }
  return open;
}

void Window::Drawn() {
  waiting_ = true;
  // The flush hands the work to the driver without waiting for it; the swap is left to a later
  // Show.
  if (gl::DrawnByProcessor()) glFlush();
  else Show();
}

void Window::Show() {
  // Taking the flag back makes a Show without a new picture do nothing, so it may follow Drawn
  // even where that has shown the picture already.
  if (!std::exchange(waiting_, false)) return;
  if (offscreen_) return glFinish(); // nobody waits for the picture there: frames would pile up in the driver
  SDL_GL_SwapWindow(static_cast<SDL_Window*>(window_));
}

std::vector<uint8_t> Window::Pixels() const {
  const ivec2 size = PixelSize();
  const size_t row = size_t(size.x) * 4;
  // OpenGL gives the bottom row first. With three rows, row 0 of the result is row 2 of what was
  // read. Four bytes a pixel also mean that rows need no padding.
  std::vector<uint8_t> upsideDown(row * size.y), pixels(row * size.y);
  glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
  for (int y = 0; y < size.y; ++y)
    std::copy_n(upsideDown.begin() + row * (size.y - 1 - y), row, pixels.begin() + row * y);
  // The alpha left over from drawing would make parts of a saved picture transparent.
  for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  return pixels;
}

bool Window::SavePng(const std::string& path) const {
  const ivec2 size = PixelSize();
  if (const auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
    std::filesystem::create_directories(folder);
  const bool saved = stbi_write_png(path.c_str(), size.x, size.y, 4, Pixels().data(), size.x * 4) != 0;
  if (!saved) LogError("The picture can't be written to " + path);
  return saved;
}

} // namespace ember
