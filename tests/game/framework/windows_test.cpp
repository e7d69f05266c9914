// Windows as players meet them: they open, close by themselves or at a tap, and close once.
#include "engine/content/content.h"
#include "engine/ui/group.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/video_card.h"
#include "game/framework/world_ui_panel.h"
#include "game/spare/frame_animation.h"
#include "game/ui/small/introduce.h"
#include "game/ui/small/pop_anim.h"
#include "tests/game/game_test.h"

namespace Orbek {

TEST_F(GameTest, ATipClosesByItselfAfterTwoSeconds) {
  UITips* tip = game.Show<UITips>({.showTxt = "hello"});
  ASSERT_TRUE(tip);
  EXPECT_EQ(tip->Tips_Text->Get(), "hello");
  game.Run(0.5s);
  EXPECT_EQ(tip->Get<Group>()->opacity, 1);
  game.Run(1.4s);
  EXPECT_TRUE(game.Showing<UITips>());
  game.Run(0.2s);
  EXPECT_FALSE(game.Showing<UITips>());
  game.Show<UITips>({.showTxt = "the next one, while the last one fades"});
  game.Run(1.9s);
  EXPECT_TRUE(game.Showing<UITips>());
  game.Run(1.2s);
  EXPECT_FALSE(tip->Object().Active());

  game.Show<UITips>({.showTxt = "", .m_isHonorTip = true});
  game.Run(0.5s);
  game.Tap(*tip->m_HonorTipObj); // or at a tap
  EXPECT_FALSE(game.Showing<UITips>());
}

// Names of the open windows, but for those that are always there.
struct WindowsTest : GameTest {
  std::string Open() {
    std::string names;
    for (const char* name : {"UITips", "UIIntroduce", "UIPopAnim", "VideoCard"})
      if (UIBase* window = UIMgr::Ins().GetUIByAllUIDic(name); window && UIMgr::Ins().IsOpen(name))
        names += std::string(names.empty() ? "" : " ") + name;
    return names;
  }
};

TEST_F(WindowsTest, OpeningOneMayCloseOthers) {
  game.Show<WorldUIPanel>();
  UIIntroduce& first = *game.Show<UIIntroduce>({.m_Tittle = "first"});
  EXPECT_EQ(game.Show<UIIntroduce>({.m_Tittle = "second"}), &first); // an open one isn't shown again
  EXPECT_EQ(first.m_TittleStrText->Get(), "first");
  game.Show<UIPopAnim>();
  EXPECT_EQ(Open(), "UIIntroduce UIPopAnim");
  EXPECT_EQ(UIMgr::Ins().GetShowUICount(), 0); // all of them are often there

  UIPopAnim& pop = *game.Showing<UIPopAnim>();
  pop.uiLevel = UILevel::Bottom;
  UIMgr::Ins().PreLoadUI("VideoCard");
  UIBase& card = *UIMgr::Ins().GetUIByAllUIDic("VideoCard");
  card.showMode = UIShowMode::HideAllExceptTop;
  game.Show<VideoCard>();
  EXPECT_EQ(Open(), "UIPopAnim VideoCard");
  UIMgr::Ins().HideUI<VideoCard>([&] { EXPECT_EQ(Open(), "UIPopAnim VideoCard"); });
  card.showMode = UIShowMode::HideAll;
  game.Show<VideoCard>();
  EXPECT_EQ(Open(), "VideoCard");
  EXPECT_TRUE(game.Showing<WorldUIPanel>()) << "the signs over the island stay";

  EXPECT_TRUE(UIMgr::Ins().IsCanShowUI<UITips>({}, {"VideoCard"}));
  game.Show<UIPopAnim>();
  EXPECT_FALSE(UIMgr::Ins().IsCanShowUI<UITips>({.showTxt = "at last"}, {"VideoCard"}));
  UIMgr::Ins().HideUI<UIPopAnim>();
  EXPECT_EQ(Open(), "UITips VideoCard");
  EXPECT_EQ(game.Showing<UITips>()->Tips_Text->Get(), "at last");

  UIMgr::Ins().Unload<UITips>();
  EXPECT_EQ(Open(), "VideoCard");
  ASSERT_TRUE(game.Show<UITips>({.showTxt = "anew"}));
  game.Showing<UITips>()->Object().Destroy(); // without a word to the manager
  EXPECT_TRUE(game.Show<UITips>({.showTxt = "once more"}));
}

TEST_F(WindowsTest, PicturesThatPlayOnceHideAfterTheLast) {
  SceneObject& pictures = UIMgr::Ins().levels[int(UILevel::View)]->AddChild("pictures");
  pictures.Add<Image>();
  FrameAnimation& animation = pictures.Add<FrameAnimation>();
  animation.loop = false;
  animation.rate = 10;
  int ended = 0;
  animation.ended.Listen(animation, [&] { ++ended; });
  animation.Play("loading");
  const std::chrono::duration<double> length(0.1 * double(Use<Content>().All("loading", "sprite").size()));
  game.Run(length - 0.05s);
  EXPECT_TRUE(pictures.Active());
  game.Run(0.1s);
  EXPECT_FALSE(pictures.Active());
  EXPECT_EQ(ended, 1);
}

TEST_F(WindowsTest, AWordRisesInItsWindow) {
  SceneObject& word = *AssetMgr::Ins().LoadGameobj("ui_iocn");
  const Ref<SceneObject> there = &word;
  word.SetParent(*UIMgr::Ins().levels[int(UILevel::View)], false);
  game.Run(0.5s);
  EXPECT_NEAR(word.transform.LocalPosition().y, 55, 5);
  game.Run(0.6s);
  EXPECT_FALSE(there);
}

// Its buttons may pay something.
TEST_F(WindowsTest, AClosingWindowHearsNoSecondTap) {
  VideoCard& card = *game.Show<VideoCard>();
  game.Run(0.5s);
  int taps = 0;
  game.GetWorld().clock.Pause(card); // a window that stops the game still opens and closes
  card.Close_Btn->clicked.Listen(card, [&] {
    ++taps;
    card.ClosePanel();
  });
  game.Tap(card.Close_Btn->Object());
  EXPECT_TRUE(card.Object().Active()); // still fading
  game.Tap(card.Close_Btn->Object());
  EXPECT_EQ(taps, 1);
  game.Run(0.5s);
  EXPECT_FALSE(card.Object().Active());
  game.Show<VideoCard>();
  game.Run(0.5s);
  game.Tap(card.Close_Btn->Object());
  EXPECT_EQ(taps, 2);
}

} // namespace Orbek
