// Building, putting out fires, and going to work.
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/building_kind.h"
#include "game/tables/static_value.h"
#include "game/villagers/build_pos.h"
#include "game/villagers/states/states.h"
#include "texts/1.h"

namespace Orbek {
namespace {

// His strokes count in the building itself: it asks for IsBuild.
class BuildState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isBuildState = false;
    BuildingBase* site = owner.WorkBuilding();
    site_ = site;
    if (!site) return Wish(FSMStateType::Idle);
    Go(MoveType::walk, site->GetBuildGrid(Here(), AIBuild_Type::build), site->Where().Position(),
       AIMoveDistanceType::buildTarget, isBuildState);
  }
  void OnStay() override {
    if (Moves()) return;
    const BuildingBase* site = owner.WorkBuilding();
    owner.isbuildIng = isBuildState && site && !site->m_IsFillEndurance();
    if (!owner.isbuildIng) { // the building frees its helpers when it is done; who came too late frees himself
      if (std::exchange(isBuildState, false)) Wish(FSMStateType::Idle);
      return Play(AAnimeType::_idle);
    }
    Play(AAnimeType::_build);
    if (site->GetTempFillMatsID() != -1) Wish(FSMStateType::Collection);
  }
  void OnExit() override {
    if (std::exchange(owner.isbuildIng, false) && site_ && site_->m_IsFillEndurance()) owner.mood = "cheer";
  }

private:
  Ref<BuildingBase> site_;
  bool isBuildState = false; // he is there
};

class RepairState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isArrive = false;
    building = owner.WorkBuilding();
    if (!building) return Wish(FSMStateType::Idle);
    Go(MoveType::walk, building->GetBuildGrid(Here(), AIBuild_Type::repair), building->Where().Position(),
       AIMoveDistanceType::buildTarget, isArrive);
  }
  void OnStay() override {
    if (Moves()) return;
    owner.isRepair = isArrive && building && building->m_BuildInfoBase->IsFire();
    if (owner.isRepair) return Play(AAnimeType::_build);
    Play(AAnimeType::_idle);
    if (isArrive || !building) Wish(FSMStateType::Idle);
  }
  void OnExit() override {
    owner.isRepair = false;
    GiveUpSite();
  }

private:
  Ref<BuildingBase> building;
  bool isArrive = false;
};

class ChangeBuildState : public VillagerState {
public:
  using VillagerState::VillagerState;

  void OnEnter() override {
    isArrive = false;
    BuildingBase* work = owner.WorkBuilding();
    if (!work || Data().build_Type != AIBuild_Type::garrison) return Wish(FSMStateType::Idle);
    const BuildFunType kind = owner.BuildType();
    const bool homeward = owner.isHuntingGoHomeTime;
    if (homeward) { // whoever was called brings a full bag
      Data().SetItemID(StaticValue::RouPropID);
      Data().num = work->m_BuildInfoBase->g_CurrBagCapicityAdd();
    }
    const bool carries = kind == BuildFunType::Hunting ? homeward : Data().num > 0;
    vec3 to = kind == BuildFunType::LightHouse ? work->GetBuildGrid(Here(), AIBuild_Type::garrison)
                                               : work->GetMinimumGrid(Here());
    if (kind == BuildFunType::Hunting)
      if (const auto door = BuildPos::Of(*work)) to = homeward ? door->end_pos : door->enter_pos;
    Go(carries ? MoveType::carry : MoveType::walk, to, work->Where().Position(), AIMoveDistanceType::buildTarget,
       isArrive);
  }

  void OnStay() override {
    if (!isArrive) {
      if (!Moves()) Play(AAnimeType::_idle);
      return;
    }
    isArrive = false;
    BuildingBase* work = owner.WorkBuilding();
    if (!work) return Wish(FSMStateType::Idle);
    const BuildFunType kind = owner.BuildType();
    const bool open = IsDay() || KindOf(kind).nights || !owner._isBuildHaveHome();
    if (kind == BuildFunType::Hunting && Data().num > 0) {
      const int meat = std::exchange(Data().num, 0);
      owner.isHuntingGoHomeTime = false; // one bag a trip, also for who goes to bed now
      GlobalFunction::AddProp(StaticValue::RouPropID, meat);
      MapCWMgr::Ins().AddParaBol(StaticValue::RouPropID, meat, owner.Object(), work->Object());
    }
    if (!open) {
      Wish(FSMStateType::Rest);
    } else if (owner._HealthValue <= 0) {
      owner.AIDialog(LanguageMgr::GetNewTranstion(texts::t1::worn_out));
      Wish(FSMStateType::Rest);
    } else {
      Wish(owner.Store() ? FSMStateType::Collection : FSMStateType::None);
      work->OnAIBuildEnter(owner);
    }
  }

private:
  bool isArrive = false;
};

} // namespace

void AddBuilding(StateMachine<FSMStateType>& machine, AIFSMControl& owner) {
  machine.AddState<BuildState>(FSMStateType::buildIng, owner);
  machine.AddState<RepairState>(FSMStateType::RepairBuild, owner);
  machine.AddState<ChangeBuildState>(FSMStateType::ChangeBuild, owner);
}

} // namespace Orbek
