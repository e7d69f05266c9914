#include "game/villagers/ai_mgr.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "engine/core/timers.h"
#include "engine/nav/nav.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/monkey_build.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/day_clock.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/efficiency_tables.h"
#include "texts/129.h"

namespace Orbek {
namespace {

constexpr double UntilReady = 0.8; // seconds

auto& Saved() { return GMData::Data()._UIMainData.popMonkey; }
int Beds() { return BuildingMgr::Ins().g_MaxPeopleAdd(); }
template <class T> void Drop(std::vector<Ref<T>>& list, const Component& gone) {
  std::erase_if(list, [&](const auto& one) { return !one || static_cast<const Component*>(one.get()) == &gone; });
}

} // namespace

// ---- the chapter begins ----

void AIMgr::IsStart() {
  std::erase(Saved(), nullptr);
  qu_CreateAI.clear(); // they are saved, too: nobody comes twice
  for (const auto& record : std::vector(Saved())) {
    const bool here = std::any_of(_AllAI.begin(), _AllAI.end(), [&](const auto& one) { return one->aIData == record; });
    if (!here && !CreateAI(record)) qu_CreateAI.push_back(record);
  }
  DayClock::turned.Listen(*this, [this](bool day) { Turn(day); });
  GameEventSystem::OnStartInvade.Listen(*this, [this] { Alarm(); });
  BuildingMgr::OnBuildMoveCallBack.Listen(*this, [this](BuildingBase& moved, vec3 way) { Follow(moved, way); });
  After(*this, UntilReady, [this] {
    isInti = true;
    BuildingMgr::Ins().OnAIInitComplete();
  });
}

vec3 AIMgr::popMonkey_pos() {
  const auto& landing = BuildingMgr::Ins().m_MonkeyBuild;
  return landing ? landing->m_MonkeyCreatPos->transform.Position() : vec3(0);
}
std::pair<bool, vec3> AIMgr::CheckNavPoint(vec3 center) {
  const Navigation& ground = Use<Navigation>();
  if (const auto near = ground.Nearest(center, 5)) return {true, *near};
  return {false, ground.Nearest(center, 10).value_or(center)};
}

// ---- who comes ----

AIFSMControl* AIMgr::CreateAI(const std::shared_ptr<AIData>& record, bool beyondBeds) {
  if (!record || (Beds() > 0 && int(_AllAI.size()) >= Beds() && !beyondBeds)) return nullptr;
  if (InputTestMgr::g_OneAI() && !_AllAI.empty()) return LogInfo("BUG模式"), nullptr;
  vec3 at(record->x, 0, record->z);
  const bool lands = record->x == 0;
  if (lands) at = popMonkey_pos() + vec3(ruleRandom.Float(-0.5f, 1), 0, ruleRandom.Float(-0.5f, 1));
  const auto [near, ground] = CheckNavPoint(at);
  at = near ? ground : CheckNavPoint(popMonkey_pos()).second;
  auto* villager = PoolMgr::Ins().Spawn<AIFSMControl>("AI_Models_1", &Object(), at);
  if (!villager) return nullptr;
  record->x = at.x;
  record->z = at.z;
  if (std::find(Saved().begin(), Saved().end(), record) == Saved().end()) Saved().push_back(record);
  villager->Object().name = Format("Villager {0}", nameNum++);
  villager->Where().SetEuler({0, lookRandom.Float(0, 360), 0});
  _AllAI.push_back(villager);
  _AnimalToAIList.push_back(villager);
  villager->aIData = record;
  if (record->dwellingg_OnlyID <= 0) DisDwelling(*villager);
  if (lands) villager->mood = "wave";
  villager->IsStart(record);
  return villager;
}

void AIMgr::AddPop() {
  BuildingBase* home = Coming() < Beds() ? FreeHome() : nullptr;
  if (!home) return;
  CDMgr::Set_CDReplace(NextLanding, Const_DataGetter::Data().CreateAICD);
  // In a raid that would read as one more raider.
  if (!PlayerDataMgr::IsInvade()) GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t129::landed));
  CreateAI(std::make_shared<AIData>(AIData::New(AIBuild_Type::idle, home->g_OnlyID())));
}

void AIMgr::ADAddPop() {
  BuildingBase* home = Coming() < Beds() ? FreeHome() : nullptr;
  if (!home) return;
  auto record = std::make_shared<AIData>(AIData::New(AIBuild_Type::idle, 0));
  Saved().push_back(record);
  qu_CreateAI.push_back(std::move(record));
}

void AIMgr::Settle() {
  const auto& homes = BuildingMgr::Ins().OfKind(BuildFunType::HomeBuild);
  if (homes.empty()) return;
  const BuildingBase* free = FreeHome();
  const int home = free ? free->g_OnlyID() : ruleRandom.Pick(homes)->g_OnlyID();
  CreateAI(std::make_shared<AIData>(AIData::New(AIBuild_Type::idle, home)), true);
}

