#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

// Saves from time to time while a chapter is played, and whenever the application is paused.
class SaveMgr : public Singleton<SaveMgr> {
public:
  void Init();
  void SaveGameData();
  void SaveBackUpData();
  void OnPause(bool pause) override;
};

} // namespace Orbek
