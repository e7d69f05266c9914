#include "engine/render/world_renderer.h"
#include "engine/render/noise.h"
#include "engine/render/still_picture.h"
#include "engine/render/unseen.h"
#include "engine/render/world_shaders.h"

namespace ember {
namespace {

constexpr ivec2 ShadowSize(1024, 2048); // the picture is a high one
constexpr float RoofLevel = 4;          // what is higher hardly ever lies in shadow
constexpr int ShadowEvery = 3;          // frames at least between two pictures; nobody sees the difference
constexpr int ShadowLag = 12;           // the same when only something that throws one has moved
constexpr size_t ShadowShares = 3;      // frames over which a picture is spread, while there is an older one
constexpr float ShadowMargin = 2;       // units on each side, so that the view may move a little
constexpr float SunStep = .004f;        // how far it moves on before shadows follow
constexpr float ShadowLowest = .45f;    // grass and pebbles throw none
constexpr int PartsWidth = 1024;        // texels a row in the texture of part matrices
constexpr int Rehearsals = 24;          // frames
constexpr size_t MostFresh = 40'000;    // corners of new models in a frame
constexpr size_t StillShares = 3;       // frames over which the models of the still picture are spread
constexpr int StillSoon = 4;            // frames without a move until the view is taken to rest
constexpr float StillLife = 5;          // frames that it takes to grow, and then is shown
constexpr size_t All = std::numeric_limits<size_t>::max();
constexpr float SeaStep = 2;
constexpr ivec2 SeaCells(36, 48);

// What a program for models has to know; see ModelVertex.
enum ModelKind : unsigned { Figures = 1, Large = 2, Facets = 4, Depth = 8, Cloud = 16, Flame = 32, Flat = 64 };
enum Unit : int { Map, Shadow, Paint, Noises, Parts, Dark, Sheet, StillColor, StillDepth };

// Red: a web of light (distance between the two nearest of some points); green: soft noise. Both tile.
std::vector<uint8_t> SeaNoise(int size) {
  constexpr int Cells = 9;
  const auto tiling = [&](vec2 at, int cells) {
    const vec2 q = at * float(cells), cell = glm::floor(q);
    vec2 f = q - cell;
    f = f * f * (3.f - 2.f * f);
    const auto corner = [&](int x, int y) {
      return Hash(float((int(cell.x) + x) % cells), float((int(cell.y) + y) % cells), float(cells));
    };
    return glm::mix(glm::mix(corner(0, 0), corner(1, 0), f.x), glm::mix(corner(0, 1), corner(1, 1), f.x), f.y);
  };
  // Bent, or its hills would stand in rows.
  const auto bent = [](vec2 at) {
    return at + 1.f + .06f * vec2(std::sin(at.y * 12.566f), std::sin(at.x * 12.566f + 1));
  };
  std::array<vec2, Cells * Cells> points;
  for (int i = 0; i < Cells * Cells; ++i) {
    const float x = float(i % Cells), y = float(i / Cells);
    points[size_t(i)] = .1f + .8f * vec2(Hash(x, y, 1), Hash(x, y, 2));
  }
  std::vector<uint8_t> texels;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const vec2 at = vec2(x, y) / float(size), p = at * float(Cells);
      float nearest = 9, second = 9;
      for (int j = -1; j <= 1; ++j)
        for (int i = -1; i <= 1; ++i) {
          const ivec2 cell(int(p.x) + i, int(p.y) + j), on = (cell + Cells) % Cells;
          const float distance = glm::length(vec2(cell) + points[size_t(on.y * Cells + on.x)] - p);
          second = std::min(second, std::max(nearest, distance));
          nearest = std::min(nearest, distance);
        }
      const float web = 1 - std::clamp((second - nearest) * 2.6f, 0.f, 1.f);
      texels.insert(texels.end(), {uint8_t(255 * web * web),
                                   uint8_t(255 * (tiling(bent(at), 6) * .6f + tiling(bent(at), 13) * .4f)), 0, 255});
    }
  return texels;
}

} // namespace

float Overcast(vec2 at, float time) { // the shaders do the same for ground and sea
  const vec2 p = at + time * vec2(-.9f, .25f);
  return .5f * glm::smoothstep(.42f, .68f,
                               std::sin(p.x * .3f + 1.3f * std::sin(p.y * .2f)) *
                                   std::sin(p.y * .36f + 1.2f * std::sin(p.x * .14f)));
}

