/*
 * Prices the work left on a building and, once that is paid, adds endurance to it. Price() depends
 * on the present progress, and Buy() asks for it anew at the moment of payment.
 */
#include "game/ui/buildings/finish_now.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include <cmath>

namespace Orbek {

bool FinishNow::Offered() {
  const auto& boat = BuildingMgr::Ins().m_BoatBuild;
  return boat && boat->g_BuildLevel() >= Const_DataGetter::Data().AddSpeedBuildUnlockLevel;
}

// The work that is left costs whole quarters of the full price.
int FinishNow::Price(const BuildingBase& building) {
  const auto& constants = Const_DataGetter::Data();
  const auto needed = float(building.m_CreatEndurance()), done = float(building.m_CurrEndurance());
  // Guards the division below; a building that needs no work costs nothing.
  if (needed <= 0) return 0;
  // Rounded up: with 30 of 100 done, 2.8 quarters are left and 3 are charged, so at 10 a quarter
  // the price is 30.
  const double quarters = std::ceil(4.0 * ((needed - done) / needed));
  const float quarter = (constants.AddSpeedBuildToDiamond * needed + float(constants.AddSpeedBuildInitNum)) * 0.25f;
  const int price = int(quarters * quarter);
  return KindOf(building.m_BuildFunType()).tower ? std::min(price, constants.FinishNowCost[1]) : price;
}

bool FinishNow::Buy(BuildingBase& building) {
  // Sent before the payment, so attempts that fail for lack of diamonds are reported as well.
  SDK_AD_Mgr::SendData("SpeedUp");
  if (!GlobalFunction::UseProp(Const_DataGetter::Data().FinishNowCost[0], Price(building), true)) {
    UIMgr::Ins().ShowUI("UIDiamondShop");
    return false;
  }
  building.AddEdurance(building.m_CreatEndurance());
  return true;
}

} // namespace Orbek