void AIMgr::GetMonkeyCreat(BuildingBase& _CreatBuild) {
  const auto lives = [](const auto& one) { return one && one->mFSMStateType() != FSMStateType::Death; };
  if (_CreatBuild.m_BuildFunType() != BuildFunType::HomeBuild || !qu_CreateAI.empty() ||
      std::ranges::any_of(_AllAI, lives))
    return;
  const int first = std::max(1, DMainHomeEfficientLv_DataGetter::GetDataByIndex(0).AddStation);
  const int come = std::min(first, _CreatBuild.m_Construction());
  LogInfo(Format("施工{0}床位 {1}需要召唤:{2}", _CreatBuild.m_Construction(), first, come));
  for (int i = 0; i < come; ++i) {
    auto record = std::make_shared<AIData>(AIData::New(AIBuild_Type::None, _CreatBuild.g_OnlyID()));
    Saved().push_back(record);
    qu_CreateAI.push_back(std::move(record));
  }
}

void AIMgr::CreateAI() {
  if (qu_CreateAI.empty() || (Beds() > 0 && int(_AllAI.size()) >= Beds())) return;
  const auto record = qu_CreateAI.front();
  qu_CreateAI.pop_front();
  isBuildCreateAI = false;
  if (CreateAI(record) && CDMgr::Get_AllCD(SignalFire) > 5)
    GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t129::by_signal));
}

void AIMgr::Arrivals(float seconds) {
  const auto& pace = Const_DataGetter::Data();
  if (int(_AllAI.size()) >= Beds()) CDMgr::Set_CDReplace(NextLanding, pace.CreateAICD); // from when a bed is free
  else if (CDMgr::Get_AllCD(NextLanding) <= 0) AddPop();
  if (isBuildCreateAI) CreateAI();
  else if ((_BuildCreaCD += seconds) >= pace.BuildCreateAICD) _BuildCreaCD = 0, isBuildCreateAI = true;
}

// People who were searched for come one by one while it lasts, and one more at its end.
void AIMgr::Search(float seconds) {
  if (CDMgr::Get_AllCD(SignalFire) > 0) {
    isPop = true;
    if (popTime >= 1) {
      popTime = 0;
      popNum += GameMgr::sea_time_pop_num();
      for (; popNum > 1; --popNum) ADAddPop();
    }
    popTime += seconds;
  } else if (std::exchange(isPop, false)) {
    ADAddPop();
  }
}

// ---- homes ----

std::vector<AIFSMControl*> AIMgr::Dwellers(const BuildingBase& home) const {
  std::vector<AIFSMControl*> found;
  for (const auto& villager : _AllAI)
    if (villager && villager->aIData->dwellingg_OnlyID == home.g_OnlyID()) found.push_back(villager.get());
  return found;
}
BuildingBase* AIMgr::FreeHome() const {
  for (const auto& home : BuildingMgr::Ins().OfKind(BuildFunType::HomeBuild)) {
    if (!home->m_BuildComplete() || !home->g_DataLvInfo()) continue;
    // Those on their way have their beds already.
    const auto taken = std::count_if(Saved().begin(), Saved().end(),
                                     [&](const auto& one) { return one && one->dwellingg_OnlyID == home->g_OnlyID(); });
    if (taken < home->g_DataLvInfo()->PeopleCap) return home.get();
  }
  return nullptr;
}
void AIMgr::DisDwelling(AIFSMControl& chrAI) {
  if (BuildingBase* home = FreeHome()) chrAI.aIData->dwellingg_OnlyID = home->g_OnlyID();
}

// ---- the end of one ----

void AIMgr::RoomChangeDestroyMsg(AIFSMControl& chrAI) {
  std::erase(Saved(), chrAI.aIData);
  Drop(_AllAI, chrAI);
  Drop(_AnimalToAIList, chrAI);
  Drop(injuryList, chrAI);
  GameMgr::RemoveNpcUseNum(chrAI);
  chrAI.NeedOnDestroy();
  PoolMgr::Ins().Despawn(&chrAI.Object());
}

void AIMgr::AddInjuryDeath(AIFSMControl& villager) { Drop(injuryList, villager); }
void AIMgr::CountDeath(DeathType cause) {
  ++died[cause];
  ++GameMgr::mDeathTips[cause];
  GameEventSystem::OnDeathNews(cause);
}

// ---- every frame ----

void AIMgr::OnFrame() {
  if (!isInti) return;
  const float seconds = InWorld().clock.Delta();
  invaded_ = PlayerDataMgr::IsInvade() || MonsterController::Ins().CheckMonsterAllOnBridge();
  Arrivals(seconds);
  for (const auto& home : BuildingMgr::Ins().OfKind(BuildFunType::HomeBuild))
    if (!home->m_BuildComplete()) GetMonkeyCreat(*home); // the last of the others may have died since it was placed
  if (invaded_) Shelter();
  Search(seconds);
  CallToTable();
  PartTimeJobs();
  KeepApart(seconds);
}

} // namespace Orbek
