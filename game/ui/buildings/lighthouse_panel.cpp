/*
 * Compares the present level with the next one and estimates the building time from the endurance
 * needed and the size of the crew.
 */
#include "game/ui/buildings/lighthouse_panel.h"
#include "engine/core/rounding.h"
#include "game/framework/show.h"
#include "game/state/global_function.h"
#include "game/tables/villager_tables.h"

namespace Orbek {
COMPONENT(LightHousePanel)

void LightHousePanel::Show() {
  const int level = Building().g_BuildLevel();
  m_BuildLvBar->SetFillAmount(float(level) / float(Building().g_MaxLevel()));
  View->SetActive(!Building().g_isMaxLevel());
  ShowFirst(m_CurrFirs, level);
  ShowFirst(m_NextFirs, level + 1);
  const float pulse = PZBCharacterID_DataGetter::GetDataByIndex(0).buildLimit.at(1); // a second of one builder
  // At least one builder is assumed, which keeps the division below from dividing by zero.
  const float crew = pulse * float(std::max(1, Building().m_Construction()));
  // An endurance of 600 with 2 a second from each of 3 builders takes 600 / 6 = 100 seconds.
  m_UpLvTime->Set(GlobalFunction::GetTimeStr(Truncate(float(Building().m_CreatEndurance()) / crew)));
}

} // namespace Orbek
