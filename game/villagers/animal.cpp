#include "game/villagers/animal.h"
#include "engine/core/random.h"
#include "engine/nav/nav.h"
#include "game/combat/monster_controller.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/raid_tables.h"
#include "game/tables/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/animal_move.h"

namespace Orbek {
COMPONENT(Animal)

const PZBAnimal_PropertyBase& Animal::PZBAnimal() const { return PZBAnimal_DataGetter::GetDataByID(id); }

void Animal::IsStart(vec3 pos) {
  hp = float(PZBAnimal().HP);
  const auto [near, at] = AIMgr::CheckNavPoint(pos);
  if (!near) LogInfo("初始坐标1有误");
  Where().SetPosition(at);
  Where().SetEuler({0, lookRandom.Float(0, 360), 0});
  animalMove = Get<AnimalMove>();
}

// ---- hurt ----

bool Animal::IsInjuredDT(float attack, bool crit) {
  if (hp <= 0) return true;
  MonsterController::Ins().CreateWoundNum(Object(), AiStype::monster, int(attack), crit);
  hp -= attack;
  if (hp <= 0) {
    Death();
    return true;
  }
  if (MonsterHpUI* bar = ui_pos ? MonsterHpUI::Need(_PbolHP, ui_pos->transform.Position()) : nullptr)
    bar->OnShow(int(hp), PZBAnimal().HP, ui_pos.get());
  return false;
}

bool Animal::IsInjured(AnimalToAttack& _AI, float attack) {
  _AIFSMControl = &_AI;
  if (animalMove) animalMove->_Attack_AI = nullptr;
  if (IsInjuredDT(attack, false)) return true;
  if (!animalMove) return false;
  const auto& row = PZBAnimal();
  if (row.isAttack == 0) isFlee = true;
  else if (row.isAttack == 1)
    isFlee = hp / float(std::max(row.HP, 1)) <= row.hpflee && ruleRandom.Float(0.1f, 1) <= row.fleeProb;
  if (isFlee) {
    animalMove->_flee = false;
    animalMove->Wish(AnimalFSMType::_flee);
    return false;
  }
  animalMove->Init_Rotate(_AI.Where().Position());
  animalMove->Wish(AnimalFSMType::_attack);
  animalMove->StopMove();
  if (!animalMove->Bites()) animalMove->Play("injured");
  return false;
}

void Animal::Provoke(AnimalToAttack& passer) {
  const auto& row = PZBAnimal();
  if (!animalMove || row.isAttack != 1 || row.strikeAttack != 1 || hp <= 0 ||
      animalMove->aFSMType() == AnimalFSMType::_flee || InWorld().clock.Now() < AIMgr::Ins().calm.Get(id) ||
      glm::distance(Where().Position(), passer.Where().Position()) > row.detAtt ||
      !GlobalFunction::GetBuildUnlock(StaticValue::m_HospitalBuildID)) // nobody could heal him yet
    return;
  animalMove->_Attack_AI = &passer;
  animalMove->Wish(AnimalFSMType::_ActiveAttack);
}

void Animal::ClearLock() {
  const bool locked = _AIFSMControl || (animalMove && animalMove->_Attack_AI);
  _AIFSMControl = nullptr;
  if (!animalMove) return;
  animalMove->_Attack_AI = nullptr;
  if (locked) animalMove->Wish(AnimalFSMType::_flee);
}

void Animal::Death() {
  hp = 0;
  if (animalMove) animalMove->Wish(AnimalFSMType::_death);
  if (_PbolHP) PoolMgr::Ins().Despawn(&_PbolHP->Object());
  MapCWMgr::Ins().AIDeathMoveY(Object(), "", 10);
  PoolMgr::Ins().Spawn("ef_death", Object().Parent(), Where().Position());
  GlobalFunction::_RemoveAnimal(*this);
  PoolMgr::Ins().Despawn(&Object());
}

} // namespace Orbek
