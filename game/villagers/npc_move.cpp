#include "game/villagers/npc_move.h"
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/map/wm_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/strokes.h"

namespace Orbek {
COMPONENT(NpcMove)

namespace {

constexpr float Looks = 3; // seconds between two looks for work
constexpr int GrowsUpTo = int(WildMinesType::_fruit);

class HandState : public StateTemplate<NpcMove> {
public:
  using StateTemplate::StateTemplate;

protected:
  bool Moves() const { return owner._MoveData._IsMove; }
  void Go(NpcMove::Gait gait, vec3 to, vec3 facing, bool& arrived) {
    arrived = false;
    owner.SetMove(gait, to, facing, [&arrived] { arrived = true; });
  }
};

// Brings what is missing, then builds.
class NPCBuildState : public HandState {
public:
  using HandState::HandState;

  void OnEnter() override {
    fetching_ = false;
    NextMaterial();
  }
  void OnExit() override {
    owner.isbuildIng = false;
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffHd();
    Leave();
  }

  void OnStay() override {
    if (Moves() || fetching_) return;
    if (!owner.buildBase || owner.buildBase->m_IsFillEndurance()) return Done();
    if (owner._MatsID == -1) return Build();
    if (!wildMine_) return NextMaterial();
    const vec3 node = wildMine_->Where().Position();
    if (!there_ || !MoveData::IsTraget(Here(), node, 2)) return Go(NpcMove::Gait::run, node, node, there_);
    if (!strokes_.Land(*wildMine_, owner.aIAmControl.get(), owner.aIAttribute, Passed())) return;
    if (!wildMine_->IsCollect()) return Leave();
    owner._build_carry_Num += StrikeNode(*wildMine_, owner.aIAttribute._CollAtt(), owner._MatsID, owner.Object(), -1,
                                         "<color=#FF0000>{0}+{1}</color>");
    if (owner.IsBpaQality() || owner.buildBase->GetBuidNum(owner._MatsID) <= owner._build_carry_Num) Carry();
  }

private:
  void NextMaterial() {
    there_ = false;
    if (!owner.buildBase) return Done();
    BuildingBase& site = *owner.buildBase;
    const int wanted = site.GetTempFillMatsID();
    if (std::exchange(owner._MatsID, wanted) != wanted) owner._build_carry_Num = 0; // another load is no use here
    const vec3 at = site.Where().Position();
    if (owner._MatsID == -1) return Go(NpcMove::Gait::run, site.SPNpcMovePos(), at, there_);
    if (owner._build_carry_Num > 0) return Carry();
    const int load = std::min(owner.aIAttribute.GetBpaNum(owner._MatsID), site.GetBuidNum(owner._MatsID));
    auto* store = GlobalFunction::GetCanGetWareHouse(owner._MatsID, load, Here());
    if (BuildingBase* from = store ? store->g_BuildingBase() : nullptr) {
      store->UseMaterial(load);
      owner._build_carry_Num = load;
      fetching_ = true;
      return owner.SetMove(NpcMove::Gait::run, from->GetMinimumGrid(Here()), from->Where().Position(),
                           [this] { Wish(NpcFSMStateType::BuildCarry); });
    }
    const int kind = PZBMainRes_DataGetter::GetDataByID(owner._MatsID).type;
    if (kind <= GrowsUpTo) wildMine_ = WMMgr::Ins().GetWildMine(WildMinesType(kind), vec3(0));
    if (!wildMine_) Done();
  }
  void Build() {
    if (!there_) return NextMaterial();
    owner.isbuildIng = true;
    owner.Play(AAnimeType::_build);
    if (!owner.buildBase->m_IsFillMats() && owner.buildBase->GetTempFillMatsID() != -1) {
      owner.isbuildIng = false;
      NextMaterial();
    }
  }
  void Carry() {
    Leave();
    Wish(NpcFSMStateType::BuildCarry);
  }
  void Done() {
    owner.Play(AAnimeType::_idle);
    Wish(NpcFSMStateType::None);
  }
  void Leave() {
    if (wildMine_) wildMine_->isReserve = false;
    wildMine_ = nullptr;
    there_ = false;
  }

