// The player chooses where the villagers of a storehouse gather: he drags a flag there.
#pragma once
#include "engine/motion/clip_player.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/world/model.h"
#include "game/buildings/ground_drag.h"
#include "game/production/ware_house.h"
#include "game/scene/world_ui.h"

namespace Orbek {

class WareHouseSelectWUI;

class WareHouseResSelect : public Component {
public:
  Ref<SceneObject> m_ShowUIPos, m_FlagTop, m_ResSelectEff;
  Ref<ClipPlayer> m_ResSelectAni;
  Ref<Model> Ring; // red where the flag can't stand
  FIELDS(m_ShowUIPos, m_FlagTop, m_ResSelectEff, m_ResSelectAni, Ring)

  static void ShowSelect(WareHouseBuildingInfo& store); // until the player has confirmed or gone elsewhere
  static void CloseWareHouseSelectObj();                // the guide wants to go on

  bool Fits() const; // somebody can gather there: it is land, and one sees it
  void AffirmPos();
  void CloseSelect();
  void OnFrame() override;
  void OnDestroy() override;

private:
  void SetCreatPos(vec3 place);
  void LetGo();
  inline static Ref<WareHouseResSelect> open_;
  Ref<WareHouseBuildingInfo> m_WareHouseBuildingInfo;
  Ref<WareHouseSelectWUI> m_WareHouseSelectWUI;
  GroundDrag drag_;
  std::optional<vec3> grip_; // from the ground below the finger to the flag's foot
  bool planted_ = false;     // confirmed: it stays for a moment
};

// Yes and no below the flag, and over the trees what will be worked with there.
class WareHouseSelectWUI : public WorldUIBase {
public:
  Ref<Button> m_CancleBtn, m_AffiremBtn;
  Ref<Image> m_Tool;
  Ref<SceneObject> Pin;
  FIELDS(m_CancleBtn, m_AffiremBtn, m_Tool, Pin)
  void SetData(WareHouseResSelect& flag, const std::string& tool);
  void OnUpdate() override;

private:
  Ref<WareHouseResSelect> flag_;
};

} // namespace Orbek
