// Whatever looks like a button can be pressed: nothing lies over it, and nothing breaks.
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "game/buildings/building_mgr.h"
#include "game/scene/ware_house_select.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/state/static_value.h"
#include "game/villagers/ai_mgr.h"
#include "tests/game/game_test.h"

namespace Orbek {
namespace {

struct EveryButtonTest : GameTest, testing::WithParamInterface<const char*> {
  void SetUp() override {
    for (auto& [step, done] : PlayerDataMgr::GetGuideRateDic()) done = true;
    for (int kind : {StaticValue::m_WoodBuildID, StaticValue::m_HomeBuildID, StaticValue::m_CanteenBuildID})
      Build(kind);
    AIMgr::Ins().Settle();
    GlobalFunction::AddProp(StaticValue::WoodPropID, 100, true);
    GMData::AddCard(1001);
  }
  static void Build(int kind) {
    auto& all = BuildingMgr::Ins();
    all.CreatBuild(kind);
    const Ref<BuildingBase> building = all.m_CurrOperation;
    ASSERT_TRUE(all.Affirem());
    building->QuickCreatComplete();
  }
  void Open(const std::string& window) {
    const std::map<std::string, int> kinds = {{"UIWareHouse", StaticValue::m_WoodBuildID},
                                              {"HomeBuild", StaticValue::m_HomeBuildID},
                                              {"UICanteen", StaticValue::m_CanteenBuildID},
                                              {"UIFireBuild", StaticValue::m_LightBuildID},
                                              {"UIBaseBuild", StaticValue::m_BaseBoatBuildID}};
    if (const auto kind = kinds.find(window); kind != kinds.end()) {
      if (BuildingMgr::Ins().OfID(kind->second).empty()) Build(kind->second); // it was taken down
      BuildingMgr::Ins().OfID(kind->second).front()->OnPlayerLickBuild();
    } else UIMgr::Ins().ShowUI(window);
    game.Run(1s);
  }
  void Close() {
    EXPECT_TRUE(game.RunUntil([] { return !UIMgr::Ins().IsOpen("VideoCard"); }));
    UIMgr::Ins().HideUI("UIIntroduce");
    UIMgr::Ins().HideAllUI_oftenShow();
    UIMgr::Ins().Unload(GetParam()); // whatever was opened in it
    WareHouseResSelect::CloseWareHouseSelectObj();
    if (BuildingMgr::Ins().g_IsSelectPattern()) BuildingMgr::Ins().Cancle();
    game.Run(1s);
  }

  // In sight, and meant to be seen: what only catches taps beside a window doesn't shrink.
  static bool ToPress(const Button& button) {
    if (!button.Object().Active() || !button.Interactable() || button.shrink == 1) return false;
    const Rect& rect = *Rect::Of(button.Object());
    const vec3 middle = button.Where().ToWorld({rect.LocalArea().Center(), 0});
    const vec2 seen = ToScreen(rect, middle), screen = Use<Input>().ScreenSize();
    if (!Area{vec2(0), screen}.Contains(seen)) return false;
    for (const Rect* above = rect.Above(); above; above = above->Above())
      if (above->GetParts().mask && !above->Contains(middle)) return false;
    return true;
  }
};

TEST_P(EveryButtonTest, AnswersAFinger) {
  const std::string window = GetParam();
  int pressed = 0;
  for (size_t i = 0;; ++i) {
    Open(window);
    UIBase* open = UIMgr::Ins().GetUIByAllUIDic(window);
    ASSERT_TRUE(open && UIMgr::Ins().IsOpen(window)) << window << " doesn't open";
    const auto buttons = open->Object().GetAllBelow<Button>(true);
    if (i >= buttons.size()) break;
    if (!ToPress(*buttons[i])) continue;
    const std::string path = buttons[i]->Object().Path();
    bool answered = false;
    const Span whileTried;
    buttons[i]->clicked.Listen(whileTried, [&] { answered = true; });
    game.Tap(buttons[i]->Object());
    EXPECT_TRUE(answered) << path << " can't be reached";
    ++pressed;
    game.Run(0.5s);
    Close();
  }
  EXPECT_GT(pressed, 0);
}
INSTANTIATE_TEST_SUITE_P(Windows, EveryButtonTest,
                         testing::Values("UIMain", "UIBuCreat", "UIPeopleMgr", "UIPeopleMgrTip", "UIGameData",
                                         "UISetting", "UISearchPop", "UIDeathTipsPanel", "UIWareHouse", "HomeBuild",
                                         "UICanteen", "UIOutlineMgr", "UIOutline", "UITaskPanel", "StorePanel",
                                         "A_NewTey", "UIRoleCard", "UIDailySignPop", "UIDiamondShop", "PlayNewLevel",
                                         "UIFireBuild", "UIBaseBuild"),
                         [](const auto& window) { return std::string(window.param); });

} // namespace
} // namespace Orbek
