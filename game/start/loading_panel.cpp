/*
 * Runs the first loading bar and opens the chapter at its end. StartLoading sets the bar going
 * and, after a short delay, begins a load that waits for Activate. The bar follows the clock, not
 * the progress of the load.
 */
#include "game/start/loading_panel.h"
#include "engine/core/rounding.h"
#include "engine/core/timers.h"
#include "game/start/chapter_scene.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {
COMPONENT(LoadingPanel)

void LoadingPanel::StartLoading() {
  Object().Survive(); // it stands before the new scene until that has drawn itself
  After(*this, 1, [this] { op_ = LoadChapter(PlayerDataMgr::CurChapterID(), false); });
  persent_ = 0;
  beginLoding_ = true;
}

void LoadingPanel::Show(float percent) {
  load_text->Set(std::to_string(Truncate(percent)) + "%");
  Imagebar_Img->Set(percent / 100);
}

void LoadingPanel::OnFrame() {
  if (!beginLoding_) return;
  const float passed = InWorld().clock.Delta();
  if (!op_) { // before the load has begun
    persent_ = std::min(persent_ + passed * 20, 100.f);
    return Show(persent_);
  }
  Show(persent_);
  if (persent_ < 90) {
    persent_ += passed * 60;
    return;
  }
  // From 90 on it takes two steps: at 91, a frame of 0.02 seconds gives 91.1, which is set to 99;
  // the next gives 99.1, which ends the run at 100.
  persent_ += passed * 5;
  if (persent_ <= 99) {
    persent_ = 99;
    return;
  }
  persent_ = 100;
  beginLoding_ = false;
  Show(100);
  op_->Activate();
  // The window stays a little after Activate, to cover the change of scenes.
  After(*this, 0.5, [this] { Object().Destroy(); });
}

} // namespace Orbek
