/*
 * Prepares the demonstration scene for walking and keeps its strollers on the move. BayLife lays
 * out the ground and the obstacles once, then turns the light from one time of day to the next;
 * each Stroller picks goals and leaves the way there to its Agent.
 */
#include "game/devtools/bay_life.h"
#include "engine/core/random.h"
#include "engine/core/timers.h"
#include "engine/motion/clip_player.h"
#include "engine/world/ground.h"
#include "engine/world/light.h"
#include "engine/world/model.h"

namespace Orbek {
COMPONENT(BayLife)
COMPONENT(Stroller)
namespace {
constexpr float Shore = -0.2f;     // lower ground is wet
constexpr float BigEnough = 0.35f; // smaller things are stepped over
} // namespace

void BayLife::OnStart() {
  Use<Navigation>().SetGround({{-12, -14}, {12, 8}}, [](vec2 at) { return GroundHeight(at.x, at.y) > Shore; });
  for (Model* model : Object().GetAllBelow<Model>()) {
    const Box bounds = model->Bounds();
    // What has a ClipPlayer is animated, and would otherwise be an obstacle to itself.
    if (model->Get<ClipPlayer>() || bounds.Size().x < BigEnough) continue;
    Obstacle& obstacle = model->Object().Add<Obstacle>();
    obstacle.center = bounds.Center();
    obstacle.size = bounds.Size() * 0.8f; // roofs reach further than walls
  }
  Every(*this, hours, hours, [this, time = 0]() mutable {
    static constexpr const char* Times[] = {"day", "dusk", "night", "dawn"};
    // Counted up before use: the first change is to dusk, and after dawn (3) comes day (0).
    time = (time + 1) % 4;
    if (auto* light = GetBelow<MainLight>()) light->Turn(Times[time], 3);
  });
}

void Stroller::OnStart() {
  Agent& agent = Object().GetOrAdd<Agent>();
  agent.speed = 1.1f;
  // A different first rest for each, so they don't all set out together.
  rest_ = lookRandom.Float(0, 2);
}

void Stroller::OnFrame() {
  Agent& agent = *Get<Agent>();
  const bool walking = glm::length(agent.Velocity()) > 0.2f;
  if (auto* player = Get<ClipPlayer>(); player && !player->Playing(walking ? "walk" : "idle"))
    player->CrossFade(walking ? "walk" : "idle");
  // A path still being worked out counts as being on the way; otherwise he might choose a new goal
  // before the first is ready.
  if (agent.HasPath() || agent.PathPending()) return;
  if ((rest_ -= InWorld().clock.Delta()) > 0) return;
  rest_ = lookRandom.Float(1, 4);
  const vec2 way = lookRandom.InCircle() * range;
  agent.SetDestination(Where().Position() + vec3(way.x, 0, way.y));
}

} // namespace Orbek