Lighting Blend(const Lighting& a, const Lighting& b, float t) {
  const auto mix = [=](auto x, auto y) { return x + (y - x) * t; };
  return {Normalised(mix(Normalised(a.sunFrom), Normalised(b.sunFrom))),
          mix(a.sun, b.sun),
          mix(a.sky, b.sky),
          mix(a.ground, b.ground),
          mix(a.fog, b.fog),
          mix(a.shallow, b.shallow),
          mix(a.middle, b.middle),
          mix(a.deep, b.deep),
          mix(a.fire, b.fire),
          mix(a.lamp, b.lamp),
          mix(a.night, b.night),
          mix(a.snow, b.snow),
          mix(a.thawed, b.thawed)};
}

struct WorldRenderer::Resources {
  gl::Program ground, snowyGround, groundDepth, sea, flecks;
  mutable gl::Program models[1 << 7]; // by the kinds of ModelKind that come together; made on first use
  struct Shadows {
    gl::Handle frame = gl::MakeFramebuffer();
    gl::Texture depth = gl::Texture::Depth(ShadowSize, true);
    Shadows() {
      glBindFramebuffer(GL_FRAMEBUFFER, frame);
      glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth.Id(), 0);
    }
  };
  Shadows shadows, nextShadows;
  gl::Handle instances = gl::MakeBuffer();
  gl::Handle seaArray = gl::MakeVertexArray(), seaPoints = gl::MakeBuffer(), seaTriangles = gl::MakeBuffer();
  gl::Handle fleckArray = gl::MakeVertexArray(), fleckCorners = gl::MakeBuffer(), fleckData = gl::MakeBuffer();
  gl::Texture noise{ivec2(256), SeaNoise(256).data(), gl::Texture::Repeat};
  gl::Texture sheet{FleckSheetSize(), FleckSheet().data()};
  gl::Texture parts, none{ivec2(1), "\0\0\0\xff", 0};
  int partRows = 0;
  StillPicture still;
  std::array<Mesh, 4> points; // resting and moving ones, with and without facets
  int rehearsals = 0;         // so often all have been drawn
  size_t fresh = 0;           // corners of models that were first drawn in this frame

  static gl::Program Make(std::string name, std::string defines, std::initializer_list<const char*> vertex,
                          std::initializer_list<const char*> fragment) {
    std::string texts[2] = {defines + shaders::Common, defines + shaders::Common};
    for (const char* part : vertex) texts[0] += part;
    for (const char* part : fragment) texts[1] += part;
    return gl::Program(name, texts[0], texts[1]);
  }
  const gl::Program& Models(unsigned kind) const {
    gl::Program& program = models[kind];
    if (program) return program;
    std::string defines;
    constexpr const char* Names[] = {"PARTS", "LARGE", "FACETS", "DEPTH", "CLOUD", "FLAME", "FLAT"};
    for (unsigned i = 0; i < std::size(Names); ++i)
      if (kind >> i & 1) defines += std::string("#define ") + Names[i] + "\n";
    using namespace shaders;
    const char* last = kind & Depth   ? DepthFragment
                       : kind & Flame ? FlameFragment
                       : kind & Flat  ? FlatFragment
                                      : ModelFragment;
    return program = Make("models " + defines, defines, {Light, ModelVertex}, {Fragment, last});
  }

  Resources() {
    using namespace shaders;
    for (size_t i = 0; i < points.size(); ++i) {
      points[i].levels[0] = {.vertices = {MeshVertex{}}, .triangles = {0, 0, 0}, .facets = i % 2 > 0};
      points[i].parts.resize(1 + i / 2);
      points[i].box.high.y = ShadowLowest;
    }

    ground = Make("ground", "", {Light, shaders::GroundVertex}, {Fragment, GroundFragment});
    snowyGround = Make("snowy ground", "#define SNOW\n", {Light, shaders::GroundVertex}, {Fragment, GroundFragment});
    groundDepth = Make("ground depth", "#define DEPTH\n", {shaders::GroundVertex}, {DepthFragment});
    sea = Make("sea", "", {Light, SeaVertex}, {Fragment, SeaFragment});
    flecks = Make("flecks", "", {FleckVertex}, {FleckFragment});

    std::vector<vec2> points;
    std::vector<uint16_t> triangles;
    for (int y = 0; y <= SeaCells.y; ++y)
      for (int x = 0; x <= SeaCells.x; ++x) {
        const int here = int(points.size()), next = here + SeaCells.x + 1; // in this row, and in the one after it
        points.push_back((vec2(x, y) - vec2(SeaCells) / 2.f) * SeaStep);
        if (x == SeaCells.x || y == SeaCells.y) continue;
        for (int corner : {here, next, next + 1, here, next + 1, here + 1}) triangles.push_back(uint16_t(corner));
      }
    glBindVertexArray(seaArray);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, seaTriangles);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(uint16_t)), triangles.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, seaPoints);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(points.size() * sizeof(vec2)), points.data(), GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
    glEnableVertexAttribArray(0);

    constexpr vec2 Corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, -1}, {1, 1}, {-1, 1}};
    glBindVertexArray(fleckArray);
    glBindBuffer(GL_ARRAY_BUFFER, fleckCorners);
    glBufferData(GL_ARRAY_BUFFER, sizeof Corners, Corners, GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
    glBindBuffer(GL_ARRAY_BUFFER, fleckData);
    const auto attribute = [](GLuint place, int size, size_t offset) {
      glVertexAttribPointer(place, size, GL_FLOAT, GL_FALSE, sizeof(Fleck), reinterpret_cast<void*>(offset));
      glVertexAttribDivisor(place, 1);
    };
    attribute(1, 4, offsetof(Fleck, place));
    attribute(2, 4, offsetof(Fleck, color));
    attribute(3, 4, offsetof(Fleck, turn));
    for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
  }
};

