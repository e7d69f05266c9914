#include "engine/render/gl.h"
#include "engine/core/log.h"
#include "engine/core/timed.h"
#include <SDL.h>
#include <cstring>

namespace ember::gl {

bool Ready() { return SDL_GL_GetCurrentContext() != nullptr; }

bool DrawnByProcessor() {
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return !name || std::string_view(name).find("llvmpipe") != std::string_view::npos;
}
bool HasBlueFirst() {
  const auto* names = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
  return names && std::strstr(names, "GL_EXT_texture_format_BGRA8888") && std::strstr(names, "GL_EXT_texture_storage");
}
void BeginEarly() {
  if (DrawnByProcessor()) glFlush();
}

namespace {
template <class Make> Handle Make1(Make make, Handle::Free free) {
  GLuint id = 0;
  if (Ready()) make(1, &id);
  return {id, free};
}
} // namespace

Handle MakeBuffer() {
  return Make1(glGenBuffers, [](GLuint id) { glDeleteBuffers(1, &id); });
}
Handle MakeVertexArray() {
  return Make1(glGenVertexArrays, [](GLuint id) { glDeleteVertexArrays(1, &id); });
}
Handle MakeFramebuffer() {
  return Make1(glGenFramebuffers, [](GLuint id) { glDeleteFramebuffers(1, &id); });
}

Texture::Texture(ivec2 size) : handle_(Make1(glGenTextures, [](GLuint id) { glDeleteTextures(1, &id); })), size_(size) {
  if (handle_) glBindTexture(GL_TEXTURE_2D, handle_);
}

Texture::Texture(ivec2 size, const void* rgba, unsigned look) : Texture(size) {
  if (!handle_) return;
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  if (look & Levels) glGenerateMipmap(GL_TEXTURE_2D);
  Filter(look);
}

void Texture::Filter(unsigned look) const {
  const GLint magnified = look & Sharp ? GL_NEAREST : GL_LINEAR;
  const GLint wrap = look & Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, look & Levels ? GL_LINEAR_MIPMAP_NEAREST : magnified);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, magnified);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

Texture Texture::Depth(ivec2 size, bool compared) {
  Texture made(size);
  if (!made) return made;
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size.x, size.y);
  if (compared) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  made.Filter(compared ? Plain : Sharp); // Plain: four soft samples at once
  return made;
}
Texture Texture::Screen(ivec2 size) {
  Texture made(size);
  if (!made) return made;
  const GLenum format = HasBlueFirst() ? BlueFirst : GL_RGBA;
  glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), size.x, size.y, 0, format, GL_UNSIGNED_BYTE, nullptr);
  made.Filter(Sharp);
  return made;
}

Texture Texture::Floats(ivec2 size) {
  Texture made(size);
  if (!made) return made;
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA32F, size.x, size.y);
  made.Filter(Sharp);
  return made;
}

void Texture::ReplaceFloats(ivec2 size, const void* floats) {
  if (!handle_) return;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.x, size.y, GL_RGBA, GL_FLOAT, floats);
}

void Texture::Replace(ivec2 corner, ivec2 size, const void* rgba) {
  if (!handle_) return;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

void Texture::Bind(int unit) const {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, handle_);
}

Program::Program(std::string_view name, std::string_view vertex, std::string_view fragment) {
  if (!Ready()) return;
  const Timed timed("shaders");
  handle_ = Handle(glCreateProgram(), [](GLuint id) { glDeleteProgram(id); });
  const auto add = [&](GLenum kind, std::string_view source) {
    const std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + std::string(source);
    const char* start = text.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
      char why[2000] = "";
      glGetShaderInfoLog(shader, sizeof why, nullptr, why);
      LogError("The shader " + std::string(name) + " doesn't compile:\n" + why);
    }
    glAttachShader(handle_, shader);
    glDeleteShader(shader); // it goes with the program
  };
  add(GL_VERTEX_SHADER, vertex);
  add(GL_FRAGMENT_SHADER, fragment);
  glLinkProgram(handle_);
  GLint good = 0;
  glGetProgramiv(handle_, GL_LINK_STATUS, &good);
  if (!good) {
    char why[2000] = "";
    glGetProgramInfoLog(handle_, sizeof why, nullptr, why);
    LogError("The program " + std::string(name) + " doesn't link:\n" + why);
  }
}

GLint Program::Find(const char* uniform) const {
  const auto [place, fresh] = places_.try_emplace(uniform, 0);
  if (fresh) place->second = glGetUniformLocation(handle_, uniform);
  return place->second;
}

} // namespace ember::gl
