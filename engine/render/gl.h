// The little of OpenGL ES 3.0 that we need, as objects that clean up after themselves. Without a context (headless
// runs) they stay empty and do nothing.
#pragma once
#include "engine/core/maths.h"
#include <GLES3/gl3.h>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace ember::gl {

// Whether there is a context to draw with.
bool Ready();
// Whether the processor stands in for a graphics card.
bool DrawnByProcessor();
// Lets it begin with what it has got so far, while more comes in. A graphics card does better with all at once.
void BeginEarly();
// Screens have blue first, and software renderers a fast road for it. The second is the name of its storage.
constexpr unsigned BlueFirst = 0x80E1, BlueFirstStored = 0x93A1;
bool HasBlueFirst();

// A number that OpenGL gave out, taken back in the end.
class Handle {
public:
  using Free = void (*)(GLuint);
  Handle() = default;
  Handle(GLuint id, Free free) : id_(id), free_(free) {}
  Handle(Handle&& other) noexcept : id_(std::exchange(other.id_, 0)), free_(other.free_) {}
  Handle& operator=(Handle&& other) noexcept {
    std::swap(id_, other.id_);
    std::swap(free_, other.free_);
    return *this;
  }
  ~Handle() {
    if (id_ && Ready()) free_(id_);
  }
  operator GLuint() const { return id_; }

private:
  GLuint id_ = 0;
  Free free_ = nullptr;
};

Handle MakeBuffer();
Handle MakeVertexArray();
Handle MakeFramebuffer();

class Texture {
public:
  enum Look : unsigned { Plain = 0, Repeat = 1, Levels = 2, Sharp = 4 }; // smaller levels; no smoothing
  Texture() = default;
  // Four bytes a texel, rows in the order given.
  Texture(ivec2 size, const void* rgba, unsigned look = Plain);
  static Texture Depth(ivec2 size, bool compared); // when it is read, as for shadows
  static Texture Screen(ivec2 size);               // to draw on
  static Texture Floats(ivec2 size);               // four floats a texel, read one by one
  // Exchanges a part; `rgba` holds only that part's rows.
  void Replace(ivec2 corner, ivec2 size, const void* rgba);
  void ReplaceFloats(ivec2 size, const void* floats);
  void Bind(int unit) const;
  ivec2 Size() const { return size_; }
  GLuint Id() const { return handle_; }
  explicit operator bool() const { return handle_ != 0; }

private:
  explicit Texture(ivec2 size);
  void Filter(unsigned look) const;
  Handle handle_;
  ivec2 size_{0};
};

class Program {
public:
  Program() = default;
  // Sources without their version line, which is put in front of both. What fails to compile is logged under `name`.
  Program(std::string_view name, std::string_view vertex, std::string_view fragment);
  void Use() const { glUseProgram(handle_); }
  // Uniforms that the program doesn't have are ignored. Use it first.
  void Set(const char* uniform, int value) const { glUniform1i(Find(uniform), value); }
  void Set(const char* uniform, float value) const { glUniform1f(Find(uniform), value); }
  void Set(const char* uniform, vec2 value) const { glUniform2fv(Find(uniform), 1, &value.x); }
  void Set(const char* uniform, vec3 value) const { glUniform3fv(Find(uniform), 1, &value.x); }
  void Set(const char* uniform, vec4 value) const { glUniform4fv(Find(uniform), 1, &value.x); }
  void Set(const char* uniform, const mat4& value) const {
    glUniformMatrix4fv(Find(uniform), 1, GL_FALSE, &value[0].x);
  }
  explicit operator bool() const { return handle_ != 0; }

private:
  GLint Find(const char* uniform) const;
  Handle handle_;
  mutable std::unordered_map<std::string_view, GLint> places_; // the names are literals
};

} // namespace ember::gl
