/*
 * Keeps widgets on the canvas over places of the island and settles which signs give way where
 * they overlap. SetTarget names an object to follow or a fixed point; OnLate then places the
 * widget through UpDatePos, or returns it to the pool when its object is gone. WorldUIMgr takes
 * widgets from the pool, and its OnFrame compares the signs by weight and sets aside_, which
 * WorldUISign reads at its next UpDatePos to hide itself.
 */
#include "game/scene/world_ui.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/world/camera.h"
#include "engine/world/ground.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/ui/main/screen_top.h"
#include "game/ui/main/ui_main.h"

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
  if (m_TargetTrans) m_TargetPos = m_TargetTrans->transform.Position() + over_;
  if (Camera::Main()) Where().SetLocalPosition({OnCanvas(m_TargetPos), 0});
}
vec2 WorldUIBase::OnCanvas(vec3 place) {
  const auto camera = Camera::Main();
  return camera ? ScreenToCanvas(camera->ToScreen(AboveGround(place))) : vec2(0);
}

void WorldUISign::UpDatePos() {
  WorldUIBase::UpDatePos();
  const float top = ScreenTop::BelowAll();
  const vec3 place = Where().LocalPosition();
  const vec2 own = Rect::Of(Object())->Size();
  Group& group = Object().GetOrAdd<Group>();
  // The more buildings, the smaller: a town would vanish behind its signs.
  const float size = std::clamp(1.2f - 0.01f * float(BuildingMgr::Ins().m_AllBuilds.size()), 0.65f, 1.f);
  // With 40 buildings the size is 0.8, so a sign 200 wide reaches 80 to each side.
  const float half = size * own.x / 2, width = CanvasSize().x;
  // Judged by the place before it is clamped: one beyond the edge hides the sign, one just inside
  // merely pushes it inwards. Hiding goes by opacity, since OnFrame of the manager looks only at
  // active signs and could never bring back an inactive one.
  const bool shown = place.y <= top && place.x >= 0 && place.x <= width && !aside_;
  group.opacity = shown ? 1 : 0;
  group.blocks = shown;
  Where().SetLocalScale(size);
  Where().SetLocalPosition({std::clamp(place.x, half, width - half), std::min(place.y, top - size * own.y), 0});
}

void WorldUIBase::OnLate() {
  // A fixed point has no m_TargetTrans either; follows_ tells it from an object that has vanished.
  if (follows_ && !m_TargetTrans) return PoolMgr::Ins().Despawn(&Object());
  UpDatePos();
  OnUpdate();
}

vec3 WorldUIBase::WorldToScreenPoint(vec3 point) { return Camera::Main()->ToScreen(point); }
vec3 WorldUIBase::ScreenToWorldPoint(vec3 point) {
  const auto camera = Camera::Main();
  const Ray ray = camera->ToRay(point);
  const vec3 eye = camera->Where().Position(), forward = camera->Where().Forward();
  // z is depth along the camera's forward, not length along the ray. For a ray from the eye whose
  // forward part is 0.8, depth 8 lies 8 / 0.8 = 10 along it.
  return ray.At((point.z - glm::dot(ray.from - eye, forward)) / glm::dot(ray.direction, forward));
}

// The main screen's buttons.
void WorldUIMgr::FindButtons() {
  buttons_.clear();
  const UIMgr& windows = UIMgr::Ins();
  const UIMain* screen = windows.GetUIByShowingUIDic<UIMain>();
  // The list stays empty then, and signs give way only to each other.
  if (!screen || windows.ViewCleared()) return;
  const auto add = [&](const SceneObject* button) {
    if (button && button->Active()) buttons_.push_back(CanvasArea(*Rect::Of(*button)));
  };
  for (const auto& edge : {screen->Left, screen->Needs, screen->EFFAdv_Obj, screen->Right, screen->Down_Obj})
    for (const auto& button : edge->Children()) add(button.get());
  add(&screen->m_TaskPanelBtn->Object());
}

void WorldUIMgr::OnFrame() {
  constexpr float Begins = 0.35f, Ends = 0.2f; // parts of a sign that another covers: it doesn't flicker
  if (!m_WordUIPanel) return;
  signs_.clear();
  for (const auto& child : m_WordUIPanel->m_Level01->Children())
    if (auto* sign = child->ActiveSelf() ? child->Get<WorldUIBase>() : nullptr; sign && sign->Weight() > 0)
      signs_.push_back(sign);
  // Stable, so that signs of equal weight keep their order and don't take turns from frame to
  // frame.
  std::ranges::stable_sort(signs_, std::greater(), &WorldUIBase::Weight);
  FindButtons();
  const auto area = [](const WorldUIBase& sign) { // all stand on their places
    const vec2 at = sign.Where().LocalPosition(), size = Rect::Of(sign.Object())->Size() * sign.Where().LocalScale().x;
    return Area{at - vec2(size.x / 2, 0), at + vec2(size.x / 2, size.y)};
  };
  size_t shown = 0; // those come first
  for (WorldUIBase* sign : signs_) {
    const Area own = area(*sign);
    // A sign of 100 by 50 steps aside when a single overlap exceeds 1750, and returns when none
    // exceeds 1000. Overlaps aren't added up.
    const float may = own.Size().x * own.Size().y * (sign->aside_ ? Ends : Begins);
    const auto covers = [&](const Area& there) {
      const vec2 both = glm::min(own.max, there.max) - glm::max(own.min, there.min);
      // Both sides are tested first, as two negative ones would multiply to a positive area.
      return both.x > 0 && both.y > 0 && both.x * both.y > may;
    };
    sign->aside_ = std::ranges::any_of(buttons_, covers) ||
                   std::any_of(signs_.begin(), signs_.begin() + long(shown),
                               [&](const WorldUIBase* other) { return covers(area(*other)); });
    // shown never runs ahead of the loop, so this overwrites only entries already dealt with.
    // Signs set aside drop out and push nobody else away.
    if (!sign->aside_) signs_[shown++] = sign;
  }
}

SceneObject* WorldUIMgr::Creat(const std::string& name, bool priority) {
  if (!m_WordUIPanel) {
    m_WordUIPanel = UIMgr::Ins().ShowUI<WorldUIPanel>();
    if (!m_WordUIPanel) return nullptr;
    // Only m_Level01 is hidden; widgets with priority lie in m_Level02 and stay visible during
    // placing.
    BuildingMgr::OnSelectPattern.Listen(*m_WordUIPanel, [signs = m_WordUIPanel->m_Level01](bool on) {
      Group& all = signs->GetOrAdd<Group>(); // whoever places something sees nothing else
      all.opacity = on ? 0 : 1;
      all.blocks = !on;
    });
  }
  m_WordUIPanel->Object().MoveFirst(); // behind the windows
  auto& layer = priority ? m_WordUIPanel->m_Level02 : m_WordUIPanel->m_Level01;
  SceneObject* made = PoolMgr::Ins().Spwan(name, layer.get());
  // One from the pool may still have the position and scale of its last use.
  if (made) made->transform.Reset();
  return made;
}

void WorldUIMgr::DesWordUI(WorldUIBase* widget) {
  if (widget) PoolMgr::Ins().Despawn(&widget->Object());
}

} // namespace Orbek
