#include "game/combat/monster_controller.h"
#include "engine/core/log.h"
#include "engine/core/timers.h"
#include "engine/nav/nav.h"
#include "engine/world/ground.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/dog.h"
#include "game/combat/golden_soldier.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_box_award.h"
#include "game/combat/sea_rover.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "texts/8.h"

namespace Orbek {
COMPONENT(MonsterController)

using State = InvadeState_SeaRover;

// The village mends what was struck. What burns must be put out first.
static void MendBuildings() {
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds)
    if (building && building->m_BuildComplete() && !building->m_BuildInfoBase->IsFire() &&
        building->g_CurrHP() < building->g_MaxHP())
      building->m_BuildInfoBase->AddHP(building->g_MaxHP());
}

void MonsterController::OnStart() {
  BuildingMgr::OnBuildHurt.Listen(*this, [this](BuildingBase& building, int lost) {
    const bool high = &building == BuildingMgr::Ins().m_LightHouseBuild.get(); // its top is behind the counters
    CreateWoundNum(high ? building.Object() : *building.m_BarUIPos, AiStype::Dog, lost, false); // clear of its bar
  });
  CreateDog();
  const auto golden = [this](int hero) {
    if (hero == int(CardNpcType::GoldenWarrior) && GMData::GetCard(hero)) CreateGoldenSoldier(0);
  };
  GameEventSystem::OnRoleCardDebrisChanange.Listen(*this, golden); // he joins as soon as he has been met
  After(*this, 1, [=] { golden(int(CardNpcType::GoldenWarrior)); });
  if (!PlayerDataMgr::IsOnGuide() && PlayerDataMgr::CheckGuideRate(GuideStep::Build_Tower)) Init();
}

// In the first chapter it must have grown, too.
bool MonsterController::MayCome() {
  const auto& unlock = Const_DataGetter::Data().UnlockInvade;
  const BuildingMgr& buildings = BuildingMgr::Ins();
  return !InputTestMgr::closeMonster && unlock.size() > 1 && buildings.GetBuildNum(unlock[0]) > 0 &&
         (PlayerDataMgr::CurChapterID() > 1 || buildings.GetBuildLv(unlock[0], unlock[1]));
}

void MonsterController::Init() {
  if (std::exchange(begun_, true)) return;
  // A raid that was on when the player left is over. One that was announced still comes.
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  if (raid.invadeState == State::InvadeOver_outPort) PlayerDataMgr::SetMonsterInbreak(false, vec3(0));
  PlayerDataMgr::GetMonsterList().clear();
  if (!MayCome() || !GMData::Data().mDayData.isDayOrNight || raid.intervalDay >= 1) {
    if (PlayerDataMgr::IsInvade()) {
      MendBuildings();
      raid.intervalDay = 1; // the next evening: who runs away escapes nothing, and waits for nothing
      After(*this, 2, [] { GameEventSystem::OnNews(LanguageMgr::GetNewTranstion(texts::t8::gone)); }); // to be seen
    }
    raid.invadeState = State::toDay;
  }
  if (SceneObject* ship = AssetMgr::Ins().LoadGameobj("searover")) seaRover = ship->Get<SeaRover>();
  if (seaRover) seaRover->OnInit();
  for (const auto& box : PlayerDataMgr::GetMonsterAwardBox()) MonsterBoxAward::Show(box);
}

MonsterController::Places MonsterController::createPosList() const {
  const int levels = createPos ? createPos->ChildCount() : 0;
  if (levels == 0) return {};
  const auto& lighthouse = BuildingMgr::Ins().m_LightHouseBuild;
  return createPos->Child(std::clamp(lighthouse ? lighthouse->g_BuildLevel() : 1, 1, levels) - 1)->Children();
}

// ---- a raid ----

void MonsterController::BeginInvade_init() {
  const auto late = MonsterAiList; // somebody may still be on his way home
  for (const auto& raider : late)
    if (raider) raider->DespawnThis(false);
  PlayerDataMgr::GetMonsterList().clear();
  doorIsHaveHp = true;
  GMWall::Ins().InvasionIsStart();
  PlayerDataMgr::SetMonsterInbreak(true, seaRover->Where().Position());
  GameEventSystem::OnStartInvade();
}

void MonsterController::CheckInvadeOver() {
  if (PlayerDataMgr::GetInvadeState() == State::beginInvade) InvadeOver(true);
}

void MonsterController::InvadeOver(bool monsterWin) {
  seaRover->InvadeOver(monsterWin);
  if (monsterWin) LogInfo("海盗欢呼");
  const auto raiders = MonsterAiList;
  for (const auto& raider : raiders)
    if (raider) raider->InvadeOver_Hail();
  if (!monsterWin) cheerUntil_ = InWorld().clock.Now() + 9;
  Recover();
}
bool MonsterController::Cheers() { return InWorld().clock.Now() < cheerUntil_; }

void MonsterController::BreakOff() {
  seaRover->GiveUp();
  const auto raiders = MonsterAiList;
  for (const auto& raider : raiders)
    if (!raider) continue;
    else if (doorIsHaveHp) raider->MonsterReturn();
    else raider->InvadeOver_Hail(); // they got in, at least
  Recover();
}