WorldRenderer::WorldRenderer() = default;
WorldRenderer::~WorldRenderer() = default;

// ---- gathering ----

void WorldRenderer::See(const mat4& view, const mat4& projection, vec3 target) {
  viewed_ = true;
  view_ = view;
  target_ = target;
  const mat4 before = std::exchange(through_, projection * view);
  const vec3 eye = std::exchange(eye_, vec3(glm::inverse(view)[3]));
  speed_ = glm::mix(speed_, eye_ - eye, rests_ < StillSoon ? .5f : 1.f);
  distance_ = glm::length(eye_ - target);
  far_ = distance_ > 25;
  FollowView(projection, before);
  // The shadows cover what the view shows from the water up to the roofs, and a margin. Whole texels at a time, or
  // their edges crawl.
  const vec3 sunFrom = Normalised(light.sunFrom);
  const bool sunMoved = glm::distance(sunFrom, sunFrom_) > SunStep;
  const vec3 from = sunMoved ? sunFrom : sunFrom_;
  const mat4 sunView = glm::lookAt(from * 45.f, vec3(0), vec3(0, 0, -1)), back = glm::inverse(stillThrough_);
  vec2 low(1e9f), high(-1e9f);
  for (vec2 corner : {vec2(-1, -1), vec2(1, -1), vec2(-1, 1), vec2(1, 1)}) {
    const vec4 near = back * vec4(corner, -1, 1), far = back * vec4(corner, 1, 1);
    const vec3 eye = vec3(near) / near.w, way = glm::normalize(vec3(far) / far.w - eye);
    for (float height : {WaterLevel, RoofLevel}) {
      const float away = way.y < 0 ? (height - eye.y) / way.y : 1e9f;
      const vec3 at = eye + way * std::clamp(away, 0.f, distance_ * 2);
      const vec2 seen = vec2(sunView * vec4(at, 1));
      low = glm::min(low, seen), high = glm::max(high, seen);
    }
  }
  const bool covered = glm::all(glm::greaterThanEqual(low, shadowLow_)) &&
                       glm::all(glm::lessThanEqual(high, shadowHigh_)) &&
                       glm::length(shadowHigh_ - shadowLow_) < 1.35f * glm::length(high - low) + 2 * ShadowMargin;
  ++shadowsAge_;
  const bool due =
      !made_ || (shadowsAge_ >= ShadowEvery && (sunMoved || !covered)) || (shadowsAge_ >= ShadowLag && shadowsStale_);
  if (!due || (shadowsBegun_ && stillShown_)) return;
  shadowsBegun_ = true;
  shadowsStale_ = false;
  shadowsAge_ = 0;
  sunFrom_ = from;
  const vec2 size = glm::ceil(high - low) + 2 * ShadowMargin, texel = size / vec2(ShadowSize);
  shadowLow_ = glm::round(((low + high) / 2.f) / texel) * texel - size / 2.f;
  shadowHigh_ = shadowLow_ + size;
  const float depth = -(sunView * vec4(target, 1)).z;
  nextSunThrough_ =
      glm::ortho(shadowLow_.x, shadowHigh_.x, shadowLow_.y, shadowHigh_.y, depth - 60, depth + 60) * sunView;
}

