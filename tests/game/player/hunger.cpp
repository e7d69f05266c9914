/*
 * Keeps a log for each villager whose _eatValue has run out, and prints it when somebody dies of
 * hunger. Look samples the villagers and adds a line when one of them does something new, or drops
 * the log once he has eaten. The constructor listens for death news, counts in starved and calls
 * Tell, which reads the same map.
 */
#include "tests/game/player/hunger.h"
#include "engine/core/format.h"
#include "game/buildings/building_base.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/player/player.h"
#include <cstdio>

namespace Orbek {
namespace {

std::string Doing(const AIFSMControl& one) {
  static constexpr std::array States = {"inside",       "idle",  "builds",  "gathers", "delivers",
                                        "rests",        "dies",  "to work", "injured", "heals",
                                        "runs errands", "hunts", "repairs", "hides",   "keeps the fire"};
  const BuildingBase* work = one.WorkBuilding();
  return Format("{0}{1}{2}, {3}, {4}", States[size_t(one.mFSMStateType())], one._MoveData._IsMove ? ", walking" : "",
                one.isEat ? ", to eat" : "", work ? LanguageMgr::GetNewTranstion(work->m_DataInfo().Name) : "no work",
                GMData::Data().mDayData.isDayOrNight ? "day" : "night");
}

} // namespace

Hunger::Hunger() {
  GameEventSystem::OnDeathNews.Listen(ears_, [this](DeathType cause) {
    if (cause == DeathType::eat) ++starved, Tell();
  });
}

void Hunger::Look(double now) {
  if (!AIMgr::InsIfAny()) return;
  for (const auto& one : AIMgr::Ins()._AllAI) {
    if (!one || !one->aIMove) continue;
    if (one->_eatValue > 0) {
      hungry_.erase(one.get());
      continue;
    }
    Log& log = hungry_[one.get()];
    const std::string doing = Doing(*one);
    // A line is stored when the activity changes, so its time and soup count belong to the first
    // look that saw it.
    if (doing == log.last) continue;
    log.last = doing;
    log.lines.push_back(Format("{0} {1}, {2} soup", Clock(now), doing, GlobalFunction::GetProp(12)));
  }
}

void Hunger::Tell() {
  for (const auto& one : AIMgr::Ins()._AllAI) {
    if (!one || one->mFSMStateType() != FSMStateType::Death || one->deathType() != DeathType::eat) continue;
    Log& log = hungry_[one.get()];
    // Tell goes through all villagers at each such death; the flag keeps one who is still listed
    // from being printed twice.
    if (std::exchange(log.told, true)) continue;
    std::printf("          starved%s\n", log.lines.size() < 2 ? " without having been hungry" : ":");
    // Prints the last 40 lines at most: with 55 stored it starts at index 15.
    for (size_t i = log.lines.size() > 40 ? log.lines.size() - 40 : 0; i < log.lines.size(); ++i)
      std::printf("            %s\n", log.lines[i].c_str());
  }
}

} // namespace Orbek
