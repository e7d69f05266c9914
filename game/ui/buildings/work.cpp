#include "game/ui/buildings/work.h"
#include "engine/core/format.h"
#include "engine/ui/text.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/villagers/ai_fsm_control.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"

namespace Orbek {

namespace {
size_t BuildersOf(const BuildingBase& building) {
  const auto builds = [](const auto& villager) { return villager && villager->IsBuild(); };
  return building._MonkeyHelp().size() + building.m_NpcHelp().size() +
         size_t(std::ranges::count_if(building._MonkeyGarr, builds));
}
} // namespace

void ShowWork(Component& owner, Image& bar, const BuildingBase& building, float seconds) {
  if (seconds > 0) Tween(owner).Fill(bar, WorkDone(building), seconds);
  else bar.SetFillAmount(WorkDone(building));
}
std::string Builders(const BuildingBase& building) {
  const size_t present = BuildersOf(building); // hired hands need no place
  return Format("{0}/{1}", present, std::max(present, size_t(building.m_Construction())));
}
bool NobodyBuilds(const BuildingBase& building) { return BuildersOf(building) == 0; }
void ShowIfNobodyBuilds(SceneObject& line, const BuildingBase& building) {
  line.SetActive(NobodyBuilds(building));
  const TextName words = AIMgr::Ins().ISMonkeyNum(1) ? texts::t10::site_idle : texts::t10::no_builders;
  line.GetBelow<Text>(true)->Set(LanguageMgr::GetNewTranstion(words));
}

} // namespace Orbek
