// Offers: the work song that is always there, the presents that take turns, the chest on the beach.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/skeleton.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/state/adv_buff.h"

namespace Orbek {

struct UIAdvPanelData : UIDataBase {
  int adv_id = 1;
  AdvType advType = AdvType::regular;
  FIELDS(adv_id, advType)
};

// A verse of the work song; the present one is lit.
class RegularItem : public Component {
public:
  Ref<SceneObject> regular_obj;
  Ref<Text> regTitle_Text, regDes_text;
  FIELDS(regular_obj, regTitle_Text, regDes_text)
};

class UIAdvPanel : public UIWindow<UIAdvPanelData> {
public:
  Ref<SceneObject> regular_obj, loop_obj, other_obj;
  Ref<Button> bg_Img, close_Btn;

  // The work song
  std::vector<Ref<Orbek::RegularItem>> RegularItem;
  Ref<Text> regTitle, regDes_text, CD1_Text, regAdCd_text, regAd_text;
  Ref<Slider> EndBar_Slider;
  Ref<Button> regAdc_btn, regDiam_btn; // the first time, and more of it
  Ref<SceneObject> adbg_obj;
  Ref<Text> regDiam_text, regDiam_Text;
  Ref<Button> get_btn; // the second keeper
  Ref<SceneObject> ad_complete;

  // A present
  Ref<Text> title_Text, Des_text, loop_text, loop2_Text, Adv_text;
  Ref<SceneObject> loopIocn_Obj;
  Ref<Image> loop_img;
  Ref<Button> Adv_btn;
  Ref<Button> diam_btn; // the same for diamonds; hidden, for all offers are for videos
  Ref<Text> expDiam_Text;

  // The chest
  Ref<Text> otTitle_Text, otDes_text, other_text, otAdv_text;
  Ref<Image> other_img;
  Ref<Button> otAdv_btn;
  Ref<Skeleton> Chest;

  FIELDS_AFTER(UIBase, regular_obj, loop_obj, other_obj, bg_Img, close_Btn, RegularItem, regTitle, regDes_text,
               CD1_Text, regAdCd_text, regAd_text, EndBar_Slider, regAdc_btn, regDiam_btn, adbg_obj, regDiam_text,
               regDiam_Text, get_btn, ad_complete, title_Text, Des_text, loop_text, loop2_Text, Adv_text, loopIocn_Obj,
               loop_img, Adv_btn, diam_btn, expDiam_Text, otTitle_Text, otDes_text, other_text, otAdv_text, other_img,
               otAdv_btn, Chest)

  static void Open(int id, AdvType kind);
  void OnInit() override;
  void OnShow() override;
  void OnHide() override;
  void OnFrame() override;

private:
  void ShowSong();
  void ShowPresent();
  void ShowChest();
  void Sing(bool forDiamonds);
  void Watch();
  void Buy();
  std::function<void()> Taking();
  int shownVerse_ = -1;
};

// Gold, the more the better the island does. No video.
class UIAdvBoxPanel : public UIBase {
public:
  Ref<Text> otTitle_Text, otDes_text, other_text, otAdv_text;
  Ref<Button> otAdv_btn, close_Btn, bg_Img;
  Ref<Skeleton> Chest;
  FIELDS_AFTER(UIBase, otTitle_Text, otDes_text, other_text, otAdv_text, otAdv_btn, close_Btn, bg_Img, Chest)
  void OnInit() override;
  void OnShow() override;

private:
  int gold_ = 0;
};

} // namespace Orbek
