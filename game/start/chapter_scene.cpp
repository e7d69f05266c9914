/*
 * Loads scenes by name, sets up a chapter's managers and tells whether the chapter can be played.
 * LoadChapter turns a number into a scene name and passes it to LoadScene, which builds the
 * objects from the content's template. InChapter and VillageStands are worked out afresh at each
 * call, so there is no flag to keep up to date.
 */
#include "game/start/chapter_scene.h"
#include "engine/content/content.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"
#include "engine/core/template.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/catche_table.h"
#include "game/framework/ui_mgr.h"
#include "game/framework/world_ui_panel.h"
#include "game/map/fow_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/start/jump_scene_panel.h"
#include "game/start/loading_panel.h"
#include "game/state/game_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
COMPONENT(SceneReferenceMgr)

bool InChapter() {
  World& world = World::Get();
  // A GameMgr in the scene marks it as a chapter; either loading window still standing makes the
  // answer false.
  return world.Scene().GetBelow<GameMgr>() && !world.Persistent().GetBelow<LoadingPanel>() &&
         !UIMgr::Ins().GetUIByShowingUIDic<JumpScenePanel>();
}

// InChapter comes first, so AIMgr is asked only while a chapter is there.
bool VillageStands() { return InChapter() && AIMgr::Ins().InPlace(); }

Ref<SceneLoad> LoadScene(const std::string& name, bool activate) {
  return World::Get().LoadScene(
      [name]() -> std::unique_ptr<SceneObject> {
        // `name` is captured by copy, since this may run after LoadScene has returned.
        auto pattern = Use<Content>().Template(name);
        if (!pattern) Use<Content>().Damaged(name); // without any content, too
        return Build(World::Get(), *pattern, LogMistake);
      },
      activate);
}
// Chapter 2 is the scene "Game_2".
Ref<SceneLoad> LoadChapter(int chapter, bool activate) { return LoadScene(Format("Game_{0}", chapter), activate); }

Canvas* SceneReferenceMgr::g_UICanvas() { return UIMgr::Ins().Object().GetBelow<Canvas>(true); }

// Each step may rely on those before it.
void SceneInitMgr::SceneInit() {
  UIMgr::Ins().ShowUI<WorldUIPanel>();
  CatcheTable::Init();
  GameMgr::BeginChapter();
  GridMapMgr::Ins().Init();
  EditorMapMgr::Ins().Init();
  BuildingMgr::Ins().Init();
  FOWMgr::Ins().OnInit();
}

} // namespace Orbek
