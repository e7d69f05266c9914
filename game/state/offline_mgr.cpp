#include "game/state/offline_mgr.h"
#include "engine/input/input.h"
#include "engine/platform/script.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"

namespace Orbek {
COMPONENT(OfflineMgr)
namespace {
constexpr float ResumeSeconds = 4 / 60.f; // before the windows are chosen
constexpr int Asleep = 60;                // seconds between two frames
} // namespace

bool OfflineMgr::Watching() const { return !PlayerDataMgr::IsOnGuide() && !InputTestMgr::g_CloseOffline(); }
int OfflineMgr::MinutesAway() const {
  return TimeHelp::TimeDuration(TimeHelp::Now(), PlayerDataMgr::data->S_OfflineTime) / 60;
}

void OfflineMgr::OnCreate() { seen_ = TimeHelp::Now(); }
void OfflineMgr::Init() {
  begun_ = true;
  if (Watching()) OpenOfflinePanel();
}
void OfflineMgr::OpenOfflinePanel() {
  if (MinutesAway() >= Const_DataGetter::Data().OffLineTimeHeigh) BackAfterLong();
}
void OfflineMgr::BackAfterLong() {
  owed = true;
  OnBackAfterLong();
}
void OfflineMgr::Paid() {
  owed = false;
  PlayerDataMgr::data->S_OfflineTime = TimeHelp::Now();
}

// While a window or a present waits for the player the absence has begun earlier. So it has when he leaves again before
// anybody has looked how long it was: what it earned must not be lost.
void OfflineMgr::OnLoseFocus() {
  if (Watching() && (!begun_ || untilCheck_ > 0)) return;
  if (!Waits()) PlayerDataMgr::data->S_OfflineTime = seen_;
}
void OfflineMgr::OnGetFocus() {
  untilCheck_ = ResumeSeconds;
  idle_ = 0;
}

void OfflineMgr::OnFrame() {
  const DateTime now = TimeHelp::Now();
  if (SecondsBetween(now, seen_) >= Asleep) { // a computer that goes to sleep doesn't say so
    OnLoseFocus();
    OnGetFocus();
  }
  seen_ = now;
  if (!Watching()) return;
  if (Use<Input>().Pressed() || Use<Script>().Plays()) idle_ = 0;
  EnterOffLineMgrTime();
  if (untilCheck_ <= 0) return;
  untilCheck_ -= InWorld().clock.UnscaledDelta();
  if (untilCheck_ <= 0) OnGetFocusLater();
}

void OfflineMgr::EnterOffLineMgrTime() {
  if (Waits()) return;
  idle_ += InWorld().clock.UnscaledDelta();
  if (idle_ < float(Const_DataGetter::Data().EnterOffLineMgrTime * 60)) return;
  idle_ = 0;
  PlayerDataMgr::data->S_OfflineTime = TimeHelp::Now();
  OnShortAbsence();
}

void OfflineMgr::OnGetFocusLater() {
  const int minutes = MinutesAway();
  if (minutes >= Const_DataGetter::Data().OffLineTimeHeigh) BackAfterLong();
  else if (minutes >= Const_DataGetter::Data().EnterOffLineMgrTime) OnShortAbsence();
}

} // namespace Orbek
