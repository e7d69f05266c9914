/*
 * Runs two independent panels on a building. NpcBuildUI shows the building's hero and borrows the
 * name and picture of the value he raises from the BuildingValue rows in the same window.
 * PartTimeJob hires builders, for free while the allowance lasts and for goods afterwards; the
 * HiredHands cooldown is its only sign that somebody is hired.
 */
#include "game/ui/buildings/helpers.h"
#include "game/cards/growth.h"
#include "game/combat/defense_tower.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "game/framework/ui_mgr.h"
#include "game/state/cd_mgr.h"
#include "game/state/cooldown_names.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/villager_tables.h"
#include "game/ui/buildings/building_value.h"
#include "game/ui/cards/album.h"
#include "game/ui/cards/hero_window.h"
#include "game/ui/cards/hero_words.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/call_builder.h"
#include "texts/1.h"
#include "texts/10.h"
#include "texts/56.h"

namespace Orbek {
COMPONENT(NpcBuildUI)
COMPONENT(PartTimeJob)
namespace {

const PZB_PartTimeJob_PropertyBase& Terms() { return PZB_PartTimeJob_DataGetter::GetDataByID(1); }
// Falls below zero, since paid hires are counted as well: with 2 free ones, a third hire leaves
// -1. Callers therefore compare with zero and don't test for equality.
int FreeLeft() { return Terms().AdFree - GMData::Data().mPTJob; }

// Which of the building's values its hero raises.
std::string RaisedIn(const BuildingBase& building) {
  // Towers are asked first and by component; the rest are told apart by the kind of their
  // function. The words returned must match the `says` of a BuildingValue, or Show() finds no row.
  if (const auto* tower = building.m_BuildInfoBase->Get<DefenseTower>())
    return tower->HeroHastens() ? "tower_speed" : "tower_attack";
  const BuildingKind& kind = KindOf(building.m_BuildFunType());
  if (kind.feeds) return "meal";
  return kind.gathers || building.m_BuildFunType() == BuildFunType::Hunting ? "strength" : "output";
}

} // namespace

// ---- the hero ----

void NpcBuildUI::OnCreate() {
  NPC_btn->clicked.Listen(*this, [this] { Open(); });
}

void NpcBuildUI::Show() {
  const int id = Building().m_DataInfo().spNpc;
  // Hidden first, so that each early return below leaves the panel invisible.
  Show_obj->SetActive(false);
  if (id <= 0 || GMData::GetAllCard().empty() || !PZBSpecialRole_DataGetter::GetData().Has(id)) return;
  const Hero& hero = HeroOf(id);
  if (!BuildIsHave(hero)) return;
  Show_obj->SetActive(true);
  const CardData* card = GMData::GetCard(id);
  _unlock->SetActive(card);
  NotUnlock->SetActive(!card);
  NPC_img->SetSprite("specialroleicon/" + hero.img);
  NPC_img->grey = !card;
  // Without the card there is no level and no bonus to show, just the grey portrait and the locked
  // sign.
  if (!card) return;
  lvNum->Set(LanguageMgr::GetNewTranstion(texts::t56::lv, card->lv));
  upTipsObj->SetActive(CanGrow(*card, Growth::Level));
  // It is called and pictured as where the window shows it.
  const auto values = Object().GetAbove<UIBase>()->Object().GetAllBelow<BuildingValue>();
  // If the window has no row for this value, the hero stays visible but his icon and description
  // aren't refreshed.
  const auto raised = std::ranges::find(values, RaisedIn(Building()), &BuildingValue::says);
  if (raised == values.end()) return;
  comIcon->SetSprite((*raised)->icon->SpriteName());
  const std::string label = BuildingValue::Ask((*raised)->says, Building()).label;
  // The bonus is a fraction shown in percent, so 0.15 reads 15. A value without a label of its own
  // takes the caption of its row.
  desAdd_text->Set(LanguageMgr::GetNewTranstion(hero.desBulid, std::round(card->GetSkAdd() * 100),
                                                label.empty() ? (*raised)->caption->Get() : label));
}

void NpcBuildUI::Open() {
  const int hero = Building().m_DataInfo().spNpc;
  if (GMData::GetCard(hero)) UIMgr::Ins().ShowUI<UIRoleCardDes>({.hero = hero, .among = UIRoleCard::Heroes(true)});
  else UIMgr::Ins().ShowUI<UINpcBulidTips>({.npc_id = hero});
}

// ---- hired builders ----

void PartTimeJob::OnCreate() {
  free_btn->clicked.Listen(*this, [this] { Hire(); });
}

void PartTimeJob::Show() {
  const bool hired = CDMgr::Get_AllCD(HiredHands) > 0, free = FreeLeft() > 0;
  free_btn->interactable = !hired;
  cd_text->Object().SetActive(hired);
  free_text->Object().SetActive(!hired && free);
  numItem->Object().SetActive(!hired && !free);
  LanguageMgr::SetTranstion(des_text.get(), hired ? texts::t1::hired_des : texts::t1::hire_des);
  if (hired) cd_text->Set(CDMgr::OnCdText(HiredHands));
  else if (free) free_text->Set(Format("{0} ({1})", LanguageMgr::GetNewTranstion(texts::t1::free), FreeLeft()));
  else numItem->Set(Terms().idNum[0], Terms().idNum[1]);

  const bool unfinished = !Building().m_BuildComplete() || !Building().m_IsFillEndurance();
  const bool idle = AIMgr::Ins().GetTypeAINum(AIBuild_Type::idle) > 0; // who builds elsewhere doesn't come
  // The hint appears just when work is left, nobody is hired and no villager is idle to do it.
  Objbg->SetActive(unfinished && !hired && Building().isPopNum && !idle && Terms().AdvNum > 0);
}

void PartTimeJob::Hire() {
  // A second click while the builders are here must neither charge again nor restart their time.
  if (CDMgr::Get_AllCD(HiredHands) > 0) return;
  // The order of the two conditions matters: UseProp takes the goods, so it may run only when no
  // free hire is left.
  if (FreeLeft() <= 0 && !GlobalFunction::UseProp(Terms().idNum[0], Terms().idNum[1], true))
    return ShowGameTip(texts::t10::no_goods);
  CDMgr::Set_CDReplace(HiredHands, float(Terms().cdTime), false);
  ++GMData::Data().mPTJob;
  // The hire holds for the island even if the panel has lost its building; only the steps that
  // need one are skipped.
  if (!IsBound()) return;
  BuildFirst(Building());
  Show();
}

} // namespace Orbek
