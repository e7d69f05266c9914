#include "game/framework/video_card.h"
#include "engine/platform/publishing.h"
#include "game/framework/language_mgr.h"

namespace Orbek {
COMPONENT(VideoCard)

void VideoCard::OnInit() {
  LanguageMgr::SetTranstion(Title.get(), 28, 5);
  LanguageMgr::SetTranstion(Line.get(), 28, 6);
  LanguageMgr::SetTranstion(Label.get(), 28, 7);
  Close_Btn->clicked.Listen(*this, [] { Use<Publishing>().EndVideo(false); });
}
void VideoCard::OnShow() { began_ = InWorld().clock.UnscaledNow(); }
void VideoCard::OnFrame() { Bar->Set(float((InWorld().clock.UnscaledNow() - began_) / Publishing::VideoSeconds)); }

} // namespace Orbek
