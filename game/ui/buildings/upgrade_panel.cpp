#include "game/ui/buildings/upgrade_panel.h"
#include "engine/core/timers.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/ui/buildings/finish_now.h"
#include "game/ui/buildings/work.h"
#include "texts/10.h"
#include "texts/153.h"

namespace Orbek {
COMPONENT(BuildUpLvWindow)
COMPONENT(BuildMaxLevelWindow)

void BuildUpLvWindow::OnCreate() {
  m_UpBuildBtn->clicked.Listen(*this, [this] { UpLvBuild(); });
  m_FinishBtn->clicked.Listen(*this, [this] { FinishCreat(); });
}

void BuildUpLvWindow::OnBind() {
  Building().m_OnFillEduranceChanage.Listen(Bound(), [this] { UpdateEduranceBar(0.5f); });
}

void BuildUpLvWindow::Show() {
  Object().SetActive(!Building().g_isMaxLevel());
  const bool idle = Building().m_IsFillEndurance();
  m_UpLvMatWindow->SetActive(true);
  ShowUpLvMat();
  Rect::Of(*m_BuildingWindow)->SetHeight(Rect::Of(*m_UpLvMatWindow)->Height());
  m_UpLvMatWindow->SetActive(idle);
  m_BuildingWindow->SetActive(!idle);
  if (!idle) ShowBuildingWindow();
}

void BuildUpLvWindow::ShowUpLvMat() {
  const Refusal refusal = MayUpgrade(Building());
  const bool honor = refusal != Refusal::Fame;
  m_DeficiencyHonor->SetActive(!honor);
  m_UpLvMatsParent.Fill(honor ? Price::List(Building().AllMats()) : std::vector<Cost>());
  m_UpBuildBtn->grey = refusal != Refusal::None;
  if (honor) return;
  const std::string fame = MathToolss::GetLongString(GMData::Data()._UIMainData.prosperity);
  Honor->Set(LanguageMgr::GetNewTranstion(texts::t153::fame, "<color=short>" + fame + "</color>"));
  m_HonorNum->Set("/ " + MathToolss::GetLongString(Building().g_NextDataLvInfo()->HonorNum));
}

void BuildUpLvWindow::UpLvBuild() {
  if (!IsBound()) return;
  const Refusal refusal = OrderUpgrade(Building());
  refusal == Refusal::Goods ? Price::TellShort(m_UpLvMatsParent) : ShowRefusal(refusal);
}

void ShowRefusal(Refusal refusal) {
  if (refusal == Refusal::Top) ShowGameTip(texts::t10::top_level);
  if (refusal == Refusal::Fame) ShowHonorTip();
  if (refusal == Refusal::Goods) ShowGameTip(texts::t10::short_);
}

void BuildUpLvWindow::ShowBuildingWindow() {
  UpdateEduranceBar(0);
  ShowIfNobodyBuilds(*m_NotPeopleBuildTip, Building());
  m_HandsNum->Set(Builders(Building()));
}

void BuildUpLvWindow::UpdateEduranceBar(float seconds) {
  ShowWork(*this, *m_BuildingBar, Building(), seconds);
  m_BuildTimeDes->Set(Building().GetCurrBuildTimeStr());
  m_FinishBtn->Object().SetActive(FinishNow::Offered());
  Hands->SetActive(!FinishNow::Offered());
  m_FinishMatParent->Set(StaticValue::DiamPropID, FinishNow::Price(Building()));
}

void BuildUpLvWindow::FinishCreat() {
  if (IsBound() && !Building().m_IsFillEndurance()) FinishNow::Buy(Building());
}

void BuildMaxLevelWindow::Show() {
  Object().SetActive(Building().g_isMaxLevel());
  if (const auto* level = Building().g_DataLvInfo()) m_BuildIcon->SetSprite(level->IconABName + "/" + level->Icon);
}

} // namespace Orbek
