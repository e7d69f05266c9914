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

  void Init();             // the villagers of the chapter are in place
  void OpenOfflinePanel(); // after a long absence
  void OnLoseFocus();
  void OnGetFocus();
  void OnFrame() override;

private:
  bool Watching() const;
  int MinutesAway() const;
  void EnterOffLineMgrTime();
  void OnGetFocusLater();
  bool begun_ = false;   // the first check has been made
  float untilCheck_ = 0; // seconds; 0: none is due
  float idle_ = 0;
};

} // namespace Orbek
