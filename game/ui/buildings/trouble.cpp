#include "game/ui/buildings/trouble.h"
#include "game/framework/language_mgr.h"
#include "game/ui/buildings/worker_row.h"
#include "texts.h"

namespace Orbek {
COMPONENT(BuildingTrouble)

void BuildingTrouble::Show() {
  const auto& behaviour = *Building().m_BuildInfoBase;
  const bool frozen = behaviour.g_isFrozen();
  const bool nobody = BuildPeopleItem::Places(Building()) > 0 && behaviour.g_CurrMonkeyNum() == 0;
  Frozen->SetActive(frozen);
  Trouble->SetActive(!frozen && nobody);
  Brings->SetActive(!frozen && !nobody);
  TroubleText->Set(LanguageMgr::GetNewTranstion(texts::t56::nobody));
}

} // namespace Orbek
