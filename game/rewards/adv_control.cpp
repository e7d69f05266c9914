#include "game/rewards/adv_control.h"
#include "engine/core/rounding.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/guide/guide_mgr.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/global_function.h"
#include "game/state/offline_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/tables/offer_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/store/ui_adv_panel.h"
#include "game/ui/store/ui_outline.h"

namespace Orbek {
COMPONENT(AdvControl)
namespace {

constexpr int Food = 1, DoubleDrops = 2, QuickFeet = 3, Wood = 4; // the offers that take turns

const auto& Offer(int id) { return PZB_IntervalAdv_DataGetter::GetDataByID(id); }

// Whether what is there of each resource reaches its ratio to something, as the offer's row wants it.
bool Plenty(int offer, const std::function<float(int resource)>& to) {
  const auto& pairs = Offer(offer).pre;
  if (pairs.size() < 2) return false;
  for (size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (float(GlobalFunction::GetProp(int(pairs[i]))) < pairs[i + 1] * to(int(pairs[i]))) return false;
  return true;
}
float Capacity(int resource) { return float(std::max(1, GlobalFunction::GetPropTatalMAXCap(resource))); }
bool Hungry() { return GlobalFunction::GetProp(StaticValue::RouPropID) <= 14; }

// Nobody gathers by night: the whole of it must fit into the day.
bool InTime(int offer) {
  return offer != DoubleDrops || (GMData::Data().mDayData.isDayOrNight && DayClock::Left() >= Offer(offer).effTime);
}

Goods Pay(int resource, int num) {
  num = Truncate(AdvControl::Trade() * float(num));
  GlobalFunction::AddProp(resource, num, true);
  return {resource, num};
}

// Not while the guide leads, which closes windows. The present stays owed meanwhile.
void ShowEarnings() {
  if (OfflineMgr::Ins().owed && !GuideMgr::Leads()) UIMgr::Ins().ShowUI<UIOutline>();
}

} // namespace

bool AdvControl::IsRouPropID() { return !Hungry() && Plenty(Food, GlobalFunction::GetPropTotalCost); }
bool AdvControl::IsEfficiencyWork() { return Plenty(DoubleDrops, Capacity); }
bool AdvControl::IsMove_SP() { return BuildingMgr::Ins().m_CreatBuildings.empty(); }
bool AdvControl::IsBox() { return Plenty(Wood, Capacity); }

bool AdvControl::MaySing() {
  const auto& song = PZB_ResidentAdv_DataGetter::GetDataByID(1);
  return AdvBuff::GetAdvEffCD(1, AdvType::regular) + float(song.effTime) <= float(song.maxTime);
}

float AdvControl::Trade() {
  const CardData* trader = GMData::GetCard(CardNpcType::Trader);
  return 1 + (trader ? trader->GetSkAdd() : 0);
}

// Where offers and absences show themselves.
void AdvControl::OnStart() {
  MapCWMgr::OnAdvBox.Listen(*this, [] { UIAdvPanel::Open(1, AdvType::other); });
  MapCWMgr::OnLuckyBox.Listen(*this, [] { UIMgr::Ins().ShowUI<UIAdvBoxPanel>(); });
  OfflineMgr::OnShortAbsence.Listen(*this, [] {
    if (!GuideMgr::Leads()) UIMgr::Ins().ShowUI<UIOutlineMgr>(); // it would hide what the guide points at
  });
  OfflineMgr::OnBackAfterLong.Listen(*this, [] {
    if (OfflineMgr::Ins().m_IsOpenOfflineMgrPanel) UIMgr::Ins().HideUI<UIOutlineMgr>(); // it leads there itself
    else if (UIOutline* open = UIMgr::Ins().GetUIByShowingUIDic<UIOutline>()) open->ShowPanel(); // still longer
    else ShowEarnings();
  });
  quietUntil_ = Const_DataGetter::Data().completeAD; // nobody is offered anything as the game starts
  Run(ADUpdate());
}

// ---- once a second ----

Routine AdvControl::ADUpdate() {
  for (;;) {
    co_await Seconds(1);
    Tick();
  }
}

void AdvControl::Tick() {
  if (AdvBuff::GetAdvEffCD(1, AdvType::regular) <= 0) GMData::Data().regADnum = -1;
  if (PlayerDataMgr::IsOnGuide()) return;
  ShowEarnings();
  TellBuildings();
  if (isStop) return;
  if (adv_show_id == -1) return ShowNext();
  onShow_ -= 1;
  if (onShow_ > 0 && InTime(adv_show_id)) return;
  promised_.Remove(adv_show_id);
  quietUntil_ = InWorld().clock.Now() + Const_DataGetter::Data().completeAD;
  Show(-1);
}

// Canteens and hospitals work at their own pace.
void AdvControl::TellBuildings() {
  for (int type = 0; type < int(AdvAllType::end); ++type) {
    const float factor = AdvBuff::GetAdBuff(AdvAllType(type));
    if (std::exchange(told_[size_t(type)], factor) == factor) continue;
    const auto all = BuildingMgr::Ins().m_AllBuilds;
    for (const auto& building : all) {
      if (!building || !building->m_BuildComplete()) continue;
      const BuildingKind& kind = KindOf(building->m_BuildFunType());
      if (!kind.feeds && !kind.heals) building->m_BuildInfoBase->MsgAdv(AdvAllType(type), factor == 1);
    }
  }
}

// ---- offers take turns ----

bool AdvControl::MayShow(int id) const {
  if (AdvBuff::GetAdvBurialCD(id, AdvType::loop) > 0) return false;
  if ((id == Food && IsRouPropID()) || (id == DoubleDrops && IsEfficiencyWork()) || (id == QuickFeet && IsMove_SP()) ||
      (id == Wood && IsBox()))
    return false;
  const auto& needs = Offer(id).buildIdLv;
  return needs.size() < 2 || BuildingMgr::Ins().GetBuildLv(needs[0], needs[1]);
}

void AdvControl::ShowNext() {
  if (InWorld().clock.Now() < quietUntil_) return;
  std::vector<int> candidates;
  for (const auto& row : PZB_IntervalAdv_DataGetter::GetArray())
    if (MayShow(row.ID)) candidates.push_back(row.ID);
  if (candidates.empty()) return;
  int next;
  if (waits_ && InTime(DoubleDrops) && std::ranges::count(candidates, DoubleDrops)) next = DoubleDrops;
  else if (turn_ < candidates.size()) next = candidates[turn_++];
  else {
    turn_ = 0;
    next = candidates.back();
    if (next == last_) return;
  }
  if (Hungry()) next = Food; // before anything else
  if (!InTime(next)) return void(waits_ = true);
  if (next == DoubleDrops) waits_ = false;
  last_ = next;
  Show(next);
}

void AdvControl::Show(int id) {
  adv_show_id = id;
  if (id != -1) onShow_ = float(Offer(id).btnShowTime);
  OnShowLoop(id);
}

int AdvControl::Promised(int id) {
  const auto& offer = Offer(id);
  int& num = promised_[id];
  if (num < 1) num = std::max(Truncate(offer.effNum2 * GlobalFunction::GetADResNum(offer.mtID)), offer.mtNumMin);
  return num;
}

// ---- taken ----

Goods AdvControl::OnClickBtnCom(int ad_id, AdvType advType) {
  Goods paid;
  const std::string &effect = AdvBuff::GetAdvCDId(ad_id, advType), &burial = AdvBuff::GetAdvBurialCDId(ad_id, advType);
  switch (advType) {
  case AdvType::regular: {
    const auto& rule = PZB_ResidentAdv_DataGetter::GetDataByID(ad_id);
    AyDataInfo& saved = GMData::Data();
    CDTime& left = CDMgr::Add_AllCDLength(effect, float(rule.effTime));
    left.m_CD = std::min(left.m_CD, float(rule.maxTime));
    saved.regADnum = std::min(saved.regADnum + 1, 5);
    ++saved.mPlayADNumn[1];
    break;
  }
  case AdvType::loop: {
    const auto& offer = Offer(ad_id);
    if (offer.effTime < 1) paid = Pay(offer.mtID, Promised(ad_id));
    promised_.Remove(ad_id);
    CDMgr::Set_CDReplace(effect, float(offer.effTime));
    CDMgr::Set_CDReplace(burial, float(offer.invCd2 + offer.effTime));
    const AppConst_Property& rule = Const_DataGetter::Data();
    quietUntil_ = InWorld().clock.Now() + rule.completeADAdd + rule.completeAD;
    if (adv_show_id == ad_id) Show(-1);
    break;
  }
  case AdvType::other: {
    AdvBoxData& chest = GMData::Data().advBoxData;
    if (chest.id == -1) break; // opened already
    chest.id = -1;
    MapCWMgr::Ins().AdvBox_->Hide();
    CDMgr::Set_CDReplace(burial, float(PZB_SpecialAdv_DataGetter::GetDataByID(ad_id).intervalCD2));
    CDMgr::Set_CDReplace(effect, 0);
    paid = Pay(chest.res_id, chest.res_Num);
    break;
  }
  case AdvType::None:
    break;
  }
  return paid;
}

} // namespace Orbek
