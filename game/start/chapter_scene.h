// The first scene is "Main". A chapter is a scene, "Game_1" and so on: how one comes in, and what every part of the
// game finds in it.
#pragma once
#include "engine/ui/canvas.h"
#include "engine/world/camera.h"
#include "game/framework/singleton.h"

namespace Orbek {

// A chapter is on the screen, and no loading window covers it.
bool InChapter();
// Its people and first buildings are in place, too.
bool VillageStands();

// Begins to load a scene. When `activate` is false it waits for Activate.
Ref<SceneLoad> LoadScene(const std::string& name, bool activate = true);
Ref<SceneLoad> LoadChapter(int chapter, bool activate = true);

// What the scene's objects are called to the rest of the game.
class SceneReferenceMgr : public Singleton<SceneReferenceMgr> {
public:
  Ref<SceneObject> m_GameObjParent;   // the island's grid and buildings
  Ref<SceneObject> m_MapNavSourceTag; // its place and scale mark the walkable area
  Ref<SceneObject> m_WaterObj, m_FloorObj, m_YunObj, m_AllAIObj;
  FIELDS(m_GameObjParent, m_MapNavSourceTag, m_WaterObj, m_FloorObj, m_YunObj, m_AllAIObj)

  // The first canvas of the windows.
  static Canvas* g_UICanvas();
};

// Sets the whole chapter up; the wall calls it when it is created.
struct SceneInitMgr {
  static void SceneInit();
};

} // namespace Orbek
