// Offers, packs and the calendar: what was promised is paid, once.
#include "engine/platform/publishing.h"
#include "engine/ui/canvas.h"
#include "game/rewards/adv_control.h"
#include "game/rewards/daily_sign.h"
#include "game/state/cd_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/main/search_pop.h"
#include "game/ui/store/ad_pack.h"
#include "game/ui/store/diamond_videos.h"
#include "game/ui/store/get_goods_panel.h"
#include "game/ui/store/store_panel.h"
#include "game/ui/store/ui_adv_panel.h"
#include "game/ui/store/ui_outline.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/commands.h"

namespace Orbek {
namespace {

// Takes offers, packs and calendar days the way a player does, by buttons or by the calls behind
// them, and checks that each is paid in full and just once. Videos are ended by hand to break them
// off, or run to their end with a few seconds of game time. Tests about dates replace the world's
// clock with a function that reads a local variable, so assigning to it moves the time. data is
// the live save, and Diamonds and Food read the current stock.
struct Offers : GameTest {
  static constexpr const char* TwoHuts = "build Hut\ncomplete\nbuild Hut\ncomplete";
  PlayerData& data = *PlayerDataMgr::data;
  static int Diamonds() { return GlobalFunction::GetProp(StaticValue::DiamPropID); }
  static int Food() { return GlobalFunction::GetProp(StaticValue::RouPropID); }
};

TEST_F(Offers, TheWorkSongGoesOnWhileItIsSung) {
  const float before = AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork);
  for (int verse = 0; verse < 8; ++verse) AdvControl::Ins().OnClickBtnCom(1, AdvType::regular);
  // regADnum counts from 0, and -1 means that no song is on. Six clicks reach 5, and the last two
  // of the eight change nothing.
  EXPECT_EQ(GMData::Data().regADnum, 5) << "there are six verses";
  EXPECT_FLOAT_EQ(AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork), before * 2);
  // Ends the song early by setting its remaining time to 0. The buff is gone only after the game
  // has run on.
  CDMgr::Set_CDReplace(AdvBuff::GetAdvCDId(1, AdvType::regular), 0);
  game.Run(2s);
  EXPECT_EQ(GMData::Data().regADnum, -1);
  EXPECT_FLOAT_EQ(AdvBuff::GetAdBuff(AdvAllType::EfficiencyWork), before);
}

TEST_F(Offers, NobodyPaysForAVerseThatNobodyHears) {
  GlobalFunction::AddProp(StaticValue::DiamPropID, 100);
  const std::string& song = AdvBuff::GetAdvCDId(1, AdvType::regular);
  for (int verse = 0; verse < 6; ++verse) AdvControl::Ins().OnClickBtnCom(1, AdvType::regular);
  // The time left is at its limit after six verses, so a seventh would add nothing, and the click
  // below must not cost anything.
  const float longest = CDMgr::Get_AllCD(song);
  UIAdvPanel& window = *game.Show<UIAdvPanel>();
  window.regDiam_btn->clicked();
  EXPECT_EQ(Diamonds(), 100);
  // Takes away one verse's time. Now there is room for one, which costs 20 diamonds and fills the
  // time up to the limit again.
  CDMgr::On_CDReduce(song, longest / 6);
  window.regDiam_btn->clicked();
  EXPECT_EQ(Diamonds(), 80);
  EXPECT_EQ(CDMgr::Get_AllCD(song), longest);
}

TEST_F(Offers, WhatWasTakenHelpsAndDoesntComeBackAtOnce) {
  EXPECT_EQ(AdvBuff::GetAdBuff(AdvAllType::DoubleDrop), 1);
  AdvControl::Ins().OnClickBtnCom(2, AdvType::loop);
  // 1 is the factor without any help, so the offer has to raise it above that.
  EXPECT_GT(AdvBuff::GetAdBuff(AdvAllType::DoubleDrop), 1);
  EXPECT_GT(AdvBuff::GetAdvBurialCD(2, AdvType::loop), 0);
}

