#include "game/ui/store/box_reward.h"
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/ui/tween_ui.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
#include "game/ui/cards/hero_words.h"
#include "texts/1.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(ResRewardAniItem)
COMPONENT(RoleRewardAniItem)
COMPONENT(ShowOneRewardWindow)
COMPONENT(ShowAllRewardItem)
COMPONENT(UIBoxReward)
namespace {

// Jumps a little, so that one looks there.
void Pop(Sequence& timeline, float at, AnObject what) {
  timeline.At(at).PunchScale(what, 0.2f, 0.2f, 1, 0).Ease(Ease::OutBack);
}
template <class T> void Appear(Sequence& timeline, float at, T& what) {
  timeline.At(at).Fade(what, 1, 0.5f).From(0).Ease(Ease::Linear);
}

} // namespace

// ---- the cards ----

void RewardCard::SetData(const ShowRewardData& reward, std::function<void()> shown) {
  Object().SetActive(true);
  ShowItem(reward);
  m_OpenSequence.Kill();
  m_OpenSequence = Sequence(*this);
  m_OpenSequence.Unscaled();
  m_OpenSequence.At(0).Scale(*this, 1, 0.25f).From(0.4f).Ease(Ease::OutBack);
  m_OpenSequence.At(0).Turn(*this, {}, 0.45f).From({0, 90, 0});
  m_OpenSequence.At(0.2f).Then([] { MusicMgr::Ins().PlayMusicEff(SoundType::Box_ShowCard); });
  Build(m_OpenSequence);
  m_OpenSequence.Then([this, reward, shown = std::move(shown)] {
    OnComplete(reward);
    shown();
  });
}

void ResRewardAniItem::ShowItem(const ShowRewardData& reward) {
  const auto& row = PZBMainRes_DataGetter::GetDataByID(reward.m_RewardID);
  for (Image* icon : {m_HaveResIcon.get(), m_CurrResIcon.get()})
    icon->SetSprite(GlobalFunction::GetBigPropIcon(reward.m_RewardID));
  m_HaveResNum->Set(MathToolss::GetLongString(reward.m_CurrResNUm));
  m_CurrResNum->Set("+" + MathToolss::GetLongString(reward.m_AddNum));
  m_RewardResName->Set(LanguageMgr::GetNewTranstion(row.name));
  m_RewardResDes->Set(LanguageMgr::GetNewTranstion(row.des));
}
void ResRewardAniItem::Build(Sequence& timeline) {
  Pop(timeline, 0.5f, m_CurrResNum);
  Appear(timeline, 0.7f, *m_RewardResName);
  Appear(timeline, 0.9f, *m_RewardResDes);
  Appear(timeline, 1.1f, *m_ResHaveGrop);
}
void ResRewardAniItem::OnComplete(const ShowRewardData& reward) {
  const auto before = float(reward.m_CurrResNUm), after = before + float(reward.m_AddNum);
  Tween(*this).Unscaled().Value(before, after, 0.6f,
                                [this](float now) { m_HaveResNum->Set(MathToolss::GetLongString(int(now + 0.5f))); });
}

