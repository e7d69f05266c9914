// What the whole village does: it makes way, hides from raiders, goes to bed, and runs to its posts.
#include "engine/nav/nav.h"
#include "game/buildings/building_base.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/framework/language_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_move.h"
#include "game/villagers/campfire.h"
#include "texts/8.h"

namespace Orbek {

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

// A building stands elsewhere. Whoever was in it or at work beside it is there as well; who is on the way goes on.
void AIMgr::Follow(const BuildingBase& moved, vec3 way) {
  constexpr float Beside = 1;
  const vec3 before = moved.Where().Position() - way, half = vec3(moved.m_Xnum(), 0, moved.m_Znum()) / 2.f + Beside;
  const auto there = [&](vec3 at) { return std::abs(at.x - before.x) < half.x && std::abs(at.z - before.z) < half.z; };
  const auto follow = [&](AIMove& feet, const MoveData& walk, bool belongs) {
    const bool bound = walk._IsMove && there(walk.move_pos);
    const bool along = belongs && there(feet.Where().Position()) && (!walk._IsMove || (bound && feet.isSpecial));
    if (bound || along) feet.Redirect(way, along);
  };
  for (const auto& villager : _AllAI) {
    if (!villager) continue;
    const bool inside = !villager->aiMode_Obj->ActiveSelf();
    const bool works = villager->WorkBuilding() == &moved && villager->mFSMStateType() != FSMStateType::Rest;
    follow(*villager->aIMove, villager->_MoveData, inside || works || villager->is_AI_LineInBuild);
  }
  for (const auto& hand : npcLit)
    if (hand) follow(*hand->Get<AIMove>(), hand->_MoveData, hand->buildBase == &moved);
}

// Who sees raiders near runs home; once a raid.
void AIMgr::Shelter() {
  const float sight = Const_DataGetter::Data().IsInvadeDist;
  const std::string raiders =
      LanguageMgr::GetNewTranstion(PlayerDataMgr::CurChapterID() == 2 ? texts::t8::ice : texts::t8::sea);
  for (const auto& raider : MonsterController::Ins()._monsterAiList()) {
    if (!raider) continue;
    const vec3 at = raider->Where().Position();
    for (const auto& villager : _AllAI) {
      if (!villager || villager->isGarrisonIsInvade || villager->is_AI_LineInBuild || !villager->isHaveHome() ||
          glm::distance(villager->Where().Position(), at) > sight)
        continue;
      const bool first = std::ranges::none_of(_AllAI, [](auto& one) { return one && one->isGarrisonIsInvade; });
      villager->isGarrisonIsInvade = true;
      if (first) villager->AIDialog(LanguageMgr::GetNewTranstion(texts::t8::warn, raiders));
      villager->LeaveWork(FSMStateType::InvadeIng, RestType::None);
    }
  }
}

// Workers and soldiers sleep at night, the guards of towers by day.
void AIMgr::Turn(bool day) {
  const bool raid = PlayerDataMgr::GetInvadeState() == InvadeState_SeaRover::InvadeDownTime; // it comes now
  const auto bedtime = [&](const AIFSMControl& villager) {
    const BuildingKind& work = KindOf(villager.BuildType());
    if (day) return work.tower && villager._sleepValue < AIAttribute::_StrengthValue();
    return !work.nights && !(work.armed && raid);
  };
  size_t seats = Campfire::Ins().Object().Children().size();
  for (const auto& villager : std::vector(_AllAI)) {
    if (!villager || villager->aIData->build_Type != AIBuild_Type::garrison || !villager->WorkBuilding()) continue;
    if (villager->mFSMStateType() == FSMStateType::Rest) {
      if (day && villager->_eatValue > 0 && villager->_HealthValue > 0) villager->Wish(FSMStateType::ChangeBuild);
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
  for (const auto& villager : std::vector(_AllAI))
    if (villager && KindOf(villager->BuildType()).armed && villager->mFSMStateType() == FSMStateType::Rest)
      villager->Wish(FSMStateType::ChangeBuild);
}

void AIMgr::SetAttckOneself(AIFSMControl& item) {
  if (item.IsNotAttack()) return;
  for (const auto& [kind, animals] : _animals)
    for (const auto& animal : animals)
      if (animal) animal->Provoke(item);
}

} // namespace Orbek