// While the view moves, the still picture is drawn for where it will be, and a little wider.
void WorldRenderer::FollowView(const mat4& projection, const mat4& before) {
  rests_ = through_ == before ? rests_ + 1 : 0;
  if (framePictured || !gl::DrawnByProcessor()) {
    stillThrough_ = through_;
    stillShown_ = stillBegun_ = false;
    return;
  }
  stillShown_ = stillShown_ && Covers(made_->still.Through(), through_);
  if (rests_ >= StillSoon) {
    if (stillThrough_ != through_) stillBegun_ = false;
    stillThrough_ = through_;
  } else if (!stillShown_ || !stillBegun_) {
    stillBegun_ = false;
    // Begun now, it is shown when it has grown; one that is wanted at once is shown from now on.
    const auto widely = [&](vec3 speed) {
      const float seen = glm::length(speed) * projection[0][0] / distance_; // its part of half the picture's width
      const float margin = std::min(.02f + StillLife * .8f * seen, .35f);
      return glm::scale(mat4(1), vec3(vec2(1 / (1 + margin)), 1)) * projection *
             glm::translate(view_, speed * StillLife * (stillShown_ ? -1.2f : -.4f));
    };
    stillThrough_ = widely(speed_);
    if (!stillShown_ && !Covers(stillThrough_, through_)) stillThrough_ = widely(speed_ = vec3(0)); // it has jumped
  }
}

// False when the box lies beyond one side of the picture.
static bool Inside(const mat4& through, const Box& box) {
  const mat4 rows = glm::transpose(through);
  const vec3 center = box.Center(), half = box.Size() * .5f;
  for (const vec4& side : {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1]})
    if (glm::dot(vec3(side), center) + glm::dot(glm::abs(vec3(side)), half) + side.w < 0) return false;
  return true;
}
bool WorldRenderer::Sees(const Box& box) const { return viewed_ && Inside(through_, box); }
bool WorldRenderer::Keeps(const Box& box) const { return viewed_ && Inside(stillThrough_, box); }
bool WorldRenderer::MayShadow(const Box& box) const {
  return viewed_ && shadowsBegun_ && box.Size().y >= ShadowLowest && Inside(nextSunThrough_, box);
}

void WorldRenderer::Add(const Mesh& mesh, const Instance& instance, Layer layer, Shown shown) {
  const auto fits = [&](const Batch& batch) { return batch.mesh == &mesh && batch.layer == layer; };
  if (mesh.batch < 0 || size_t(mesh.batch) >= batches_.size() || !fits(batches_[size_t(mesh.batch)])) {
    const auto found = std::ranges::find_if(batches_, fits); // in another layer, too
    mesh.batch = int(found - batches_.begin());
    if (found == batches_.end()) batches_.push_back({.mesh = &mesh, .layer = layer});
  }
  // What towers over the rest shifts most against it when the view moves: it is drawn anew then.
  if (mesh.box.high.y > RoofLevel) shown = std::max(shown, ShownAfter(rests_));
  batches_[size_t(mesh.batch)].instances[int(shown)].push_back(instance);
}

size_t WorldRenderer::Batch::Before(Shown shown) const {
  size_t count = 0;
  for (int i = 0; i < int(shown); ++i) count += instances[i].size();
  return count;
}

std::span<vec4> WorldRenderer::AddParts(size_t count, Instance& instance) {
  const size_t first = parts_.size();
  parts_.resize(first + count * 3);
  instance.parts = float(first + 1);
  return std::span(parts_).subspan(first);
}

// ---- drawing ----

// Drivers prepare a program when they first draw with it, and for each of its uses anew, which may take a tenth of a
// second. So a point of every kind is drawn while the loading picture still covers the first island.
static void Rehearse(WorldRenderer& renderer, std::span<const Mesh> points, int turn) {
  for (Layer layer : {Layer::Figure, Layer::Solid, Layer::Large, Layer::Flame, Layer::Flat, Layer::Over, Layer::Cloud})
    for (const Mesh& mesh : points.first(layer <= Layer::Large ? points.size() : 1))
      for (Shown shown : {Shown::Still, Shown::Live}) {
        Instance point;
        if (mesh.Moves()) renderer.AddParts(mesh.parts.size(), point);
        renderer.Add(mesh, point, layer, shown);
      }
  renderer.Add(Fleck{.size = 0});
  if (turn % 2 == 0) return;
  constexpr float Hardly = 1e-6f; // as by night, and on snow
  renderer.light.lamp = glm::max(renderer.light.lamp, Hardly);
  renderer.light.thawed = glm::max(renderer.light.thawed, Hardly);
}

