#include "game/buildings/building_effect.h"

namespace Orbek {
COMPONENT(BuildingEffect)

void BuildingEffect::Show(Particles* effect) {
  for (auto& one : {m_LevelUpEff, m_AffirmEff})
    if (one) one->Object().SetActive(one == effect);
  if (effect) effect->Restart();
}

} // namespace Orbek
