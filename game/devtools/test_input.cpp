/*
 * Lets developers try things by key, by tap and by a column of buttons, in the debug model and
 * inside a chapter. OnFrame runs the act of a pressed key, has GiftTaps look for new windows, and
 * then goes through the buttons. These are named anew on every frame and answer in the same call,
 * so the two flags are the whole state kept between frames.
 */
#include "game/devtools/test_input.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/ui/text_input.h"
#include "game/buildings/building_mgr.h"
#include "game/devtools/build_buttons.h"
#include "game/devtools/button_column.h"
#include "game/framework/game_config.h"
#include "game/framework/game_event_system.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/map/grid_map_mgr.h"
#include "game/map/map_res.h"
#include "game/map/map_view_mgr.h"
#include "game/map/wm_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_command.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/main/ui_main.h"
#include "game/ui/store/ui_res_eff.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {

// Everybody but those who work in such a building.
template <class Act> void ForAllBut(BuildFunType there, Act act) {
  // Walks a copy, because an act may change the list of villagers. One without a workplace is
  // included.
  for (const auto& one : std::vector(AIMgr::Ins()._AllAI))
    if (const BuildingBase* at = one->WorkBuilding(); !at || at->m_BuildFunType() != there) act(*one);
}

const std::map<std::string, void (*)()> Keys = {
    {"Q", [] { UIMgr::Ins().ShowUI("PlayNewLevel"); }},
    {"W",
     [] {
       for (int resource = 1; resource <= 6; ++resource) GlobalFunction::GetPropAni(resource, 10000);
     }},
    {"B",
     [] {
       if (UIMain* main = UIMgr::Ins().GetUIByShowingUIDic<UIMain>()) main->OnPopBtn();
       GameEventSystem::OnNews("来了两个人啊");
     }},
    {"S",
     [] {
       UIResEff::SetEffShow(StaticValue::DiamPropID, 500);
       GlobalFunction::AddProp(StaticValue::DiamPropID, 500, true);
     }},
    {"T", [] { ForAllBut(BuildFunType::Canteen, [](auto& one) { one._eatValue = -1; }); }},
    {"R", [] { ScriptCommand::Play("need", "sleep -1"); }},
    {"E", [] { ForAllBut(BuildFunType::Hospital, [](auto& one) { one._HealthValue = -1; }); }},
    {"D",
     [] {
       // A copy again: a death may take a villager out of the list during the loop.
       for (const auto& one : std::vector(AIMgr::Ins()._AllAI)) one->Wish(FSMStateType::Death, DeathType::eat);
     }},
    {"J", [] { ForAllBut(BuildFunType::Hospital, [](auto& one) { one.Hurt(); }); }},
    {"O", [] { GMData::Data().mDayData.dayCd = 2; }},
    {"X",
     [] {
       // Looks for cells that WMMgr lists as empty while the grid says they can't be occupied.
       // Each gets an object at its place, named after its two indices. The objects stay, so
       // another press adds a second set.
       for (const Grld& cell : WMMgr::Ins().GetNullGrld()) {
         LogInfo(Format("最后一个空格子{0}   {1}", cell._index_x, cell._index_z));
         const MapGrid* grid = GridMapMgr::Ins().GetMapGrid(cell._index_x, cell._index_z);
         if (!grid || grid->m_isCanOccupy()) continue;
         SceneObject& mark = World::Get().Scene().AddChild(Format("格子{0}={1}", cell._index_x, cell._index_z));
         mark.transform.SetPosition(grid->m_GridPointPos);
       }
     }},
};

// Letters written into a text field are not meant as commands.
bool Typing() {
  const auto inputs = World::Get().Persistent().GetAllBelow<TextInput>();
  return std::any_of(inputs.begin(), inputs.end(), [](const TextInput* input) { return input->Editing(); });
}

} // namespace

void TestInput::OnFrame() {
  if (!GameConfig::IsDebugModel() || !InChapter()) return;
  for (auto& [key, act] : Keys)
    if (Use<Input>().KeyPressed(key) && !Typing()) act();
  gifts_.Look();
  if (!InputTestMgr::isCloseBuildTest) DeBugtest();
  if (InputTestMgr::g_DebugBuild()) ShowBuildButtons();
}

void TestInput::DeBugtest() {
  ButtonColumn column;
  // The caption names what the press will do, so it is chosen from the flag before the flag
  // changes.
  if (column.Press(isOpenDebugtest ? "关闭性能测试按钮" : "打开性能测试按钮")) isOpenDebugtest = !isOpenDebugtest;
  // While closed, the first button is the only one, and it opens the rest.
  if (!isOpenDebugtest) return;
  if (column.Press(isOpenBuildDes ? "关闭建筑单个编辑" : "打开建筑单个编辑")) isOpenBuildDes = !isOpenBuildDes;
  const auto& buildings = BuildingMgr::Ins().m_AllBuilds;
  for (const bool show : {false, true})
    if (column.Press(show ? "打开所有建筑" : "隐藏所有建筑"))
      for (const auto& building : buildings) building->Object().SetActive(show);
  const auto& scene = SceneReferenceMgr::Ins();
  column.Toggle("所有数", &EditorMapMgr::Ins().Object());
  column.Toggle("云", scene.m_YunObj.get());
  column.Toggle("云雾", &MapViewMgr::Ins().Object());
  column.Toggle("所有AI", scene.m_AllAIObj.get());
  if (!isOpenBuildDes) return;
  // A second column further right, so that the long list of buildings doesn't run into the first.
  ButtonColumn each{.x = 170, .width = 220};
  for (auto& [kind, those] : BuildingMgr::Ins().m_FunctionIDToBuild)
    if (!those.empty() && each.Press(Format("显示/隐藏类型{0}", int(kind))))
      for (const auto& building : those) building->Object().SetActive(!building->Object().ActiveSelf());
  for (const auto& building : buildings)
    each.Toggle(LanguageMgr::GetNewTranstion(building->m_DataInfo().Name), &building->Object());
}

} // namespace Orbek
