// The upgrade window of the lighthouse, UILightHouseBuild: how far its levels go, how many flames burn now and then,
// and how long a full crew builds.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/ui/buildings/building_panel.h"

namespace Orbek {

class LightHousePanel : public BuildingPanel {
public:
  Ref<Image> m_BuildLvBar;
  Ref<SceneObject> View; // hidden at the last level
  std::vector<Ref<SceneObject>> m_CurrFirs, m_NextFirs;
  Ref<Text> m_UpLvTime;
  FIELDS(m_BuildLvBar, View, m_CurrFirs, m_NextFirs, m_UpLvTime)

protected:
  void Show() override;
};

} // namespace Orbek
