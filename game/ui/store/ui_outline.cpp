/*
 * Shows what was earned while the player was away and pays it out doubled, and runs a second
 * window that leads on to it. ShowPanel takes the earnings once into earned_, and GetResx2 pays
 * from that copy, so the sum matches what was on display. Both windows pause the world's clock
 * while they show and raise a flag in OfflineMgr.
 */
#include "game/ui/store/ui_outline.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/ui/store/store_panel.h"
#include "game/ui/store/ui_res_eff.h"
#include "texts/27.h"

namespace Orbek {
COMPONENT(UIOutline)
COMPONENT(UIOutlineMgr)

std::string UIOutline::GetTimeStr(int minutes) {
  std::string text;
  // Parts that are zero are left out, except that 0 minutes still says so: 125 gives 2 hours 5
  // minutes, 120 only the hours.
  if (minutes >= 60) text = Format("{0} {1}", minutes / 60, LanguageMgr::GetNewTranstion(texts::t27::hour));
  if (minutes % 60 > 0 || minutes == 0)
    text +=
        Format(text.empty() ? "{0} {1}" : " {0} {1}", minutes % 60, LanguageMgr::GetNewTranstion(texts::t27::minute));
  return text;
}

std::string UIOutline::Away(int minutes) {
  constexpr int Day = 24 * 60;
  // Whole days from two on, the rest dropped: 2879 minutes still read as 47 hours 59 minutes, 3000
  // as 2 days.
  return minutes < 2 * Day ? GetTimeStr(minutes) : LanguageMgr::GetNewTranstion(texts::t27::days, minutes / Day);
}

void UIOutline::OnInit() {
  m_Getx2Btn->clicked.Listen(*this, [this] { GetResx2(); });
  m_BuyBtn->clicked.Listen(*this, [] {
    SDK_AD_Mgr::SendData("Refresh_BOT");
    StorePanel::Open(StoreType::S_Offline);
  });
}

void UIOutline::OnShow() {
  OfflineMgr::Ins().m_IsOpenOfflinePanel = true;
  InWorld().clock.Pause(Showing());
  Object().MoveLast();
  ShowPanel();
  GameEventSystem::OnBuyOfflineTimeComplete.Listen(Showing(), [this] { ShowPanel(); });
}
void UIOutline::OnHide() { OfflineMgr::Ins().m_IsOpenOfflinePanel = false; }

void UIOutline::ShowPanel() {
  earned_ = OfflineEarnings::Now();
  const bool keeper = PlayerDataMgr::GetOfflineAdmini();
  m_BuyBtn->Object().SetActive(!keeper);
  m_BuyGouObj->SetActive(keeper);
  LanguageMgr::SetTranstion(m_OffLineRevenueStr.get(),
                            earned_.storesFull ? texts::t27::stores_full : texts::t27::earned);
  m_CurrTime->Set(GetTimeStr(earned_.Counted()));
  m_CurrTimeGetDes->Set(
      Format(LanguageMgr::GetNewTranstion(texts::t27::counted), Away(earned_.away), GetTimeStr(earned_.most)));
  m_CurrSliderRatio->Set(float(earned_.Counted()) / float(std::max(1, earned_.most)));
  std::vector<Goods> all;
  for (auto& [resource, num] : earned_.resources)
    if (num > 0) all.push_back({resource, num});
  m_GetResParent.Fill(all);
  // Four goods to a row, and at least one row: 9 goods make 3 rows and a height of 920, none make
  // 632. Half the height is subtracted from the position so that the top edge stays put as the
  // panel grows.
  const float rows = std::ceil(float(std::max<size_t>(all.size(), 1)) / 4), height = 488 + 144 * rows;
  Panel->SetHeight(height); // below the gift, which makes room for a third row
  Panel->SetAnchoredPosition({0, (rows > 2 ? 304 : 268) - height / 2});
}

// The stores keep what was promised, even beyond their room.
void UIOutline::GetResx2() {
  if (Closing()) return;
  std::vector<Goods> all;
  for (auto& [resource, num] : earned_.resources)
    if (num > 0) all.push_back({resource, 2 * num});
  Give(all);
  OfflineMgr::Ins().Paid();
  ClosePanel();
  ShowGains(all);
}

void UIOutlineMgr::OnInit() { ClosedBy({m_CloseBtn}); }
void UIOutlineMgr::OnShow() {
  OfflineMgr::Ins().m_IsOpenOfflineMgrPanel = true;
  InWorld().clock.Pause(Showing());
  Object().MoveLast();
}
// He may have rested long enough for a present.
void UIOutlineMgr::OnHide() {
  // Lowered before OpenOfflinePanel is called, so that this window already counts as closed there.
  OfflineMgr::Ins().m_IsOpenOfflineMgrPanel = false;
  OfflineMgr::Ins().OpenOfflinePanel();
}

} // namespace Orbek
