/*
 * Keeps its object alive across scenes, opens the VideoCard window when the publishing service
 * reports a video shown and hides it when the video is over.
 */
#include "game/framework/third_party_sdk_mgr.h"
#include "engine/platform/publishing.h"
#include "game/framework/ui_mgr.h"
#include "game/framework/video_card.h"

namespace Orbek {

void ThirdPartySdkMgr::InitSDK() {
  Object().Survive();
  Publishing& publishing = Use<Publishing>();
  publishing.videoShown.Listen(*this, [](const std::string&) { UIMgr::Ins().ShowUI<VideoCard>(); });
  publishing.videoOver.Listen(*this, [] { UIMgr::Ins().HideUI<VideoCard>(); });
}

} // namespace Orbek