void RoleRewardAniItem::ShowItem(const ShowRewardData& reward) {
  struct Look {
    TextName name;
    const char* color;
  };
  static const Look looks[] = {{texts::t1::normal, StaticValue::m_RoleNormalColor},
                               {texts::t1::advanced, StaticValue::m_RoleAdvancedColor},
                               {texts::t1::rare, StaticValue::m_RoleRaredColor}};
  const auto& hero = HeroOf(reward.m_RewardID);
  const CardData* card = GMData::GetCard(reward.m_RewardID);
  const Look& look = looks[std::clamp(hero.rarity, 1, 3) - 1];
  ShowOnly(m_CompoundBGbjs, hero.rarity);
  m_RareDuStr->Set(Format("<color=#{0}>{1}</color>", look.color, LanguageMgr::GetNewTranstion(look.name)));
  m_RoleIcon->SetSprite("specialrolebigicon/" + hero.img);
  m_EffIcon->SetSprite("specialroleskillicon/" + hero.SkillImg);
  m_RewardRoleName->Set(LanguageMgr::GetNewTranstion(hero.name));
  m_RewardRoleDes->Set(LanguageMgr::GetNewTranstion(hero.des, card ? card->GetChangeNum() : 1));
  const std::string help = card ? HelpOf(*card) : "";
  m_RewardRoleAddGroup->SetActive(!help.empty());
  m_RewardRoleAdd->Set(help);

  const bool known = reward.m_RewardAddType == RewardAddType::Add;
  m_NewObj->SetActive(!known);
  m_Compoundbjs->SetActive(known);
  m_NewAddNum->Set(Format("+{0}", reward.m_AddNum));
  m_AddNum->Set(Format("+{0}", reward.m_AddNum));
  m_Level->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card ? card->lv : 1));
  if (known) ShowPieces(reward.m_RewardID, reward.m_CurrResNUm, 0);
}
void RoleRewardAniItem::Build(Sequence& timeline) {
  Pop(timeline, 0.45f, m_NewObjTran);
  Appear(timeline, 0.6f, *m_RareDuStrGroup);
  Appear(timeline, 0.8f, *m_RewardRoleName);
  Pop(timeline, 0.9f, m_AddNum);
  Appear(timeline, 1.0f, *m_RewardRoleDes);
  Appear(timeline, 1.2f, *m_RewardRoleAddGroup);
}
void RoleRewardAniItem::OnComplete(const ShowRewardData& reward) {
  if (reward.m_RewardAddType == RewardAddType::Add)
    ShowPieces(reward.m_RewardID, reward.m_CurrResNUm + reward.m_AddNum, 0.2f);
}
void RoleRewardAniItem::ShowPieces(int id, int num, float seconds) {
  const CardData* card = GMData::GetCard(id);
  const int needed = card ? card->GetNeedDebris() : 0;
  m_CurrNum->Set(Format("{0}/{1}", num, needed));
  m_UpLvIconObj->SetActive(num >= needed);
  const float part = needed > 0 ? std::min(1.f, float(num) / float(needed)) : 1;
  if (seconds > 0) Tween(*this).Unscaled().Fill(m_CompoundBar, part, seconds);
  else m_CompoundBar->SetFillAmount(part);
}

// ---- one after the other ----

Skeleton& ShowOneRewardWindow::Box() const { return *m_BoxNormalAnis[size_t(data_.m_BoxRewardType) - 1]; }

void ShowOneRewardWindow::OnCreate() {
  m_OpenBtn->clicked.Listen(*this, [this] { OpenBox(); });
  m_SkipBtn->clicked.Listen(*this, [this] { Object().GetAbove<UIBoxReward>()->OpenAllRewardPanel(); });
  for (const auto& box : m_BoxNormalAnis)
    box->events.Listen(*this, [this](const std::string& event) {
      if (event == "tx") Reveal();
    });
}

void ShowOneRewardWindow::SetData(const UIBoxRewardData& data) {
  data_ = data;
  shown_ = 0;
  m_CurrAutoLick = 0;
  m_IsPlaying = false;
  Object().SetActive(true);
  for (const auto& box : m_BoxNormalAnis) box->Object().SetActive(box.get() == &Box());
  for (SceneObject* later : {&m_ResRewardAniItem->Object(), &m_RoleRewardAniItem->Object(), m_RewardNumTran.get(),
                             &CardLightOpenAni->Object(), &CardLightZuanDongAni->Object(), &m_SkipBtn->Object()})
    later->SetActive(false);
  m_LickStr->Object().SetActive(true);
  Box().Play("enter", false, [this] { Box().Play("idle", true); });
}

// Who doesn't tap sees it all the same.
void ShowOneRewardWindow::OnFrame() {
  m_CurrAutoLick += InWorld().clock.UnscaledDelta();
  if (InWorld().Use<Input>().Pressed()) m_CurrAutoLick = 0;
  if (m_CurrAutoLick < Const_DataGetter::Data().AutoLickBoxTime) return;
  m_CurrAutoLick = 0;
  OpenBox();
}

void ShowOneRewardWindow::OpenBox() {
  if (m_IsPlaying) { // in a hurry
    for (RewardCard* card : std::initializer_list<RewardCard*>{m_ResRewardAniItem.get(), m_RoleRewardAniItem.get()})
      card->SetAddSpeedAni();
    return;
  }
  if (shown_ == data_.m_ShowRewardDatas.size()) return Object().GetAbove<UIBoxReward>()->OpenAllRewardPanel();
  m_IsPlaying = true;
  MusicMgr::Ins().PlayMusicEff(SoundType::Box_Open);
  Box().Play(shown_ == 0 ? "open" : "open_2");
  m_LickStr->Object().SetActive(false);
  m_SkipBtn->Object().SetActive(true);
}

