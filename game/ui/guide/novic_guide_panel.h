// What the guide shows: two who talk, a paw that points at what to tap while all else lies in the dark, a line that
// says what to do, a page of the story, something new.
#pragma once
#include "engine/core/routine.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/skeleton.h"
#include "engine/ui/text.h"
#include "game/framework/text_name.h"
#include "game/framework/ui_base.h"

namespace Orbek {

// A thing to tap: an element of a window, or something that stands on the island. Of both the element is tapped, and
// the other one is what it is about: one sees it, too.
struct GuideTarget {
  std::string element; // its address
  Ref<SceneObject> place;
  bool operator==(const GuideTarget& other) const { return element == other.element && place == other.place.get(); }
  explicit operator bool() const { return !element.empty() || place; }
};

class DialogBoxItem : public Component {
public:
  Ref<Text> GuideDec_Text, Name_text;
  FIELDS(GuideDec_Text, Name_text)
  void BeginSetTextDec(const std::string& text);
  bool StopPrintText(); // false: it was still being written, and stands there whole now
  void OnFrame() override;

private:
  float time_ = 0;
  int shown_ = -1; // letters; -1: all
};

class NovicGuidePanel : public UIBase {
public:
  Ref<Button> Bg_btn; // over everything, so that only what the guide wants can be tapped
  Ref<SceneObject> DialogBG_obj;
  Ref<DialogBoxItem> dialogBoxItem1, dialogBoxItem2; // the keeper's and Coco's; copied for each line
  Ref<Skeleton> Keeper, Coco;
  Ref<Rect> Spotlight, HandSkeleton_obj;
  Ref<SceneObject> Tips_obj;
  Ref<Text> Tips_Text;
  Ref<SceneObject> GuQing_obj;
  Ref<Text> GuQing_Text;
  Ref<Image> Picture; // of the island
  Ref<SceneObject> UnlockTask_obj, TaskIcon_trans;
  Ref<Image> TaskIcon;
  Ref<Text> UnlockTask3_Text;
  FIELDS_AFTER(UIBase, Bg_btn, DialogBG_obj, dialogBoxItem1, dialogBoxItem2, Keeper, Coco, Spotlight, HandSkeleton_obj,
               Tips_obj, Tips_Text, GuQing_obj, GuQing_Text, Picture, UnlockTask_obj, TaskIcon_trans, TaskIcon,
               UnlockTask3_Text)

  Event<> tapped; // anywhere but on what the paw points at

  void HideThisPanelAllUI(); // the screen is the player's again
  void SetBgActive(bool active) { Bg_btn->Object().SetActive(active); }
  void SetGuideText(const std::string& text, int who, bool first); // 1 the keeper, else Coco
  bool StopPrintText() { return !line_ || line_->StopPrintText(); }
  void SetHandPos(const GuideTarget& target); // follows it; an empty one hides the paw
  void SetTipsText(TextName text);
  void Guid_rallyPos(bool shown);                      // how one chooses where a storehouse's villagers gather
  void ShowJuqingObj(TextName text);                   // a page of the story
  void Unlock(const std::string& icon, TextName what); // something new ...
  Routine FlyTo(std::string element);                  // ... goes where it will be found

  void OnLate() override;

protected:
  void OnInit() override;

private:
  void PlaceTip();
  // On the canvas:
  std::optional<Area> Aim() const;   // what to tap
  std::optional<Area> Place() const; // what stands on the island
  std::vector<Ref<DialogBoxItem>> lines_;
  Ref<DialogBoxItem> line_;
  GuideTarget target_;
  float wait_ = 0;     // seconds until the paw comes
  bool rally_ = false; // the tip is the one about the flag
};

} // namespace Orbek
