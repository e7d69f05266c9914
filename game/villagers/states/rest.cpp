// Where villagers see to their needs: the hospital, the canteen, and their bed.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/map/wm_mgr.h"
#include "game/production/home.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/ai_tips_control.h"
#include "game/villagers/campfire.h"
#include "game/villagers/care_buildings.h"
#include "game/villagers/states/states.h"

namespace Orbek {
namespace {

constexpr float Meal = 2.6f; // seconds
constexpr float Fresh = 5;   // short of full strength; enough for a tower
constexpr float Weary = 15;  // goes to bed at once

class RestState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    GiveUpSite();
    canteen_ = nullptr;
    eating_ = -1;
    isTarget = placed_ = sits_ = false;
    restType = RestType::None;
    restCd = 0;
    DHTipsNum = Const_DataGetter::Data().CanteenCD;
    if (!owner.Home()) return Wish(FSMStateType::Death, DeathType::eat);
    if (!ToHospital() && !ToCanteen() && !ToFire()) GoHome();
  }

  void OnStay() override {
    if (restType != RestType::healing && eating_ < 0 && ToHospital()) return; // wherever he was going, or is
    if (sits_ && AIMgr::Ins().IsInvade()) LeaveFire();
    if (Moves()) {
      owner.isEat = restType == RestType::eat;
      return;
    }
    if (!isTarget) return;
    if (owner.isGarrisonIsInvade) return Wish(FSMStateType::InvadeIng);
    if (sits_) return Sit();
    owner.isSleep = restType == RestType::sleep;
    if (restType == RestType::sleep) Sleep();
    else if (restType == RestType::eat) Eat();
  }

  void OnExit() override {
    if (isTarget && restType == RestType::sleep) // the ground may have changed while he slept
      owner.Where().SetPosition(Use<Navigation>().Nearest(Here(), 2).value_or(Here()));
    owner.ShowMode(true);
    owner.isEat = owner.isSleep = owner.isHealingt = false;
    if (owner._eatValue <= 0) owner.Unfed();
    LeavePlaces();
    const auto keep = [](Value<float>& value, float most) {
      if (value > most) value = most;
    };
    // Nobody is kept from eating more than usual: better soup lasts longer.
    keep(owner._sleepValue, AIAttribute::_StrengthValue());
    keep(owner._HealthValue, AIAttribute::_HealthValue());
    isTarget = false;
    restType = RestType::None;
    owner.trea = owner.is_AI_LineInBuild = false;
  }

private:
  // ---- ways; false: he needs it not, or can't have it now ----
  bool ToHospital() {
    const Ref<BuildInfoBase> found = IsDay() && owner._HealthValue <= 0 ? AIMgr::Ins().GeTHospital(owner) : nullptr;
    if (!found) return false;
    LeavePlaces();
    hospital_ = found;
    owner.ShowMode(true);
    restType = RestType::healing;
    owner.isHealingt = true;
    isTarget = false;
    IGuestBuildable::Join(Hospital()->m_AI_Move, owner);
    owner.SetMove(MoveType::walk, Hospital()->start_pos(), hospital_->Where().Position(), [this] {
      if (!hospital_) return GoHome();
      isTarget = true;
      Hospital()->AddLinePos(owner);
    });
    return true;
  }
  bool ToCanteen() {
    const bool may = IsDay() && owner._HealthValue > 0 && owner._eatValue <= 0;
    const Ref<BuildInfoBase> found = may ? AIMgr::Ins().GetCanteenInfo() : nullptr;
    if (!found) return false;
    canteen_ = found;
    owner.ShowMode(true);
    restType = RestType::eat;
    isTarget = placed_ = false;
    const auto places = Canteen()->LinePosArray();
    IGuestBuildable::Join(Canteen()->m_AI_Move, owner);
    owner.SetMove(MoveType::walk, places[places.size() / 2], canteen_->Where().Position(), [this] { isTarget = true; });
    return true;
  }
  void GoHome() {
    BuildingBase* home = owner.Home();
    if (!home) return Wish(FSMStateType::Death, DeathType::eat);
    owner.ShowMode(true);
    restType = RestType::sleep;
    isTarget = false;
    GoTo(MoveType::walk, *home, isTarget);
  }
  bool ToFire() {
    if (!Campfire::IsEvening() || owner._HealthValue <= 0 || owner._sleepValue <= Weary) return false;
    const Transform* seat = Campfire::Ins().Seat(owner);
    if (!seat) return false;
    sits_ = true;
    bedtime_ = ruleRandom.Int(60, 90);
    owner.ShowMode(true);
    Go(MoveType::walk, seat->Position(), Campfire::Ins().Where().Position(), AIMoveDistanceType::buildTarget, isTarget);
    return true;
  }

  void LeavePlaces() {
    if (hospital_) Hospital()->Leave(owner);
    if (canteen_) LeaveCanteen();
    if (sits_) Campfire::Ins().Leave(owner);
    hospital_ = canteen_ = nullptr;
    sits_ = false;
    eating_ = -1;
  }

