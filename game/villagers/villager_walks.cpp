// How a villager walks: how fast, with which gait, and what happens when he is there.
#include "engine/core/timers.h"
#include "game/buildings/building_base.h"
#include "game/map/wild_mine.h"
#include "game/scene/gm_wall.h"
#include "game/state/adv_buff.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/resource_tables.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/ai_mode.h"
#include "game/villagers/ai_move.h"

namespace Orbek {
namespace {

constexpr double AlreadyThere = 0.2;
constexpr float Hurry = 1.5f; // to work
// Feet that don't slide: the speeds that belong to the clips, and where one gives way to the other.
constexpr float WalkPace = 0.95f, RunPace = 2.1f, Trot = 1.35f;

float Within(AIMoveDistanceType rule) {
  switch (rule) {
  case AIMoveDistanceType::None:
    return 0.5f;
  case AIMoveDistanceType::buildTarget:
    return 0.3f;
  case AIMoveDistanceType::resTarget:
    return 0.9f;
  case AIMoveDistanceType::GoHunting:
    return 0.8f;
  case AIMoveDistanceType::flee:
    return 2;
  }
  return 0.6f;
}

} // namespace

void AIFSMControl::SetMove(MoveType moveType, vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete,
                           AIMoveDistanceType iMoveType) {
  if (!aIMove) return;
  MoveData& walk = _MoveData;
  walk.m_Distance = Within(iMoveType);
  walk.move_pos = move_pos;
  walk.rotate_pos = rotate_pos;
  if (AIModeControl) {
    AIModeControl->SetHildTool();
    if (moveType == MoveType::carry)
      AIModeControl->SetItemMT(PZBMainRes_DataGetter::GetDataByID(aIData->_id).HamalShow);
  }
  if (walk.ISarrive(Where().Position())) {
    if (walk._IsMove) aIMove->StopMove();
    walk.mComplete = nullptr;
    aIMove->Init_Rotate(rotate_pos);
    if (mComplete) // unless he has turned to something else by then
      After(*this, AlreadyThere, [this, during = machine_.Applied(), then = std::move(mComplete)] {
        if (machine_.Applied() == during) then();
      });
    return;
  }
  walk.mComplete = std::move(mComplete);
  walk._IsMove = true;

  const PZBCharacterID_PropertyBase& row = AIAttribute::PZBData();
  const bool guide = PlayerDataMgr::IsOnGuide();
  float speed = aIAttribute._MoveSpeed();
  type_str.clear();
  if (moveType == MoveType::Death) speed *= row.DeathSpeed;
  else if (moveType == MoveType::flee) speed *= row.fleeSpeed;
  else if (guide) speed *= row.Guide;
  else if (mFSMStateType() == FSMStateType::ChangeBuild) speed *= Hurry;
  const bool runs = speed > Trot;
  curAnime = moveType == MoveType::flee ? AAnimeType::_running : runs ? AAnimeType::_run : AAnimeType::_walk;
  if (moveType == MoveType::carry) type_str = CarryingGait(runs);
  if (aIAmControl) aIAmControl->_AnimeSpeed = std::clamp(speed / (runs ? RunPace : WalkPace), 0.7f, 1.4f);
  aIMove->OnMove(speed, move_pos);
}

std::string AIFSMControl::CarryingGait(bool runs) const {
  const BuildingKind& work = KindOf(BuildType());
  if (const std::string own = runs ? work.carryingRun : work.carryingWalk; !own.empty()) return own;
  const auto& goods = PZBMainRes_DataGetter::GetDataByID(aIData->_id);
  const std::string& clip = runs ? goods.carryAnimeTypeRun : goods.carryAnimeTypeWalk;
  return clip.size() >= 2 ? clip : "";
}

void AIFSMControl::SetSpMove(vec3 move_pos, vec3 rotate_pos, std::function<void()> mComplete) {
  if (!aIMove) return;
  _MoveData = {true, AIMove::CheckNavPoint(move_pos).second, rotate_pos, 0.1f, std::move(mComplete)};
  curAnime = AAnimeType::_walk;
  type_str.clear();
  aIMove->isSpecial = true;
}

bool AIFSMControl::MayWalk() const {
  const FSMStateType state = mFSMStateType();
  return state != FSMStateType::None && state != FSMStateType::Death && state != FSMStateType::Injury;
}
void AIFSMControl::Play(AAnimeType type) {
  if (aIAmControl) aIAmControl->PlayAnimation(type);
}
void AIFSMControl::PlayGait() {
  if (!aIAmControl) return;
  if (type_str.empty()) aIAmControl->PlayAnimation(curAnime);
  else aIAmControl->PlayAnimation(type_str);
}

vec3 AIFSMControl::GetWildMinePOS(bool isOneCollect) const {
  if (!isOneCollect) return Where().Position();
  const BuildingBase* store = Store() ? WorkBuilding() : nullptr;
  if (const S_Build* record = store ? store->m_BuildSave : nullptr; record && record->m_IsSelectPos) {
    const vec3 chosen(record->m_SelectPosX, 0, record->m_SelectPosZ);
    if (glm::distance(chosen, store->Where().Position()) > 3) return chosen;
  }
  return GMWall::Ins().Gate->transform.Position();
}

} // namespace Orbek
