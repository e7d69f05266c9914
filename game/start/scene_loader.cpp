/*
 * Opens a scene while a bar fills. LoadScene only stores the request; OnFrame then moves the bar
 * by load type, may pause once, and calls Complete, which opens the scene and runs the callback.
 * Derived classes can follow along through the three loading hooks.
 */
#include "game/start/scene_loader.h"
#include "engine/core/format.h"
#include "game/framework/math_tools.h"

namespace Orbek {
COMPONENT(SceneLoader)
namespace {
const char* NameOf(GameScene scene) { return scene == GameScene::Main ? "Main" : "Loading"; }
} // namespace

void SceneLoader::LoadScene(GameScene gameScene, std::function<void()> loadCompleteAct, float pausePercent,
                            std::function<void()> pauseAction) {
  scene_ = gameScene;
  then_ = std::move(loadCompleteAct);
  pauseAt_ = pausePercent;
  atPause_ = std::move(pauseAction);
  SetProgramValue(percent_ = 0);
  StartLoading(scene_);
  running_ = true;
  paused_ = false;
}

void SceneLoader::SetProgramValue(float percent) {
  if (programFillImg) programFillImg->SetFillAmount(percent / 100);
  if (programText) programText->Set(Format("{0}%", MathExtension::ConvertTwoDecimal(percent)));
}

// Shrinks what is left to 100 by the same share per sixtieth of a second, so the frame rate
// doesn't matter. If FixedStep * rate were 0.01, 50 would become 50.5 after one such frame. It
// nears 100 without arriving, hence the tests for 99.99.
float SceneLoader::Creep(float percent, float rate) {
  const float frames = World::Get().clock.UnscaledDelta() * 60;
  return percent + (100 - percent) * (1 - std::pow(1 - Clock::FixedStep * rate, frames));
}

void SceneLoader::OnFrame() {
  if (!running_ || paused_) return;
  if (loadType == LoadType::Async) {
    if (!load_) load_ = Orbek::LoadScene(NameOf(scene_), false);
    percent_ = load_->Progress() * 100;
    if (load_->Progress() >= 0.9f) Complete();
  } else {
    percent_ = loadType == LoadType::Immediate ? 100 : Creep(percent_, percent_ < 90 ? 0.5f : 2);
    // A pause at 1 or less, like the default 0, means none. Setting it to 0 keeps the bar from
    // stopping again after Resume.
    if (pauseAt_ > 1 && percent_ > pauseAt_) {
      paused_ = true;
      pauseAt_ = 0;
      if (const auto act = std::exchange(atPause_, {})) act();
      return;
    }
    if (percent_ >= 99.99f) Complete();
  }
  SetProgramValue(percent_);
  UpdateLoading(scene_, percent_);
}

void SceneLoader::Complete() {
  // Only the Async type has a load waiting; the others begin theirs here.
  if (load_) load_->Activate();
  else Orbek::LoadScene(NameOf(scene_));
  percent_ = 100;
  running_ = false;
  load_ = nullptr;
  // Called after the state is reset, so a LoadScene begun inside the callback isn't undone here.
  if (const auto act = std::exchange(then_, {})) act();
  CompleteLoading(scene_);
}

} // namespace Orbek