void WorldRenderer::OnStep(Step) {
  if (!viewed_) stillShown_ = stillBegun_ = false; // much may have changed when it is seen again
  if (viewed_ && gl::Ready()) {
    GLint target, area[4];
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    glGetIntegerv(GL_VIEWPORT, area);
    if (!made_) made_ = std::make_unique<Resources>();
    if (terrain && made_->rehearsals < Rehearsals) Rehearse(*this, made_->points, made_->rehearsals++);
    const float t = float(World::Get().clock.Now());
    flicker_ = 1 + .06f * std::sin(t * 9) + .05f * std::sin(t * 14.3f + 1);
    triangles_ = 0;
    made_->fresh = 0;
    inUse_ = nullptr;
    Upload();
    const Resources& made = *made_;
    made.sheet.Bind(Sheet);
    made.noise.Bind(Noises);
    made.parts.Bind(Parts);
    (terrain ? terrain->map : made.none).Bind(Map);
    (terrain ? terrain->paint : made.none).Bind(Paint);
    (darkness && *darkness ? *darkness : made.none).Bind(Dark);

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glDepthMask(GL_TRUE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    if (shadowsBegun_) DrawShadows();
    made.shadows.depth.Bind(Shadow);
    const bool still = !framePictured && gl::DrawnByProcessor();
    if (still) GrowStill({area[2], area[3]});
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(target));
    glViewport(area[0], area[1], area[2], area[3]);

    if (still) {
      glClear(GL_DEPTH_BUFFER_BIT);
      made.still.Show(through_, StillColor, StillDepth);
    } else Clear();
    // Near and small things first, ground and water last: hidden pixels cost nothing.
    for (Layer layer : {Layer::Figure, Layer::Solid, Layer::Large}) DrawLayer(layer);
    gl::BeginEarly();
    if (!still) DrawStill(All, through_);
    gl::BeginEarly();
    DrawLayer(Layer::Flame);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(GL_FALSE);
    DrawLayer(Layer::Flat);
    glDisable(GL_DEPTH_TEST);
    DrawLayer(Layer::Over);
    glEnable(GL_DEPTH_TEST);
    DrawLayer(Layer::Cloud);
    glDisable(GL_CULL_FACE);
    DrawFlecks();
    glDepthMask(GL_TRUE);
    glDisable(GL_DEPTH_TEST);
    glBindVertexArray(0);
    glActiveTexture(GL_TEXTURE0);
  }
  std::erase_if(batches_, [](const Batch& batch) { return batch.Before(Shown::End) == 0; });
  for (size_t i = 0; i < batches_.size(); ++i) {
    batches_[i].mesh->batch = int(i);
    for (auto& instances : batches_[i].instances) instances.clear();
  }
  parts_.clear();
  flecks_.clear();
  viewed_ = sea = false;
  terrain = nullptr;
  darkness = nullptr;
  beaconStrength = 0;
  beaconReach = 2;
}