  Ref<WildMine> wildMine_;
  bool there_ = false, fetching_ = false;
  Strokes strokes_;
};

class BuildCarry : public HandState {
public:
  using HandState::HandState;
  void OnEnter() override {
    if (!owner.buildBase) return Wish(NpcFSMStateType::None);
    BuildingBase& site = *owner.buildBase;
    Go(NpcMove::Gait::carry, site.GetBuildGrid(Here(), AIBuild_Type::build), site.Where().Position(), isvTarget);
  }
  void OnStay() override {
    if (Moves() || !std::exchange(isvTarget, false)) return;
    const int load = std::exchange(owner._build_carry_Num, 0);
    if (owner.buildBase && load > 0) {
      MapCWMgr::Ins().AddParaBol(owner._MatsID, load, owner.Object(), owner.buildBase->Object());
      owner.buildBase->FillMats(owner._MatsID, load);
    }
    if (owner.AIModeControl) owner.AIModeControl->SetHildTool();
    Wish(NpcFSMStateType::Build);
  }

private:
  bool isvTarget = false;
};

// In the boat by night, and until somebody hires him again.
class NpcShipState : public HandState {
public:
  using HandState::HandState;
  void OnEnter() override {
    BuildingBase& boat = *BuildingMgr::Ins().m_BoatBuild;
    owner.SetMove(NpcMove::Gait::run, boat.GetMinimumGrid(Here()), boat.Where().Position(),
                  [this] { owner.parPos->SetActive(false); });
  }
  void OnStay() override {
    if (owner.mNpcFSMStateType() != NpcFSMStateType::Ship) return; // work calls him already
    if (CDMgr::Get_AllCD(HiredHands) <= 0) return;
    if (GMData::Data().mDayData.isDayOrNight) {
      owner.StopMove(); // who hasn't reached the boat turns round, or he would still vanish there
      Wish(NpcFSMStateType::None);
      owner.parPos->SetActive(true);
    } else if ((looked_ += Passed()) >= Looks) {
      looked_ = 0;
      owner.Bulid();
    }
  }
  void OnExit() override { owner.parPos->SetActive(true); }

private:
  float looked_ = 0;
};

} // namespace

void NpcMove::OnCreate() {
  move_ = Get<AIMove>();
  aIAmControl = parPos->GetBelow<AIAmControl>();
  AIModeControl = parPos->GetBelow<AIMode>();
}

void NpcMove::OnStart() {
  if (AIModeControl) AIModeControl->OnStart(ruleRandom.Int(1, 6), -1);
  machine_.AddState<NPCBuildState>(NpcFSMStateType::Build, *this);
  machine_.AddState<BuildCarry>(NpcFSMStateType::BuildCarry, *this);
  machine_.AddState<NpcShipState>(NpcFSMStateType::Ship, *this);
  idle = float(ruleRandom.Int(1, 3));
  Play(AAnimeType::_idle);
}

void NpcMove::OnFrame() {
  if (mNpcFSMStateType() != NpcFSMStateType::None) return;
  const float passed = InWorld().clock.Delta();
  if ((Priest_CD += passed) >= Looks) {
    Priest_CD = 0;
    if (Bulid()) return;
  }
  if (_MoveData._IsMove) return;
  Play(AAnimeType::_idle);
  if (!GMData::Data().mDayData.isDayOrNight) Wish(NpcFSMStateType::Ship);
  else if ((idle -= passed) <= 0) RandomMove();
}

void NpcMove::RandomMove() {
  const auto& all = BuildingMgr::Ins().m_AllBuilds;
  idle = float(ruleRandom.Int(2, 5));
  if (all.empty()) return;
  BuildingBase& seen = *ruleRandom.Pick(all);
  SetMove(ruleRandom.Int(0, 2) ? Gait::run : Gait::walk, seen.SPNpcMovePos(), seen.Where().Position());
}

bool NpcMove::Bulid() {
  const auto [found, site] = BuildingMgr::Ins().IsNPCHaveNeedBuild(this);
  if (!found) return false;
  if (buildBase && !(buildBase == site)) std::erase(buildBase->m_NpcHelp, Ref<NpcMove>(this));
  buildBase = site;
  return Wish(NpcFSMStateType::Build);
}

float NpcMove::_BuildSpeedNum() const { return PZB_PartTimeJob_DataGetter::GetDataByID(1).BuildSpeedNum; }
bool NpcMove::IsBpaQality() const { return _build_carry_Num >= aIAttribute.GetBpaNum(_MatsID); }

// ---- walking ----

void NpcMove::SetMove(Gait gait, vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete) {
  static constexpr float Speeds[] = {0.6f, 1.4f, 1.2f}; // shares of a villager's
  gait_ = gait;
  if (AIModeControl) AIModeControl->SetHildTool();
  if (gait == Gait::carry && _build_carry_Num > 0 && AIModeControl)
    AIModeControl->SetItemMT(PZBMainRes_DataGetter::GetDataByID(_MatsID).HamalShow);
  _MoveData = {true, move_pos, rotate_pos, 0.75f, std::move(mComplete)};
  const float share = Speeds[int(gait)];
  if (aIAmControl) aIAmControl->_AnimeSpeed = gait == Gait::walk ? 1.1f : 1.2f;
  move_->OnMove(aIAttribute._MoveSpeed() * share, move_pos);
}
void NpcMove::StopMove() { move_->StopMove(); }

void NpcMove::PlayGait() {
  if (!aIAmControl) return;
  if (gait_ == Gait::carry && _build_carry_Num > 0) aIAmControl->PlayAnimation("run_mt");
  else aIAmControl->PlayAnimation(gait_ == Gait::walk ? AAnimeType::_walk : AAnimeType::_run);
}
void NpcMove::Play(AAnimeType type) {
  if (aIAmControl) aIAmControl->PlayAnimation(type);
}

} // namespace Orbek
