// The first object of all: brings up the managers in their order, then the first chapter.
#pragma once
#include "engine/core/task.h"
#include "engine/world/material.h"
#include "game/framework/singleton.h"
#include "game/start/loading_panel.h"

namespace Orbek {

class GameEntry : public Singleton<GameEntry> {
public:
  // Tints of a building: the copy that is being moved, the one left in its place, the one that was tapped.
  vec4 m_MoveBuildMatColor{1}, m_NotMoveBuildMatColor{1}, m_SelectBuildMatColor{1};
  Material mtChapter1, mtChapter2, mtChapter3; // the colours of a chapter's buildings
  Ref<LoadingPanel> _loadPanel;
  FIELDS(m_MoveBuildMatColor, m_NotMoveBuildMatColor, m_SelectBuildMatColor, mtChapter1, mtChapter2, mtChapter3,
         _loadPanel)

  // Set when the villagers of the first chapter are in place.
  bool m_IsInit = false;

  // Null where the game wasn't started by one, as in tests; Ins() would start it.
  static GameEntry* Present() { return World::Get().Persistent().GetBelow<GameEntry>(true); }

  void OnCreate() override;

private:
  Task<> InitManagers();
};

} // namespace Orbek
