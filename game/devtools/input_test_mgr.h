// Switches for trying things out. All are off in a normal game.
#pragma once
#include "game/framework/game_config.h"

namespace Orbek {

struct InputTestMgr {
  inline static bool isCloseGuide = false;      // every guide counts as finished
  inline static bool m_CloseOffline = false;    // no windows about an absence
  inline static bool m_CloseCreatBuild = false; // buildings stand on any terrain
  static bool g_Debug_CloseCreatBuild() { return m_CloseCreatBuild && GameConfig::IsDebugModel(); }
  static bool g_CloseOffline() { return m_CloseOffline = m_CloseOffline && GameConfig::IsDebugModel(); }
};

} // namespace Orbek
