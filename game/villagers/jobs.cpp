// Who gets which job, who helps those in need, and who is hired.
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/cards/card_data.h"
#include "game/framework/pool_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/care_buildings.h"

namespace Orbek {
namespace {
constexpr float FirstAid = 10; // who is sent to a hospital or a canteen isn't in need himself
}

// ---- workers ----

bool AIMgr::IsTaken(const Component& thing) const {
  const auto after = [&](const auto& one) { return one && one->IsAfter(thing); };
  return std::ranges::any_of(_AllAI, after) || std::ranges::any_of(npcLit, after);
}
int AIMgr::GetTypeAINum(AIBuild_Type type) const {
  return int(std::ranges::count_if(_AllAI, [&](const auto& one) { // the dying go nowhere any more
    return one && one->aIData->build_Type == type && one->mFSMStateType() != FSMStateType::Death;
  }));
}
bool AIMgr::ISMonkeyNum(int num) const {
  return GetTypeAINum(AIBuild_Type::idle) + GetTypeAINum(AIBuild_Type::build) + GetTypeAINum(AIBuild_Type::repair) >=
         num;
}

bool AIMgr::GetMonkey(BuildingBase& _CreatBuild, SceneObject* move_pos) {
  if (!ISMonkeyNum(1)) return false;
  if (move_pos) _CreatBuild.ai_move_pos = move_pos;
  return GetOneMonkey(_CreatBuild.g_OnlyID());
}

// Whoever is idle and well; else the least unfit, and of those first who isn't ill.
bool AIMgr::GetOneMonkey(int build_id) {
  std::vector<AIFSMControl*> fit, ill;
  for (const auto& villager : _AllAI) {
    if (!villager || villager->mFSMStateType() == FSMStateType::Death) continue;
    const bool healthy = villager->_HealthValue > 0;
    const AIBuild_Type type = villager->aIData->build_Type;
    if (type == AIBuild_Type::idle) {
      if (healthy && villager->_sleepValue > 0 && villager->_eatValue > 0) {
        villager->SetDispatchAI(build_id);
        return true;
      }
      fit.push_back(villager.get());
    } else if (type == AIBuild_Type::build || type == AIBuild_Type::repair) {
      (healthy ? fit : ill).push_back(villager.get());
    }
  }
  using Test = bool (*)(const AIFSMControl&);
  static constexpr Test Any = [](const AIFSMControl&) { return true; };
  static constexpr Test WellFed = [](const AIFSMControl& one) { return one._HealthValue > 0 && one._eatValue > 0; };
  static constexpr Test Rested = [](const AIFSMControl& one) { return one._HealthValue > 0 && one._sleepValue > 0; };
  static constexpr Test Awake = [](const AIFSMControl& one) { return one._sleepValue > 0 && one._eatValue > 0; };
  const std::pair<const std::vector<AIFSMControl*>*, Test> tries[] = {{&fit, WellFed}, {&fit, Rested}, {&fit, Awake},
                                                                      {&ill, Awake},   {&fit, Any},    {&ill, Any}};
  for (const auto& [pool, test] : tries)
    for (AIFSMControl* villager : *pool)
      if (test(*villager)) {
        villager->SetDispatchAI(build_id);
        return true;
      }
  LogError("没有可以派遣的");
  return false;
}

void AIMgr::DispatchAIFSMControl(AIFSMControl& villager, BuildFunType kind) {
  const auto atLeast = [](Value<float>& need) {
    if (need <= 0) need = FirstAid;
  };
  const BuildingKind& work = KindOf(kind);
  if (work.heals) atLeast(villager._HealthValue);
  if (work.feeds) atLeast(villager._eatValue);
  const bool day = GMData::Data().mDayData.isDayOrNight;
  if (!work.heals && !day && villager._isBuildHaveHome()) villager.Wish(FSMStateType::Rest);
  else if (villager._HealthValue > 0) villager.Wish(FSMStateType::ChangeBuild);
}

bool AIMgr::RemoveGarr(BuildingBase& _CreatBuild, bool dwelling) {
  if (_CreatBuild._MonkeyGarr.empty()) return false;
  AIFSMControl* last = _CreatBuild._MonkeyGarr.back().get();
  if (last) _CreatBuild.OnRemoveGarrAI(*last, dwelling);
  else _CreatBuild._MonkeyGarr.pop_back(); // he has died without a word
  return true;
}
void AIMgr::RemoveGarr(AIFSMControl& chrAI, bool isAction) {
  if (BuildingBase* building = BuildingMgr::Ins().Find(chrAI.aIData->_build_id))
    building->OnRemoveGarrAI(chrAI, isAction);
}

// ---- for those in need ----

// The emptiest; of equals any.
BuildInfoBase* AIMgr::GetCanteenInfo() {
  BuildInfoBase* best = nullptr;
  size_t least = 0;
  for (const auto& building : BuildingMgr::Ins().OfKind(BuildFunType::Canteen)) {
    auto* canteen = dynamic_cast<ICanteenBuildable*>(building->m_BuildInfoBase.get());
    if (!canteen || !building->m_BuildComplete() || canteen->IsLineUp()) continue;
    const size_t guests = canteen->m_AI_Move.size();
    if (canteen->g_CurrSaveVegetable() <= int(guests)) continue;
    if (best && (guests > least || (guests == least && ruleRandom.Int(0, 2) == 0))) continue;
    best = building->m_BuildInfoBase.get();
    least = guests;
  }
  return best;
}

// Whoever is nearest to starving goes first, and only as many as there are places and portions.
void AIMgr::CallToTable() {
  if (!GMData::Data().mDayData.isDayOrNight) return;
  int room = 0;
  for (const auto& building : BuildingMgr::Ins().OfKind(BuildFunType::Canteen)) {
    auto* canteen = dynamic_cast<ICanteenBuildable*>(building->m_BuildInfoBase.get());
    if (canteen && building->m_BuildComplete())
      room += std::max(0, std::min(canteen->g_CurrSaveVegetable(), int(canteen->LinePlaces())) -
                              int(canteen->m_AI_Move.size()));
  }
  AIFSMControl* next = nullptr;
  for (const auto& one : _AllAI) {
    if (!one || one->_eatValue > 0 || one->_HealthValue <= 0 || one->is_AI_LineInBuild || one->aIData->isInjury)
      continue;
    const FSMStateType does = one->mFSMStateType();
    if (does == FSMStateType::Rest || does == FSMStateType::Death || does == FSMStateType::InvadeIng ||
        KindOf(one->BuildType()).feeds)
      continue;
    if (one->GetISRest(RestType::eat)) --room; // on his way out
    else if (!next || one->Starving() < next->Starving()) next = one.get();
  }
  if (next && room > 0) next->OnMsg(true, RestType::eat);
}

// The ill ask again and again: whoever has been so longest has the first free place.
BuildInfoBase* AIMgr::GeTHospital(const AIFSMControl& patient) {
  BuildInfoBase* best = nullptr;
  size_t least = 0;
  for (const auto& building : BuildingMgr::Ins().GetHospitals()) {
    auto* hospital = dynamic_cast<IHospitalBuildable*>(building->m_BuildInfoBase.get());
    if (!hospital || !building->m_BuildComplete() || !hospital->IsGoToHos()) continue;
    if (best && hospital->m_AI_Move.size() >= least) continue;
    best = building->m_BuildInfoBase.get();
    least = hospital->m_AI_Move.size();
  }
  const auto goesFirst = [&](const auto& one) {
    return one && one->aIData->illFor > patient.aIData->illFor && one->mFSMStateType() == FSMStateType::Rest &&
           !one->isHealingt && !one->inArms;
  };
  return best && std::ranges::none_of(_AllAI, goesFirst) ? best : nullptr;
}

AIFSMControl* AIMgr::GetInjuryAI(vec3 pos) {
  AIFSMControl* nearest = nullptr;
  for (const auto& one : injuryList)
    if (one && one->aIData->isInjury && !IsTaken(*one) &&
        (!nearest || glm::distance(one->Where().Position(), pos) < glm::distance(nearest->Where().Position(), pos)))
      nearest = one.get();
  return nearest;
}

// ---- hired hands and heroes ----

// Two hired hands, as long as they are paid. Later they wait in the boat for the next time.
void AIMgr::PartTimeJobs() {
  if (CDMgr::Get_AllCD(HiredHands) <= 0) {
    for (const auto& hand : mPartTimeJob)
      if (hand && hand->mNpcFSMStateType() == NpcFSMStateType::None) hand->Wish(NpcFSMStateType::Ship);
    return;
  }
  while (mPartTimeJob.size() < 2) {
    NpcMove* hand = SpawnNpc("sp_npc");
    if (!hand) return;
    hand->PartTimeJob();
    mPartTimeJob.push_back(hand);
    npcBuild.push_back(hand);
  }
}

NpcMove* AIMgr::SpawnNpc(const std::string& character) {
  auto* npc = PoolMgr::Ins().Spawn<NpcMove>(character, &Object(), CheckNavPoint(popMonkey_pos()).second);
  if (!npc) return nullptr;
  npc->Object().name = Format("{0} {1}", character, nameNum++);
  npcLit.push_back(npc);
  return npc;
}

void AIMgr::CreateSPNpc(const CardData& cardData) {
  for (int& here = ID_NUM[cardData.id]; here < cardData.GetChangeNum(); ++here) {
    NpcMove* hero = SpawnNpc(PZBSpecialRole_DataGetter::GetDataByID(cardData.id).slNpcMode);
    if (!hero) return;
    hero->isStart(cardData.id);
    if (hero->_CardNpcType() == CardNpcType::Architect) npcBuild.push_back(hero);
    if (const auto [near, at] = CheckNavPoint(hero->GetIntiPos().first); near) hero->Where().SetPosition(at);
  }
}

} // namespace Orbek
