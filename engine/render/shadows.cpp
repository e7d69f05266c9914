#include "engine/render/shadows.h"

namespace ember {
namespace {

constexpr ivec2 Size(1024, 2048); // the picture is a high one
constexpr int Every = 3;          // frames at least between two pictures; nobody sees the difference
constexpr int Lag = 12;           // the same when only something that throws one has moved
constexpr size_t Shares = 3;      // frames over which a picture is spread
constexpr float Margin = 2;       // units on each side, so that the view may move a little
constexpr float SunStep = .004f;  // how far it moves on before shadows follow

// What is seen through a matrix from the water up to the roofs, as the sun sees it.
std::pair<vec2, vec2> Extent(const mat4& seen, const mat4& sunView, float farthest) {
  const mat4 back = glm::inverse(seen);
  vec2 low(1e9f), high(-1e9f);
  for (vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(-1, 1), vec2(1, 1)}) {
    const vec4 near = back * vec4(corner, -1, 1), far = back * vec4(corner, 1, 1);
    const vec3 eye = vec3(near) / near.w, way = glm::normalize(vec3(far) / far.w - eye);
    for (float height : {WaterLevel, RoofLevel}) {
      const float away = way.y < 0 ? (height - eye.y) / way.y : 1e9f;
      const vec2 at(sunView * vec4(eye + way * std::clamp(away, 0.f, farthest), 1));
      low = glm::min(low, at), high = glm::max(high, at);
    }
  }
  return {low, high};
}

} // namespace

Shadows::Picture::Picture() : depth(gl::Texture::Depth(Size, true)) {
  GLint present = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &present);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth.Id(), 0);
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(present));
}

void Shadows::Follow(const View& view, const mat4& seen, vec3 sunFrom, bool atOnce) {
  ++age_;
  const bool sunMoved = glm::distance(sunFrom, sunFrom_) > SunStep;
  if (!sunMoved) sunFrom = sunFrom_;
  const mat4 sunView = glm::lookAt(sunFrom * 45.f, vec3(0), vec3(0, 0, -1));
  const auto [low, high] = Extent(seen, sunView, view.distance * 2);
  const bool covered = glm::all(glm::greaterThanEqual(low, low_)) && glm::all(glm::lessThanEqual(high, high_)) &&
                       glm::length(high_ - low_) < 1.35f * glm::length(high - low) + 2 * Margin;
  const bool due = (age_ >= Every && (sunMoved || !covered)) || (age_ >= Lag && stale_);
  if (!due || (begun_ && !atOnce)) return;
  begun_ = true;
  stale_ = false;
  age_ = 0;
  sunFrom_ = sunFrom;
  // Whole texels at a time, or their edges crawl.
  const vec2 size = glm::ceil(high - low) + 2 * Margin, texel = size / vec2(Size);
  low_ = glm::round(((low + high) / 2.f) / texel) * texel - size / 2.f;
  high_ = low_ + size;
  const float depth = -(sunView * vec4(view.target, 1)).z;
  growing_.through = glm::ortho(low_.x, high_.x, low_.y, high_.y, depth - 60, depth + 60) * sunView;
}

bool Shadows::MayCome(const Box& from) const {
  return begun_ && from.Size().y >= ShadowLowest && Inside(growing_.through, from);
}

// Models until they have taken their share, then the ground.
void Shadows::Grow(Brush& brush, ModelPainter& models, const GroundPainter& ground, bool atOnce) {
  if (!begun_) return;
  glBindFramebuffer(GL_FRAMEBUFFER, growing_.frame);
  glViewport(0, 0, Size.x, Size.y);
  if (age_ == 0) {
    glClear(GL_DEPTH_BUFFER_BIT);
    models.Begin(Growing::Shadows, Shares);
  }
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  // The outermost texels stay bright: they stand for all that lies beyond the picture.
  glEnable(GL_SCISSOR_TEST);
  glScissor(2, 2, Size.x - 4, Size.y - 4);
  brush.Aim(growing_.through, true);
  if (models.Grow(brush, Growing::Shadows, atOnce)) {
    ground.Draw(brush);
    std::swap(shown_, growing_);
    begun_ = false;
  }
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

void Shadows::Cast(Brush& brush) const {
  brush.sunFrom = sunFrom_;
  brush.sunThrough = shown_.through;
  shown_.depth.Bind(Brush::Shadow);
}

} // namespace ember