TEST_F(Offers, MoreDropsComeToWhoTakesNothing) {
  Commands(game, "noguide\ngive 2 500\nbuild LumberCamp\ncomplete");
  constexpr int MoreDrops = 2;
  int mornings = 0;
  const Span ears;
  // Adds one each time this offer is shown, and nothing for the others. It is never accepted here,
  // so the chance of seeing it isn't lowered by a wait.
  AdvControl::OnShowLoop.Listen(ears, [&](int id) { mornings += id == MoreDrops; });
  for (int minute = 0; minute < 3 * 7; ++minute) {
    game.Run(1min);
    game.Tap(vec2(2, 2)); // he looks on
  }
  EXPECT_GE(mornings, 1) << "of three";
}

// The window may be gone, and another offer on show, when the video ends.
TEST_F(Offers, AWatchedVideoPaysWhatWasTaken) {
  AdvControl& control = AdvControl::Ins();
  // Hides the fixture's data: in this test the name means what the window is opened with, not the
  // save.
  UIAdvPanelData data;
  data.adv_id = 1;
  data.advType = AdvType::loop;
  UIAdvPanel& window = *game.Show<UIAdvPanel>(data);
  // Read before anything is clicked, since the payment has to match what was promised at that
  // time.
  const int promised = control.Promised(1), before = Food();
  window.Adv_btn->clicked();
  Use<Publishing>().EndVideo(false); // no, thanks
  game.Run(0.1s);
  EXPECT_EQ(Food(), before);
  EXPECT_TRUE(window.Adv_btn->interactable) << "he may think again";
  window.Adv_btn->clicked();
  // The second click falls into the running video and must not lead to a second payment.
  window.Adv_btn->clicked(); // impatient
  window.ClosePanel();
  // Another offer is now the current one. The video ends during the next 4 seconds, and has to pay
  // for offer 1, which it was begun for.
  control.adv_show_id = 4;
  game.Run(4s);
  EXPECT_EQ(Food(), before + promised);
}

// Three a day; one that was broken off isn't one of them.
TEST_F(Offers, AVideoWatchedAnywhereBringsTheHeroesPackNearer) {
  Commands(game, TwoHuts); // somebody is on his way to each bed of the first
  CDMgr::Set_CDReplace("UISearchPop", 60);
  UISearchPop& fire = *game.Show<UISearchPop>();
  fire.AD_btn->clicked();
  Use<Publishing>().EndVideo(false);
  EXPECT_EQ(GMData::Data().curDaySearchPopNum, 0);
  fire.AD_btn->clicked();
  game.Run(4s);
  EXPECT_EQ(GMData::Data().curDaySearchPopNum, 1);
  // One and not two: the video that was broken off counts neither for the day nor for the pack.
  EXPECT_EQ(data.CharacterPackAdTimes, 1);
}

TEST_F(Offers, TheSignalFireIsNoLongerOfferedOnceTheLastBedIsTaken) {
  Commands(game, TwoHuts);
  game.Run(1s);
  // Makes sure that a bed is free at first, or the change that is tested below would not take
  // place.
  ASSERT_GT(GameMgr::sea_pop(), 0);
  const UISearchPop& fire = *game.Show<UISearchPop>();
  EXPECT_FALSE(fire.com_btn->grey);
  while (GameMgr::sea_pop() > 0) AIMgr::Ins().ADAddPop();
  // The window stays open while the beds fill up, and has to notice it by itself.
  game.Run(1s);
  EXPECT_TRUE(fire.com_btn->grey);
  EXPECT_EQ(fire.SURV_Text->Get(), "Free beds: 0");
}

