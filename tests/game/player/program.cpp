// ./play --player ...
#include "engine/core/files.h"
#include "engine/core/format.h"
#include "engine/platform/unbiased_clock.h"
#include "game/cave/cave.h"
#include "game/combat/sea_rover.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/paths.h"
#include "game/guide/guide_mgr.h"
#include "game/guide/task_mgr.h"
#include "game/production/production_build_info.h"
#include "game/start/chapter_scene.h"
#include "game/start/jump_scene_panel.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/player/player.h"
#include "tests/game/veteran.h"
#include <cstdio>
#include <filesystem>
#include <malloc.h>

namespace Orbek {
namespace {

constexpr double Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

struct Wishes {
  double seconds = Hour;
  uint32_t seed = 1;
  Habit habit = Habit::Sensible;
  int chapter = 1;
  std::string pictures, saves, raids, from;
};

double Seconds(const std::string& text) {
  const double unit = text.ends_with("d") ? Day : text.ends_with("h") ? Hour : text.ends_with("m") ? Minute : 1;
  return std::atof(text.c_str()) * unit;
}

const std::map<std::string, Habit> Habits = {{"sensible", Habit::Sensible}, {"busy", Habit::Busy},
                                             {"stray", Habit::Stray},       {"lots", Habit::Lots},
                                             {"visits", Habit::Visits},     {"life", Habit::Life}};

std::optional<Wishes> Parse(int count, char** arguments) {
  Wishes wishes;
  for (int i = 1; i + 1 < count; i += 2) {
    const std::string name = arguments[i], value = arguments[i + 1];
    if (name == "--player") wishes.seconds = Seconds(value);
    else if (name == "--seed") wishes.seed = uint32_t(std::atoi(value.c_str()));
    else if (name == "--chapter") wishes.chapter = std::atoi(value.c_str());
    else if (name == "--pictures") wishes.pictures = value;
    else if (name == "--saves") wishes.saves = value;
    else if (name == "--raids") wishes.raids = value;
    else if (name == "--from") wishes.from = value;
    else if (name != "--habit") return std::printf("%s is no option of the player\n", name.c_str()), std::nullopt;
    else if (const auto found = Habits.find(value); found != Habits.end()) wishes.habit = found->second;
    else return std::puts("habits: sensible, busy, stray, lots, visits, life"), std::nullopt;
  }
  return wishes;
}

// Each visit's length, and how long after the last one's beginning it begins.
double LengthOf(int visit, Habit habit) {
  if (habit == Habit::Visits) return 12 * Minute;
  return visit == 0 ? 75 * Minute : visit % 6 == 0 ? 60 * Minute : 15 * Minute;
}
double Between(Habit habit) { return habit == Habit::Visits ? Day : Day / 2; }

// The page of tasks, and how far those on show are.
std::string Tasks() {
  const TaskStage* page = TaskMgr::GetCurTaskStage();
  std::string text = page ? Format("page {0} of tasks:", TaskMgr::GetCurCapterData().curStageID) : "no tasks";
  if (page)
    for (auto& task : page->curTaskInfoList)
      text += Format(" {0} at {1}/{2}", task->taskProperty->ID, task->curCount, TaskMgr::Target(*task->taskProperty));
  return text;
}

// What a visit was like, and what the game has grown to.
void Report(const Player& player, int visit, double began) {
  int early = 0, all = 0;
  double last = began, wait = 0;
  for (double deed : player.Deeds())
    if (deed > began) {
      early += deed < began + 2 * Minute, ++all;
      wait = std::max(wait, deed - last), last = deed;
    }
  wait = std::max(wait, player.Now() - last);
  std::printf(
      "-- visit %d: %d things worth doing, %d in the first two minutes; longest wait %s; %d people, %d starved; "
      "%d MB in use; saved game %d KB; %d diamonds, %d map pieces, stage %d; %d %% built\n",
      visit + 1, all, early, Clock(wait).c_str(), int(AIMgr::Ins()._AllAI.size()), player.hunger.starved,
      int(mallinfo2().uordblks >> 20), int(ReadFile(PlayerDataPath::PlayerDataSavePath()).value_or("").size() >> 10),
      GlobalFunction::GetProp(StaticValue::DiamPropID), GlobalFunction::GetProp(StaticValue::MapFragPropID),
      Cave::Level(), int(100 * Built()));
  std::printf("   %s\n", Tasks().c_str());
}

// What the village has won, and by what; and what windows and absences count with.
class Books {
public:
  Books() {
    ProductionBuildInfo::OnYield.Listen(ears_, [this](BuildingBase& from, vec3, int resource, int num) {
      if (num > 0) won_[resource][LanguageMgr::GetNewTranstion(from.m_DataInfo().Name)] += num;
    });
  }
  void Close() {
    for (auto& [resource, sources] : won_) {
      std::printf("   %s:", LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(resource).name).c_str());
      for (auto& [source, num] : sources) std::printf("  %s %d", source.c_str(), num);
      std::printf("  (%.0f a minute are promised)\n", double(GlobalFunction::GetPropTotalCreat(resource)));
    }
    won_.clear();
  }

private:
  Span ears_;
  std::map<int, std::map<std::string, int>> won_;
};

void GoTo(int chapter, Game& game) {
  game.Run(2s);
  InputTestMgr::isCloseGuide = false;
  for (auto& [step, done] : PlayerDataMgr::GetGuideRateDic()) done = true;
  UIMgr::Ins().ShowUI<JumpScenePanel>({.chapterID = chapter});
  game.RunUntil([=] { return PlayerDataMgr::CurChapterID() == chapter && InChapter(); });
  BringAlong(chapter);
}

// Only the game itself: its copies may be on their way to the cloud at this moment.
void Keep(const Path& folder) {
  PlayerDataMgr::Ins().SaveData(true);
  const Path saved = PlayerDataPath::PlayerDataSavePath();
  std::filesystem::create_directories(folder);
  std::filesystem::copy_file(saved, folder / saved.filename(), std::filesystem::copy_options::overwrite_existing);
}

} // namespace

