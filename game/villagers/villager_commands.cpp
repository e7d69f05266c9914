// Commands that look at villagers and put them to the test.
#include "engine/core/format.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/camera_moves.h"
#include "game/start/game_command.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include <cstdio>

namespace Orbek {
namespace {

constexpr const char* States[] = {"inside", "Idle",      "buildIng",    "Collection", "TransportIng",
                                  "Rest",   "Death",     "ChangeBuild", "Injury",     "Hos",
                                  "Hamal",  "GoHunting", "RepairBuild", "InvadeIng",  "bonfire"};
constexpr const char* Duties[] = {"strolls", "Idle",       "Hamal", "bonfire",
                                  "Build",   "BuildCarry", "Ship"}; // of hired hands
constexpr const char* Jobs[] = {"new", "idle", "works", "builds", "repairs"};

} // namespace

GAME_COMMAND(people, "", "prints what every villager does, where, and how he is") {
  for (const auto& one : AIMgr::Ins()._AllAI) {
    const vec3 at = one->Where().Position();
    const AIData& data = *one->aIData;
    std::printf(
        "%-12s %-7s %-12s%s at %5.1f %5.1f  home %d work %d  carries %d x %d  food %2.0f sleep %2.0f health %3.0f\n",
        one->Object().name.c_str(), Jobs[int(data.build_Type)], States[int(one->mFSMStateType())],
        one->_MoveData._IsMove ? " walks" : "      ", at.x, at.z, data.dwellingg_OnlyID % 1000, data._build_id % 1000,
        data.num, data._id, double(one->_eatValue), double(one->_sleepValue), double(one->_HealthValue));
  }
  for (const auto& hand : AIMgr::Ins().npcLit) {
    const vec3 at = hand->Where().Position();
    std::printf("%-12s %s %s at %5.1f %5.1f  carries %d x %d\n", hand->Object().name.c_str(),
                Duties[int(hand->mNpcFSMStateType())], hand->_MoveData._IsMove ? "walks" : "     ", double(at.x),
                double(at.z), hand->_build_carry_Num, hand->_MatsID);
  }
  const auto& died = AIMgr::Ins().died;
  std::printf(
      "%zu people, %d beds, %d food; died: %d hungry, %d ill, %d by enemies, %d by beasts, %d hurt, %d homeless\n",
      AIMgr::Ins()._AllAI.size(), BuildingMgr::Ins().g_MaxPeopleAdd(),
      int(GlobalFunction::GetProp(StaticValue::RouPropID)), died.Get(DeathType::eat), died.Get(DeathType::healing),
      died.Get(DeathType::enemy), died.Get(DeathType::bite) + died.Get(DeathType::beast), died.Get(DeathType::injury),
      died.Get(DeathType::sleep));
}

GAME_COMMAND(need, "sleep|food|health AMOUNT", "sets it for everybody") {
  const size_t end = std::min(arguments.find(' '), arguments.size());
  const std::string need = arguments.substr(0, end);
  const float amount = std::strtof(arguments.c_str() + end, nullptr);
  for (const auto& one : std::vector(AIMgr::Ins()._AllAI))
    if (one) (need == "sleep" ? one->_sleepValue : need == "food" ? one->_eatValue : one->_HealthValue) = amount;
}

GAME_COMMAND(settle, "NUMBER", "so many people come at once, whether or not there are beds") {
  for (int i = std::atoi(arguments.c_str()); i > 0; --i) AIMgr::Ins().Settle();
}

GAME_COMMAND(visit, "NUMBER", "the camera goes to this villager, counted from 1") {
  const auto& all = AIMgr::Ins()._AllAI;
  if (!all.empty())
    SetCameraMove(all[size_t(std::clamp(std::atoi(arguments.c_str()), 1, int(all.size()))) - 1]->Object());
}

GAME_COMMAND(staff, "NAME|ID NUMBER", "so many villagers begin to work in every building of this kind") {
  const size_t end = std::min(arguments.find(' '), arguments.size());
  const std::string kind = arguments.substr(0, end);
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
    if (building->m_DataInfo().PreName == kind || std::to_string(building->g_BuildID()) == kind)
      for (int i = std::atoi(arguments.c_str() + end); i > 0; --i) building->m_BuildInfoBase->AddMonskey();
}

GAME_COMMAND(hurt, "NUMBER", "this villager can't get up and needs a doctor, counted from 1") {
  const size_t place = size_t(std::max(1, std::atoi(arguments.c_str()))) - 1;
  if (auto& all = AIMgr::Ins()._AllAI; place < all.size()) all[place]->Hurt();
}

GAME_COMMAND(learn, "ID LEVEL", "a technology, by its row in PZBTey") {
  int id = 0, level = 1;
  std::sscanf(arguments.c_str(), "%d %d", &id, &level);
  GameMgr::mUpTyData.Set(id, level);
}

GAME_COMMAND(stroll, "ID", "the hero of this card, who has joined, walks through the village and does his duty there") {
  const CardData* card = GMData::GetCard(std::atoi(arguments.c_str()));
  if (!card) throw std::runtime_error("this hero hasn't joined");
  AIMgr::Ins().CreateSPNpc(*card);
}

GAME_COMMAND(hire, "SECONDS", "two hired hands come for so long") {
  CDMgr::Set_CDReplace(HiredHands, std::strtof(arguments.c_str(), nullptr));
}

} // namespace Orbek
