/*
 * Builds a chapter's scene from the content template that bears its number, and brings up the
 * world panel through the UI manager.
 */
#include "game/framework/chapter_scene.h"
#include "engine/content/content.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "game/framework/ui_mgr.h"
#include "game/framework/world_ui_panel.h"

namespace Orbek {
COMPONENT(SceneReferenceMgr)

Ref<SceneLoad> LoadChapter(int chapter, bool activate) {
  // The builder holds its own copy of the name, such as "Game_2" for chapter 2. Without such a
  // template it yields null instead of a scene.
  return World::Get().LoadScene(
      [name = Format("Game_{0}", chapter)]() -> std::unique_ptr<SceneObject> {
        auto pattern = Use<Content>().Template(name);
        if (!pattern) return nullptr;
        return Build(World::Get(), *pattern,
                     [](const Node& where, const std::string& what) { LogError(where.Place() + ": " + what); });
      },
      activate);
}

Canvas* SceneReferenceMgr::g_UICanvas() { return UIMgr::Ins().Object().GetBelow<Canvas>(true); }

void SceneInitMgr::SceneInit() { UIMgr::Ins().ShowUI<WorldUIPanel>(); }

} // namespace Orbek
