// The cave as one plays it: what a fight costs and pays, however it ends.
#include "engine/core/format.h"
#include "engine/world/stage.h"
#include "game/cave/cave.h"
#include "game/guide/guide_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/cave/play_new_level.h"
#include "game/ui/main/ui_main.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

// Plays fights in the cave by tapping the buttons of PlayNewLevel, letting game time pass and
// comparing stage, stamina and pearls with what was read before. Enter adds the hero, opens the
// window and keeps it in the window field, which Ends reads, so a test calls Enter first or sets
// that field itself. Cave::Data() holds the progress, and some tests write levelId there to begin
// at a later stage. Others leave the window out and ask Exploration and Cave directly.
struct CaveTest : GameTest {
  PlayNewLevel* window = nullptr;
  static int Pearls() { return GlobalFunction::GetProp(StaticValue::ExpGemID); }
  static int Stamina() { return Cave::Data().levelVit; }
  // The assertion ends only this function: if the button is missing, nothing is tapped and the
  // calling test goes on with the failure recorded.
  void Click(const std::string& element) {
    game.Run(0.5s); // what opens or slides has come to rest
    SceneObject* button = UIMgr::Ins().Element("PlayNewLevel/" + element);
    ASSERT_TRUE(button) << element;
    game.Tap(*button);
  }
  // The only hero of a new player goes to the present stage.
  void Enter(int level = 1) {
    GMData::AddCard(int(CardNpcType::Baker)).lv = level;
    window = game.Show<PlayNewLevel>();
    game.Run(1s);
    Click(Format("Stage{0}/levelEnt_Btn", Cave::Level()));
    // A negative place means that the hero isn't in the team yet. Who is already there isn't
    // tapped again, so Enter can be called repeatedly.
    if (Cave::PlaceOf(int(CardNpcType::Baker)) < 0) Click("jobCard1004");
  }
  bool Ends() {
    return game.RunUntil([&] { return window->CompleteSettle_obj->Object().Active(); });
  }
};

TEST_F(CaveTest, ANewcomerWinsTheFirstFightAndGoesOn) {
  Enter();
  const int stamina = Stamina(), pearls = Pearls();
  Click("start_btn");
  Click("AUTO_BTN");
  ASSERT_TRUE(Ends());
  EXPECT_EQ(Cave::Level(), 2);
  EXPECT_EQ(Stamina(), stamina - 1);
  // Row(1) is the stage just won; Level() already says 2 here.
  EXPECT_EQ(Pearls(), pearls + Cave::Row(1).awardId[1]);
  Click("NEXT_btn");
  EXPECT_EQ(window->Battle_obj->AUTO_text->color, vec4(0, 1, 1, 1)) << "what the player chose stays";
  Click("start_btn");
  game.Run(1s);
  EXPECT_TRUE(window->Battle_obj->Fighting());
}

TEST_F(CaveTest, AFightCostsOneStaminaHoweverItIsLeft) {
  Enter();
  // Read once for all rounds, because no way of leaving may pay anything. Stamina is read anew in
  // each round, since each costs one.
  const int pearls = Pearls();
  const std::function<void()> ways[] = {
      [&] { Click("skip2_btn"); },
      [&] { window->ClosePanel(); },
      [&] { // as when one sails to another island
        UIMgr::Ins().Unload<PlayNewLevel>();
        game.Run(0.1s);
        EXPECT_FALSE(Use<Stage>().covered);
      },
      [&] { game.Restart(); },
  };
  for (const auto& leave : ways) {
    // A skipped fight leaves the window open. Where it is gone, Enter also renews the window
    // pointer, which would otherwise point to the old panel.
    if (!game.Showing<PlayNewLevel>()) Enter();
    const int stamina = Stamina();
    Click("start_btn");
    game.Run(3s);
    ASSERT_TRUE(window->Battle_obj->Fighting());
    leave();
    game.Run(3s);
    EXPECT_EQ(Stamina(), stamina - 1);
    EXPECT_EQ(Cave::Level(), 1);
    EXPECT_EQ(Pearls(), pearls);
  }
}

TEST_F(CaveTest, WhoeverLeavesTheFallenBossKeepsTheReward) {
  Enter(40);
  const int pearls = Pearls();
  Click("start_btn");
  // Waits for the stage to count up, not for the settlement as Ends does, so the window closes as
  // soon as the victory counts.
  ASSERT_TRUE(game.RunUntil([] { return Cave::Level() == 2; }));
  window->ClosePanel();
  game.Run(3s);
  EXPECT_EQ(Cave::Level(), 2);
  EXPECT_EQ(Pearls(), pearls + Cave::Row(1).awardId[1]);
}

TEST_F(CaveTest, ARewardPaidTwiceFliesToItsCounters) {
  // Set before Enter, which builds the name of the stage button from Cave::Level().
  Cave::Data().levelId = 10;
  Enter(40);
  const int pearls = Pearls();
  Click("start_btn");
  ASSERT_TRUE(Ends());
  Click("Twice_btn");
  const auto* gains = game.Showing<UIMain>()->m_GetMultiItemParent.get();
  EXPECT_TRUE(game.RunUntil([&] { return gains->ChildCount() > 0; })) << "after the video";
  EXPECT_EQ(Pearls(), pearls + 2 * Cave::Row(10).awardId[1]);
  EXPECT_FALSE(game.Showing<PlayNewLevel>()) << "it would hide them";
}