  // ---- the fire ----
  void Sit() {
    if (DayClock::Left() > bedtime_) {
      if ((restCd -= Passed()) > 0 || !owner.aIAmControl) return;
      restCd = lookRandom.Float(4, 9);
      return owner.aIAmControl->PlayAnimation(lookRandom.Int(0, 4) == 0 ? "sit_tell" : "sit");
    }
    LeaveFire();
  }
  void LeaveFire() {
    LeavePlaces();
    restCd = 0;
    if (Data().build_Type == AIBuild_Type::garrison) GoHome();
    else Wish(FSMStateType::Idle);
  }

  // ---- the bed ----
  void Sleep() {
    if (ToCanteen()) return;
    owner.ShowMode(false);
    BuildingBase* home = owner.Home();
    if (!home) return Wish(FSMStateType::Death, DeathType::eat);
    if (Data().build_Type == AIBuild_Type::garrison && owner._HealthValue > 0 && WorkCalls())
      return Wish(FSMStateType::ChangeBuild);
    if ((restCd += Passed()) < 1) return;
    restCd = 0;
    const auto& house = static_cast<const HomeBuildingInfo&>(*home->m_BuildInfoBase);
    owner._sleepValue =
        std::min(std::max<float>(owner._sleepValue, 0) + house.add_per_s_num(), AIAttribute::_StrengthValue());
    if (Data().build_Type == AIBuild_Type::garrison || owner._HealthValue <= 0 ||
        owner._sleepValue < std::min(house.g_RecoverNum(), AIAttribute::_StrengthValue()))
      return;
    const BuildingMgr& all = BuildingMgr::Ins();
    if (all.IsHaveNeedRepairBuild().first || all.IsHaveNeedBuild().first) Wish(FSMStateType::Idle);
    else if (WMMgr::Ins().IsCollection(WildMinesType(owner.GetWildMinesTypeOrID()))) Wish(FSMStateType::Collection);
  }

  bool WorkCalls() const {
    const BuildFunType kind = owner.BuildType();
    if (kind == BuildFunType::LightHouse)
      return !owner.m_lightHouseBuild || owner.m_lightHouseBuild->g_NeedMatNum() >= 1;
    if (!KindOf(kind).tower) return IsDay();
    return !IsDay() || PlayerDataMgr::GetInvadeState() == InvadeState_SeaRover::InvadeDownTime || // a sail!
           owner._sleepValue + Fresh >= AIAttribute::_StrengthValue();
  }

  // ---- the table ----
  // He stands where his turn has him; the first eats.
  void Eat() {
    if (!canteen_ || !IsDay()) {
      LeavePlaces();
      return GoHome();
    }
    if (eating_ >= 0) return Chew();
    ICanteenBuildable& table = *Canteen();
    if (table.g_CurrSaveVegetable() < 1 && (DHTipsNum -= Passed()) <= 0)
      return Wish(Data().build_Type == AIBuild_Type::garrison ? FSMStateType::ChangeBuild : FSMStateType::Idle);
    IGuestBuildable::Join(table.m_AI_LineIn, owner);
    const int turn = IGuestBuildable::Place(table.m_AI_LineIn, owner);
    if (!placed_ || turn != lineUp) {
      lineUp = turn;
      placed_ = true;
      isTarget = false;
      const auto places = table.LinePosArray();
      const size_t place = std::min(size_t(turn), places.size()) - 1;
      owner.SetSpMove(places[place], place == 0 ? canteen_->Where().Position() : places[place - 1],
                      [this] { isTarget = true; });
    } else if (lineUp == 1 && table.lessonSaveNum(1)) {
      eating_ = 0;
      if (owner.aITipsControl) owner.aITipsControl->HosShow(Meal - 0.1f);
      Play(AAnimeType::_stand_eat);
      owner._eatValue = std::max<float>(owner._eatValue, 0) + table.g_CurrRecoverHungerNum();
      owner._sleepValue = std::max<float>(owner._sleepValue, 0) + table.g_CurrRecoverTiLiNum();
    } else {
      Play(AAnimeType::_idle);
    }
  }
  void Chew() {
    if ((eating_ += Passed()) < Meal) return;
    eating_ = -1;
    Wish(FSMStateType::Idle);
    LeaveCanteen(); // the next one moves up at once
    isTarget = false;
  }
  void LeaveCanteen() { Canteen()->Leave(owner); }

  ICanteenBuildable* Canteen() const { return dynamic_cast<ICanteenBuildable*>(canteen_.get()); }
  IHospitalBuildable* Hospital() const { return dynamic_cast<IHospitalBuildable*>(hospital_.get()); }

  RestType restType = RestType::None;
  Ref<BuildInfoBase> canteen_, hospital_;
  bool isTarget = false; // he is there
  bool placed_ = false;  // stands in line
  int lineUp = 0;        // his turn, from 1
  float eating_ = -1;    // seconds; -1: not yet
  bool sits_ = false;    // has a seat at the fire
  int bedtime_ = 0;      // seconds before the morning
  float DHTipsNum = 0;   // seconds that he still waits for food
  float restCd = 0;
};

} // namespace

void AddRest(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<RestState>(FSMStateType::Rest, owner);
}

} // namespace Orbek
