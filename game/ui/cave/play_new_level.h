// The cave: the way through it, fights, and the chart of all islands.
#pragma once
#include "game/framework/ui_base.h"
#include "game/ui/cave/battle_page.h"
#include "game/ui/cave/cave_tips.h"
#include "game/ui/cave/chapter_map.h"
#include "game/ui/cave/level_map.h"

namespace Orbek {

class PlayNewLevel : public UIBase {
public:
  Ref<LevelPage> GameLevel_obj;
  Ref<BattlePage> Battle_obj;
  Ref<CompleteSettle> CompleteSettle_obj;
  Ref<SceneObject> JopTips_obj, AwardTips_obj, VitTips_obj;
  Ref<ChapterMapPanel> isMap_Obj;
  Rows<GainRow> tipJopItem_obj; // what the stage pays
  Ref<Button> close_Btn, MAN_btn, HOME_btn, ENTcard_Btn, SHOP_btn;
  Ref<Button> help_Btn, TP_btn, JopTips_Btn, JopClose_Btn;
  Ref<Button> ENT_Btn, MT_Btn, YW_Btn, AwardTips_Btn, AwardTipsClose_Btn;
  FIELDS_AFTER(UIBase, GameLevel_obj, Battle_obj, CompleteSettle_obj, JopTips_obj, AwardTips_obj, VitTips_obj,
               isMap_Obj, tipJopItem_obj, close_Btn, MAN_btn, HOME_btn, ENTcard_Btn, SHOP_btn, help_Btn, TP_btn,
               JopTips_Btn, JopClose_Btn, ENT_Btn, MT_Btn, YW_Btn, AwardTips_Btn, AwardTipsClose_Btn)

  void ShowWayOn(); // the islands, once the cave is behind one
  void ShowFinds() { AwardTips_obj->SetActive(true); }
  std::string NextToTap() const; // on the way to a fight; empty once one has begun

  void OnInit() override;
  void OnShow() override;
  void OnEnable() override { Cover(true); }
  void OnDisable() override { Cover(false); }

private:
  void Cover(bool all);
  void ShowWay();    // the map of stages
  void EeterLevel(); // the team, before the present boss
  void TipJop();
  bool forChart_ = false; // who came for the islands alone leaves with them
};

} // namespace Orbek
