#include "game/scene/world_ui.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/safe_area.h"
#include "engine/world/camera.h"
#include "engine/world/ground.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"

namespace Orbek {

void WorldUIBase::SetTarget(SceneObject& target, vec3 over) {
  m_TargetTrans = &target;
  over_ = over;
  follows_ = true;
  UpDatePos();
}
void WorldUIBase::SetTarget(vec3 point) {
  m_TargetTrans = nullptr;
  follows_ = false;
  m_TargetPos = point;
  UpDatePos();
}

void WorldUIBase::UpDatePos() {
  const auto camera = Camera::Main();
  if (!camera) return;
  if (m_TargetTrans) m_TargetPos = m_TargetTrans->transform.Position() + over_;
  const vec3 seen = m_TargetPos + vec3(0, GroundHeight(m_TargetPos.x, m_TargetPos.z), 0);
  Where().SetLocalPosition({ScreenToCanvas(camera->ToScreen(seen)), 0});
}

void WorldUISign::UpDatePos() {
  constexpr float Counters = 206, Diamonds = 76; // down to there; the diamonds stay when a building is looked at
  WorldUIBase::UpDatePos();
  const float top = CanvasSize().y * SafeArea::Free().max.y - (UIMgr::Ins().ViewCleared() ? Diamonds : Counters);
  const vec3 place = Where().LocalPosition();
  Group& group = Object().GetOrAdd<Group>();
  group.opacity = place.y > top ? 0 : 1;
  group.blocks = place.y <= top;
  // The more buildings, the smaller: a town would vanish behind its signs.
  const float size = std::clamp(1.2f - 0.01f * float(BuildingMgr::Ins().m_AllBuilds.size()), 0.65f, 1.f);
  Where().SetLocalScale(size);
  Where().SetLocalPosition({place.x, std::min(place.y, top - size * Rect::Of(Object())->Size().y), 0});
}

void WorldUIBase::OnLate() {
  if (follows_ && !m_TargetTrans) return PoolMgr::Ins().Despawn(&Object());
  UpDatePos();
  OnUpdate();
}

vec3 WorldUIBase::WorldToScreenPoint(vec3 point) { return Camera::Main()->ToScreen(point); }
vec3 WorldUIBase::ScreenToWorldPoint(vec3 point) {
  const auto camera = Camera::Main();
  const Ray ray = camera->ToRay(point);
  const vec3 eye = camera->Where().Position(), forward = camera->Where().Forward();
  return ray.At((point.z - glm::dot(ray.from - eye, forward)) / glm::dot(ray.direction, forward));
}

SceneObject* WorldUIMgr::Creat(const std::string& name, bool priority) {
  if (!m_WordUIPanel) {
    m_WordUIPanel = UIMgr::Ins().ShowUI<WorldUIPanel>();
    if (!m_WordUIPanel) return nullptr;
    BuildingMgr::OnSelectPattern.Listen(*m_WordUIPanel, [signs = m_WordUIPanel->m_Level01](bool on) {
      Group& all = signs->GetOrAdd<Group>(); // whoever places something sees nothing else
      all.opacity = on ? 0 : 1;
      all.blocks = !on;
    });
  }
  m_WordUIPanel->Object().MoveFirst(); // behind the windows
  auto& layer = priority ? m_WordUIPanel->m_Level02 : m_WordUIPanel->m_Level01;
  SceneObject* made = PoolMgr::Ins().Spwan(name, layer.get());
  if (made) made->transform.Reset();
  return made;
}

void WorldUIMgr::DesWordUI(WorldUIBase* widget) {
  if (widget) PoolMgr::Ins().Despawn(&widget->Object());
}

} // namespace Orbek
