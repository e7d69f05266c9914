#include "game/ui/buildings/work.h"
#include "engine/ui/text.h"
#include "game/framework/language_mgr.h"
#include "game/villagers/ai_mgr.h"
#include "texts/10.h"

namespace Orbek {

void ShowIfNobodyBuilds(SceneObject& line, const BuildingBase& building) {
  line.SetActive(NobodyBuilds(building));
  const TextName words = AIMgr::Ins().ISMonkeyNum(1) ? texts::t10::site_idle : texts::t10::no_builders;
  line.GetBelow<Text>(true)->Set(LanguageMgr::GetNewTranstion(words));
}

} // namespace Orbek
