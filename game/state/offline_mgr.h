// Notices when the player is away.
#pragma once
#include "engine/core/event.h"
#include "game/framework/singleton.h"

namespace Orbek {

class OfflineMgr : public Singleton<OfflineMgr> {
public:
  inline static Event<> OnShortAbsence;  // he is back after some minutes, or touches nothing
  inline static Event<> OnBackAfterLong; // also when the game starts
  // The windows about it set and clear these themselves.
  bool m_IsOpenOfflineMgrPanel = false, m_IsOpenOfflinePanel = false;
  bool owed = false; // the present for a long absence; that goes on until the player has taken it

  void Init();             // the villagers of the chapter are in place
  void OpenOfflinePanel(); // after a long absence
  void OnLoseFocus();
  void OnGetFocus();
  void Paid(); // the absence has ended
  void OnCreate() override;
  void OnFrame() override;

private:
  bool Watching() const;
  bool Waits() const { return owed || m_IsOpenOfflineMgrPanel || m_IsOpenOfflinePanel; } // for the player
  int MinutesAway() const;
  void BackAfterLong();
  void EnterOffLineMgrTime();
  void OnGetFocusLater();
  bool begun_ = false;   // the first check has been made
  float untilCheck_ = 0; // seconds; 0: none is due
  float idle_ = 0;
  DateTime seen_; // the last frame
};

} // namespace Orbek
