/*
 * Measures in each frame how far the rows at the top hang below the notch, and keeps it for
 * whoever asks. A raid's bar is hung under them, and the boosts under everything.
 */
#include "game/ui/main/screen_top.h"
#include "engine/ui/canvas.h"
#include "engine/ui/safe_area.h"
#include "game/framework/ui_mgr.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/raid/monster_inbreak_panel.h"

namespace Orbek {
COMPONENT(ScreenTop)
namespace {

constexpr float Gap = 6;

// With the notch at 1800 and the part's lower edge at 1650 it is 150.
float Reach(const Rect& part) { return ScreenTop::BelowNotch() - CanvasArea(part).min.y; }
void Hang(Rect& part, float down) { part.SetAnchoredPosition({part.AnchoredPosition().x, -down}); }

} // namespace

float ScreenTop::BelowNotch() { return CanvasSize().y * SafeArea::Free().max.y; }

void ScreenTop::OnCreate() { boosts_ = -EFFAdv_Obj->AnchoredPosition().y; }

void ScreenTop::OnFrame() {
  diamonds_ = Reach(*FirstRow);
  all_ = UIMain::StepsAside() ? diamonds_ : std::max(Reach(*Top), Reach(*mainRItems_T));
  if (const auto* raid = UIMgr::Ins().GetUIByShowingUIDic<MonsterInbreakPanel>()) {
    Rect& bar = *Rect::Of(*raid->TimeBG_obj);
    Hang(bar, all_ + Gap);
    // An inactive bar is placed but adds nothing.
    if (bar.Object().Active()) all_ += Gap + bar.Height();
  }
  Hang(*EFFAdv_Obj, std::max(boosts_, all_ + Gap));
}

} // namespace Orbek
