#include "game/villagers/animal_to_attack.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/scene/unit_bars.h"

namespace Orbek {

void AnimalToAttack::DeductHp(int curHp, int allHp, SceneObject& ui_pos) {
  if (curHp <= 0) {
    if (_PbolHP) _PbolHP->Death();
    return;
  }
  if (!_PbolHP) {
    _PbolHP = PoolMgr::Ins().Spawn<MonsterHpUI>("monsterHpUI", MapCWMgr::Ins().Animal_Hp_Tran.get());
    if (!_PbolHP) return;
    _PbolHP->OnShow(allHp, allHp);
  }
  _PbolHP->OnShow(curHp, allHp, &ui_pos);
}

void AnimalToAttack::GetAnimalDrop() {
  if (LockAnimal) LockAnimal->_AIAdvance = false;
  LockAnimal = nullptr;
}

} // namespace Orbek
