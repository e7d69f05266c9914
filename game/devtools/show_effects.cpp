// Commands that show what usually comes by itself.
#include "engine/platform/publishing.h"
#include "game/framework/floating_text.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/start/game_command.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

// Goes through the villagers until one accepts the bubble, so there is one at most. If none can
// show it, nothing happens and the script isn't told.
GAME_COMMAND(say, "TEXT", "a speech bubble over a monkey that can be seen") {
  for (const auto& one : AIMgr::Ins()._AllAI)
    if (MapCWMgr::Ins().ParabolComplete(*one->ui_pos, arguments)) return;
}

// Starts two units above the origin. Should the pool give nothing, the command ends quietly.
GAME_COMMAND(rise, "TEXT", "a number that rises in the middle of the island") {
  if (auto* text = PoolMgr::Ins().Spawn<FlutterText>("iocn_move", nullptr, vec3(0, 2, 0)))
    text->StartAnimate(arguments);
}

// The View level serves as parent and as position, so the object is placed among the windows and
// not in the island's world.
GAME_COMMAND(spawn, "TEMPLATE", "an object from its pool, in the middle of the windows") {
  SceneObject& windows = *UIMgr::Ins().levels[int(UILevel::View)];
  PoolMgr::Ins().Spawn(arguments, &windows, windows.transform.Position());
}

GAME_COMMAND(video, "", "a rewarded video") { Use<Publishing>().ShowVideo("demo", {}); }

} // namespace Orbek
