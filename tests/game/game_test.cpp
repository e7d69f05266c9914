#include "tests/game/game_test.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/platform/unbiased_clock.h"
#include "engine/ui/canvas.h"
#include "game/framework/input_test_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_command.h"
#include "game/tables/table.h"
#include "tests/game/forget_game.h"

namespace Orbek {

Game::Game(Begin begin, bool draws)
    : draws_(draws), listener_([this](const LogLine& line) {
        log_.push_back(line.text);
        if (line.level == LogLevel::Exception) ADD_FAILURE() << line.text;
      }) {
  for (Random* random : {&ruleRandom, &lookRandom}) random->Seed(7); // the same fate for every run
  if (begin == InChapter) {
    Start();
    EXPECT_TRUE(RunUntil(Orbek::InChapter))
        << "The game doesn't start. Pack the content: build/pack content build/content";
  }
}
Game::~Game() { Close(); }

void Game::Start(const std::function<void(World&)>& prepare) {
  AppOptions options;
  options.way = draws_ ? AppOptions::Way::Offscreen : AppOptions::Way::Headless;
  options.save = folder_.path;
  app_ = std::make_unique<App>(options);
  GetWorld().Use<UnbiasedClock>().FollowFrames(DateTime::At(2027, 5, 3, 9)); // the same for every run
  GetWorld().clock.zone = [] { return 0; };
  InputTestMgr::isCloseGuide = true; // who tests the guide opens it in `prepare`
  if (prepare) prepare(GetWorld());
  LoadScene("Main");
}

void Game::Close() {
  app_.reset();
  ForgetGame();
  ForgetTables();
  ReadTablesFrom(nullptr);
  ChapterForTables([] { return 1; });
}

void Game::Restart(const std::function<void()>& meanwhile, const std::function<void(World&)>& prepare) {
  GetWorld().SetFocus(false);
  GetWorld().SetPaused(true);
  Close();
  if (meanwhile) meanwhile();
  Start(prepare);
  EXPECT_TRUE(RunUntil(Orbek::InChapter));
}

void Game::Run(std::chrono::duration<double> time) {
  const double end = GetWorld().clock.UnscaledNow() + time.count() - 1e-6;
  while (GetWorld().clock.UnscaledNow() < end) app_->Frame();
}
void Game::Shot(const std::string& file) {
  Use<Script>().Play("shot " + file);
  Run(0.1s);
}
int Game::Play(const std::string& script) {
  Use<Script>().Play(script);
  return app_->Run();
}
bool Game::RunUntil(const std::function<bool()>& holds) {
  for (int frame = 0; frame < 60 * 60; ++frame) {
    if (holds()) return true;
    app_->Frame();
  }
  return holds();
}

void Game::Tap(vec2 point) {
  Input& input = Use<Input>();
  const vec2 pixels = point * input.ScreenSize() / CanvasSize();
  for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) input.Report(0, phase, pixels);
  for (int i = 0; i < 3; ++i) app_->Frame();
}
void Game::Tap(SceneObject& element) {
  const Rect* rect = Rect::Of(element);
  ASSERT_TRUE(rect) << element.Path() << " has no rectangle to tap";
  const vec2 pixels = ToScreen(*rect, element.transform.ToWorld({rect->LocalArea().Center(), 0}));
  Tap(ScreenToCanvas(pixels));
}

bool Game::Logged(std::string_view part) const {
  return std::any_of(log_.begin(), log_.end(), [&](auto& line) { return line.find(part) != line.npos; });
}

} // namespace Orbek
