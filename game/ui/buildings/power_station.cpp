/*
 * Shows and raises one level kept in the player's data, not in the building. Each row of the
 * PowerStation table holds the power of its level and the price of leaving it, and the table's end
 * is the highest level. Show() and Upgrade() both ask HasNext() before they rely on a further row.
 */
#include "game/ui/buildings/power_station.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/defence_tables.h"
#include "texts/10.h"
#include "texts/153.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BaseBuildUpgradePanel)
namespace {

// A reference into the player's data, so incrementing it changes the stored level itself.
int& NowLev() { return GMData::Data()._UIMainData.powerLev; }
const PowerStation_PropertyBase& Row(int level) { return PowerStation_DataGetter::GetDataByID(level); }
bool HasNext() { return PowerStation_DataGetter::GetData().Has(NowLev() + 1); }

} // namespace

void BaseBuildUpgradePanel::OnCreate() {
  UpgradeBtn->clicked.Listen(*this, [this] { Upgrade(); });
}

void BaseBuildUpgradePanel::Show() {
  const bool more = HasNext();
  const int power = Row(NowLev()).AddPowerNum;
  LevText->Set(LanguageMgr::GetNewTranstion(texts::t56::boat_trim, NowLev()));
  PowerText->Set(LanguageMgr::GetNewTranstion(texts::t153::power, power));
  TotalPowerText->Set(LanguageMgr::GetNewTranstion(texts::t153::total,
                                                   MathToolss::GetLongString(GMData::Data()._UIMainData.prosperity)));
  AddPowerText->Object().SetActive(more);
  Material->Object().SetActive(more);
  UpgradeBtn->Object().SetActive(more);
  if (!more) return;
  // Rows hold totals, so the gain is a difference: 50 now and 65 at the next level show "+15".
  AddPowerText->Set("+" + ToText(Row(NowLev() + 1).AddPowerNum - power));
  Material->Set(Row(NowLev()).NeedMaterialID, Row(NowLev()).NeedMaterialNum);
  // Asked only after Set(), because the answer concerns the price just given to it.
  UpgradeBtn->grey = !Material->Enough();
}

void BaseBuildUpgradePanel::Upgrade() {
  if (!HasNext()) return;
  if (!GlobalFunction::UseProp(Row(NowLev()).NeedMaterialID, Row(NowLev()).NeedMaterialNum, true))
    return ShowGameTip(texts::t10::short_);
  // Raised only after payment, since the price is read from the row of the level being left.
  ++NowLev();
  GlobalFunction::UpDataHonor();
  Show();
}

} // namespace Orbek