void WorldRenderer::Clear() {
  const vec3 sky = glm::sqrt(light.fog * (1.f + light.fog * .12f) / (1.f + light.fog * .38f) * 1.06f);
  glClearColor(sky.r, sky.g, sky.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

// What rests is drawn into a picture of its own, a share in each frame; all at once when there is none to show.
void WorldRenderer::GrowStill(ivec2 size) {
  made_->still.Grow(size, stillThrough_);
  if (!std::exchange(stillBegun_, true)) {
    Clear();
    stillShare_ = 1;
    groundPictured_ = false;
    for (Batch& batch : batches_) {
      batch.pictured = false;
      if (const size_t count = batch.Before(Shown::Live); count && batch.layer <= Layer::Large)
        stillShare_ += count * batch.mesh->AtDistance(far_, false).triangles.size() / 3 / StillShares;
    }
  }
  if (DrawStill(stillShown_ ? stillShare_ : All, stillThrough_)) {
    made_->still.Turn();
    stillShown_ = true;
    stillBegun_ = false;
  }
  inUse_ = nullptr;
}

// Models until they have taken that many triangles; the ground and the sea each have a frame of their own unless all is
// wanted. True when nothing is left.
bool WorldRenderer::DrawStill(size_t most, const mat4& through) {
  const size_t before = triangles_;
  for (Batch& batch : batches_) {
    if (batch.layer > Layer::Large || (most != All && batch.pictured)) continue;
    if (triangles_ - before >= most) return false;
    Draw(batch, Shown::Still, Shown::Live, through);
    batch.pictured = true;
  }
  if (most != All && triangles_ != before) return false;
  const Resources& made = *made_;
  if (terrain && (most == All || !std::exchange(groundPictured_, true))) {
    Use(light.thawed.g > 0 ? made.snowyGround : made.ground, through);
    DrawTerrain(through);
    if (most != All) return false;
  }
  if (sea) {
    Use(made.sea, through);
    made.sea.Set("uShallow", light.shallow);
    made.sea.Set("uMiddle", light.middle);
    made.sea.Set("uDeep", light.deep);
    made.sea.Set("uCorner", glm::round(vec2(target_.x, target_.z - 4) / SeaStep) * SeaStep);
    glBindVertexArray(made.seaArray);
    glDrawElements(GL_TRIANGLES, SeaCells.x * SeaCells.y * 6, GL_UNSIGNED_SHORT, nullptr);
  }
  return true;
}

void WorldRenderer::DrawLayer(Layer layer) {
  for (const Batch& batch : batches_)
    if (batch.layer == layer)
      Draw(batch, layer <= Layer::Large ? Shown::Settling : Shown::Still, Shown::Hidden, through_);
}

// One buffer holds the instances of all batches.
void WorldRenderer::Upload() {
  const vec4 away = glm::transpose(through_)[3]; // how far from the viewer
  const auto far = [&](const Instance& one) {
    return away.x * one.rows[0].w + away.y * one.rows[1].w + away.z * one.rows[2].w;
  };
  size_t count = 0;
  for (Batch& batch : batches_) {
    if (batch.layer <= Layer::Large) // near ones first: hidden pixels cost nothing
      for (Shown shown : {Shown::Still, Shown::Settling, Shown::Live})
        std::ranges::sort(batch.instances[int(shown)], {}, far);
    batch.first = count;
    count += batch.Before(Shown::End);
  }
  glBindBuffer(GL_ARRAY_BUFFER, made_->instances);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count * sizeof(Instance)), nullptr, GL_STREAM_DRAW);
  for (const Batch& batch : batches_) {
    size_t first = batch.first;
    for (const auto& part : batch.instances) {
      if (!part.empty())
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(first * sizeof(Instance)), GLsizeiptr(part.size() * sizeof(Instance)),
                        part.data());
      first += part.size();
    }
  }
  if (parts_.empty()) return;
  const int rows = int((parts_.size() + PartsWidth - 1) / PartsWidth);
  parts_.resize(size_t(rows) * PartsWidth);
  if (rows > made_->partRows) made_->parts = gl::Texture::Floats({PartsWidth, made_->partRows = rows});
  made_->parts.ReplaceFloats({PartsWidth, rows}, parts_.data());
}

void WorldRenderer::Use(const gl::Program& program, const mat4& through) {
  if (&program == inUse_) return;
  inUse_ = &program;
  program.Use();
  program.Set("uThrough", through);
  program.Set("uShadowFrom",
              glm::translate(mat4(1), vec3(.5f, .5f, .4992f)) * glm::scale(mat4(1), vec3(.5f)) * sunThrough_);
  program.Set("uTime", vec4(float(World::Get().clock.Now()), light.night, std::max(distance_, 30.f), 0));
  program.Set("uMapSize", terrain ? terrain->size : 1.f);
  program.Set("uWater", WaterLevel);
  program.Set("uEye", eye_);
  program.Set("uSunFrom", sunFrom_);
  program.Set("uSun", light.sun);
  program.Set("uSky", light.sky);
  program.Set("uGround", light.ground);
  program.Set("uFog", light.fog);
  program.Set("uFire", light.fire * flicker_ * beaconStrength);
  program.Set("uLamp", light.lamp * flicker_);
  program.Set("uSnow", light.snow);
  program.Set("uThawed", light.thawed);
  program.Set("uBeacon", vec4(beacon, .28f / (beaconReach * beaconReach)));
  program.Set("uClear[0]", clear[0]);
  program.Set("uClear[1]", clear[1]);
  program.Set("uDark", darkness ? darkColor : vec4(0));
  program.Set("uDarkSize", darkExtent);
  program.Set("uMap", Map);
  program.Set("uShadow", Shadow);
  program.Set("uPaint", Paint);
  program.Set("uNoise", Noises);
  program.Set("uParts", Parts);
  program.Set("uDarkness", Dark);
  program.Set("uSheet", Sheet);
}

