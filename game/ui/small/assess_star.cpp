#include "game/ui/small/assess_star.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(UIAssessStar)
namespace {
int Today() { return World::Get().clock.Date().Day(); }
} // namespace

bool UIAssessStar::IsMayAssess() {
  const PlayerData& player = *PlayerDataMgr::data;
  return !player.isAssess && player.notAssessNum <= 3 && player.assessDay != Today() && player.logins > 2 &&
         player.gmTime >= 30 * 60;
}

void UIAssessStar::OnInit() {
  ClosedBy({BG_Btn, Close_Btn});
  NotAss_Btn->clicked.Listen(*this, [this] {
    ++PlayerDataMgr::data->notAssessNum;
    ClosePanel();
  });
  GoAss_Btn->clicked.Listen(*this, [this] {
    PlayerDataMgr::data->isAssess = true;
    ClosePanel();
  });
}

void UIAssessStar::OnShow() { PlayerDataMgr::data->assessDay = Today(); }

} // namespace Orbek
