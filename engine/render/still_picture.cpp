#include "engine/render/still_picture.h"

namespace ember {
namespace {

constexpr const char* VertexShader = R"(
out vec2 vAt;
void main() {
  vec2 corner = vec2(gl_VertexID % 2, gl_VertexID / 2);
  vAt = corner;
  gl_Position = vec4(corner * 2. - 1., 0., 1.);
})";
// Each alone: software renderers have a fast road for mere pictures.
constexpr const char* ColorShader = R"(
uniform sampler2D uColor; in vec2 vAt; out vec4 color;
void main() { color = texture(uColor, vAt); })";
constexpr const char* DepthShader = R"(
uniform highp sampler2D uDepth; in vec2 vAt;
void main() { gl_FragDepth = texture(uDepth, vAt).r; })";

} // namespace

StillPicture::StillPicture()
    : color_("still picture", VertexShader, ColorShader), depth_("its depth", VertexShader, DepthShader) {}

bool StillPicture::Grow(ivec2 size) {
  glBindFramebuffer(GL_FRAMEBUFFER, growing_.frame);
  glViewport(0, 0, size.x, size.y);
  if (growing_.color.Size() == size) return false;
  growing_.color = gl::Texture::Screen(size);
  growing_.depth = gl::Texture::Depth(size, false);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, growing_.color.Id(), 0);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, growing_.depth.Id(), 0);
  return true;
}

void StillPicture::Turn() { std::swap(shown_, growing_); }

void StillPicture::Show(int colorUnit, int depthUnit) const {
  shown_.color.Bind(colorUnit);
  shown_.depth.Bind(depthUnit);
  glBindVertexArray(array_);
  color_.Use();
  color_.Set("uColor", colorUnit);
  glDisable(GL_DEPTH_TEST);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  glEnable(GL_DEPTH_TEST);
  depth_.Use();
  depth_.Set("uDepth", depthUnit);
  glDepthFunc(GL_ALWAYS);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  glDepthFunc(GL_LEQUAL);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

} // namespace ember
