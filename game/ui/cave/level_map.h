// The way through the cave. The map has a hundred places; behind stage 100 they stand for the next hundred.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

class ItemsLevel : public Component {
public:
  int Leve_id = 1; // on the first map
  Ref<Image> lineImagePre;
  Ref<SceneObject> _UnlockMap, items, capacity_OBJ; // while it is closed; once it is open
  Ref<Button> levelEnt_Btn;
  Ref<SceneObject> lock_obj, arrowTips_obj, jtou;
  Ref<Text> level_Text, capacity_text;
  Maybe<SceneObject> bossBox, bossCom; // its treasure, or that it is beaten
  FIELDS(Leve_id, lineImagePre, _UnlockMap, items, capacity_OBJ, levelEnt_Btn, lock_obj, arrowTips_obj, jtou,
         level_Text, capacity_text, bossBox, bossCom)

  int Level() const { return curLeve_id; }
  void SetLevel(int page, int current, int strength);
  void SetStartPoint(const ItemsLevel& next);
  void SetUnlockDoScale(float delay);
  void OnCreate() override;

private:
  int curLeve_id = 1;
};

class LevelPage : public Component {
public:
  Ref<ScrollView> Drag;
  Ref<SceneObject> curMap, map1, map2, maxLvLock; // the lock hangs on the first closed stage
  Ref<Button> maxLvLock_btn;
  Ref<Text> maxLvLock_Text, MT_Text, vit_Text, YW_Text, CurGoldCount_Text;
  Ref<SceneObject> VitCd_OBJ, ENTTipss_obj;
  FIELDS(Drag, curMap, map1, map2, maxLvLock, maxLvLock_btn, maxLvLock_Text, MT_Text, vit_Text, YW_Text,
         CurGoldCount_Text, VitCd_OBJ, ENTTipss_obj)

  Event<> entered; // the present stage was tapped

  void SetMapShow();
  void ScrollToLevel();
  ItemsLevel* Node(int level) const;
  void OnCreate() override;
  void OnFrame() override;

private:
  void UnlockMap();
  void FitMap();
  float larger_ = 1;
  std::vector<ItemsLevel*> itemsLevels_;
};

} // namespace Orbek
