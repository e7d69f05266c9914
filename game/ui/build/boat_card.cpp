#include "game/ui/build/boat_card.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_base.h"
#include "game/state/global_function.h"
#include "game/ui/buildings/upgrade_panel.h"
#include "game/ui/buildings/work.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(LightHouseBuildItem)
namespace {

BuildingBase& Boat() { return *BuildingMgr::Ins().m_BoatBuild; }
int HonorNeeded() { return Boat().g_NextDataLvInfo() ? Boat().g_NextDataLvInfo()->HonorNum : 0; }

} // namespace

void LightHouseBuildItem::OnCreate() {
  m_UpLvBtn->clicked.Listen(*this, [this] { UpLvBtn(); });
  m_NotPeopleObj->Get<Button>()->clicked.Listen(*this, [this] { // its window says who would come, and offers helpers
    Object().GetAbove<UIBase>()->ClosePanel();
    Boat().OnPlayerLickBuild();
  });
  Every(*this, 1, 1, [this] {
    if (Object().Active()) ShowItem(0.5f);
  });
}

bool LightHouseBuildItem::CanUpgrade() const { return MayUpgrade(Boat()) == Refusal::None; }
void LightHouseBuildItem::SetFirst(bool first) {
  m_UpLvBtn->Get<Image>()->SetSprite(first ? "kit/btn-primary" : "kit/btn-confirm");
}

void LightHouseBuildItem::ShowItem(float seconds) {
  const bool top = Boat().g_isMaxLevel(), building = !Boat().m_IsFillEndurance();
  const auto& row = Boat().m_DataInfo();
  const std::string level = top ? LanguageMgr::GetNewTranstion(texts::t56::max)
                                : LanguageMgr::GetNewTranstion(texts::t56::lv, Boat().g_BuildLevel());
  m_BuildName->Set(LanguageMgr::GetNewTranstion(row.Name) + "<size=24><color=good>  " + level + "</color></size>");
  m_BuildDes->Set(LanguageMgr::GetNewTranstion(row.Des));
  if (const auto* look = Boat().g_DataLvInfo()) m_BuildIcon->SetSprite(look->IconABName + "/" + look->Icon);

  m_UpLevelParent.Fill(top || building ? std::vector<Cost>() : Price::Of(Boat().AllMats(), HonorNeeded()));
  m_UpLvBtn->Object().SetActive(!top);
  m_UpLvBtn->grey = !CanUpgrade();
  m_UpLvingObj->SetActive(building);
  m_NotPeopleObj->SetActive(building && NobodyBuilds(Boat()));
  if (!building) return;
  ShowWork(*this, *m_BuildPowerBar, Boat(), seconds);
  m_BuildingTimeOrBarDes->Set(Boat().GetCurrBuildTimeStr());
}

void LightHouseBuildItem::UpLvBtn() {
  const Refusal refusal = OrderUpgrade(Boat());
  refusal == Refusal::Goods ? Price::TellShort(m_UpLevelParent) : ShowRefusal(refusal);
}

} // namespace Orbek
