/*
 * Asks OpenGL, SDL and the operating system about the machine and turns the answers into texts;
 * the two memory functions give plain bytes. Graphics calls are made only when gl::Ready(), so a
 * run without drawing can ask as well and gets "none" or 0 for them.
 */
#include "engine/platform/device.h"
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/render/gl.h"
#include <SDL.h>
#include <cstdio>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

namespace ember {
namespace {
std::string Graphics(GLenum what) {
  const GLubyte* text = gl::Ready() ? glGetString(what) : nullptr;
  return text ? reinterpret_cast<const char*>(text) : "none";
}

std::string VerticalSync() {
  switch (gl::Ready() ? SDL_GL_GetSwapInterval() : 0) {
  case 0:
    return "Don't Sync";
  case 1:
    return "Every V Blank";
  case 2:
    return "Every Second V Blank";
  // Adaptive sync ends here too, for which SDL gives -1.
  default:
    return "UnKnow";
  }
}
int Samples() {
  GLint samples = 0;
  if (gl::Ready()) glGetIntegerv(GL_SAMPLES, &samples);
  return samples;
}

} // namespace

std::vector<Fact> DeviceFacts() {
  const vec2 screen = Use<Input>().ScreenSize();
  // The memory is multiplied as 64 bits before the shift: 4194304 pages of 4096 bytes are 16384
  // MB.
  return {{"graphics", Graphics(GL_RENDERER)},
          {"graphics version", Graphics(GL_VERSION)},
          {"screen", Format("{0} x {1}", screen.x, screen.y)},
          {"drawn by", gl::Ready() && gl::DrawnByProcessor() ? "processor" : "graphics card"},
          {"vertical sync", VerticalSync()},
          {"antialiasing", ToText(Samples())},
          {"processors", ToText(std::thread::hardware_concurrency())},
          {"memory", Format("{0} MB", int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20)}};
}

int64_t MostMemory() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  // Linux counts ru_maxrss in kilobytes: 2048 become 2097152 bytes.
  return int64_t(usage.ru_maxrss) << 10;
}

int64_t UsedMemory() {
  long all = 0, held = 0;
  // The second number is the resident part, in pages. When it can't be read, the result is 0.
  if (std::FILE* file = std::fopen("/proc/self/statm", "r")) {
    if (std::fscanf(file, "%ld %ld", &all, &held) != 2) held = 0;
    std::fclose(file);
  }
  return int64_t(held) * sysconf(_SC_PAGESIZE);
}

} // namespace ember
