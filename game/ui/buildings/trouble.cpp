#include "game/ui/buildings/trouble.h"
#include "game/framework/language_mgr.h"
#include "game/production/production_build_info.h"
#include "game/ui/buildings/worker_row.h"
#include "texts.h"

namespace Orbek {
COMPONENT(BuildingTrouble)

void BuildingTrouble::Show() {
  const auto& behaviour = *Building().m_BuildInfoBase;
  const bool frozen = behaviour.g_isFrozen();
  const auto* maker = dynamic_cast<const ProductionBuildInfo*>(&behaviour);
  const int trouble = maker ? maker->g_Trouble() : 0; // a missing resource, or a full store
  const bool nobody = BuildPeopleItem::Places(Building()) > 0 && behaviour.g_CurrMonkeyNum() == 0;
  const bool shown = !frozen && (trouble || nobody);
  Frozen->SetActive(frozen);
  Trouble->SetActive(shown);
  Brings->SetActive(!frozen && !shown);
  TroubleText->Set(LanguageMgr::GetNewTranstion(trouble > 0                            ? texts::t56::no_input
                                                : trouble == ProductionBuildInfo::Full ? texts::t56::store_full
                                                                                       : texts::t56::nobody));
}

} // namespace Orbek
