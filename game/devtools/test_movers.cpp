/*
 * Tries out walking and line drawing: one component follows a fixed route and obeys three keys,
 * another can draw its own axes.
 */
#include "game/devtools/test_movers.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/world/draw_once.h"

namespace Orbek {
COMPONENT(TeseSimpleNavigateMove)
COMPONENT(TestDrawLine)
COMPONENT(AILogic)

void TeseSimpleNavigateMove::OnStart() {
  // Each leg begins in the callback of the one before, so the route keeps its order. The last leg
  // is given a time of 5 instead of the usual pace.
  MoveToTarget(vec3(0, 0, 3), [this] {
    MoveToTarget(vec3(3, 0, 3),
                 [this] { MoveToTarget(vec3(0, 0, 9), [this] { MoveToTargetByTime(vec3(1, 0, 25), 5); }); });
  });
}

void TeseSimpleNavigateMove::OnFrame() {
  // The override replaces the base's frame step, so without this call the walk would stand still.
  SimpleMoveBase::OnFrame();
  const Input& input = Use<Input>();
  if (input.KeyPressed("A")) Pause();
  if (input.KeyPressed("B")) Resume();
  if (input.KeyPressed("C")) Stop();
}

void TestDrawLine::OnCreate() { LogInfo("====="); }

void TestDrawLine::Example() const {
  const auto line = [this](vec3 way, vec4 color) {
    constexpr float Width = 0.08f;
    Material material;
    material.Set("_Color", color);
    // The middle lies half of the way along, so that the line begins at the object and not around
    // it.
    const mat4 place = glm::translate(mat4(1), Where().Position() + way / 2.f) * glm::mat4_cast(LookRotation(way));
    DrawOnce(LoadMesh("cell"), glm::scale(place, {Width, 1, 1}), material, true);
  };
  line(Where().Up(), {0, 1, 0, 1});
  line(Where().Right(), {1, 0, 0, 1});
  line(Where().Forward(), {0, 0, 1, 1});
}

} // namespace Orbek
