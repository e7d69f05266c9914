#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

// Keeps what belongs to the publishing services alive; they start by themselves.
class ThirdPartySdkMgr : public Singleton<ThirdPartySdkMgr> {
public:
  void InitSDK();
};

} // namespace Orbek
