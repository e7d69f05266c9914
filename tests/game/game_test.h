// The real game, played without drawing: the packed content, a new saved game, simulated time.
//
//   TEST_F(GameTest, ATipClosesByItselfAfterTwoSeconds) {
//     game.Show<UITips>({.showTxt = "hello"});
//     game.Run(1.9s);
//     EXPECT_TRUE(game.Showing<UITips>());
//     game.Run(0.2s);
//     EXPECT_FALSE(game.Showing<UITips>());
//   }
//
// An exception that reaches the log fails the test.
#pragma once
#include "engine/core/log.h"
#include "engine/core/temporary_folder.h"
#include "engine/platform/app.h"
#include "game/framework/ui_mgr.h"
#include "tests/precompiled.h"
#include <chrono>

namespace Orbek {

using namespace std::chrono_literals;

class Game {
public:
  enum Begin { InChapter, NotYet };
  // Goes on until the first chapter is on the screen. NotYet: nothing has run, so that a test may put something into
  // the persistent folder first; call Start then.
  // A game that draws does so for pictures alone, and plays as fast as one that doesn't.
  explicit Game(Begin begin = InChapter, bool draws = false);
  ~Game();
  void Start(const std::function<void(World&)>& prepare = {});
  // Closes the game as a player does and starts it again from what is on disk, after `meanwhile`.
  void Restart(const std::function<void()>& meanwhile = {}, const std::function<void(World&)>& prepare = {});

  World& GetWorld() { return app_->GetWorld(); }
  void Run(std::chrono::duration<double> time);
  void Shot(const std::string& file);  // a picture; only when it draws
  int Play(const std::string& script); // to its end, as the command line does; 0 when all went well
  // Frames until it holds; false when that takes longer than a minute.
  bool RunUntil(const std::function<bool()>& holds);

  template <class T> T* Show() { return UIMgr::Ins().ShowUI<T>(); }
  template <class T> T* Show(const typename T::Data& data) { return UIMgr::Ins().ShowUI<T>(data); }
  template <class T> T* Showing() { return UIMgr::Ins().GetUIByShowingUIDic<T>(); }

  // A short touch in the middle of an interface element, or at a point in canvas units from the bottom left.
  void Tap(SceneObject& element);
  void Tap(vec2 point);

  // Whether a line with this in it was logged.
  bool Logged(std::string_view part) const;

private:
  void Close();
  TemporaryFolder folder_;
  bool draws_;
  std::vector<std::string> log_;
  LogListener listener_;
  std::unique_ptr<App> app_;
};

struct GameTest : testing::Test {
  Game game;
};

} // namespace Orbek
