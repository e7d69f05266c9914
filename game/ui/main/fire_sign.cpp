#include "game/ui/main/fire_sign.h"
#include "engine/core/timers.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/framework/language_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/ui/signs/building_tips.h"

namespace Orbek {
COMPONENT(FireSign)
namespace {

constexpr double Often = 0.5; // seconds between two looks at the fire

FireStateType State() {
  const auto& fire = BuildingMgr::Ins().m_LightHouseBuildInfo;
  return fire && !GuideMgr::Leads() ? fire->g_FireStateType() : FireStateType::BigFire;
}

} // namespace

void FireSign::OnCreate() {
  m_FireBtn->clicked.Listen(*this, [] {
    WUI_FireTip::LeadToKeepers(State() == FireStateType::HideFire ? WUI_FireTip::FireDie : WUI_FireTip::AboutFireDie);
  });
  Every(*this, 0, Often, [this] { Show(); });
}

void FireSign::Show() {
  switch (State()) {
  case FireStateType::BigFire:
    return SetBigFireTip();
  case FireStateType::MinFire:
    return SetMinFireTip();
  case FireStateType::HideFire:
    return SetHideFireTip();
  }
}

void FireSign::SetBigFireTip() { m_FireBtn->Object().SetActive(false); }
void FireSign::SetMinFireTip() {
  m_FireBtn->Object().SetActive(true);
  m_MinFireObj->SetActive(true);
  m_HideFireObj->SetActive(false);
  LanguageMgr::SetTranstion(m_FireTipDes.get(), texts::t10::fire_low);
}
void FireSign::SetHideFireTip() {
  m_FireBtn->Object().SetActive(true);
  m_MinFireObj->SetActive(false);
  m_HideFireObj->SetActive(true);
  LanguageMgr::SetTranstion(m_FireTipDes.get(), texts::t10::fire_out);
}

} // namespace Orbek
