// What the player gains bursts out in the middle of the screen and flies to where it is kept.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/rewards/goods.h"
#include "game/state/adv_buff.h"

namespace Orbek {

class UIResEff : public UIBase {
public:
  Ref<SceneObject> center_pos, AddResAnim_Obj; // where it bursts, where the amount stands
  Ref<SceneObject> ad_sp, ad_double;           // quick feet, double drops: they fly to their timers
  Ref<SceneObject> island;                     // the lower left corner, for what comes from a place of the island
  FIELDS_AFTER(UIBase, center_pos, AddResAnim_Obj, ad_sp, ad_double, island)

  // From the middle, or from an object of the windows.
  static void SetEffShow(int id, int num, SceneObject* from = nullptr);
  static void SetADEff(AdvAllType type);

private:
  void Burst(int id, int num, SceneObject* from);
};

// The picture and the amount, for a moment. It goes by itself.
class AddResAnim : public Component {
public:
  Ref<Image> iocn_img;
  Ref<Text> num_Text;
  FIELDS(iocn_img, num_Text)
  void OnInit(int id, int num);
  void OnClipEvent(const std::string&) override;
};

// Several goods one after the other, without covering anything.
void ShowGains(const std::vector<Goods>& all);

} // namespace Orbek
