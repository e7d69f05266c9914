#include "game/villagers/animal.h"
#include "engine/core/random.h"
#include "engine/nav/nav.h"
#include "game/framework/pool_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/raid_tables.h"

namespace Orbek {
COMPONENT(Animal)

void Animal::IsStart(vec3 pos) {
  hp = float(PZBAnimal_DataGetter::GetDataByID(id).HP);
  Where().SetPosition(Use<Navigation>().Nearest(pos, 5).value_or(pos));
  Where().SetEuler({0, lookRandom.Float(0, 360), 0});
}

bool Animal::IsInjuredDT(float attack, bool) {
  if (hp > 0 && (hp -= attack) <= 0) Death();
  return hp <= 0;
}

void Animal::Death() {
  hp = 0;
  GlobalFunction::_RemoveAnimal(*this);
  PoolMgr::Ins().Despawn(&Object());
}

} // namespace Orbek
