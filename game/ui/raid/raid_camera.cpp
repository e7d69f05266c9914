#include "game/ui/raid/raid_camera.h"
#include "engine/ui/canvas.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/framework/camera_moves.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(RaidCamera)
namespace {

// Guards may hold them in the broken gate for long.
bool ReachLighthouse() {
  constexpr float Near = 6.5f;
  const vec3 lighthouse = BuildingMgr::Ins().m_LightHouseBuild->Where().Position();
  return std::ranges::any_of(MonsterController::Ins()._monsterAiList(), [&](auto& raider) {
    return raider && raider->begin && glm::distance(raider->Where().Position(), lighthouse) < Near;
  });
}

} // namespace

void RaidCamera::OnCreate() {
  SeaRover::OnNews.Listen(*this, [this](RaidNews news) {
    if (news != RaidNews::Landing) return;
    inside_ = false;
    Follow();
  });
}

void RaidCamera::OnFrame() {
  constexpr float Pause = 3; // between those who are beaten there and those who still fight in the gate
  if (!PlayerDataMgr::IsInvade() || !BuildingMgr::Ins().m_LightHouseBuild) return;
  const bool gate = GMWall::Ins().gateHp > 0;
  awayFor_ = ReachLighthouse() ? 0 : awayFor_ + InWorld().clock.Delta();
  const bool inside = !gate && (awayFor_ == 0 || (inside_ && awayFor_ < Pause));
  if (std::exchange(inside_, inside) != inside && !gate) Follow();
}

void RaidCamera::Follow() {
  const bool busy = UIMgr::Ins().GetShowUICount() > 0 || BuildingMgr::Ins().g_IsSelectPattern();
  if (!busy && !GuideMgr::Leads()) LookAtFight();
}

SceneObject& RaidCamera::Fight() const {
  return inside_ ? BuildingMgr::Ins().m_LightHouseBuild->Object() : *GMWall::Ins().Gate;
}

bool RaidCamera::SeesFight() const {
  const vec2 at = GetScreenPos(Fight().transform.Position()) / CanvasSize();
  return UIMgr::Ins().GetShowUICount() == 0 && at.x > 0.2f && at.x < 0.8f && at.y > 0.25f && at.y < 0.75f;
}

// To stay: when a window closes later, the camera goes back to where the player was then.
void RaidCamera::LookAtFight() { SetCameraMove(Fight(), {}, NearView); }

} // namespace Orbek
