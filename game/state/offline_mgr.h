// Notices when the player is away, and which of the two windows about it to open.
#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

class OfflineMgr : public Singleton<OfflineMgr> {
public:
  // The windows set and clear these themselves.
  bool m_IsOpenOfflineMgrPanel = false, m_IsOpenOfflinePanel = false;

  void Init();             // the villagers of the chapter are in place
  void OpenOfflinePanel(); // after a long absence
  void OpenOfflineMgr();   // after a shorter one, or when nobody touches the screen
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
