/*
 * Draws one track through a BuildEfficiency made anew at each binding, and leaves it to MayUpgrade
 * and OrderUpgrade to judge the next step. Show() hides the whole object when the building has no
 * such track, and otherwise refreshes bars, icon, texts and button. The last icon and stage are
 * remembered, so that a change is animated but a first display isn't. A successful upgrade ends in
 * another Show().
 */
#include "game/ui/buildings/efficiency_item.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/ui/buildings/efficiency_look.h"
#include "game/ui/buildings/value_icon.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(BuildEffItem)

void BuildEffItem::OnCreate() {
  m_UpLvBtn->clicked.Listen(*this, [this] { UpLvEff(); });
  m_UpLvBtn->repeats = true;
}

void BuildEffItem::OnBind() {
  track_ = std::make_unique<BuildEfficiency>(Building(), minor ? BuildEfficiency::Minor : BuildEfficiency::Main);
  // Emptied so that the next Show() sets bar and icon at once, instead of animating from the
  // building shown before.
  m_CurrShowIcon.clear();
  m_IconChanageEff->CloseEff();
}

void BuildEffItem::Show() {
  Object().SetActive(track_->Exists());
  if (!track_->Exists()) return;
  ShowBars(); // asks whether an icon has been shown
  ShowIcon();
  LanguageMgr::SetTranstion(m_EffName.get(), track_->g_MainCommonData().Name, {});
  m_EffLv->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, track_->g_EfficientLv()));
  ShowTarger();
  ShowCurrAdd();
  ShowUpLvBtn();
}

void BuildEffItem::ShowIcon() {
  const auto& step = track_->g_MainCommonData();
  // An unchanged icon ends here, so a mere refresh doesn't play the effect again.
  if (m_CurrShowIcon == step.Icon) return;
  if (!m_CurrShowIcon.empty()) m_IconChanageEff->PlayEff();
  m_CurrShowIcon = step.Icon;
  m_EffIcon->SetSprite(step.IconFolder + "/" + step.Icon);
}

void BuildEffItem::ShowBars() {
  const float done = track_->StageDone();
  if (m_CurrShowIcon.empty()) m_EffLvBar->SetFillAmount(done);
  else if (done != shown_) Tween(*this).Fill(m_EffLvBar, done, 0.5f);
  shown_ = done;
  // Divided as floats, so level 3 of 10 fills 0.3 of the bar. The maximum counts as at least 1,
  // against a division by zero.
  m_EffLvBigBar->SetFillAmount(float(track_->g_EfficientLv()) / float(std::max(1, track_->g_EffMaxLv())));
}

void BuildEffItem::ShowTarger() {
  const auto extra = track_->TargetExtra();
  m_TargetPropertyParent->SetActive(extra && track_->g_EfficientLv() != track_->g_EffMaxLv());
  const auto look = EfficiencyLook::Of(Building().g_BuildID(), track_->side);
  m_TargetPropertyIcon->SetSprite(ValueIcon::Of(extra.factor > 0 ? look.icon : look.places, Building().m_DataInfo()));
  m_TargetPropertyDes->Set(look.Write(extra));
}

void BuildEffItem::ShowCurrAdd() {
  const auto look = EfficiencyLook::Of(Building().g_BuildID(), track_->side);
  m_ShowPropertyIcon->SetSprite(ValueIcon::Of(look.icon, Building().m_DataInfo()));
  m_ShowPropertyCurrNum->Set(look.Write(Building(), *track_));
}

void BuildEffItem::ShowUpLvBtn() {
  const Refusal refusal = MayUpgrade(*track_);
  // Missing goods still count as open: the price stays visible and only the button turns grey. Any
  // other refusal swaps the price for its reason.
  const bool open = refusal == Refusal::None || refusal == Refusal::Goods;
  m_CanUpObj->Object().SetActive(open);
  m_CanNotUpObj->SetActive(!open);
  if (open) m_CanUpObj->Set(track_->g_MainCommonData().UpLvMatID, track_->g_MainCommonData().UpLvMatNum);
  else if (refusal == Refusal::Top) LanguageMgr::SetTranstion(m_UnLockDesStr.get(), texts::t10::top_level, {});
  else LanguageMgr::SetTranstion(m_UnLockDesStr.get(), texts::t10::building_level, {Building().g_BuildLevel() + 1});
  m_UpLvBtn->grey = refusal != Refusal::None;
}

void BuildEffItem::UpLvEff() {
  // Without a bound building there is no track to pay for.
  if (!IsBound()) return;
  const Refusal refusal = OrderUpgrade(*track_);
  if (refusal == Refusal::Top) ShowGameTip(texts::t10::top_level);
  else if (refusal == Refusal::Goods) ShowGameTip(texts::t10::short_);
  else if (refusal == Refusal::None) Show(); // of the building's level the reason stands beside it
}

} // namespace Orbek
