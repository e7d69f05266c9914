#pragma once
#include "engine/world/particles.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Short effects at a building.
class BuildingEffect : public Component {
public:
  Ref<Particles> m_LevelUpEff, m_AffirmEff;
  FIELDS(m_LevelUpEff, m_AffirmEff)

  void HideAll() { Show(nullptr); }
  void ShowUpLevelEf() { Show(m_LevelUpEff.get()); }
  void ShowAffirmEf() { Show(m_AffirmEff.get()); }

private:
  void Show(Particles* effect);
};

} // namespace Orbek
