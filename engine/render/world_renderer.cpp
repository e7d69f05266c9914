#include "engine/render/world_renderer.h"
#include "engine/render/fleck_painter.h"
#include "engine/render/ground_painter.h"
#include "engine/render/model_painter.h"
#include "engine/render/rehearsal.h"
#include "engine/render/sea_painter.h"
#include "engine/render/shadows.h"
#include "engine/render/still_picture.h"

namespace ember {

struct WorldRenderer::Tools {
  ModelPainter models;
  GroundPainter ground;
  SeaPainter sea;
  FleckPainter flecks;
  Shadows shadows;
  StillPicture still;
  enum Part : int { Models, Ground, Sea };
  int next = Models; // what the growing one needs
  vec4 clear[2]{};   // as in the last frame
  Rehearsal rehearsal;
  gl::Texture none{ivec2(1), "\0\0\0\xff", 0};
};

WorldRenderer::WorldRenderer() = default;
WorldRenderer::~WorldRenderer() = default;

// ---- gathering ----

void WorldRenderer::See(const View& view) {
  if (!gl::Ready()) return;
  if (!tools_) tools_ = std::make_unique<Tools>();
  viewed_ = true;
  view_ = view;
  StillPicture& still = tools_->still;
  still.Follow(view);
  tools_->shadows.Follow(view, still.NextBare() ? view.through : still.NextThrough(), Normalised(scenery.light.sunFrom),
                         !still.Ready());
}

bool WorldRenderer::Sees(const Box& box) const { return viewed_ && Inside(view_.through, box); }
bool WorldRenderer::Keeps(const Box& box) const { return viewed_ && Inside(tools_->still.NextThrough(), box); }
bool WorldRenderer::MayShadow(const Box& box) const { return viewed_ && tools_->shadows.MayCome(box); }
void WorldRenderer::ShadowsChanged() {
  if (tools_) tools_->shadows.Changed();
}

void WorldRenderer::Add(const Mesh& mesh, const Instance& instance, Layer layer, Shown shown) {
  // What towers over the rest shifts most against it when the view moves: it is drawn anew then.
  if (mesh.box.high.y > RoofLevel) shown = std::max(shown, ShownAfter(tools_->still.Rests()));
  models_.Add(mesh, instance, layer, shown);
}

// ---- drawing ----

void WorldRenderer::OnStep(Step) {
  if (viewed_) Draw();
  else if (tools_) tools_->still.Forget();
  models_.Clear();
  flecks_.clear();
  scenery = {};
  viewed_ = false;
}

static void Clear(vec3 fog) {
  const vec3 sky = glm::sqrt(fog * (1.f + fog * .12f) / (1.f + fog * .38f) * 1.06f);
  glClearColor(sky.r, sky.g, sky.b, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void WorldRenderer::Draw() {
  Tools& tools = *tools_;
  GLint target, area[4];
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
  glGetIntegerv(GL_VIEWPORT, area);
  if (tools.still.InUse()) tools.still.Resize({area[2], area[3]});
  if (!std::ranges::equal(tools.clear, scenery.clear)) tools.still.ForgetSpare(); // clouds give way
  std::ranges::copy(scenery.clear, tools.clear);
  tools.rehearsal.Play(models_, flecks_, scenery);
  tools.models.Take(models_, view_);

  Brush brush(scenery, view_, tools.none);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_CULL_FACE);
  glDisable(GL_BLEND);
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_STENCIL_TEST);
  glDepthMask(GL_TRUE);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  tools.shadows.Grow(brush, tools.models, tools.ground, !tools.still.Ready());
  tools.shadows.Cast(brush);
  if (tools.still.InUse()) GrowStill(brush);

  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(target));
  glViewport(area[0], area[1], area[2], area[3]);
  if (tools.still.InUse()) {
    glClear(GL_DEPTH_BUFFER_BIT);
    // Moved a little it needs another program, which wants to be rehearsed, too.
    const mat4 nearly = glm::translate(view_.through, vec3(1e-5f));
    tools.still.Show(tools.rehearsal.Played() ? view_.through : nearly, Brush::StillColor, Brush::StillDepth);
    gl::BeginEarly(); // the models' corners take a while
  } else Clear(scenery.light.fog);
  brush.Aim(view_.through);
  const auto draw = [&](Layer layer, Shown from = Shown::Still) {
    tools.models.Draw(brush, layer, from, Shown::Hidden);
  };
  // Near and small things first, ground and water last: hidden pixels cost nothing.
  draw(Layer::Figure, tools.still.Bare() ? Shown::Still : Shown::Settling);
  for (Layer layer : {Layer::Solid, Layer::Large}) draw(layer, Shown::Settling);
  gl::BeginEarly();
  if (!tools.still.InUse()) DrawStill(brush);
  gl::BeginEarly();
  draw(Layer::Flame);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glDepthMask(GL_FALSE);
  draw(Layer::Flat);
  glDisable(GL_DEPTH_TEST);
  draw(Layer::Over);
  glEnable(GL_DEPTH_TEST);
  draw(Layer::Cloud);
  glDisable(GL_CULL_FACE);
  tools.flecks.Draw(brush, flecks_);
  glDepthMask(GL_TRUE);
  glDisable(GL_DEPTH_TEST);
  glBindVertexArray(0);
  glActiveTexture(GL_TEXTURE0);
  triangles_ = brush.triangles;
}

// What rests, where no picture of it is kept.
void WorldRenderer::DrawStill(Brush& brush) {
  for (Layer layer : {Layer::Figure, Layer::Solid, Layer::Large})
    tools_->models.Draw(brush, layer, Shown::Still, Shown::Settling);
  tools_->ground.Draw(brush);
  tools_->sea.Draw(brush);
}

// The models in shares, then the ground and the sea, each in a frame of its own; all at once when there is no picture
// to show.
void WorldRenderer::GrowStill(Brush& brush) {
  Tools& tools = *tools_;
  const Growing picture = tools.still.NextBare() ? Growing::Bare : Growing::Still;
  const bool atOnce = !tools.still.Ready();
  brush.Aim(tools.still.NextThrough());
  if (tools.still.Begin()) {
    Clear(scenery.light.fog);
    tools.models.Begin(picture, tools.still.Hurries() ? 2 : 3);
    tools.next = Tools::Models;
  }
  do {
    if (tools.next == Tools::Models && !tools.models.Grow(brush, picture, atOnce)) return;
    if (tools.next == Tools::Ground) tools.ground.Draw(brush);
    if (tools.next == Tools::Sea) tools.sea.Draw(brush);
    if (tools.next++ == Tools::Sea) return tools.still.Turn();
  } while (atOnce || (tools.still.Hurries() && tools.next == Tools::Sea));
}

} // namespace ember
