/*
 * Shows an unfinished building in two halves: materials arriving, then work being done.
 * m_IsFillMats decides which half it is, and Show switches texts, bars and the finish button by
 * it. OnBind listens to the site's own events on top of those that BuildingPanel already follows,
 * and closes the window once the work is complete.
 */
#include "game/ui/build/building_site.h"
#include "engine/core/format.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/math_tools.h"
#include "game/framework/ui_base.h"
#include "game/state/global_function.h"
#include "game/ui/buildings/finish_now.h"
#include "game/ui/buildings/work.h"

namespace Orbek {
COMPONENT(CreatAndMatItem)
COMPONENT(BuildingSite)

void CreatAndMatItem::Show() {
  m_Icon->SetSprite(GlobalFunction::GetSmallPropIcon(item.resource));
  m_Num->Set(MathToolss::GetLongString(item.number));
}
void CreatAndMatItem::SetThere(bool there) {
  m_FullBg->SetActive(there);
  m_DaGou->SetActive(there);
  m_NotFullBg->SetActive(!there);
  m_Num->Object().SetActive(!there);
}

void BuildingSite::OnCreate() {
  m_FishNowBtn->clicked.Listen(*this, [this] {
    // This listener lives as long as the component, not the binding, so without IsBound a press
    // after Unbind would reach for a building that is gone.
    if (IsBound() && !Building().m_IsFillEndurance()) FinishNow::Buy(Building());
  });
}

void BuildingSite::OnBind() {
  Materials.Fill(Price::List(Building().m_CreatBuildMinorMats()));
  Materials.Pattern()->Parent()->SetActive(Materials.Count() > 0); // the first lumber camp takes nothing
  Hurry->SetActive(FinishNow::Offered());
  // A negative value makes the next Show set the bar at once instead of sliding it from the
  // previous building's progress.
  shown_ = -1;
  Every(Bound(), 1, 1, [this] { ShowPeople(); });
  for (auto* event : {&Building().m_OnFillMat, &Building().m_OnFillMatChanage, &Building().m_OnFillEduranceChanage})
    event->Listen(Bound(), [this] { Show(); });
  Building().m_OnFillEdurance.Listen(Bound(), [this] { Object().GetAbove<UIBase>()->ClosePanel(); });
}

// Counts materials by amount, not by kind. With 10 and 5 needed and 8 of the first there, it is 8
// of 15, shown as 53%.
float BuildingSite::Done() const {
  if (Building().m_IsFillMats()) return WorkDone(Building());
  int needed = 0, there = 0;
  for (auto& [material, amount] : Building().m_CreatBuildMinorMats()) {
    needed += amount;
    there += Building().m_CurrFillMats().Get(material);
  }
  return MathToolss::Division(float(there), float(needed));
}

void BuildingSite::Show() {
  const bool work = Building().m_IsFillMats();
  for (CreatAndMatItem* material : Materials.All())
    material->SetThere(work || Building().m_CurrFillMats().Get(material->item.resource) >= material->item.number);
  m_FullMatStr->SetActive(!work);
  m_FullMatBar->Object().SetActive(!work);
  m_FullEnduranceStr->SetActive(work);
  m_FullEnduranceBar->Object().SetActive(work);

  const float done = Done();
  Image& bar = work ? *m_FullEnduranceBar : *m_FullMatBar;
  // The second half starts its own bar from nothing, so the progress of the first must not be
  // compared with it.
  if (std::exchange(works_, work) != work) shown_ = -1;
  // Growth from 0.4 to 0.6 slides for half a second; a drop is set directly, and an unchanged
  // value leaves a running slide alone.
  if (done < shown_ || shown_ < 0) bar.SetFillAmount(done); // a new building, or its second half
  else if (done > shown_) Tween(*this).Fill(bar, done, 0.5f);
  shown_ = done;
  m_CurrBarDes->Set(work ? Building().GetCurrBuildTimeStr() : Format("{0}%", int(done * 100)));
  m_FishNowBtn->Object().SetActive(work);
  m_FinishMatNum->Set(std::to_string(FinishNow::Price(Building())));
  ShowPeople();
}

void BuildingSite::ShowPeople() {
  m_PeopleNumDes->Set(Builders(Building()));
  ShowIfNobodyBuilds(*m_NotPeopleBuildTip, Building());
}

} // namespace Orbek
