#pragma once
#include "game/framework/singleton.h"

namespace Orbek {

// Keeps the publishing services' object alive; they start by themselves.
class ThirdPartySdkMgr : public Singleton<ThirdPartySdkMgr> {
public:
  void InitSDK() { Object().Survive(); }
};

} // namespace Orbek