void WorldRenderer::Draw(const Batch& batch, Shown from, Shown until, const mat4& through) {
  const bool shadow = &through == &nextSunThrough_;
  const Mesh& mesh = *batch.mesh;
  const size_t first = batch.first + batch.Before(from), count = batch.first + batch.Before(until) - first;
  if (count == 0) return;
  const auto buffersOf = [&](const Mesh::Level& level) -> MeshBuffers& { return mesh.buffers[&level - mesh.levels]; };
  // When the view comes near, all want their finer level at once; some wait for the next frames.
  const Mesh::Level &wanted = mesh.AtDistance(far_, shadow), &coarse = mesh.AtDistance(true, shadow);
  const bool waits = made_->fresh > MostFresh && !framePictured && !buffersOf(wanted).array;
  const Mesh::Level& level = waits && buffersOf(coarse).array ? coarse : wanted;
  MeshBuffers& buffers = buffersOf(level);
  if (!buffers.array) {
    made_->fresh += level.vertices.size();
    buffers.array = gl::MakeVertexArray();
    buffers.vertices = gl::MakeBuffer();
    buffers.indices = gl::MakeBuffer();
    buffers.count = int(level.triangles.size());
    glBindVertexArray(buffers.array);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(level.triangles.size() * sizeof(uint16_t)), level.triangles.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(level.vertices.size() * sizeof(MeshVertex)), level.vertices.data(),
                 GL_STATIC_DRAW);
    const auto attribute = [](GLuint place, int size, GLenum type, size_t offset) {
      glVertexAttribPointer(place, size, type, GL_TRUE, sizeof(MeshVertex), reinterpret_cast<void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(MeshVertex, place));
    attribute(1, 4, GL_BYTE, offsetof(MeshVertex, normal));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, part));
    for (GLuint i = 0; i < 10; ++i) glEnableVertexAttribArray(i);
    for (GLuint i = 4; i < 10; ++i) glVertexAttribDivisor(i, 1);
  }
  // The figures among them move by parts. A batch is all of one kind: a model either has clips or not.
  const bool figures = std::ranges::find_if(batch.instances, [](auto& some) { return !some.empty(); })->at(0).parts > 0;
  const Resources& made = *made_;
  unsigned kind = figures ? unsigned(Figures) : 0;
  if (shadow) kind |= Depth;
  else if (batch.layer == Layer::Flat || batch.layer == Layer::Over) kind |= Flat;
  else if (batch.layer == Layer::Flame) kind |= Flame;
  else if (batch.layer == Layer::Cloud) kind |= Cloud;
  else {
    if (batch.layer == Layer::Large && light.lamp != vec3(0)) kind |= Large; // by day they are out
    if (level.facets) kind |= Facets;
  }
  const gl::Program& program = made.Models(kind);
  Use(program, through);
  glBindVertexArray(buffers.array);
  glBindBuffer(GL_ARRAY_BUFFER, made.instances);
  for (GLuint i = 0; i < 6; ++i)
    glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                          reinterpret_cast<void*>(first * sizeof(Instance) + i * sizeof(vec4)));
  glDrawElementsInstanced(GL_TRIANGLES, buffers.count, GL_UNSIGNED_SHORT, nullptr, GLsizei(count));
  triangles_ += count * size_t(buffers.count / 3);
}

