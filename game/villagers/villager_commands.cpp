// Commands that look at villagers and put them to the test.
#include "engine/core/format.h"
#include "game/buildings/building_mgr.h"
#include "game/devtools/script_command.h"
#include "game/villagers/ai_mgr.h"
#include <cstdio>

namespace Orbek {
namespace {

constexpr const char* States[] = {"inside", "Idle",      "buildIng",    "Collection", "TransportIng",
                                  "Rest",   "Death",     "ChangeBuild", "Injury",     "Hos",
                                  "Hamal",  "GoHunting", "RepairBuild", "InvadeIng",  "bonfire"};
constexpr const char* Jobs[] = {"new", "idle", "works", "builds", "repairs"};

} // namespace

SCRIPT_COMMAND(people, "", "prints what every villager does, where, and how he is") {
  for (const auto& one : AIMgr::Ins()._AllAI) {
    const vec3 at = one->Where().Position();
    const AIData& data = *one->aIData;
    std::printf(
        "%-12s %-7s %-12s%s at %5.1f %5.1f  home %d work %d  carries %d x %d  food %2.0f sleep %2.0f health %3.0f\n",
        one->Object().name.c_str(), Jobs[int(data.build_Type)], States[int(one->mFSMStateType())],
        one->_MoveData._IsMove ? " walks" : "      ", at.x, at.z, data.dwellingg_OnlyID % 1000, data._build_id % 1000,
        data.num, data._id, double(one->_eatValue), double(one->_sleepValue), double(one->_HealthValue));
  }
}

SCRIPT_COMMAND(need, "sleep|food|health AMOUNT", "sets it for everybody") {
  const size_t end = std::min(arguments.find(' '), arguments.size());
  const std::string need = arguments.substr(0, end);
  const float amount = std::strtof(arguments.c_str() + end, nullptr);
  for (const auto& one : std::vector(AIMgr::Ins()._AllAI))
    if (one) (need == "sleep" ? one->_sleepValue : need == "food" ? one->_eatValue : one->_HealthValue) = amount;
}

SCRIPT_COMMAND(settle, "NUMBER", "so many people come at once, whether or not there are beds") {
  for (int i = std::atoi(arguments.c_str()); i > 0; --i) AIMgr::Ins().Settle();
}

} // namespace Orbek
