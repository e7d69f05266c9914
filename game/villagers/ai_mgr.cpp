#include "game/villagers/ai_mgr.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "engine/core/timers.h"
#include "engine/nav/nav.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/monkey_build.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/devtools/input_test_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_tables.h"
#include "game/tables/constants.h"
#include "game/tables/efficiency_tables.h"
#include "game/tables/raid_tables.h"
#include "game/villagers/campfire.h"
#include "game/villagers/care_buildings.h"

namespace Orbek {
namespace {

constexpr double UntilReady = 0.8; // seconds
constexpr float FirstAid = 10;     // who is sent to a hospital or a canteen isn't in need himself
constexpr const char *Searching = "UISearchPop", *Hiring = "ads_PartTimeJob";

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
  After(*this, UntilReady, [this] {
    isInti = true;
    BuildingMgr::Ins().OnAIInitComplete();
    OnNeeds();
    OnPopulation();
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
  OnPopulation();
  return villager;
}

void AIMgr::AddPop() {
  BuildingBase* home = Coming() < Beds() ? FreeHome() : nullptr;
  if (!home) return;
  isCreateAI = false;
  GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(129, 10));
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
  if (_CreatBuild.m_BuildFunType() != BuildFunType::HomeBuild || Coming() > 0) return;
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
  if (CreateAI(record) && CDMgr::Get_AllCD(Searching) > 5)
    GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(129, 11));
}

void AIMgr::Arrivals(float seconds) {
  const auto& pace = Const_DataGetter::Data();
  const auto due = [seconds](float& passed, float after) {
    if ((passed += seconds) < after) return false;
    passed = 0;
    return true;
  };
  if (int(_AllAI.size()) >= Beds()) _CreaCD = 0, isCreateAI = false;
  else if (isCreateAI) AddPop();
  else isCreateAI = due(_CreaCD, pace.CreateAICD);
  if (isBuildCreateAI) CreateAI();
  else isBuildCreateAI = due(_BuildCreaCD, pace.BuildCreateAICD);
}

// People who were searched for come one by one while it lasts, and one more at its end.
void AIMgr::Search(float seconds) {
  if (CDMgr::Get_AllCD(Searching) > 0) {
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

// ---- workers ----

int AIMgr::GetTypeAINum(AIBuild_Type type) const {
  return int(std::count_if(_AllAI.begin(), _AllAI.end(),
                           [&](const auto& one) { return one && one->aIData->build_Type == type; }));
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
  if (kind == BuildFunType::Hospital) atLeast(villager._HealthValue);
  if (kind == BuildFunType::Canteen) atLeast(villager._eatValue);
  const bool day = GMData::Data().mDayData.isDayOrNight;
  if (kind != BuildFunType::Hospital && !day && villager._isBuildHaveHome()) villager.Wish(FSMStateType::Rest);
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

BuildInfoBase* AIMgr::GeTHospital() {
  BuildInfoBase* best = nullptr;
  size_t least = 0;
  for (const auto& building : BuildingMgr::Ins().GetHospitals()) {
    auto* hospital = dynamic_cast<IHospitalBuildable*>(building->m_BuildInfoBase.get());
    if (!hospital || !building->m_BuildComplete() || !hospital->IsGoToHos()) continue;
    if (best && hospital->m_AI_Move.size() >= least) continue;
    best = building->m_BuildInfoBase.get();
    least = hospital->m_AI_Move.size();
  }
  return best;
}

AIFSMControl* AIMgr::GetInjuryAI(vec3 pos) {
  AIFSMControl* nearest = nullptr;
  for (const auto& one : injuryList)
    if (one && one->aIData->isInjury && !one->rTrea &&
        (!nearest || glm::distance(one->Where().Position(), pos) < glm::distance(nearest->Where().Position(), pos)))
      nearest = one.get();
  if (nearest) nearest->rTrea = true;
  return nearest;
}
void AIMgr::AddInjuryDeath(AIFSMControl& villager) { Drop(injuryList, villager); }

// ---- danger ----

void AIMgr::SetAttckOneself(AIFSMControl& item) {
  if (item.IsNotAttack()) return;
  for (const auto& [kind, animals] : _animals)
    for (const auto& animal : animals)
      if (animal) animal->Provoke(item);
}

// ---- the end of one ----

void AIMgr::RoomChangeDestroyMsg(AIFSMControl& chrAI) {
  std::erase(Saved(), chrAI.aIData);
  Drop(_AllAI, chrAI);
  Drop(_AnimalToAIList, chrAI);
  Drop(injuryList, chrAI);
  chrAI.NeedOnDestroy();
  PoolMgr::Ins().Despawn(&chrAI.Object());
  NeedsChanged();
  OnPopulation();
}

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
  if (invaded_) Shelter();
  Search(seconds);
  PartTimeJobs();
  KeepApart(seconds);
  if (std::exchange(needsChanged_, false)) OnNeeds();
}

// Walkers make way for each other; those who stand about do so here.
void AIMgr::KeepApart(float seconds) {
  constexpr float Room = 0.6f, Pace = 0.8f;
  standing_.clear();
  for (const auto& villager : _AllAI)
    if (villager && !villager->_MoveData._IsMove && villager->aiMode_Obj->ActiveSelf() &&
        villager->mFSMStateType() != FSMStateType::Death)
      standing_.push_back({&villager->Where(), villager->Where().Position()});
  const Navigation& ground = Use<Navigation>();
  const auto shift = [&](Standing& one, vec3 way) {
    if (ground.IsWalkable(one.at + way)) one.where->SetPosition(one.at += way);
  };
  for (size_t i = 0; i < standing_.size(); ++i)
    for (size_t j = i + 1; j < standing_.size(); ++j) {
      const vec3 way = (standing_[j].at - standing_[i].at) * vec3(1, 0, 1);
      const float away = glm::length(way);
      if (away >= Room) continue;
      const vec3 apart = (away > 0.01f ? way / away : vec3(1, 0, 0)) * std::min(Pace * seconds, Room - away);
      shift(standing_[i], -apart * 0.5f);
      shift(standing_[j], apart * 0.5f);
    }
}

// Who sees raiders near runs home; once a raid.
void AIMgr::Shelter() {
  const float sight = Const_DataGetter::Data().IsInvadeDist;
  const std::string raiders = LanguageMgr::GetNewTranstion(8, PlayerDataMgr::CurChapterID() == 1 ? 16 : 17);
  for (const auto& raider : MonsterController::Ins()._monsterAiList()) {
    if (!raider) continue;
    const vec3 at = raider->Where().Position();
    for (const auto& villager : _AllAI) {
      if (!villager || villager->isGarrisonIsInvade || villager->is_AI_LineInBuild || !villager->isHaveHome() ||
          glm::distance(villager->Where().Position(), at) > sight)
        continue;
      const bool first = std::ranges::none_of(_AllAI, [](auto& one) { return one && one->isGarrisonIsInvade; });
      villager->isGarrisonIsInvade = true;
      if (first) villager->AIDialog(LanguageMgr::GetNewTranstion(8, 15, raiders));
      villager->LeaveWork(FSMStateType::InvadeIng, RestType::None);
    }
  }
}

// Workers and soldiers sleep at night, the guards of towers by day.
void AIMgr::Turn(bool day) {
  const bool raid = PlayerDataMgr::GetInvadeState() == InvadeState_SeaRover::InvadeDownTime; // it comes now
  const auto bedtime = [&](const AIFSMControl& villager) {
    const BuildFunType kind = villager.BuildType();
    const bool soldier = kind == BuildFunType::Barracks || kind == BuildFunType::BarracksSmall;
    const bool guard = !soldier && !villager._isBuildHaveHome();
    if (day) return guard && villager._sleepValue < AIAttribute::_StrengthValue();
    return !guard && !(soldier && raid) && kind != BuildFunType::Hospital && kind != BuildFunType::LightHouse;
  };
  size_t seats = Campfire::Ins().Object().Children().size();
  for (const auto& villager : std::vector(_AllAI)) {
    if (!villager || villager->aIData->build_Type != AIBuild_Type::garrison || !villager->WorkBuilding()) continue;
    if (villager->mFSMStateType() == FSMStateType::Rest) {
      if (day) villager->Wish(FSMStateType::ChangeBuild);
    } else if (bedtime(*villager)) {
      villager->LeaveWork(FSMStateType::Rest, RestType::sleep);
      if (!day && seats > 0) --seats;
    }
  }
  if (day) return;
  for (const auto& villager : _AllAI) // whoever has no work keeps the others company
    if (seats > 0 && villager && villager->aIData->build_Type == AIBuild_Type::idle && villager->_eatValue > 0) {
      villager->Wish(FSMStateType::Rest);
      --seats;
    }
}

// Raiders land: guards who sleep or eat run back to their posts.
void AIMgr::Alarm() {
  using enum BuildFunType;
  for (const auto& villager : std::vector(_AllAI))
    if (villager && villager->aIData->build_Type == AIBuild_Type::garrison && villager->WorkBuilding() &&
        villager->mFSMStateType() == FSMStateType::Rest)
      switch (villager->BuildType()) {
      case defeTower1:
      case defeTower2:
      case defeTower3:
      case defeTower4:
      case Barracks:
      case BarracksSmall:
        villager->Wish(FSMStateType::ChangeBuild);
        break;
      default:
        break;
      }
}

// Two hired hands, as long as they are paid. Later they wait in the boat for the next time.
void AIMgr::PartTimeJobs() {
  if (CDMgr::Get_AllCD(Hiring) <= 0) {
    for (const auto& hand : mPartTimeJob)
      if (hand && hand->mNpcFSMStateType() == NpcFSMStateType::None) hand->Wish(NpcFSMStateType::Ship);
    return;
  }
  while (mPartTimeJob.size() < 2) {
    auto* hand = PoolMgr::Ins().Spawn<NpcMove>("sp_npc", &Object(), CheckNavPoint(popMonkey_pos()).second);
    if (!hand) return;
    hand->Object().name = Format("Hired hand {0}", nameNum++);
    for (auto* list : {&npcLit, &mPartTimeJob, &npcBuild}) list->push_back(hand);
  }
}

} // namespace Orbek
