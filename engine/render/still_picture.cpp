#include "engine/render/still_picture.h"
#include "engine/render/unseen.h"

namespace ember {
namespace {

constexpr float Roofs = 3;    // how high they are
constexpr int Soon = 4;       // frames without a move until the view is taken to rest
constexpr float Lifetime = 5; // frames for which a picture is shown
constexpr float Widest = .6f; // margin, as a share of half the view
constexpr float SpareMargin = .4f;
constexpr int SpareEvery = 8; // pictures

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
uniform int uSearches; // two; software renderers skip the second one only as long as they don't know that
in vec2 vAt; in vec3 vGround, vHigh; out vec4 color;
void main() {
  vec2 there = vHigh.xy / vHigh.z, low = vGround.xy / vGround.z; vec3 here;
  for (int search = 0; search < uSearches; ++search) {
    for (int i = 0; i < 2; ++i) {
      vec4 p = uForth * vec4(there, texture(uDepth, there * .5 + .5).r * 2. - 1., 1.);
      here = p.xyz / p.w;
      there += vAt - here.xy;
    }
    if (search > 0 || all(lessThanEqual(abs(vAt - here.xy), uNear))) break;
    there = low;
  }
  color = texture(uColor, there * .5 + .5);
  gl_FragDepth = here.z * .5 + .5;
})";

// Depth of a level plane in the view, over x, y and 1.
vec3 LevelDepth(const mat4& back, float height) {
  const mat4 rows = glm::transpose(back);
  const vec4 above = rows[1] - height * rows[3];
  return -vec3(above.x, above.y, above.w) / above.z;
}

mat4 Widened(float margin) { return glm::scale(mat4(1), vec3(vec2(1 / (1 + margin)), 1)); }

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
  return farthest > .5f && farthest < 1.002f; // nobody sees the edge's last pixel
}

StillPicture::StillPicture()
    : color_("still picture", VertexShader, ColorShader), depth_("its depth", VertexShader, DepthShader),
      moved_("moved picture", MovedVertexShader, MovedShader) {}

void StillPicture::Follow(const View& view) {
  speed_ = glm::mix(speed_, view.eye - view_.eye, rests_ < Soon ? .5f : 1.f);
  const bool rested = rests_ >= Soon;
  rests_ = view.through == view_.through ? rests_ + 1 : 0;
  view_ = view;
  inUse_ = !framePictured && gl::DrawnByProcessor();
  if (!inUse_) {
    Forget();
    through_ = view.through;
    return;
  }
  if (rested && rests_ == 0) { // it begins to move
    begun_ = false;
    if (std::exchange(spared_, false) && Covers(spare_.through, view.through)) std::swap(shown_, spare_);
  }
  ready_ = ready_ && Covers(shown_.through, view.through);
  if (rests_ >= Soon) Rest();
  else if (!ready_ || !begun_) Lead();
}

void StillPicture::ForgetSpare() {
  spared_ = false;
  if (!std::exchange(sparing_, false)) return;
  begun_ = false;
  through_ = view_.through;
}

// Sharp pictures of what the view shows, and now and then a spare one.
void StillPicture::Rest() {
  if (begun_ && (sparing_ || through_ == view_.through)) return;
  begun_ = false;
  sparing_ = ready_ && !shown_.bare && (!spared_ || turns_ >= SpareEvery);
  through_ = sparing_ ? Widened(SpareMargin) * view_.through : view_.through;
}

// A picture for where the view will be. What comes nearer is still seen from farther away while the picture grows.
void StillPicture::Lead() {
  begun_ = sparing_ = false;
  const vec3 sight = glm::normalize(view_.target - view_.eye);
  const float nearing = glm::dot(speed_, sight);
  vec3 aside = speed_ - nearing * sight;
  const float seen = glm::length(aside) * view_.projection[0][0] / view_.distance; // its part of half the width
  if (seen > 1) speed_ = aside = vec3(0);                                          // it has jumped
  // Begun now, it is shown when it has grown; one that is wanted at once is shown from now on.
  const float grows = ready_ ? float(Frames()) : 0;
  const float margin = std::min(.02f + Lifetime * seen, Widest);
  const vec3 ahead = aside * (grows + 2) + sight * nearing * (nearing > 0 ? grows / 2 : grows + Lifetime);
  through_ = Widened(margin) * view_.projection * glm::translate(view_.view, -ahead);
  if (!ready_ && !Covers(through_, view_.through)) through_ = Widened(margin) * view_.through;
}

void StillPicture::Resize(ivec2 size) {
  for (Picture* picture : {&shown_, &growing_, &spare_}) {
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
  growing_.bare = sparing_;
  glBindFramebuffer(GL_FRAMEBUFFER, growing_.frame);
  glViewport(0, 0, growing_.color.Size().x, growing_.color.Size().y);
  return !std::exchange(begun_, true);
}

void StillPicture::Turn() {
  begun_ = false;
  if (std::exchange(sparing_, false)) {
    std::swap(spare_, growing_);
    spared_ = true;
    turns_ = 0;
  } else if (!ready_ || Covers(growing_.through, view_.through)) { // the view may have gone elsewhere
    std::swap(shown_, growing_);
    ready_ = true;
    ++turns_;
  }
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
    moved_.Set("uSearches", 2);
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
