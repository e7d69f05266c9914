// Switches for trying things out, by the command `switch`. All are off in a normal game, and most count in the debug
// model alone.
#pragma once
#include "game/framework/game_config.h"

namespace Orbek {

struct InputTestMgr {
  inline static bool isCloseGuide = false;     // every guide counts as finished
  inline static bool closeMonster = false;     // no raids
  inline static bool isAIState = false;        // nobody grows hungry, tired or ill
  inline static bool isCloseBuildTest = false; // no column of buttons on the left
  // In the debug model
  inline static bool isOneAI = false;           // a single villager
  inline static bool isResOne_hp = false;       // one blow fells a tree or breaks a rock
  inline static bool m_DebugBuild = false;      // buttons that build and upgrade at once
  inline static bool m_CloseOffline = false;    // no windows about an absence
  inline static bool m_CloseCreatBuild = false; // buildings stand on any terrain

  static bool g_OneAI() { return isOneAI && GameConfig::IsDebugModel(); }
  static bool g_ResOne_hp() { return isResOne_hp && GameConfig::IsDebugModel(); }
  static bool g_DebugBuild() { return m_DebugBuild && GameConfig::IsDebugModel(); }
  static bool g_Debug_CloseCreatBuild() { return m_CloseCreatBuild && GameConfig::IsDebugModel(); }
  static bool g_CloseOffline() { return m_CloseOffline && GameConfig::IsDebugModel(); }
};

} // namespace Orbek
