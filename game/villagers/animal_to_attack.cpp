#include "game/villagers/animal_to_attack.h"
#include "game/framework/pool_mgr.h"
#include "game/scene/unit_bars.h"

namespace Orbek {

void AnimalToAttack::DeductHp(int curHp, int allHp, SceneObject& ui_pos) {
  if (curHp <= 0) {
    if (_PbolHP) _PbolHP->Death();
    return;
  }
  const bool first = !_PbolHP;
  MonsterHpUI* bar = MonsterHpUI::Need(_PbolHP, ui_pos.transform.Position());
  if (!bar) return;
  if (first) bar->OnShow(allHp, allHp); // it falls from there
  bar->OnShow(curHp, allHp, &ui_pos);
}

void AnimalToAttack::OnDestroy() {
  if (auto* pool = _PbolHP ? PoolMgr::InsIfAny() : nullptr) pool->Despawn(&_PbolHP->Object());
}

} // namespace Orbek
