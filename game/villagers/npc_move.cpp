#include "game/villagers/npc_move.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/map/wild_mine.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/ai_tips_control.h"
#include "game/villagers/campfire.h"
#include "game/villagers/npc_states.h"

namespace Orbek {
COMPONENT(NpcMove)

void NpcMove::OnCreate() {
  move_ = Get<AIMove>();
  aIAmControl = parPos->GetBelow<AIAmControl>();
  AIModeControl = parPos->GetBelow<AIMode>();
  npcUI = parPos->GetBelow<NpcUI>();
}

void NpcMove::PartTimeJob() {
  isPartTimeJob = true;
  npc_id = int(CardNpcType::Architect);
}
void NpcMove::isStart(int npcId) { npc_id = npcId; }
CardNpcType NpcMove::_CardNpcType() const { return CardNpcType(npc_id); }

void NpcMove::OnStart() {
  if (AIModeControl) AIModeControl->OnStart(ruleRandom.Int(1, 6), -1);
  AddStates(machine_, *this);
  duty_ = DutyOf(*this);
  idle = float(ruleRandom.Int(1, 3));
  Play(AAnimeType::_idle);
}

void NpcMove::OnFrame() {
  if (mNpcFSMStateType() != NpcFSMStateType::None) return;
  const float passed = InWorld().clock.Delta();
  if (duty_ && duty_->OnFrame(passed)) return;
  if (_MoveData._IsMove) return;
  Play(AAnimeType::_idle);
  const bool awake = GMData::Data().mDayData.isDayOrNight || _CardNpcType() == CardNpcType::Believer;
  if (!awake) Wish(NpcFSMStateType::Ship);
  else if ((idle -= passed) <= 0) RandomMove();
}

// ---- strolling ----

std::pair<vec3, vec3> NpcMove::GetIntiPos() {
  const BuildingMgr& all = BuildingMgr::Ins();
  const auto beside = [](BuildingBase& seen) { return std::pair(seen.SPNpcMovePos(), seen.Where().Position()); };
  switch (_CardNpcType()) {
  case CardNpcType::GoldenWarrior:
  case CardNpcType::WitchDoctor:
  case CardNpcType::Architect:
    if (!all.m_AllBuilds.empty()) return beside(*ruleRandom.Pick(all.m_AllBuilds));
    break;
  case CardNpcType::WiseMan: { // sees to all who work, one after the other
    std::vector<BuildingBase*> works;
    for (const auto& [type, kind] : BuildingKinds())
      if (kind.advised)
        for (const auto& one : all.OfKind(type)) works.push_back(one.get());
    if (works.empty()) break;
    moveCount = moveCount < 0 ? ruleRandom.Int(0, int(works.size())) : (moveCount + 1) % int(works.size());
    return beside(*works[size_t(moveCount)]);
  }
  case CardNpcType::Trader: // where people meet
    if (const auto seats = Campfire::Ins().Object().Children(); !seats.empty())
      return {ruleRandom.Pick(seats)->transform.Position(), Campfire::Ins().Where().Position()};
    break;
  case CardNpcType::Believer:
  case CardNpcType::Priest:
    break;
  default:
    LogInfo(Format("初始位置错误{0}", npc_id));
    return {AIMgr::popMonkey_pos(), vec3(0)};
  }
  return beside(*all.m_LightHouseBuild);
}

void NpcMove::RandomMove() {
  idle = float(ruleRandom.Int(2, 5));
  const auto [to, seen] = GetIntiPos();
  SetMove(ruleRandom.Int(0, 2) ? Gait::run : Gait::walk, to, seen, [this] {
    const bool ponders = _CardNpcType() == CardNpcType::WiseMan || _CardNpcType() == CardNpcType::Trader;
    if (ponders && aIAmControl) aIAmControl->SetNPCEffSw();
  });
}

// ---- building ----

bool NpcMove::IsAfter(const Component& thing) const {
  switch (mNpcFSMStateType()) {
  case NpcFSMStateType::Build:
  case NpcFSMStateType::bonfire:
    return wildMine.get() == &thing;
  case NpcFSMStateType::None:
    return patient.get() == &thing;
  default:
    return false;
  }
}
bool NpcMove::Helps(const BuildingBase& site) const {
  const NpcFSMStateType does = mNpcFSMStateType();
  return buildBase == &site && (does == NpcFSMStateType::Build || does == NpcFSMStateType::BuildCarry);
}

bool NpcMove::Bulid() {
  const auto [found, site] = BuildingMgr::Ins().IsNPCHaveNeedBuild();
  if (!found) return false;
  buildBase = site;
  return Wish(NpcFSMStateType::Build);
}

float NpcMove::_BuildSpeedNum() const {
  if (isPartTimeJob) return PZB_PartTimeJob_DataGetter::GetDataByID(1).BuildSpeedNum;
  const CardData* card = GMData::GetCard(npc_id);
  return aIAttribute._BuildSpeedNum() * (1 + (card ? card->GetSkAdd() : 0));
}
bool NpcMove::IsBpaQality() const { return _build_carry_Num >= aIAttribute.GetBpaNum(_MatsID); }

// ---- walking ----

void NpcMove::SetMove(Gait gait, vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete) {
  static constexpr float Speeds[] = {0.6f, 1.4f, 1.2f}; // shares of a villager's
  gait_ = gait;
  if (aIAmControl) aIAmControl->SetNPCEffHd();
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