void ShowOneRewardWindow::Reveal() {
  const auto& all = data_.m_ShowRewardDatas;
  if (shown_ >= all.size()) return;
  const ShowRewardData& reward = all[shown_++];
  m_RewardNumTran->SetActive(true);
  m_RewardNumStr->Set(std::to_string(all.size() - shown_));
  Tween(*this).Unscaled().PunchScale(m_RewardNumTran, 0.5f, 0.2f, 1, 0);
  for (const auto& light : {CardLightOpenAni, CardLightZuanDongAni}) {
    light->Object().SetActive(true);
    light->Play("open");
  }
  const bool hero = reward.m_RewardType == RewardType::Role;
  m_ResRewardAniItem->Object().SetActive(false);
  m_RoleRewardAniItem->Object().SetActive(false);
  RewardCard& card = hero ? static_cast<RewardCard&>(*m_RoleRewardAniItem) : *m_ResRewardAniItem;
  card.SetData(reward, [this] { m_IsPlaying = false; });
}

// ---- all at once ----

void ShowAllRewardItem::Show() {
  const bool hero = item.m_RewardType == RewardType::Role, isNew = item.m_RewardAddType == RewardAddType::New;
  m_ResRewardObj->SetActive(!hero);
  m_RoleRewardObj->SetActive(hero);
  if (!hero) {
    m_ResRewardIcon->SetSprite(GlobalFunction::GetBigPropIcon(item.m_RewardID));
    return m_ResRewardNum->Set("+" + MathToolss::GetLongString(item.m_AddNum));
  }
  const auto& row = HeroOf(item.m_RewardID);
  const CardData* card = GMData::GetCard(item.m_RewardID);
  ShowOnly(m_RoleBGs, row.rarity);
  m_RoleIcon->SetSprite("specialroleicon/" + row.img);
  m_NewObj->SetActive(isNew);
  m_RoleLvDes->Object().SetActive(!isNew);
  m_RoleLvDes->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card ? card->lv : 1));
  m_AddNumNum->Set(Format(isNew ? "x{0}" : "+{0}", item.m_AddNum));
}

std::vector<ShowRewardData> UIBoxReward::Together(const std::vector<ShowRewardData>& all) {
  std::vector<ShowRewardData> shown;
  for (const ShowRewardData& reward : all) {
    const auto same = std::ranges::find_if(shown, [&](const ShowRewardData& one) {
      return one.m_RewardID == reward.m_RewardID && one.m_RewardType == reward.m_RewardType &&
             one.m_RewardAddType == reward.m_RewardAddType;
    });
    if (same == shown.end()) shown.push_back(reward);
    else same->m_AddNum += reward.m_AddNum;
  }
  return shown;
}

std::vector<ShowRewardData> UIBoxReward::Summary(const std::vector<ShowRewardData>& all) {
  auto listed = Together(all);
  std::stable_partition(listed.begin(), listed.end(), [](const ShowRewardData& one) {
    return one.m_RewardType != RewardType::Role || one.m_RewardAddType != RewardAddType::Add;
  });
  return listed;
}

void UIBoxReward::OnInit() { ClosedBy({m_GetBtn}); }
void UIBoxReward::OnShow() {
  Object().MoveLast();
  mPanelData.m_ShowRewardDatas = Together(mPanelData.m_ShowRewardDatas);
  ShowOnly(m_BG, int(mPanelData.m_BoxRewardType));
  ShowAllRewardWindow->SetActive(false);
  ShowOneRewardWindow->SetData(mPanelData);
}

void UIBoxReward::OpenAllRewardPanel() {
  ShowOneRewardWindow->Object().SetActive(false);
  ShowAllRewardWindow->SetActive(true);
  MusicMgr::Ins().PlayMusicEff(SoundType::Box_ShowAllReward);
  m_ItemParent.Fill(Summary(mPanelData.m_ShowRewardDatas));
  const size_t rows = std::min<size_t>((m_ItemParent.All().size() + 2) / 3, 3); // one scrolls to what lies below
  AllYours->SetHeight(242 + 198 * float(rows));
  float delay = 0.1f;
  for (ShowAllRewardItem* tile : m_ItemParent.All()) {
    Tween(Showing()).Unscaled().Delay(delay).Scale(*tile, 1, 0.25f).From(0).Ease(Ease::OutBack);
    delay += 0.1f;
  }
}

} // namespace Orbek
