#include "game/ui/store/offer_signs.h"
#include "engine/core/format.h"
#include "engine/core/timers.h"
#include "game/framework/math_tools.h"
#include "game/rewards/adv_control.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/game_helpers.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/offer_tables.h"
#include "game/ui/store/ui_adv_panel.h"

namespace Orbek {
COMPONENT(LoopOffer)
COMPONENT(SongOffer)
COMPONENT(RunningOffers)
namespace {
std::string Left(const std::string& effect) { // songs add up to hours
  return GameHelpers::GetTimeStr_00_00_00(int(std::max(0.f, CDMgr::Get_AllCD(effect))));
}
} // namespace

void LoopOffer::OnCreate() {
  loopAdv_btn->clicked.Listen(*this, [] {
    SDK_AD_Mgr::SendData("MoreResource_Button");
    const int id = AdvControl::Ins().adv_show_id;
    if (id == -1) return;
    UIAdvPanel::Open(id, AdvType::loop);
    SDK_AD_Mgr::SendData("Workefficiency_Button");
  });
  AdvControl::OnShowLoop.Listen(*this, [this](int id) { SetAdLoop(id); });
  SetAdLoop(-1);
}
void LoopOffer::SetAdLoop(int id) {
  loopAdv_btn->Object().SetActive(id != -1);
  int number = 0;
  for (SceneObject* icon : {loopIcon_1.get(), loopIcon_2.get(), loopIcon_3.get(), loopIcon_4.get()})
    icon->SetActive(++number == id);
}

void SongOffer::OnCreate() {
  regularAdv_Btn->clicked.Listen(*this, [] {
    SDK_AD_Mgr::SendData("Speed_Button");
    UIAdvPanel::Open(1, AdvType::regular);
  });
  Every(*this, 0, 0.5, [this] { Show(); });
}
void SongOffer::Show() {
  const auto& song = PZB_ResidentAdv_DataGetter::GetDataByID(1);
  const AyDataInfo& saved = GMData::Data();
  const std::string& effect = AdvBuff::GetAdvCDId(1, AdvType::regular);
  add_Text->Set("x" + ToText(MathToolss::_GetArrayValue(song.effNum2, std::max(0, saved.regADnum)), "0.0"));
  regularAdv2_obj->SetActive(CDMgr::Get_AllCD(effect) > 0);
  regAdvCd_Text->Set(Left(effect));
  regularAdv_Btn_red->SetActive(saved.regADnum == -1);
}

void RunningOffers::OnCreate() {
  Every(*this, 0, 0.5, [this] { Show(); });
}
void RunningOffers::Show() {
  for (size_t i = 0; i < signs.size(); ++i) {
    const std::string& effect = i < 4 ? AdvBuff::GetAdvCDId(int(i) + 1, AdvType::loop) : HiredHands;
    signs[i]->SetActive(CDMgr::Get_AllCD(effect) > 0);
    if (signs[i]->ActiveSelf()) signs[i]->GetBelow<Text>(true)->Set(Left(effect));
  }
}

} // namespace Orbek
