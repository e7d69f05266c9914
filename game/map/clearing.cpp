/*
 * Lets the visible parts of the nodes shrink away in a wave, the node nearest to the middle first.
 * Copies do the shrinking, so it doesn't matter what becomes of the nodes meanwhile.
 */
#include "game/map/clearing.h"
#include "engine/core/timers.h"
#include "game/framework/pool_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
namespace {
constexpr float Spread = 9; // units a second
constexpr float Falling = 0.4f;
} // namespace

void ClearInRings(Component& owner, const WMMgr::Nodes& nodes, vec3 middle) {
  const auto away = [&](const Ref<WildMine>& node) { return glm::distance(node->Where().Position(), middle); };
  float first = 1e9f;
  for (const auto& node : nodes) first = std::min(first, away(node));
  for (const auto& node : nodes)
    for (const auto& stage : node->showObj) {
      if (!stage || !stage->Active()) continue;
      SceneObject& last = stage->Copy(&owner.Object());
      last.transform.SetPosition(stage->transform.Position());
      last.transform.SetRotation(stage->transform.Rotation());
      last.transform.SetLocalScale(stage->transform.Scale());
      // Measured from the nearest node, so that one starts at once. With nodes at 12 and 30 units
      // the second waits (30 - 12) / 9 = 2 seconds.
      const float delay = (away(node) - first) / Spread;
      Tween(owner).Scale(last, 0, Falling).Delay(delay).Ease(Ease::InBack).Then([last = Ref(&last)] {
        if (last) last->Destroy();
      });
      // Halfway through the shrinking; the position is taken by value, so this doesn't need the
      // copy any more.
      After(owner, delay + Falling / 2, [at = last.transform.Position()] {
        PoolMgr::Ins().Spwan(PlayerDataMgr::CurChapterID() == 2 ? "fir_gone" : "tree_gone", nullptr, at);
      });
    }
}

} // namespace Orbek