int PlayFromCommandLine(int count, char** arguments) {
  const auto wishes = Parse(count, arguments);
  if (!wishes) return 2;
  std::map<std::string, int> heard;
  const LogListener log([&](const LogLine& line) {
    if (line.level != LogLevel::Information && heard[line.place]++ < 5)
      std::printf("          LOG %s: %s\n", line.place.c_str(), line.text.c_str());
  });
  Game game(Game::NotYet, !wishes->pictures.empty());
  // A kept game's folder is called by its visit.
  const int played = wishes->from.empty() ? 0 : std::stoi(Path(wishes->from).filename());
  const double before = played == 0 ? 0 : (played - 1) * Between(wishes->habit) + LengthOf(played - 1, wishes->habit);
  if (played > 0) std::filesystem::copy(wishes->from, PersistentFolder(), std::filesystem::copy_options::recursive);
  game.Start([&](World& world) {
    InputTestMgr::isCloseGuide = wishes->chapter > 1; // he knows the first island
    world.Use<UnbiasedClock>().FollowFrames(world.clock.Date().Plus(before));
  });
  game.RunUntil(InChapter);
  if (wishes->chapter > 1 && played == 0) GoTo(wishes->chapter, game);
  for (auto& [name, habit] : Habits)
    if (habit == wishes->habit)
      std::printf("-- %s, seed %u, island %d\n", name.c_str(), wishes->seed, PlayerDataMgr::CurChapterID());
  Player player(game, wishes->seed, wishes->habit, before);
  player.print = true;
  player.pictures = wishes->pictures;
  Span sails;
  if (!wishes->raids.empty())
    SeaRover::OnNews.Listen(sails, [&](RaidNews news) {
      const Path folder = Path(wishes->raids) / Format("{0}-{1}", PlayerDataMgr::CurChapterID(),
                                                       PlayerDataMgr::GetSeaRoverSave().InvadeBoNum);
      if (news != RaidNews::Soon || std::filesystem::exists(folder)) return; // everybody is at home by then
      Keep(folder);
      WriteFile(folder / "seconds", std::to_string(player.Now()));
    });
  Books books;
  if (wishes->habit != Habit::Visits && wishes->habit != Habit::Life) {
    player.Play(wishes->seconds);
    books.Close();
    player.shortage.Tell();
  } else
    for (int visit = played; visit * Between(wishes->habit) < wishes->seconds; ++visit) {
      if (visit > 0) player.ComeBack(visit * Between(wishes->habit) - player.Now());
      const double began = player.Now();
      player.Play(LengthOf(visit, wishes->habit));
      Report(player, visit, began);
      books.Close();
      player.shortage.Tell();
      if (!wishes->saves.empty()) Keep(wishes->saves + "/" + std::to_string(visit + 1));
    }
  for (auto& [place, times] : heard) std::printf("logged %d times: %s\n", times, place.c_str());
  std::printf("longest wait %s\n%s\n", Clock(player.LongestWait()).c_str(), player.Stuck() ? "stuck" : "not stuck");
  return player.Stuck();
}

} // namespace Orbek
