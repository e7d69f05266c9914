#include "game/framework/main_camera.h"
#include "game/state/save_mgr.h"

namespace Orbek {
COMPONENT(MainCamera)

void MainCamera::OnStart() { SaveMgr::Ins().Init(); }

} // namespace Orbek