TEST_F(Offers, PacksOpenInOrder) {
  const AdPack pack = AdPack::Resources();
  data.ResourcePackAdTimes = 3;
  // Three videos are enough for the second stage, as its payment further down shows. It is refused
  // here only because the first hasn't been claimed.
  EXPECT_TRUE(pack.Claim(1).empty());
  EXPECT_EQ(Diamonds(), 0);
  pack.Claim(0);
  // The second claim of the same stage pays nothing, so the stock stays at 100.
  pack.Claim(0);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), 100);
  pack.Claim(1);
  EXPECT_EQ(Diamonds(), 60);
  // Its forerunner has been claimed, so it is the number of videos that is still missing here.
  EXPECT_EQ(pack.Of(2), AdPack::Locked);
  data.CharacterPackAdTimes = 5;
  const AdPack heroes = AdPack::Heroes();
  heroes.Claim(0);
  EXPECT_THAT(heroes.Claim(1), testing::ElementsAre(1003));
  EXPECT_EQ(GMData::GetCard(1003)->Debris, 15);
}

TEST_F(Offers, TheHeroesPackPaysWhatItsTileShows) {
  data.storeSave.unlockBox = true;
  StorePanel& store = *game.Show<StorePanel>();
  // Thirty videos open all four stages. They are claimed from the first on, because a later one is
  // refused before its forerunner.
  data.CharacterPackAdTimes = 30;
  for (size_t stage = 0; stage < 4; ++stage) AdPack::Heroes().Claim(stage);
  ASSERT_EQ(store.Heroes.Count(), 3u);
  for (const PackHero* hero : store.Heroes.All())
    EXPECT_EQ(hero->Amount->Get(), std::to_string(GMData::GetCard(hero->item.id)->Debris));
  ASSERT_EQ(store.Also.Count(), 3u);
  for (const GainRow* sum : store.Also.All()) EXPECT_EQ(sum->item.num, GlobalFunction::GetProp(sum->item.id));
  // Tile and payment could both follow a wrong table, so the sum of diamonds is also given as a
  // plain number.
  EXPECT_EQ(Diamonds(), 1010);
}

TEST_F(Offers, ARoundOfThePackFitsOnTheScreenWhenItsHeroIsNew) {
  const std::vector<Goods> all = AdPack::Heroes().Stages().back().goods;
  auto* window = game.Show<GetGoodsPanel>({.goods = GoodsType::cardGiftPack2, .all = all, .unlockID = {all.back().id}});
  // The rows are measured only after the window has had 2 seconds to settle.
  game.Run(2s);
  ASSERT_EQ(window->Content_trans.Count(), 5u);
  for (const GainRow* row : window->Content_trans.All()) {
    const Area seen = CanvasArea(*Rect::Of(row->Object()));
    EXPECT_GE(seen.min.x, 0);
    EXPECT_LE(seen.max.x, CanvasSize().x);
  }
}

TEST_F(Offers, GoodsThatNobodyNamedAreThoseOfTheTable) {
  // No list is handed over here, so the panel has to look up the goods for this type itself.
  EXPECT_EQ(game.Show<GetGoodsPanel>({.goods = GoodsType::jewel_adFree})->jewelCount_Text->Get(), "+10");
  UIMgr::Ins().HideUI<GetGoodsPanel>();
  game.Run(1s);
  EXPECT_TRUE(game.Show<GetGoodsPanel>({.goods = GoodsType::cardGiftPack2})->Content_trans.Find({1015, 10}));
}