// Models until they have taken their share, then the ground; all at once where the still picture is, too.
void WorldRenderer::DrawShadows() {
  const auto throws = [](const Batch& batch) {
    return (batch.layer == Layer::Solid || batch.layer == Layer::Large) && batch.mesh->box.high.y >= ShadowLowest;
  };
  glBindFramebuffer(GL_FRAMEBUFFER, made_->nextShadows.frame);
  glViewport(0, 0, ShadowSize.x, ShadowSize.y);
  if (shadowsAge_ == 0) {
    glClear(GL_DEPTH_BUFFER_BIT);
    shadowsShare_ = 1;
    for (Batch& batch : batches_) {
      batch.shadowed = !throws(batch);
      if (!batch.shadowed)
        shadowsShare_ +=
            batch.Before(Shown::End) * batch.mesh->AtDistance(far_, true).triangles.size() / 3 / ShadowShares;
    }
  }
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  // The outermost texels stay bright: they stand for all that lies beyond the picture.
  glEnable(GL_SCISSOR_TEST);
  glScissor(2, 2, ShadowSize.x - 4, ShadowSize.y - 4);
  const size_t before = triangles_;
  bool done = true;
  for (Batch& batch : batches_)
    if (!batch.shadowed && throws(batch)) {
      done = !stillShown_ || triangles_ - before < shadowsShare_;
      if (!done) break;
      Draw(batch, Shown::Still, Shown::End, nextSunThrough_);
      batch.shadowed = true;
    }
  if (done) {
    if (terrain) {
      Use(made_->groundDepth, nextSunThrough_);
      DrawTerrain(nextSunThrough_);
    }
    std::swap(made_->shadows, made_->nextShadows);
    sunThrough_ = nextSunThrough_;
    shadowsBegun_ = false;
  }
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

void WorldRenderer::DrawTerrain(const mat4& through) {
  for (const Terrain::Tile& tile : terrain->tiles)
    if (Inside(through, tile.box)) {
      glBindVertexArray(tile.array);
      glDrawElements(GL_TRIANGLES, tile.count, GL_UNSIGNED_SHORT, nullptr);
      triangles_ += size_t(tile.count / 3);
    }
}

void WorldRenderer::DrawFlecks() {
  if (flecks_.empty()) return;
  const gl::Program& program = made_->flecks;
  Use(program, through_);
  program.Set("uRight", vec3(view_[0][0], view_[1][0], view_[2][0]));
  program.Set("uUp", vec3(view_[0][1], view_[1][1], view_[2][1]));
  glBindVertexArray(made_->fleckArray);
  glBindBuffer(GL_ARRAY_BUFFER, made_->fleckData);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(flecks_.size() * sizeof(Fleck)), flecks_.data(), GL_STREAM_DRAW);
  glDrawArraysInstanced(GL_TRIANGLES, 0, 6, GLsizei(flecks_.size()));
}

// ---- flecks ----

constexpr int FleckTexels = 64, FleckShapes = 8;

ivec2 FleckSheetSize() { return {FleckTexels * FleckShapes, FleckTexels}; }

vec4 FleckArea(int shape) { return {float(shape) / FleckShapes, 0, float(shape + 1) / FleckShapes, 1}; }

// How much of the point is covered, from -1 to 1 across the fleck, y up.
static float Cover(int shape, vec2 p) {
  const float r = glm::length(p), angle = std::atan2(p.y, p.x);
  const auto edge = [](float distance) { return std::clamp(.5f - distance * FleckTexels / 2, 0.f, 1.f); };
  switch (shape) {
  case Fleck::Disc:
    return edge(r - .9f);
  case Fleck::Square:
    return edge(std::max(std::abs(p.x), std::abs(p.y)) - .6f);
  case Fleck::Star: { // four thin rays and a bright middle
    const float rays = std::max(0.f, 1 - std::abs(p.x) * 14 / (1.1f - std::abs(p.y))) * (1 - std::abs(p.y)) +
                       std::max(0.f, 1 - std::abs(p.y) * 14 / (1.1f - std::abs(p.x))) * (1 - std::abs(p.x));
    return std::min(1.f, rays + std::pow(std::max(0.f, 1 - r * 2.2f), 2.f)) * edge(r - .95f);
  }
  case Fleck::Leaf:
    return edge(std::abs(p.x) - .42f * std::pow(std::max(0.f, 1 - p.y * p.y), .8f) * (1 - .25f * p.y));
  case Fleck::Ring:
    return std::pow(std::max(0.f, 1 - std::abs(r - .8f) * 6), 1.5f);
  case Fleck::Drop: // round below, pointed above
    return edge(r - (p.y > 0 ? .55f + .4f * std::pow(std::max(0.f, std::sin(angle)), 14.f) : .55f));
  case Fleck::Streak:
    return std::pow(std::max(0.f, 1 - std::abs(p.x) * 7), 1.f) * std::max(0.f, 1 - std::abs(p.y));
  default: {
    const float soft = std::max(0.f, 1 - r * r);
    return soft * soft;
  }
  }
}

std::vector<uint8_t> FleckSheet() {
  std::vector<uint8_t> texels;
  for (int y = 0; y < FleckTexels; ++y)
    for (int x = 0; x < FleckTexels * FleckShapes; ++x) {
      const vec2 p = (vec2(x % FleckTexels, FleckTexels - 1 - y) + .5f) / (FleckTexels / 2.f) - 1.f;
      texels.insert(texels.end(), 4, uint8_t(std::lround(255 * Cover(x / FleckTexels, p))));
    }
  return texels;
}

} // namespace ember
