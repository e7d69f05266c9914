// A raid, as the player hears of it: a countdown, banners, and who is coming.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/combat/sea_rover.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct Enemy {
  int id = 0, number = 0;
  bool isNew = false; // no earlier wave has brought him
};
class EnemyItem : public RowOf<Enemy> {
public:
  Ref<Image> icon;
  Ref<Text> count;
  Ref<SceneObject> NewFace;
  FIELDS(icon, count, NewFace)
  void OnCreate() override; // a tap tells his name
  void Show() override;
};

class MonsterInbreakPanel : public UIBase {
public:
  // ---- the countdown ----
  Ref<SceneObject> TimeBG_obj;
  Ref<Image> TimeFild_img;
  Ref<SceneObject> Fuse, Holds; // the bar until they land, and the one of what they strike
  Ref<Image> Strength;
  Ref<SceneObject> dowTimeIcon1_obj, dowTimeIcon2_obj; // until dawn; until they land
  Ref<Text> DownTime2_text, DownTime_text, DownTimeDes2_text;
  Ref<Button> invade_btn;
  std::vector<Ref<SceneObject>> icon; // by chapter
  // ---- banners, by the news ----
  Ref<SceneObject> goAshore_obj, begin_obj, Win_obj, dawn_obj, fail_obj;
  Ref<Text> won_Text;      // what is left of the gate
  Ref<Text> new1_Text;     // whom one hasn't met yet, or who leads them, or how many they are
  Ref<Text> failTips_text; // what would have helped
  // ---- who is coming ----
  Ref<SceneObject> InvesDesPanel_obj;
  Ref<Button> Close_btn, desClose_btn;
  Ref<Text> head_text, RightDes_text, PanelDownTimeDes_text, boValue_text, number_text, enemyValue_text;
  Rows<EnemyItem> enemyItem;
  Ref<SceneObject> Award_obj;
  Ref<Text> Award_Text;
  std::vector<Ref<SceneObject>> icon2, icon3, icon4; // by chapter: here, over the sail's banner, over that of a defeat
  FIELDS_AFTER(UIBase, TimeBG_obj, TimeFild_img, Fuse, Holds, Strength, dowTimeIcon1_obj, dowTimeIcon2_obj,
               DownTime2_text, DownTime_text, DownTimeDes2_text, invade_btn, icon, goAshore_obj, begin_obj, Win_obj,
               dawn_obj, fail_obj, won_Text, new1_Text, failTips_text, InvesDesPanel_obj, Close_btn, desClose_btn,
               head_text, RightDes_text, PanelDownTimeDes_text, boValue_text, number_text, enemyValue_text, enemyItem,
               Award_obj, Award_Text, icon2, icon3, icon4)

  void Tell(RaidNews news);
  void ShowDetailPanel();
  void InvadeOver2(); // a banner for raiders who will be back; nothing in play shows it
  bool ShowsBanner() const { return bool(banner_); }
  void OnInit() override;
  void OnShow() override;
  void OnFrame() override;

private:
  void SetDownTime();
  void ShowBanner(SceneObject& banner);
  void ShowVictory(); // and what is left of the gate
  void ShowSail();    // and who is on board
  void ShowDefeat();  // and what would have helped
  void FillDetails();
  void StandAbove(); // above all windows, for a moment
  Ref<SceneObject> banner_;
  bool gate_ = false; // it stood in the last frame
};

} // namespace Orbek
