// What one has just got: diamonds, the second keeper, or a round of a pack, one thing after the other.
#pragma once
#include "engine/ui/button.h"
#include "game/framework/ui_base.h"
#include "game/ui/store/gain_row.h"

namespace Orbek {

enum class GoodsType : int { offline = 1, cardGiftPack2 = 12, jewel_adFree, jewel_sign };

struct GetGoodsPanelData : UIDataBase {
  GoodsType goods = GoodsType::jewel_adFree;
  std::vector<Goods> all = {};    // one: large; several: side by side; none: what the store's table says
  std::vector<int> unlockID = {}; // cards among them that are new
};

class GetGoodsPanel : public UIWindow<GetGoodsPanelData> {
public:
  Ref<Text> Head_Text, jewelCount_Text;
  Ref<SceneObject> Icon2_obj, Offline_obj, Crad_obj;
  Ref<Image> Icon_img;
  Rows<GainRow> Content_trans;
  Ref<Button> Buy_btn, Close_btn;
  FIELDS_AFTER(UIBase, Head_Text, jewelCount_Text, Icon2_obj, Offline_obj, Crad_obj, Icon_img, Content_trans, Buy_btn,
               Close_btn)

  void OnInit() override;
  void OnShow() override;
  void OnHide() override;
};

} // namespace Orbek