TEST_F(CaveTest, WhoLeavesWhileACardTurnsOverFindsItsFaceInTheNextFight) {
  Enter();
  GMCardItem& card = *window->Battle_obj->topCards[0];
  card.TurnOver(true, 1);
  game.Run(0.1s);
  // Comes 0.1 s into the turn, while the card is between its sides. The second afterwards gives a
  // turn that wasn't stopped the time to show the wrong one.
  window->Battle_obj->Prepare();
  game.Run(1s);
  EXPECT_TRUE(card.mFront->ActiveSelf());
  EXPECT_FALSE(card.mBack->ActiveSelf());
}

TEST_F(CaveTest, StaminaIsntSoldAfterTheLastFight) {
  for (int level : {Cave::maxLevel, Cave::maxLevel + 1}) {
    Cave::Data().levelId = level;
    window = game.Show<PlayNewLevel>();
    EXPECT_EQ(window->MT_Btn->Object().Active(), level == Cave::maxLevel);
    window->ClosePanel();
    game.Run(0.5s);
  }
}

TEST_F(CaveTest, WithoutStaminaTheStoreOfItOpens) {
  Enter();
  Cave::Data().levelVit = 0;
  Click("start_btn");
  EXPECT_FALSE(window->Battle_obj->Fighting());
  GlobalFunction::AddProp(StaticValue::GlobPropID, 100);
  Click("VitGet_btn");
  EXPECT_EQ(Stamina(), 5);
}

TEST_F(CaveTest, HeroesFindPearlsWhileNobodyLooks) {
  Exploration::OnHook(); // off they go
  // One second more than a minute, and the find must be exactly one Rate().
  game.Run(61s);
  Exploration::OnHook();
  EXPECT_EQ(Exploration::Found(), Exploration::Rate());
  const int pearls = Pearls();
  EXPECT_EQ(Exploration::Collect(), Exploration::Rate());
  EXPECT_EQ(Exploration::Collect(), 0);
  EXPECT_EQ(Pearls(), pearls + Exploration::Rate());
}

TEST_F(CaveTest, MapPiecesOpenStagesAndStayWithThePlayer) {
  Cave::Data().levelId = 11;
  EXPECT_FALSE(Cave::IsUnlockMap(11));
  // Stages 11 to 20 open at 15 pieces: with 14 nothing happens, one more opens ten at once. The
  // pieces are only counted, not spent, so 15 remain.
  GlobalFunction::AddProp(StaticValue::MapFragPropID, 14);
  EXPECT_TRUE(Cave::UnlockMap().empty());
  GlobalFunction::AddProp(StaticValue::MapFragPropID, 1);
  EXPECT_EQ(Cave::UnlockMap().size(), 10u);
  EXPECT_EQ(Cave::FirstClosed(), 21);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::MapFragPropID), 15);

  Cave::Data().levelId = 91;
  GlobalFunction::AddProp(StaticValue::MapFragPropID, 300);
  Cave::UnlockMap();
  Cave::Data().levelId = 101;
  EXPECT_EQ(Cave::FirstClosed(), 161) << "the second map has a lock of its own";
}

TEST_F(CaveTest, TheNextIslandWantsStage100AndItsPrice) {
  // Sailing does spend pieces: 320 less the price of 300 leaves the 20 checked at the end.
  GlobalFunction::AddProp(StaticValue::MapFragPropID, 320);
  Cave::Data().levelId = 100;
  EXPECT_FALSE(Cave::MaySail());
  Cave::Data().levelId = 101;
  EXPECT_TRUE(Cave::MaySail());
  window = game.Show<PlayNewLevel>();
  game.Run(1s);
  Click("ENT_Btn");
  Click("Chapter2/Choose_Btn");
  Click("yseJump_btn");
  EXPECT_EQ(PlayerDataMgr::data->unlockChapyerID, 2);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::MapFragPropID), 20);
}

TEST_F(CaveTest, WhoCameForTheIslandsAloneLeavesWithThem) {
  Cave::Data().levelId = 101;
  const auto leave = [&] {
    Click("Close_btn");
    game.Run(0.5s);
    return !UIMgr::Ins().IsOpen("PlayNewLevel");
  };
  // Opened straight at the islands, so a single Close_btn must close the whole window.
  game.Show<PlayNewLevel>()->ShowWayOn();
  EXPECT_TRUE(leave());
  game.Show<PlayNewLevel>();
  Click("ENT_Btn");
  EXPECT_FALSE(leave()) << "who came through the cave is back in it";
}

TEST_F(CaveTest, TheGuideLeadsTheFirstHeroIntoItsFirstFight) {
  PlayerDataMgr::GetGuideRateDic().Remove(int(GuideStep::guide_hole));
  GMData::AddCard(int(CardNpcType::Baker));
  ASSERT_TRUE(game.RunUntil([] { return GuideMgr::Leads(); }));
  // The limit of 40 taps makes a guide that is stuck fail the test instead of running forever.
  for (int taps = 0; GuideMgr::Leads() && taps < 40; ++taps) {
    game.Run(1s);
    const auto* guide = game.Showing<NovicGuidePanel>();
    if (guide && guide->Spotlight->Object().Active()) game.Tap(*UIMgr::Ins().Element(GuideMgr::NextToFight().element));
    else game.Tap({360, 640}); // goes on with the talk
  }
  EXPECT_FALSE(GuideMgr::Leads());
  window = game.Showing<PlayNewLevel>();
  ASSERT_TRUE(window);
  EXPECT_TRUE(window->Battle_obj->Fighting());
}

} // namespace
} // namespace Orbek
