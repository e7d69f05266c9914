/*
 * Initialises SaveMgr when the camera starts, and keeps the listener as far ahead of the camera as
 * TouchCamera is zoomed; without a TouchCamera it stays put.
 */
#include "game/framework/main_camera.h"
#include "game/state/save_mgr.h"

namespace Orbek {
COMPONENT(MainCamera)
COMPONENT(MainListener)

void MainCamera::OnStart() { SaveMgr::Ins().Init(); }

void MainListener::OnLate() {
  const auto camera = Camera::Main();
  if (const TouchCamera* touch = camera ? camera->Get<TouchCamera>() : nullptr)
    Where().SetPosition(camera->Where().Position() + camera->Where().Forward() * touch->Zoom());
}

} // namespace Orbek
