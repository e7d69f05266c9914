#include "engine/render/still_picture.h"
#include "engine/render/unseen.h"

namespace ember {
namespace {

constexpr float Roofs = 3;    // how high they are
constexpr int Soon = 4;       // frames without a move until the view is taken to rest
constexpr float Lifetime = 5; // frames that a picture takes to grow, and then is shown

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

// Finds for each point of the view what the picture has there, by its depth: something high, as a roof, or else what is
// near the ground.
constexpr const char* MovedVertexShader = R"(
uniform mat4 uBack; uniform vec3 uGround, uHigh; // their depth in the view: x, y, and in the middle
out vec2 vAt; out vec3 vGround, vHigh;
void main() {
  vAt = vec2(gl_VertexID % 2, gl_VertexID / 2) * 2. - 1.;
  vGround = (uBack * vec4(vAt, dot(uGround, vec3(vAt, 1.)), 1.)).xyw;
  vHigh = (uBack * vec4(vAt, dot(uHigh, vec3(vAt, 1.)), 1.)).xyw;
  gl_Position = vec4(vAt, 0., 1.);
})";
constexpr const char* MovedShader = R"(
uniform sampler2D uColor; uniform highp sampler2D uDepth; uniform mat4 uForth; uniform vec2 uNear;
in vec2 vAt; in vec3 vGround, vHigh; out vec4 color;
vec3 find(inout vec2 there) {
  vec3 here;
  for (int i = 0; i < 2; ++i) {
    vec4 p = uForth * vec4(there, texture(uDepth, there * .5 + .5).r * 2. - 1., 1.);
    here = p.xyz / p.w;
    there += vAt - here.xy;
  }
  return here;
}
void main() {
  vec2 there = vHigh.xy / vHigh.z;
  vec3 here = find(there);
  if (any(greaterThan(abs(vAt - here.xy), uNear))) here = find(there = vGround.xy / vGround.z);
  color = texture(uColor, there * .5 + .5);
  gl_FragDepth = here.z * .5 + .5;
})";

// Depth of a level plane in the view, over x, y and 1.
vec3 LevelDepth(const mat4& back, float height) {
  const mat4 rows = glm::transpose(back);
  const vec4 above = rows[1] - height * rows[3];
  return -vec3(above.x, above.y, above.w) / above.z;
}

} // namespace

bool Covers(const mat4& picture, const mat4& view) {
  if (picture == view) return true;
  const mat4 back = glm::inverse(view);
  const vec3 ground = LevelDepth(back, 0);
  float farthest = 0;
  for (vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(-1, 1), vec2(1, 1)}) {
    const vec4 there = picture * back * vec4(corner, glm::dot(ground, vec3(corner, 1)), 1);
    farthest = std::max({farthest, std::abs(there.x / there.w), std::abs(there.y / there.w)});
  }
  return farthest > .7f && farthest < 1.002f; // nobody sees the edge's last pixel
}

StillPicture::StillPicture()
    : color_("still picture", VertexShader, ColorShader), depth_("its depth", VertexShader, DepthShader),
      moved_("moved picture", MovedVertexShader, MovedShader) {}

void StillPicture::Follow(const View& view) {
  speed_ = glm::mix(speed_, view.eye - view_.eye, rests_ < Soon ? .5f : 1.f);
  rests_ = view.through == view_.through ? rests_ + 1 : 0;
  view_ = view;
  inUse_ = !framePictured && gl::DrawnByProcessor();
  ready_ = ready_ && inUse_ && Covers(shown_.through, view.through);
  if (!inUse_ || rests_ >= Soon) {
    if (!inUse_ || through_ != view.through) begun_ = false;
    through_ = view.through;
  } else if (!ready_ || !begun_) {
    begun_ = false;
    // Begun now, it is shown when it has grown; one that is wanted at once is shown from now on.
    const auto widely = [&](vec3 speed) {
      const float seen = glm::length(speed) * view.projection[0][0] / view.distance; // its part of half the width
      const float margin = std::min(.02f + Lifetime * .8f * seen, .35f);
      return glm::scale(mat4(1), vec3(vec2(1 / (1 + margin)), 1)) * view.projection *
             glm::translate(view.view, speed * Lifetime * (ready_ ? -1.2f : -.4f));
    };
    through_ = widely(speed_);
    if (!ready_ && !Covers(through_, view.through)) through_ = widely(speed_ = vec3(0)); // it has jumped
  }
}

void StillPicture::Resize(ivec2 size) {
  for (Picture* picture : {&shown_, &growing_}) {
    if (picture->color.Size() == size) continue;
    picture->color = gl::Texture::Screen(size);
    picture->depth = gl::Texture::Depth(size, false);
    glBindFramebuffer(GL_FRAMEBUFFER, picture->frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture->color.Id(), 0);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, picture->depth.Id(), 0);
    Forget();
  }
}

bool StillPicture::Begin() {
  growing_.through = through_;
  glBindFramebuffer(GL_FRAMEBUFFER, growing_.frame);
  glViewport(0, 0, growing_.color.Size().x, growing_.color.Size().y);
  return !std::exchange(begun_, true);
}

void StillPicture::Turn() {
  std::swap(shown_, growing_);
  ready_ = true;
  begun_ = false;
}

void StillPicture::Show(const mat4& through, int colorUnit, int depthUnit) const {
  shown_.depth.Bind(depthUnit);
  shown_.color.Bind(colorUnit);
  glBindVertexArray(array_);
  glDepthFunc(GL_ALWAYS);
  if (through == shown_.through) {
    color_.Use();
    color_.Set("uColor", colorUnit);
    glDisable(GL_DEPTH_TEST);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glEnable(GL_DEPTH_TEST);
    depth_.Use();
    depth_.Set("uDepth", depthUnit);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  } else {
    const mat4 back = glm::inverse(through);
    moved_.Use();
    moved_.Set("uColor", colorUnit);
    moved_.Set("uDepth", depthUnit);
    moved_.Set("uGround", LevelDepth(back, 0));
    moved_.Set("uHigh", LevelDepth(back, Roofs));
    moved_.Set("uNear", 2.f / vec2(shown_.color.Size()));
    moved_.Set("uBack", shown_.through * back);
    moved_.Set("uForth", through * glm::inverse(shown_.through));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  }
  glDepthFunc(GL_LEQUAL);
}

} // namespace ember