TEST_F(Offers, DiamondsComeAfterTheirNumberOfVideosAndMoreOnceADay) {
  DateTime date = DateTime::At(2027, 1, 31, 23, 50);
  game.GetWorld().clock.date = [&] { return date; };
  const DiamondVideos videos{.diamonds = 20, .extra = 5, .videos = 2, .minutes = 5};
  EXPECT_EQ(videos.Watched(), 0);
  EXPECT_EQ(videos.SecondsToVideo(), 300);
  // Eleven minutes have passed, more than the wait of 5. The first video still counts on the new
  // day, so the next one is the second and pays 20, with the extra 5 for the first payment of the
  // day.
  date = DateTime::At(2027, 2, 1, 0, 1); // midnight has passed in between
  EXPECT_EQ(videos.SecondsToVideo(), 0);
  EXPECT_EQ(videos.Watched(), 25);
  EXPECT_EQ(videos.Watched(), 0);
  // The extra has been paid today, so the next pair brings 20 alone, and 25 + 20 = 45.
  EXPECT_EQ(videos.Watched(), 20);
  EXPECT_EQ(Diamonds(), 45);
  game.GetWorld().clock.zone = [] { return -2 * 3600; }; // a flight west
  // The same moment as 0:01 two hours further east. The wait is still the full 300 seconds, and
  // although the calendar shows January again, the extra can't be had a second time.
  date = DateTime::At(2027, 1, 31, 22, 1);
  EXPECT_EQ(videos.SecondsToVideo(), 300);
  EXPECT_FALSE(videos.FirstToday());
  // The last video now lies in the future. Counting from it would make him wait for more than two
  // hours, so the wait is dropped.
  date = DateTime::At(2027, 1, 31, 20, 0); // somebody sets the clock back
  EXPECT_EQ(videos.SecondsToVideo(), 0);
}

TEST_F(Offers, TheCalendarPaysEachDayOnce) {
  DateTime date = DateTime::At(2027, 1, 27, 12);
  game.GetWorld().clock.date = [&] { return date; };
  data.PreviousSignYear = 0; // it is opened for the first time
  EXPECT_FALSE(DailySign::Signed(27));
  // 0 stands for no missed day, as days count from 1.
  EXPECT_EQ(DailySign::FirstMissed(), 0) << "nobody misses what was before the game";
  date = DateTime::At(2027, 1, 30, 12);
  EXPECT_TRUE(DailySign::Sign());
  EXPECT_FALSE(DailySign::Sign());
  // He opened the calendar on the 27th without signing, so that is the first day that can be made
  // up.
  EXPECT_EQ(DailySign::FirstMissed(), 27);
  EXPECT_TRUE(DailySign::MakeUp(27, 1));
  EXPECT_FALSE(DailySign::MakeUp(28, 1)) << "one a day";
  EXPECT_EQ(Diamonds(), 2 * DailySign::Diamonds);
  // It is a new day, so the limit of one a day no longer stands in the way. The 28th is refused
  // because its month is over.
  date = DateTime::At(2027, 2, 1, 0, 5); // the video began in January
  EXPECT_FALSE(DailySign::MakeUp(28, 1));
  EXPECT_TRUE(DailySign::CanSign());
  EXPECT_EQ(DailySign::DaysInMonth(), 28);
  date = DateTime::At(2028, 2, 2);
  EXPECT_FALSE(DailySign::Signed(1)) << "another year";
}

TEST_F(Offers, ComingBackIsAPresentThatIsPaidOnce) {
  data.S_OfflineTime = data.S_OfflineTime.Plus(-3 * 3600.0);
  OfflineMgr::Ins().OpenOfflinePanel();
  UIOutline* window = game.Showing<UIOutline>();
  ASSERT_TRUE(window);
  // The game stands still while the window is open, although frames still run. It has to go on
  // after the payment.
  EXPECT_EQ(game.GetWorld().clock.Scale(), 0);
  const int food = 192, before = Food(); // two hours count, of 4 a minute, and two fifths of that
  game.Run(1s);
  window->m_Getx2Btn->clicked();
  // The window is still there for a second click, which must not pay again. Food rises by 2 * 192
  // = 384 just once.
  window->m_Getx2Btn->clicked();
  EXPECT_EQ(Food(), before + 2 * food);
  // The payment also ends the absence, so opening the window again would find nothing to pay.
  EXPECT_EQ(OfflineEarnings::Now().away, 0);
  game.Run(1s);
  EXPECT_GT(game.GetWorld().clock.Scale(), 0);
}

} // namespace
} // namespace Orbek
