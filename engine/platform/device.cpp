#include "engine/platform/device.h"
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/render/gl.h"
#include <cstdio>
#include <thread>
#include <unistd.h>

namespace ember {
namespace {
std::string Graphics(GLenum what) {
  const GLubyte* text = gl::Ready() ? glGetString(what) : nullptr;
  return text ? reinterpret_cast<const char*>(text) : "none";
}
} // namespace

std::vector<Fact> DeviceFacts() {
  const vec2 screen = Use<Input>().ScreenSize();
  return {{"graphics", Graphics(GL_RENDERER)},
          {"graphics version", Graphics(GL_VERSION)},
          {"screen", Format("{0} x {1}", screen.x, screen.y)},
          {"processors", ToText(std::thread::hardware_concurrency())},
          {"memory", Format("{0} MB", int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20)}};
}

int64_t UsedMemory() {
  long all = 0, held = 0;
  if (std::FILE* file = std::fopen("/proc/self/statm", "r")) {
    if (std::fscanf(file, "%ld %ld", &all, &held) != 2) held = 0;
    std::fclose(file);
  }
  return int64_t(held) * sysconf(_SC_PAGESIZE);
}

} // namespace ember
