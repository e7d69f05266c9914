#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

// Brings the developer tools, outside the release model only.
class DevelopMgr : public Singleton<DevelopMgr> {
public:
  void Init();

private:
  void LoadDebugPanel();
};

} // namespace Orbek
