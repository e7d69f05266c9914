// From the first picture to another chapter and back.
#include "engine/core/settings.h"
#include "engine/core/timers.h"
#include "engine/world/camera.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/raycast_mgr.h"
#include "game/framework/tag_mgr.h"
#include "game/framework/tips.h"
#include "game/start/chapter_scene.h"
#include "game/start/jump_scene_panel.h"
#include "game/start/loading_panel.h"
#include "game/state/cd_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/state/usual_music.h"
#include "game/tables/static_value.h"
#include "game/ui/small/introduce.h"
#include "game/ui/small/pop_anim.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"
#include "texts/1.h"

namespace Orbek {

TEST(StartTest, TheChapterComesWhenTheRopeHasBurnt) {
  Game game(Game::NotYet);
  game.Start();
  game.Run(0.1s);
  ASSERT_TRUE(PlayerDataMgr::data); // a new game, saved at once
  EXPECT_TRUE(std::filesystem::exists(PersistentFolder() / "PlayerData.data"));
  const auto panel = [&] { return game.GetWorld().Persistent().GetBelow<LoadingPanel>(); };
  ASSERT_TRUE(panel());
  EXPECT_EQ(panel()->LoadingStr->Get(), LanguageMgr::GetNewTranstion(texts::t1::loading));
  game.Run(0.9s);
  EXPECT_NEAR(panel()->Imagebar_Img->Get(), 0.2f, 0.02f);
  EXPECT_FALSE(InChapter());
  EXPECT_TRUE(game.RunUntil([] { return World::Get().Scene().name == "Game_1"; }));
  EXPECT_EQ(panel()->load_text->Get(), "100%");
  EXPECT_NEAR(game.GetWorld().clock.Now(), 2.3, 0.1);
  EXPECT_TRUE(game.RunUntil(InChapter));
  EXPECT_FALSE(panel());
}

// On entering an island several ask for it.
TEST_F(GameTest, MusicThatPlaysDoesNotBeginAnew) {
  const auto volumes = [] {
    std::vector<float> all;
    for (const AudioSource* source : MusicMgr::Ins().Object().GetAllBelow<AudioSource>())
      all.push_back(source->Playing() ? source->Volume() : 0);
    return all;
  };
  game.Run(3s);
  const auto before = volumes();
  EXPECT_THAT(before, testing::Contains(testing::Gt(0)));
  MusicMgr::Ins().PlayMusicBG(UsualMusic());
  game.Run(0.2s);
  EXPECT_EQ(volumes(), before);
}

// What outlives an island looks at its people and buildings now and then.
TEST_F(GameTest, SailingLeavesNothingHalfGone) {
  game.Run(10s);
  Span watch;
  int looks = 0, gone = 0;
  Every(watch, 0, 0.001, [&] {
    const auto* people = AIMgr::InsIfAny();
    const auto* buildings = BuildingMgr::InsIfAny();
    if (!people || !buildings) return;
    ++looks;
    for (const auto& one : people->_AllAI) gone += !one;
    for (const auto& one : buildings->m_AllBuilds) gone += !one;
  });
  game.Show<JumpScenePanel>({.chapterID = 2});
  EXPECT_TRUE(game.RunUntil([] { return InChapter() && PlayerDataMgr::CurChapterID() == 2; }));
  EXPECT_GT(looks, 100);
  EXPECT_EQ(gone, 0);
}

TEST_F(GameTest, AChapterKeepsWhatIsItsOwn) {
  const auto sail = [&](int chapter) {
    game.Show<JumpScenePanel>({.chapterID = chapter});
    EXPECT_TRUE(game.RunUntil([&] { return InChapter() && PlayerDataMgr::CurChapterID() == chapter; }));
  };
  Span listener;
  std::vector<int> entered;
  GameEventSystem::OnMapChanage.Listen(listener, [&](int chapter) { entered.push_back(chapter); });
  GlobalFunction::AddProp(StaticValue::DiamPropID, 30);
  GlobalFunction::AddProp(StaticValue::GlobPropID, 70);
  CDMgr::Add_AllCD("nap", 500);
  CDMgr::Add_AllCD("gone", 10);
  game.Run(100s); // it was played: only the ticks count
  game.Show<UIIntroduce>({.m_Tittle = "Wood"});
  sail(2);
  const float left = CDMgr::Get_AllCD("nap", 1);
  EXPECT_NEAR(left, 395, 5);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::DiamPropID), 30); // goes along
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), 0);
  EXPECT_EQ(CDMgr::Get_AllCD("nap"), 0);
  EXPECT_FALSE(game.Showing<UIIntroduce>());
  game.Run(1s);
  EXPECT_FALSE(UIMgr::Ins().GetUIByAllUIDic<UIIntroduce>()->Object().Active());

  GlobalFunction::UseProp(StaticValue::DiamPropID, 10, true);
  game.Run(60s);
  sail(1);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::DiamPropID), 20);
  EXPECT_EQ(GlobalFunction::GetProp(StaticValue::GlobPropID), 70);
  EXPECT_NEAR(CDMgr::Get_AllCD("nap"), left - 67, 5); // with the time away
  EXPECT_FALSE(CDMgr::GetCDItem("gone"));
  EXPECT_THAT(entered, testing::ElementsAre(2, 1));
}

