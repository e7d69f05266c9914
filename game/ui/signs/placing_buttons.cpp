/*
 * Connects confirm and cancel to BuildingMgr and keeps the pair within the free part of the
 * screen.
 */
#include "game/ui/signs/placing_buttons.h"
#include "engine/ui/canvas.h"
#include "engine/ui/safe_area.h"
#include "game/buildings/building_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/ui/main/screen_top.h"

namespace Orbek {
COMPONENT(WBuildCreatUI)
COMPONENT(WBuildControlUI)

void PlacingButtons::OnCreate() {
  m_CancleBtn->clicked.Listen(*this, [] { BuildingMgr::Ins().Cancle(); });
  m_AffiremBtn->clicked.Listen(*this, [] { BuildingMgr::Ins().Affirem(); });
}

void PlacingButtons::UpDatePos() {
  constexpr float Margin = 12;
  // Has to come first: it sets the position that is clamped below.
  WorldUIBase::UpDatePos();
  const vec2 size = Rect::Of(Object())->Size(), screen = CanvasSize();
  const Area& free = SafeArea::Free();
  // The bounds leave half the width to each side and the whole height below the position. For a
  // size of 200 by 80 and free.min at 0, low is (112, 92).
  const vec2 low = free.min * screen + vec2(size.x / 2, size.y) + Margin;
  const vec2 high = vec2(free.max.x * screen.x - size.x / 2, ScreenTop::BelowDiamonds()) - Margin;
  Where().SetLocalPosition({glm::clamp(vec2(Where().LocalPosition()), low, high), 0});
}

// The guide can't go on without the building.
void WBuildCreatUI::OnUpdate() {
  PlacingButtons::OnUpdate();
  m_CancleBtn->Object().SetActive(!GuideMgr::Leads());
}

} // namespace Orbek
