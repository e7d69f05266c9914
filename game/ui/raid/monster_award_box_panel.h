// What the raiders left on the beach; a video makes it more.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/combat/monster_box_award.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct MonsterAwardBoxPanelData : UIDataBase {
  Ref<MonsterBoxAward> box;
};

class AwardItem : public RowOf<std::pair<int, int>> { // resource, amount
public:
  Ref<Image> icon;
  Ref<Text> count;
  FIELDS(icon, count)
  void Show() override;
};

class MonsterAwardBoxPanel : public UIWindow<MonsterAwardBoxPanelData> {
public:
  Ref<Button> CloseBg_btn, Close_btn, Receive_Btn, AdsDouble_Btn;
  Ref<Text> AdsDoule_text;
  std::vector<Ref<SceneObject>> boxIcon; // by its level
  Rows<AwardItem> awardItem;
  Ref<SceneObject> PiecesNote; // the video leaves map pieces as they are
  FIELDS_AFTER(UIBase, CloseBg_btn, Close_btn, Receive_Btn, AdsDouble_Btn, AdsDoule_text, boxIcon, awardItem,
               PiecesNote)

  void OnInit() override;
  void OnShow() override;
  void OnFrame() override;

private:
  void Open(bool video);
  bool opens_ = false;
};

} // namespace Orbek
