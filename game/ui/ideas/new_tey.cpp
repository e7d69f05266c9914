#include "game/ui/ideas/new_tey.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/framework/tips.h"
#include "game/state/game_mgr.h"
#include "game/state/global_function.h"
#include "game/tables/technology_tables.h"
#include "game/ui/ui_matching.h"
#include "texts/10.h"
#include "texts/128.h"
#include "texts/139.h"

namespace Orbek {
COMPONENT(A_NewTey)
COMPONENT(TeyItem)
namespace {

const PZBTey_PropertyBase& Row(int technology) { return PZBTey_DataGetter::GetDataByID(technology); }
int Level(int technology) { return GameMgr::mUpTyData.Get(technology); }
std::string LevelOfAll(int technology) {
  return Format("{0}/{1}", Level(technology), GameMgr::GetTYMaxLevel(technology));
}
// What has to be known before it is.
bool IsOpen(int technology) {
  const auto& before = Row(technology).tyLV;
  return before.size() < 2 || Level(before[0]) >= before[1];
}
bool CanPay(int technology) {
  const auto cost = A_NewTey::NextCost(technology);
  return !cost.empty() && GlobalFunction::UseProp(cost, false);
}

} // namespace

// ---- an idea ----

bool TeyItem::isUnlock() const { return IsOpen(Leve_id); }

void TeyItem::SetShow(bool chosen) {
  const bool open = isUnlock(), known = Level(Leve_id) > 0;
  lock_obj->SetActive(!open);
  Gray_OBJ->SetActive(!known);
  icon_Img->Object().SetActive(known);
  yellow->SetActive(chosen);
  blue->SetActive(open && CanPay(Leve_id));
  level_Text->Set(open || known ? LevelOfAll(Leve_id) : "");
  lineGray->color = open ? GrayYellow : GrayColor;
}

void TeyItem::DrawLine(const TeyItem& before) {
  StretchLine(*lineGray, vec2(before.Where().LocalPosition() - Where().LocalPosition()));
}

// ---- the window ----

// The step from nothing to the first level has a price of its own.
OrderedMap<int, int> A_NewTey::NextCost(int technology) {
  const int level = Level(technology);
  if (level >= GameMgr::GetTYMaxLevel(technology)) return {};
  std::vector<int> pairs = Row(technology).Exp;
  if (const auto* row = level > 0 ? GameMgr::GetTYLevelData(technology, level) : nullptr) {
    pairs = row->EXP;
    pairs.insert(pairs.end(), row->goldExp.begin(), row->goldExp.end());
  }
  OrderedMap<int, int> cost;
  for (size_t i = 0; i + 1 < pairs.size(); i += 2)
    if (pairs[i] > 0) cost[pairs[i]] += pairs[i + 1];
  return cost;
}

bool A_NewTey::SomethingToLearn() {
  return std::ranges::any_of(PZBTey_DataGetter::GetArray(),
                             [](const auto& row) { return IsOpen(row.ID) && CanPay(row.ID); });
}

void A_NewTey::OnInit() {
  TeyItems = moveTeyTran->GetAllBelow<TeyItem>(true);
  for (TeyItem* idea : TeyItems) {
    idea->icon_Img->SetSprite("ty_iocn/" + Row(idea->Leve_id).imgUnlock);
    idea->Grayicon_Img->SetSprite("ty_iocn/" + Row(idea->Leve_id).imgNotUnlock);
    idea->levelEnt_Btn->clicked.Listen(*this, [this, id = idea->Leve_id] { Select(id); });
    const auto& before = Row(idea->Leve_id).tyLV;
    const auto found = std::ranges::find_if(
        TeyItems, [&](TeyItem* other) { return before.size() > 1 && other->Leve_id == before[0]; });
    idea->lineGray->Object().SetActive(found != TeyItems.end());
    if (found != TeyItems.end()) idea->DrawLine(**found);
  }
  ClosedBy({Close_Btn});
  up_btn->clicked.Listen(*this, [this] { Upgrade(); });
}

void A_NewTey::OnShow() {
  Select(0);
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int, int) { ShowAll(); });
}

void A_NewTey::Select(int technology) {
  curTeyID = technology;
  ShowAll();
}

void A_NewTey::ShowAll() {
  for (TeyItem* idea : TeyItems) idea->SetShow(idea->Leve_id == curTeyID);
  Hint->SetActive(curTeyID == 0);
  Down_Obj->SetActive(curTeyID != 0);
  if (curTeyID) SetDownShow();
}

void A_NewTey::SetDownShow() {
  const auto& row = Row(curTeyID);
  const int level = Level(curTeyID);
  const auto cost = NextCost(curTeyID);
  topDes_text->Set(LanguageMgr::GetNewTranstion(row.Name));
  DownLevel_Text->Set(LevelOfAll(curTeyID));
  DownLevel_img->SetSprite("ty_iocn/" + row.imgUnlock);
  const std::string brings =
      LanguageMgr::GetNewTranstion(row.des, GameMgr::GetTYLevelData(curTeyID, std::max(1, level))->effNum);
  CenterDes_Text->Set(level > 0 ? brings
                                : LanguageMgr::GetNewTranstion(row.des2) + "\n<color=good>" + brings + "</color>");
  LanguageMgr::SetTranstion(up_Text.get(), level > 0 ? texts::t139::upgrade : texts::t139::learn);
  Costs.Fill(Price::List(cost));
  up_btn->grey = cost.empty(); // says so when it is pressed
  uphide_obj->SetActive(!cost.empty() && !(IsOpen(curTeyID) && CanPay(curTeyID)));
}

void A_NewTey::Upgrade() {
  const int level = Level(curTeyID);
  const auto cost = NextCost(curTeyID);
  if (cost.empty()) return ShowGameTip(texts::t139::known);
  if (const auto& before = Row(curTeyID).tyLV; !IsOpen(curTeyID))
    return ShowGameTip(LanguageMgr::GetNewTranstion(texts::t128::needs_building,
                                                    LanguageMgr::GetNewTranstion(Row(before[0]).Name), before[1]));
  if (!GlobalFunction::UseProp(cost, true)) return ShowGameTip(texts::t10::no_goods);
  MusicMgr::Ins().PlayMusicEff(level > 0 ? SoundType::kj_MiniUpLv : SoundType::kj_BigUpLv);
  const auto& effect = level > 0 ? fx_UInewtey_shengji : fx_UInewtey_jiesuo;
  effect->transform.SetPosition((*std::ranges::find(TeyItems, curTeyID, &TeyItem::Leve_id))->Where().Position());
  PlayAgain(*effect);
  GameMgr::mUpTyData.Set(curTeyID, level + 1);
  ShowAll();
}

} // namespace Orbek
