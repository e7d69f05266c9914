#include "game/ui/buildings/trouble.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/language_mgr.h"
#include "game/production/production_build_info.h"
#include "game/state/global_function.h"
#include "game/tables/resource_tables.h"
#include "game/ui/buildings/worker_row.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildingTrouble)

void BuildingTrouble::Show() {
  const auto& behaviour = *Building().m_BuildInfoBase;
  const bool frozen = behaviour.g_isFrozen();
  const auto* maker = dynamic_cast<const ProductionBuildInfo*>(&behaviour);
  const bool nobody = BuildPeopleItem::Places(Building()) > 0 && behaviour.g_CurrMonkeyNum() == 0 &&
                      LightHouseBuild::WantsWorkers(Building());
  int trouble = maker ? maker->g_Trouble() : 0; // a missing resource, or a full store
  if (nobody && trouble > 0) trouble = 0;       // an empty canteen has no soup
  const bool shown = !frozen && (trouble || nobody);
  Frozen->SetActive(frozen);
  Trouble->SetActive(shown);
  if (trouble > 0) {
    TroubleIcon->SetSprite(GlobalFunction::GetSmallPropIcon(trouble));
    const auto& missing = PZBMainRes_DataGetter::GetDataByID(trouble).name;
    const TextName words = trouble == maker->HarvestResID() ? texts::t56::none_left : texts::t56::no_input;
    TroubleText->Set(LanguageMgr::GetNewTranstion(words, LanguageMgr::GetNewTranstion(missing)));
  } else {
    TroubleIcon->SetSprite("icons/warning");
    const bool full = trouble == ProductionBuildInfo::Full,
               fire = Building().m_BuildFunType() == BuildFunType::LightHouse;
    const TextName fullText = Building().g_isMaxLevel() ? texts::t56::top_store_full : texts::t56::store_full;
    TroubleText->Set(LanguageMgr::GetNewTranstion(full ? fullText : fire ? texts::t10::add_wood : texts::t56::nobody));
  }
}

} // namespace Orbek