void MonsterController::Recover() {
  GMWall::Ins().InvasionIsComplete();
  MendBuildings();
  GameEventSystem::OnEndInvade();
  GameEventSystem::OnNeedChanageBuildFunction();
}

bool MonsterController::CheckMonsterAllOnBridge() {
  if (PlayerDataMgr::GetInvadeState() != State::waitMReturn) return false;
  return PlayerDataMgr::CurChapterID() > 2 || !checkPos_bridge ||
         std::ranges::none_of(MonsterAiList, [&](auto& raider) {
           return raider && raider->Where().Position().z > checkPos_bridge->transform.Position().z;
         });
}

// ---- who is there ----

MonsterAi_Invade* MonsterController::CreateMonster(std::shared_ptr<MonsterSave> save) {
  auto* raider = PoolMgr::Ins().Spawn<MonsterAi_Invade>("Monster_Invade", _monsterParent.get());
  if (!raider) return nullptr;
  MonsterAiList.push_back(raider);
  raider->Init(std::move(save), PlayerDataMgr::GetCurMonsterInvasion());
  return raider;
}

void MonsterController::MonsterDeath(MonsterAi_Invade& monster, bool isDea) {
  std::erase_if(MonsterAiList, [&](auto& one) { return !one || one == &monster; });
  std::erase(PlayerDataMgr::GetMonsterList(), monster.monsterSave);
  if (!isDea) return;
  const int kind = monster.monsterSave->ID;
  OnMonsterKilled(kind);
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  int* left = raid.enemyCount.Find(kind);
  if (!left || *left <= 0) return;
  --*left;
  if (std::ranges::all_of(raid.enemyCount, [](auto& entry) { return entry.second <= 0; }))
    MonsterBoxAward::Drop(monster.Where().Position());
}

void MonsterController::AddDefender(Defender& defender) { defenders_.push_back(&defender); }
void MonsterController::RemoveDefender(Defender& defender) {
  std::erase_if(defenders_, [&](auto& one) { return !one || one == &defender; });
}
void MonsterController::CreateDog() {
  if (!dogAi) dogAi = PoolMgr::Ins().Spawn<Dog>("Dog", _soldierParent.get());
}
void MonsterController::CreateGoldenSoldier(int index) {
  const auto save = PlayerDataMgr::GetGoldenSoldier(index);
  if (!save || save->isDie) return;
  goldenSoldierList.resize(std::max(goldenSoldierList.size(), size_t(index) + 1));
  auto& place = goldenSoldierList[size_t(index)];
  if (place) return;
  place = PoolMgr::Ins().Spawn<GoldenSoldier>("Monster_GoldSoldier", _soldierParent.get());
  if (place) place->OnBegin(save);
}
// The golden ones rise again.
void MonsterController::OnFrame() {
  const auto& saved = PlayerDataMgr::GetAllGoldenSoldier();
  for (size_t i = 0; i < saved.size(); ++i) {
    GoldenSoldierSave& one = *saved[i];
    if (!one.isDie || (one.reviveTime -= InWorld().clock.Delta()) > 0) continue;
    one.isDie = false;
    one.curHp = std::numeric_limits<int>::max(); // whole again
    CreateGoldenSoldier(int(i));
  }
}

int MonsterController::Attackers(const MonsterBase& of) const {
  return int(
      std::ranges::count_if(MonsterAiList, [&](auto& raider) { return raider && raider->_Target.Target_Ai == &of; }));
}

const std::vector<Ref<Animal>>& MonsterController::Animals() {
  const int64_t now = InWorld().clock.Frame();
  if (std::exchange(animalsOf_, now) != now) animals_ = GlobalFunction::AnimalsList();
  return animals_;
}

// ---- for whoever fights ----

void MonsterController::Puff(vec3 at) { PoolMgr::Ins().Spwan("hd_death", _effParent.get(), at); }

void MonsterController::CreateWoundNum(SceneObject& pos, AiStype type, int num, bool crit) {
  // Clear of a building's bar; on the gate, not on a roof behind it.
  const float up = type == AiStype::Dog ? 1 : type == AiStype::build ? -2.4f : 0;
  const vec3 at = AboveGround(pos.transform.Position()) + vec3(0, up, 0);
  std::erase_if(numbers_, [](auto& one) { return !one; });
  int side = 0;
  for (const auto& number : numbers_) {
    if (number->Add(at, type, num, crit)) return;
    if (number->Near(at)) side = number->Side() > 0 ? -1 : 1; // that one still rises
  }
  auto* text = PoolMgr::Ins().Spawn<WoundedText>("WoundedText", &MapCWMgr::Ins().Object(), at);
  if (!text) return;
  text->SetText(type, std::to_string(num), crit);
  text->Stand(type, num, side);
  numbers_.push_back(text);
}

bool MonsterController::CheckPointOnNavArea(vec3 center, vec3& result, float maxDis) {
  const auto found = Use<Navigation>().Nearest(center, maxDis);
  result = found.value_or(center);
  return found.has_value();
}

} // namespace Orbek
