// The chart of all islands: where one is, where one can go, and what is missing for the next one.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class CChapterState { unlock, lock_CanUnlock, lock_noCanUnlock, iSOn }; // reached; the next; later; one is there

class ChapterItem : public Component {
public:
  int id = 1;
  Ref<SceneObject> lockObj, UnlockObj, OnThisObj;
  Ref<Text> UnlockGoldCount_Text, ChapterId_Text, ChapterName_Text;
  Ref<Button> Choose_Btn;
  FIELDS(id, lockObj, UnlockObj, OnThisObj, UnlockGoldCount_Text, ChapterId_Text, ChapterName_Text, Choose_Btn)
  CChapterState State() const;
  bool Locked() const; // nobody has come so far yet
  void Show();
};

class ChapterMapPanel : public Component {
public:
  std::vector<Ref<SceneObject>> MapLvItemList; // one for ten stages of the cave
  std::vector<Ref<ChapterItem>> ChapterItemList;
  std::vector<std::string> icons2; // pictures of the islands
  Ref<SceneObject> arrow, Eff_trans, Sceneinfo_obj, orgBtn_obj, grayBtn_obj, mapBg_obj;
  Ref<Image> ChapterIcon_img;
  Ref<Text> mapDes_text, JumpHead_Text, yseJump_Text, UnlcokMap_Text, CurGoldCount_Text, Missing;
  Ref<Button> yseJump_btn, Close_btn, mapClose_btn, JumpSceneClose_Btn;
  FIELDS(MapLvItemList, ChapterItemList, icons2, arrow, Eff_trans, Sceneinfo_obj, orgBtn_obj, grayBtn_obj, mapBg_obj,
         ChapterIcon_img, mapDes_text, JumpHead_Text, yseJump_Text, UnlcokMap_Text, CurGoldCount_Text, Missing,
         yseJump_btn, Close_btn, mapClose_btn, JumpSceneClose_Btn)

  Event<int> sails; // to that chapter

  void OnCreate() override;
  void OnEnable() override { Show(); }
  void OnClickChapterItem(ChapterItem& item); // tells about it, and how one gets there

private:
  void Show();
  void Act();
  Ref<ChapterItem> chosen_;
};

} // namespace Orbek
