// Opens a scene behind a bar of its own. Chapters come by LoadingPanel and JumpScenePanel; nothing starts this one yet.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/start/chapter_scene.h"

namespace Orbek {

enum class GameScene : int { Loading, Main }; // each is the scene of its name

class SceneLoader : public Component {
public:
  enum class LoadType : int { Immediate, Simulate, Async }; // at once; the bar runs first; the bar tells the truth
  LoadType loadType = LoadType::Simulate;
  Maybe<Image> programFillImg;
  Maybe<Text> programText;
  FIELDS(loadType, programFillImg, programText)

  // A simulated bar may stop once on its way, beyond this percentage, and goes on with Resume.
  void LoadScene(GameScene gameScene, std::function<void()> loadCompleteAct = {}, float pausePercent = 0,
                 std::function<void()> pauseAction = {});
  void Puase() { paused_ = true; }
  void Resume() { paused_ = false; }
  virtual void SetProgramValue(float percent);

  // The next value of a bar that slows down towards its end, a frame later.
  static float Creep(float percent, float rate);

  void OnFrame() override;

protected:
  virtual void StartLoading(GameScene) {}
  virtual void UpdateLoading(GameScene, float /*percent*/) {}
  virtual void CompleteLoading(GameScene) {}

private:
  void Complete();
  GameScene scene_{};
  std::function<void()> then_, atPause_;
  Ref<SceneLoad> load_;
  float percent_ = 0, pauseAt_ = 0;
  bool running_ = false, paused_ = false;
};
NAMES(SceneLoader::LoadType, Immediate, Simulate, Async)

} // namespace Orbek
