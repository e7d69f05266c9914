// The boat at the head of the build menu. Its level opens what can be built, and here it is raised.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/buildings/building_base.h"
#include "game/ui/price.h"

namespace Orbek {

class LightHouseBuildItem : public Component {
public:
  Ref<Text> m_BuildName, m_BuildDes, m_BuildingTimeOrBarDes;
  Ref<Image> m_BuildIcon, m_BuildPowerBar;
  Rows<Price> m_UpLevelParent;
  Ref<Button> m_UpLvBtn;
  Ref<SceneObject> m_UpLvingObj, m_NotPeopleObj; // it is being built; and nobody builds
  FIELDS(m_BuildName, m_BuildDes, m_BuildingTimeOrBarDes, m_BuildIcon, m_BuildPowerBar, m_UpLevelParent, m_UpLvBtn,
         m_UpLvingObj, m_NotPeopleObj)

  void ShowItem(float seconds = 0); // in which the bar moves on
  bool CanUpgrade() const;
  void SetFirst(bool first); // the button to press
  void OnCreate() override;

private:
  void UpLvBtn();
};

} // namespace Orbek
