#include "game/devtools/test_input.h"
#include "engine/core/format.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/ui/immediate.h"
#include "engine/ui/text_input.h"
#include "game/buildings/building_mgr.h"
#include "game/devtools/game_command.h"
#include "game/framework/chapter_scene.h"
#include "game/framework/game_config.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/map/map_res.h"
#include "game/map/wm_mgr.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {
namespace {

// Everybody but those who work in such a building.
template <class Act> void ForAllBut(BuildFunType there, Act act) {
  for (const auto& one : std::vector(AIMgr::Ins()._AllAI))
    if (const BuildingBase* at = one->WorkBuilding(); !at || at->m_BuildFunType() != there) act(*one);
}

const std::map<std::string, void (*)()> Keys = {
    {"Q", [] { UIMgr::Ins().ShowUI("PlayNewLevel"); }},
    {"W",
     [] {
       for (int resource = 1; resource <= 6; ++resource) GlobalFunction::GetPropAni(resource, 10000);
     }},
    {"B", [] { GameEventSystem::OnNews("来了两个人啊"); }},
    {"S", [] { GlobalFunction::AddProp(1, 500, true); }},
    {"T", [] { ForAllBut(BuildFunType::Canteen, [](auto& one) { one._eatValue = -1; }); }},
    {"R", [] { ScriptCommand::Play("need", "sleep -1"); }},
    {"E", [] { ForAllBut(BuildFunType::Hospital, [](auto& one) { one._HealthValue = -1; }); }},
    {"D",
     [] {
       for (const auto& one : std::vector(AIMgr::Ins()._AllAI)) one->Wish(FSMStateType::Death, DeathType::eat);
     }},
    {"J", [] { ForAllBut(BuildFunType::Hospital, [](auto& one) { one.Hurt(); }); }},
    {"O", [] { GMData::Data().mDayData.dayCd = 2; }},
    {"X",
     [] {
       for (const Grld& cell : WMMgr::Ins().GetNullGrld())
         LogInfo(Format("最后一个空格子{0}   {1}", cell._index_x, cell._index_z));
     }},
};

bool Typing() {
  const auto inputs = World::Get().Persistent().GetAllBelow<TextInput>();
  return std::any_of(inputs.begin(), inputs.end(), [](const TextInput* input) { return input->Editing(); });
}

// The buttons stand below one another.
struct Column {
  float x = 0, width = 160;
  float y = 100;
  bool Press(const std::string& text) { return Use<Immediate>().Button({x, (y += 44) - 44, width, 40}, text); }
  void Toggle(const std::string& name, SceneObject* object) {
    if (object && Press((object->ActiveSelf() ? "关闭" : "打开") + name)) object->SetActive(!object->ActiveSelf());
  }
};

} // namespace

void TestInput::OnFrame() {
  if (!GameConfig::IsDebugModel() || !InChapter()) return;
  for (auto& [key, act] : Keys)
    if (Use<Input>().KeyPressed(key) && !Typing()) act();
  DeBugtest();
}

void TestInput::DeBugtest() {
  Column column;
  if (column.Press(isOpenDebugtest ? "关闭性能测试按钮" : "打开性能测试按钮")) isOpenDebugtest = !isOpenDebugtest;
  if (!isOpenDebugtest) return;
  if (column.Press(isOpenBuildDes ? "关闭建筑单个编辑" : "打开建筑单个编辑")) isOpenBuildDes = !isOpenBuildDes;
  const auto& buildings = BuildingMgr::Ins().m_AllBuilds;
  for (const bool show : {false, true})
    if (column.Press(show ? "打开所有建筑" : "隐藏所有建筑"))
      for (const auto& building : buildings) building->Object().SetActive(show);
  const auto& scene = SceneReferenceMgr::Ins();
  column.Toggle("所有数", &EditorMapMgr::Ins().Object());
  column.Toggle("云", scene.m_YunObj.get());
  column.Toggle("所有AI", scene.m_AllAIObj.get());
  if (!isOpenBuildDes) return;
  Column each{.x = 170, .width = 220};
  for (const auto& building : buildings)
    each.Toggle(LanguageMgr::GetNewTranstion(building->m_DataInfo().Name), &building->Object());
}

} // namespace Orbek
