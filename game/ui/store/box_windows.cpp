#include "game/ui/store/box_windows.h"
#include "engine/core/format.h"
#include "engine/core/rounding.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/box_tables.h"
#include "game/tables/offer_tables.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/cards/hero_words.h"
#include "game/ui/store/box_reward.h"
#include "texts/1.h"
#include "texts/10.h"

namespace Orbek {
COMPONENT(BoxRewardItem)
COMPONENT(BoxItemTips)
COMPONENT(UIBoxTips)
COMPONENT(UIBoxSpecialTips)
namespace {

const auto& Pool(int id) { return PZBCardPool_DataGetter::GetDataByID(id); }

std::vector<int> Pools(const std::vector<int>& ids) {
  std::vector<int> all = ids;
  std::erase_if(all, [](int id) { return id < 1; });
  return all;
}

// "Normal 81% · Advanced 17% · Rare 2%": heroes by their rarity, goods by what they are or how much there is.
std::string OddsText(BoxRewardType box, int pool) {
  const auto odds = BoxOdds(box, pool);
  const bool several = std::ranges::any_of(odds, [&](auto& one) { return one.goods.id != odds[0].goods.id; });
  OrderedMap<std::string, float> kinds;
  for (const auto& [goods, part] : odds) {
    static const TextName rarities[] = {texts::t1::normal, texts::t1::advanced, texts::t1::rare};
    kinds[goods.Role() ? LanguageMgr::GetNewTranstion(rarities[std::clamp(HeroOf(goods.id).rarity, 1, 3) - 1])
          : several    ? LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(goods.id).name)
                       : "+" + MathToolss::GetLongString(goods.num)] += part;
  }
  std::string text;
  for (auto& [name, part] : kinds) {
    if (!text.empty()) text += " · ";
    text += kinds.size() == 1 ? name : Format("{0} {1}%", name, std::max(1, RoundEven(part * 100)));
  }
  return text;
}

} // namespace

// ---- what is in it ----

void BoxRewardItem::OnCreate() {
  Get<Button>()->clicked.Listen(*this, [this] {
    if (BoxWindow* window = Object().GetAbove<BoxWindow>())
      window->tips->Show(window->mPanelData.m_BoxRewardType, item, Object());
  });
}
void BoxRewardItem::Show() {
  const auto& pool = Pool(item);
  m_RewardIcon->SetSprite(pool.IconFloder + "/" + pool.IconName);
  LanguageMgr::SetTranstion(m_RewardDes.get(), pool.addResId);
  percentTxt->SetActive(pool.probability > 0);
  Percent->Set(Format("{0}%", pool.probability));
}

void BoxItemTips::Show(BoxRewardType box, int pool, const SceneObject& above) {
  constexpr float Room = 336 - 190; // it stays on the screen while its arrow points at the thing
  Object().SetActive(true);
  Where().SetPosition(above.transform.Position());
  LanguageMgr::SetTranstion(nameTxt.get(), Pool(pool).name);
  LanguageMgr::SetTranstion(contentTxt.get(), Pool(pool).des);
  Odds->Set(OddsText(box, pool));
  const float x = Where().LocalPosition().x, aside = std::clamp(x, -Room, Room) - x;
  Body->SetAnchoredPosition({aside, Body->AnchoredPosition().y});
  arrowTrans->SetAnchoredPosition({-aside, arrowTrans->AnchoredPosition().y});
  left_ = 5;
}
void BoxItemTips::OnFrame() {
  left_ -= InWorld().clock.UnscaledDelta();
  if (left_ <= 0) Object().SetActive(false);
}

// ---- both windows ----

void BoxWindow::OnInit() {
  ClosedBy({m_CloseBtn, m_CloseBGBtn});
  m_OpenBtn->clicked.Listen(*this, [this] {
    if (!Closing()) Press();
  });
}

void BoxWindow::OnShow() {
  const auto& box = PZBBox_DataGetter::GetDataByID(int(mPanelData.m_BoxRewardType));
  Object().MoveLast();
  LanguageMgr::SetTranstion(m_BoxName.get(), box.name);
  LanguageMgr::SetTranstion(m_GetBoxDes.get(), box.des);
  m_MustRewardItemParent.Fill(Pools(box.MustId));
  tips->Object().SetActive(false);
  Box().Play("open_ui", false, [box = Ref(&Box())] { box->Play("open_ui_idle", true); });
}

void BoxWindow::Open(BoxRewardType type) {
  UIMgr::Ins().ShowUI<UIBoxReward>({.m_BoxRewardType = type, .m_ShowRewardDatas = OpenBoxReward(type)});
}

// ---- the crate ----

void UIBoxTips::OnShow() {
  BoxWindow::OnShow();
  const auto chances = Pools(PZBBox_DataGetter::GetDataByID(int(mPanelData.m_BoxRewardType)).ProbabilityID);
  m_ProbabilityRewardObj->SetActive(!chances.empty());
  m_ProbabilityRewardItemParent.Fill(chances);
  ShowWay();
}
void UIBoxTips::OnFrame() { ShowWay(); }

void UIBoxTips::ShowWay() {
  const NormalBox::Way way = NormalBox::Now();
  m_ADSObj->SetActive(way == NormalBox::Video);
  m_OpenStr->Object().SetActive(way != NormalBox::Video);
  m_OpenBtn->interactable = way == NormalBox::Free || (way == NormalBox::Video && SDK_AD_Mgr::CheckAdReady());
  m_OpenStr->Set(way == NormalBox::Free ? LanguageMgr::GetNewTranstion(texts::t1::free)
                                        : GlobalFunction::GetTimeStr_00_00_00(NormalBox::SecondsToVideo()));
  Waits->SetActive(way == NormalBox::Wait);
}

void UIBoxTips::Press() {
  const auto open = [](NormalBox::Way way) { // this window may be gone when the video ends
    NormalBox::Opened(way);
    Open(BoxRewardType::Normal);
  };
  const NormalBox::Way way = NormalBox::Now();
  if (way == NormalBox::Free) open(way);
  if (way == NormalBox::Video) SDK_AD_Mgr::PlayRewardVideo(AdTypeID::UnKnow, [=] { open(way); });
}

// ---- the chests ----

int UIBoxSpecialTips::Price() const {
  const bool advanced = mPanelData.m_BoxRewardType == BoxRewardType::Advanced;
  return Store_DataGetter::GetDataByID(advanced ? StoreRow::AdvancedBox : StoreRow::RareBox).pisces;
}
Skeleton& UIBoxSpecialTips::Box() {
  return mPanelData.m_BoxRewardType == BoxRewardType::Advanced ? *m_BoxAdvanceAni : *m_BoxRareAni;
}

void UIBoxSpecialTips::OnShow() {
  const bool advanced = mPanelData.m_BoxRewardType == BoxRewardType::Advanced;
  Deck->SetActive(advanced);
  Deep->SetActive(!advanced);
  BoxWindow::OnShow();
  m_CostNum->Set(MathToolss::GetLongString(Price()));
  Diamonds->Set(MathToolss::GetLongString(GlobalFunction::GetProp(StaticValue::DiamPropID)));
}

void UIBoxSpecialTips::Press() {
  if (!GlobalFunction::UseProp(StaticValue::DiamPropID, Price(), true)) return ShowGameTip(texts::t10::no_goods);
  Diamonds->Set(MathToolss::GetLongString(GlobalFunction::GetProp(StaticValue::DiamPropID)));
  Open(mPanelData.m_BoxRewardType);
}

} // namespace Orbek
