#include "game/framework/video_card.h"
#include "engine/platform/publishing.h"

namespace Orbek {
COMPONENT(VideoCard)

void VideoCard::OnInit() {
  Close_Btn->clicked.Listen(*this, [] { Use<Publishing>().EndVideo(false); });
}
void VideoCard::OnShow() { began_ = InWorld().clock.UnscaledNow(); }
void VideoCard::OnFrame() { Bar->Set(float((InWorld().clock.UnscaledNow() - began_) / Publishing::VideoSeconds)); }

} // namespace Orbek
