/*
 * Ties the parts of the cave window together: the map of stages, the fight, its result and the
 * chart of islands report through events, and the handlers here decide which of them is seen.
 * ShowWay puts everything else away and returns to the map, and EeterLevel swaps the map or the
 * result for the fight. Progress is read from Cave each time; the one thing kept here is
 * forChart_, which says whether closing the chart closes the window as well.
 */
#include "game/ui/cave/play_new_level.h"
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "engine/world/stage.h"
#include "game/cave/cave.h"
#include "game/framework/music_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/start/jump_scene_panel.h"
#include "game/ui/cards/album.h"
#include "game/ui/store/store_panel.h"
#include "texts/51.h"

namespace Orbek {
COMPONENT(PlayNewLevel)

void PlayNewLevel::OnInit() {
  const auto press = [this](const Ref<Button>& button, std::function<void()> what) {
    button->clicked.Listen(*this, std::move(what));
  };
  const auto toggle = [&](std::initializer_list<Ref<Button>> buttons, const Ref<SceneObject>& tips, bool on) {
    // The reference to the tips is captured by value, because the parameters of toggle are gone by
    // the time a button is pressed.
    for (auto& button : buttons) press(button, [=] { tips->SetActive(on); });
  };
  ClosedBy({close_Btn});
  press(MAN_btn, [this] { ShowWay(); });
  press(HOME_btn, [this] { ShowWay(); });
  press(ENTcard_Btn, [this] {
    ClosePanel();
    UIMgr::Ins().ShowUI<UIRoleCard>();
  });
  press(SHOP_btn, [this] {
    ClosePanel();
    UIMgr::Ins().ShowUI<StorePanel>({.storeType = StoreType::S_giftBag});
  });
  press(help_Btn, [this] { TipJop(); });
  press(TP_btn, [this] { TipJop(); });
  press(MT_Btn, [this] {
    SDK_AD_Mgr::SendData("TravelSupply_Button");
    SDK_AD_Mgr::SendData("TravelSupply_UI");
    VitTips_obj->SetActive(true);
  });
  toggle({JopTips_Btn, JopClose_Btn}, JopTips_obj, false);
  toggle({YW_Btn}, AwardTips_obj, true);
  toggle({AwardTips_Btn, AwardTipsClose_Btn}, AwardTips_obj, false);
  press(ENT_Btn, [this] { isMap_Obj->Object().SetActive(true); });
  press(isMap_Obj->Close_btn, [this] {
    // True only after ShowWayOn. When ENT_Btn opened the chart, the window stays.
    if (forChart_) ClosePanel();
  });
  press(isMap_Obj->mapClose_btn, [this] { forChart_ = false; }); // into the cave

  GameLevel_obj->entered.Listen(*this, [this] { EeterLevel(); });
  Battle_obj->tired.Listen(*this, [this] { VitTips_obj->SetActive(true); });
  Battle_obj->ended.Listen(*this, [this](bool won, const std::vector<int>& reward) {
    // By now a victory has moved the level on, so the stage just won is the one before: after
    // beating 10 the level is 11, and 10 is asked about.
    CompleteSettle_obj->Show(won, reward, won && Cave::IsBoss(Cave::Level() - 1));
  });
  // Goes through the same check as a tap on the map, so a closed stage leads back there instead of
  // into a fight.
  CompleteSettle_obj->next.Listen(*this, [this] { EeterLevel(); });
  CompleteSettle_obj->paidTwice.Listen(*this, [this] { ClosePanel(); });
  isMap_Obj->sails.Listen(*this, [this](int chapter) {
    ClosePanel();
    UIMgr::Ins().ShowUI<JumpScenePanel>({.chapterID = chapter});
  });
}

void PlayNewLevel::OnShow() {
  SDK_AD_Mgr::SendData("Map_UI");
  // This and ShowWay below undo what ShowWayOn sets up, so ShowWayOn has to be called after the
  // window is shown.
  forChart_ = false;
  Cave::Mend();
  Exploration::OnHook();
  ShowWay();
  Every(Showing(), 1, 1, [this] {
    GameLevel_obj->ENTTipss_obj->SetActive(Cave::MaySail());
    Exploration::OnHook();
  });
}
// Also when it goes with its chapter.
void PlayNewLevel::Cover(bool all) {
  Use<Stage>().covered = all;
  // This may run while the game is being torn down, so the music manager is asked for only if it
  // still exists.
  if (MusicMgr* music = MusicMgr::InsIfAny()) music->SetBattle(all);
}

void PlayNewLevel::ShowWay() {
  for (SceneObject* other : {&Battle_obj->Object(), &CompleteSettle_obj->Object(), JopTips_obj.get(),
                             AwardTips_obj.get(), VitTips_obj.get(), &isMap_Obj->Object()})
    other->SetActive(false);
  MT_Btn->Object().SetActive(Cave::Level() <= Cave::maxLevel); // nobody needs stamina after the last fight
  GameLevel_obj->Object().SetActive(true);
  GameLevel_obj->SetMapShow();
  // After SetMapShow, which also fits the map to the window's width.
  GameLevel_obj->ScrollToLevel();
}

void PlayNewLevel::ShowWayOn() {
  const int waits = Cave::Waiting();
  // With nothing waiting, the chart opens by itself only for a level above Behind.
  if (Cave::Level() <= Cave::Behind && !waits) return;
  forChart_ = true;
  isMap_Obj->Object().SetActive(true);
  // Waiting counts from 1 and 0 means none: a 3 picks the entry at index 2.
  if (waits) isMap_Obj->OnClickChapterItem(*isMap_Obj->ChapterItemList[size_t(waits) - 1]);
}

void PlayNewLevel::EeterLevel() {
  if (!Cave::IsUnlockMap(Cave::Level())) {
    ShowWay(); // the lock tells what is missing
    return ShowGameTip(texts::t51::not_yet);
  }
  CompleteSettle_obj->Object().SetActive(false);
  GameLevel_obj->Object().SetActive(false);
  Battle_obj->Object().SetActive(true);
  Battle_obj->Prepare();
}

// Gives the address of the next element to tap: the stage's button while the map is up, then each
// hero without a place while there is room, then the start button. The addresses are made of names
// in the scene, so renaming an object there breaks them.
std::string PlayNewLevel::NextToTap() const {
  if (Battle_obj->Fighting() || CompleteSettle_obj->Object().Active()) return "";
  const int node = (Cave::Level() - 1) % 100 + 1; // the second hundred stages have the same nodes
  if (!Battle_obj->Object().Active()) return Format("PlayNewLevel/Stage{0}/levelEnt_Btn", node);
  // A place that holds hero 0 is an empty one.
  if (Cave::PlaceOf(0) >= 0) // everybody comes along for whom there is room
    for (const HeroChoice* hero : Battle_obj->jobCard.All())
      if (Cave::PlaceOf(hero->item) < 0) return Format("PlayNewLevel/jobCard{0}", hero->item);
  return "PlayNewLevel/start_btn";
}

void PlayNewLevel::TipJop() {
  tipJopItem_obj.Fill(AsGoods(Cave::Row(Cave::Level()).awardId));
  JopTips_obj->SetActive(true);
}

} // namespace Orbek
