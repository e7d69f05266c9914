// What one sees of the lighthouse's fire beside its flames: a sign while it lacks wood, how much it has with each load,
// and the moment when it flares up.
#pragma once
#include "game/buildings/lighthouse.h"
#include "game/ui/signs/building_tips.h"

namespace Orbek {

// Stands beside the LightHouseBuild.
class FireSigns : public Component {
public:
  Ref<SceneObject> m_FireTipPos;
  FIELDS(m_FireTipPos)
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void ShowFuel();
  void ShowFlare();
  Ref<LightHouseBuild> fire_;
  Ref<WUI_FireTip> m_FireTip;
};

} // namespace Orbek
