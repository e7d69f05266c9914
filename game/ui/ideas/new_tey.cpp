/*
 * Shows the ideas as a tree, tells about the chosen one and has it learned or improved. curTeyID
 * is the choice, with 0 for none; Select changes it, and ShowAll redraws the nodes and the lower
 * part from the levels in GameMgr. Upgrade leaves the decision to OrderIdea, then tells why not or
 * plays sound and effect and redraws. A change of resources redraws as well, since it can alter
 * what is affordable. OnInit has to gather the nodes before any of this.
 */
#include "game/ui/ideas/new_tey.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/framework/show.h"
#include "game/framework/tips.h"
#include "game/state/game_mgr.h"
#include "game/state/idea_order.h"
#include "game/tables/resource_tables.h"
#include "game/tables/static_value.h"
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
// 0 as long as the idea isn't known.
int Level(int technology) { return GameMgr::mUpTyData.Get(technology); }
std::string LevelOfAll(int technology) {
  return Format("{0}/{1}", Level(technology), GameMgr::GetTYMaxLevel(technology));
}

// What a level does. Bags are measured by weight, and told in logs and stones.
std::string Brings(int technology, int level) {
  // The row is used without a check, so the level must exist: SetDownShow asks for the present one
  // only above 0, and for the next only below the top.
  const auto& row = *GameMgr::GetTYLevelData(technology, level);
  const int weight =
      AddsWeight(TyType(row.addEff)) ? PZBMainRes_DataGetter::GetDataByID(StaticValue::WoodPropID).weight : 1;
  // If a log weighs 5, an effect of 100 reads as 20. The division is in floats to keep fractions,
  // and a weight of 0 counts as 1.
  return LanguageMgr::GetNewTranstion(Row(technology).des, row.effNum / float(std::max(1, weight)));
}

} // namespace

// ---- an idea ----

bool TeyItem::isUnlock() const { return IdeaIsOpen(Leve_id); }

void TeyItem::SetShow(bool chosen) {
  const bool open = isUnlock(), known = Level(Leve_id) > 0;
  lock_obj->SetActive(!open);
  Gray_OBJ->SetActive(!known);
  icon_Img->Object().SetActive(known);
  yellow->SetActive(chosen);
  // Marks what could be learned or improved right now, goods included.
  blue->SetActive(MayLearn(Leve_id) == Refusal::None);
  // An idea that is neither open nor known shows no level at all.
  level_Text->Set(open || known ? LevelOfAll(Leve_id) : "");
  lineGray->color = open ? GrayYellow : GrayColor;
}

void TeyItem::DrawLine(const TeyItem& before) {
  // Both positions are local, so the two nodes need the same parent space.
  StretchLine(*lineGray, vec2(before.Where().LocalPosition() - Where().LocalPosition()));
}

// ---- the window ----

void A_NewTey::OnInit() {
  TeyItems = moveTeyTran->GetAllBelow<TeyItem>(true);
  for (TeyItem* idea : TeyItems) {
    idea->icon_Img->SetSprite("ty_iocn/" + Row(idea->Leve_id).imgUnlock);
    idea->Grayicon_Img->SetSprite("ty_iocn/" + Row(idea->Leve_id).imgNotUnlock);
    idea->levelEnt_Btn->clicked.Listen(*this, [this, id = idea->Leve_id] { Select(id); });
    // Holds the idea that must come first and the level it needs. With fewer than two entries
    // there is none, the search finds nothing and the line is hidden.
    const auto& before = Row(idea->Leve_id).tyLV;
    const auto found = std::ranges::find_if(
        TeyItems, [&](TeyItem* other) { return before.size() > 1 && other->Leve_id == before[0]; });
    idea->lineGray->Object().SetActive(found != TeyItems.end());
    if (found != TeyItems.end()) idea->DrawLine(**found);
  }
  ClosedBy({Dim, Close_Btn});
  up_btn->clicked.Listen(*this, [this] { Upgrade(); });
}

void A_NewTey::OnShow() {
  // Each opening starts without a choice, with the hint in place of the details.
  Select(0);
  // Bound to the time the window is shown, unlike the buttons, which are bound once in OnInit.
  GameEventSystem::m_OnResMatChanage.Listen(Showing(), [this](int, int) { ShowAll(); });
}

void A_NewTey::OnHide() {
  for (const auto& effect : {fx_UInewtey_jiesuo, fx_UInewtey_shengji}) effect->SetActive(false); // or they play again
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
  const Refusal refusal = MayLearn(curTeyID);
  topDes_text->Set(LanguageMgr::GetNewTranstion(row.Name));
  DownLevel_Text->Set(LevelOfAll(curTeyID));
  DownLevel_img->SetSprite("ty_iocn/" + row.imgUnlock);
  // Level 0 has no effect to tell, so the general description stands in.
  const std::string now = level > 0 ? Brings(curTeyID, level) : LanguageMgr::GetNewTranstion(row.des2);
  const bool more = level < GameMgr::GetTYMaxLevel(curTeyID);
  // At level 2 of 5 this tells what 2 does and, coloured below it, what 3 will do. At the top
  // there is only the first part.
  CenterDes_Text->Set(more ? now + "\n<color=good>" + Brings(curTeyID, level + 1) + "</color>" : now);
  for (const auto& text : {up_Text, Closed})
    LanguageMgr::SetTranstion(text.get(), level > 0 ? texts::t139::upgrade : texts::t139::learn);
  Costs.Fill(Price::List(IdeaPrice(curTeyID)));
  up_btn->grey = refusal == Refusal::Top; // says so when it is pressed
  // Covers the button for each refusal but Top, which has the grey button instead.
  uphide_obj->SetActive(refusal != Refusal::None && refusal != Refusal::Top);
}

void A_NewTey::Upgrade() {
  // Read before the order, which can raise it. Afterwards a first learning would sound and look
  // like an improvement.
  const int level = Level(curTeyID);
  const Refusal refusal = OrderIdea(curTeyID);
  if (refusal == Refusal::Top) return ShowGameTip(texts::t139::known);
  // Relies on First being given only for ideas whose tyLV has both entries.
  if (const auto& before = Row(curTeyID).tyLV; refusal == Refusal::First)
    return ShowGameTip(LanguageMgr::GetNewTranstion(texts::t128::needs_building,
                                                    LanguageMgr::GetNewTranstion(Row(before[0]).Name), before[1]));
  if (refusal == Refusal::Goods) return ShowGameTip(texts::t10::no_goods);
  MusicMgr::Ins().PlayMusicEff(level > 0 ? SoundType::kj_MiniUpLv : SoundType::kj_BigUpLv);
  const auto& effect = level > 0 ? fx_UInewtey_shengji : fx_UInewtey_jiesuo;
  // The result of the search is used unchecked: a choice other than 0 comes from a node's own
  // button, so its node is in the list.
  effect->transform.SetPosition((*std::ranges::find(TeyItems, curTeyID, &TeyItem::Leve_id))->Where().Position());
  PlayAgain(*effect);
  ShowAll();
}

} // namespace Orbek