TEST_F(GameTest, TextsOnTheScreenFollowTheLanguage) {
  UITips& tip = *game.Show<UITips>({.showTxt = ""});
  const Text& named = *game.Show<UIPopAnim>()->textBg_Obj->GetBelow<Text>(); // by its template
  EXPECT_EQ(named.Get(), "The signal is lit!");
  Text &bound = *tip.Tips_Text, &composed = *tip.m_HonorTittle, &gone = *tip.m_HonorDes;
  const auto speak = [](int language) {
    PlayerDataMgr::data->playerGameLanguageID = language;
    LanguageMgr::ChangeLanguage();
  };
  LanguageMgr::SetTranstion(&bound, 1, 3);
  EXPECT_EQ(LanguageMgr::SetTranstion(&bound, 17, 11, {std::vector{1, 12}, 7}), "Upgrade Output to level 7");
  LanguageMgr::SetTranstion(&composed, [&] { composed.Set(LanguageMgr::GetNewTranstion(1, 52) + "!"); });
  LanguageMgr::SetTranstion(&gone, [&] { gone.Set("composed"); });
  LanguageMgr::SetTranstion(&gone, 1, 52); // the later binding counts
  speak(2);
  EXPECT_EQ(gone.Get(), "免费");
  EXPECT_EQ(named.Get(), "信号点亮了！");
  gone.Object().Destroy();
  game.Run(0.1s);
  speak(2);
  EXPECT_EQ(bound.Get(), "把产量升到 7 级");
  EXPECT_EQ(composed.Get(), "免费!");
  speak(1);
  EXPECT_EQ(bound.Get(), "Upgrade Output to level 7");

  EXPECT_EQ(LanguageMgr::GetNewTranstion(1, 0), "");
  EXPECT_TRUE(game.Logged("第二个语言下标越界: 1--1 !"));
  EXPECT_EQ(LanguageMgr::GetNewTranstion(999, 4), "");
  EXPECT_TRUE(game.Logged("第二个语言下标越界: 999-4 !"));
  EXPECT_EQ(LanguageMgr::SetTranstion(&bound, std::vector{1}), "多语言错误!");
}

// A short touch that hardly moves, on something that may be tapped, and not through a window.
TEST_F(GameTest, TapsReachBasketsAndBoxes) {
  SceneObject& basket = game.GetWorld().Scene().AddChild("basket");
  basket.tag = TagMgr::GetTag(TagType::guolan);
  basket.Add<Collider>().size = vec3(40, 0.1f, 40);
  Span listener;
  int taps = 0;
  RaycastMgr::tapped.Listen(listener, [&](SceneObject& tapped) { taps += &tapped == &basket; });
  Input& input = Use<Input>();
  struct Case {
    LayerType layer;
    float way, seconds;
    int expected;
  };
  for (const Case& c : {Case{LayerType::clickBox, 20, 0.2f, 1}, Case{LayerType::advItem, 0, 1.4f, 1},
                        Case{LayerType::clickBox, 21, 0.2f, 0}, Case{LayerType::clickBox, 0, 1.6f, 0},
                        Case{LayerType::Floor, 0, 0.1f, 0}}) {
    basket.layer = int(c.layer);
    taps = 0;
    input.Report(0, TouchPhase::Began, {360, 640});
    game.Run(0.05s);
    input.Report(0, TouchPhase::Moved, {360 + c.way, 640});
    game.Run(std::chrono::duration<double>(c.seconds));
    input.Report(0, TouchPhase::Ended, {360, 640});
    game.Run(0.05s);
    EXPECT_EQ(taps, c.expected) << "moved " << c.way << " in " << c.seconds << " s";
  }
  basket.layer = int(LayerType::clickBox);
  UITips& tip = *game.Show<UITips>({.showTxt = "A word that lies over the basket"});
  game.Run(0.5s);
  game.Tap(tip.Tips_Text->Object());
  EXPECT_EQ(taps, 0);
  EXPECT_FALSE(game.Showing<UITips>()); // the tap was for the tip
  game.Show<UIIntroduce>({.m_Tittle = "Wood"});
  game.Run(0.5s);
  game.Tap(vec2(360, 640));
  EXPECT_EQ(taps, 0);
  EXPECT_FALSE(game.Showing<UIIntroduce>());
  game.Run(0.5s);
  game.Tap(vec2(360, 640));
  EXPECT_EQ(taps, 1);
}

} // namespace Orbek
