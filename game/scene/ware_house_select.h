// The player chooses where the villagers of a storehouse gather: he drags a flag there.
#pragma once
#include "engine/ui/button.h"
#include "game/buildings/ground_drag.h"
#include "game/production/ware_house.h"
#include "game/scene/world_ui.h"

namespace Orbek {

class WareHouseSelectWUI;

class WareHouseResSelect : public Component {
public:
  Ref<SceneObject> m_ShowUIPos;
  FIELDS(m_ShowUIPos)

  static void ShowSelect(WareHouseBuildingInfo& store); // until the player has confirmed or gone elsewhere
  static void CloseWareHouseSelectObj();                // the guide wants to go on

  void AffirmPos();
  void CloseSelect();
  void OnFrame() override;
  void OnDestroy() override;

private:
  void SetCreatPos(vec3 place);
  inline static Ref<WareHouseResSelect> open_;
  Ref<WareHouseBuildingInfo> m_WareHouseBuildingInfo;
  Ref<WareHouseSelectWUI> m_WareHouseSelectWUI;
  GroundDrag drag_;
};

// Yes and no below the flag.
class WareHouseSelectWUI : public WorldUIBase {
public:
  Ref<Button> m_CancleBtn, m_AffiremBtn;
  FIELDS(m_CancleBtn, m_AffiremBtn)
  void SetData(WareHouseResSelect& flag);
};

} // namespace Orbek
