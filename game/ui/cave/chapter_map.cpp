/*
 * Draws the chart of islands and lets the player unlock the next one or sail to one already
 * reached. Each ChapterItem derives its state from the current island, the furthest one and
 * Cave::MaySail, and keeps no copy of it. A tap goes to OnClickChapterItem, which remembers the
 * island and fills the bubble; the bubble's button goes to Act, which asks for the state again
 * before it spends or sails.
 */
#include "game/ui/cave/chapter_map.h"
#include "game/cave/cave.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/state/global_function.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/static_value.h"
#include "game/tables/world_tables.h"
#include "texts/18.h"
#include "texts/51.h"

namespace Orbek {
COMPONENT(ChapterItem)
COMPONENT(ChapterMapPanel)
namespace {

constexpr vec4 Here{0.937f, 0.396f, 0.035f, 1}, Reached{0.317f, 0.533f, 0.38f, 1}, Away{0.345f, 0.313f, 0.278f, 1};
// Where the bubble about an island stands.
constexpr vec2 Bubbles[] = {{-87, -237}, {-58, 76}, {72, 74}, {53, -380}};

int Pieces() { return GlobalFunction::GetProp(StaticValue::MapFragPropID); }

} // namespace

// ---- an island ----

CChapterState ChapterItem::State() const {
  // The order matters, as the current island is normally unlocked too. With the player on 1 and 2
  // the furthest, island 1 is iSOn, 2 is unlock, 3 is lock_CanUnlock if one may sail, and 4 is
  // lock_noCanUnlock.
  if (id == PlayerDataMgr::CurChapterID()) return CChapterState::iSOn;
  if (!Locked()) return CChapterState::unlock;
  return id == Cave::FurthestIsland() + 1 && Cave::MaySail() ? CChapterState::lock_CanUnlock
                                                             : CChapterState::lock_noCanUnlock;
}

bool ChapterItem::Locked() const { return id > Cave::FurthestIsland(); }

void ChapterItem::Show() {
  const CChapterState state = State();
  UnlockObj->SetActive(state == CChapterState::unlock);
  OnThisObj->SetActive(state == CChapterState::iSOn);
  lockObj->SetActive(Locked());
  ChapterId_Text->Set(std::to_string(id));
  ChapterId_Text->color = state == CChapterState::iSOn ? Here : state == CChapterState::unlock ? Reached : Away;
  UnlockGoldCount_Text->Set(id > Cave::Islands ? "?" : MathToolss::GetLongString(Cave::PriceOf(id)));
  LanguageMgr::SetTranstion(ChapterName_Text.get(), Map_DataGetter::GetDataByID(id).Name);
}

// ---- the chart ----

void ChapterMapPanel::OnCreate() {
  // Each listener holds a reference to the list's own element, so the list must not be resized
  // afterwards.
  for (auto& item : ChapterItemList)
    item->Choose_Btn->clicked.Listen(*this, [this, &item] { OnClickChapterItem(*item); });
  for (auto& close : {Close_btn, mapClose_btn}) close->clicked.Listen(*this, [this] { Object().SetActive(false); });
  JumpSceneClose_Btn->clicked.Listen(*this, [this] { Sceneinfo_obj->SetActive(false); });
  yseJump_btn->clicked.Listen(*this, [this] { Act(); });
}

void ChapterMapPanel::Show() {
  PlayerDataMgr::data->unlockChapyerID = Cave::FurthestIsland();
  Sceneinfo_obj->SetActive(false);
  // Hidden first, then moved to the island that can be unlocked. State allows that only for the
  // one after the furthest, so a single effect is enough.
  Eff_trans->SetActive(false);
  for (auto& item : ChapterItemList) {
    item->Show();
    if (item->State() != CChapterState::lock_CanUnlock) continue;
    Eff_trans->transform.SetPosition(item->Where().Position());
    Eff_trans->SetActive(true);
  }
  CurGoldCount_Text->Set(MathToolss::GetLongString(Pieces()));

  // The boat lies at the last lit mark; it is gone once one may sail.
  const int level = Cave::Level(), marks = std::clamp(level / 10, 1, int(MapLvItemList.size()));
  // One mark for every ten levels, in whole numbers: level 7 gives 0, raised to 1, and level 35
  // gives 3. At least one mark keeps the index below valid, provided the list is not empty.
  for (int i = 0; i < int(MapLvItemList.size()); ++i) MapLvItemList[size_t(i)]->SetActive(i < marks);
  arrow->transform.SetPosition(MapLvItemList[size_t(marks) - 1]->transform.Position());
  arrow->SetActive(!Cave::MaySail());
}

void ChapterMapPanel::OnClickChapterItem(ChapterItem& item) {
  // Act works on this island, and does nothing before the first tap.
  chosen_ = &item;
  const CChapterState state = item.State();
  const int id = item.id;
  Sceneinfo_obj->SetActive(true);
  // Ids begin at 1 and the icons at 0.
  ChapterIcon_img->SetSprite(icons2[size_t(id) - 1]);
  JumpHead_Text->Set(LanguageMgr::GetNewTranstion(51, id));
  mapDes_text->Set(LanguageMgr::GetNewTranstion(51, id + 11));

  const bool locked = item.Locked(), exists = id <= Cave::Islands;
  yseJump_btn->Object().SetActive(exists);
  mapBg_obj->SetActive(locked);
  yseJump_Text->Object().SetActive(!locked);
  orgBtn_obj->SetActive(state == CChapterState::lock_CanUnlock);
  // Grey where the button cannot act: on the present island, or where something is still missing.
  // An unlocked island shows neither backing, only the text.
  grayBtn_obj->SetActive(state == CChapterState::lock_noCanUnlock || state == CChapterState::iSOn);
  UnlcokMap_Text->Set(MathToolss::GetLongString(Cave::PriceOf(item.id)));
  yseJump_Text->Set(LanguageMgr::GetNewTranstion(state == CChapterState::iSOn ? texts::t51::here : texts::t18::go));

  // What is missing, the first thing first.
  std::string missing;
  // The island right after the furthest names what Cave lacks; one further on names the island
  // before it. With 2 the furthest, island 4 asks for 3 first.
  if (exists && state == CChapterState::lock_noCanUnlock)
    missing = id == Cave::FurthestIsland() + 1
                  ? Cave::Lacks()
                  : LanguageMgr::GetNewTranstion(texts::t51::first_other, LanguageMgr::GetNewTranstion(51, id - 1));
  Missing->Set(missing);
  Rect& bubble = *Rect::Of(*Sceneinfo_obj);
  // Room is added for each part that shows: 188 alone, 292 with the button, 360 with a missing
  // line as well.
  const float height = 188.f + (exists ? 104 : 0) + (missing.empty() ? 0 : 68);
  bubble.SetHeight(height);
  // Islands from 4 on share the last place. Half the height is added so that, with a centred
  // pivot, the lower edge stays put however tall the bubble is.
  bubble.SetAnchoredPosition(Bubbles[std::min(id, 4) - 1] + vec2(0, height / 2));
}

void ChapterMapPanel::Act() {
  if (!chosen_) return;
  switch (chosen_->State()) {
  case CChapterState::lock_CanUnlock:
    // When the pieces do not suffice, nothing is unlocked and the bubble stays open.
    if (!GlobalFunction::UseProp(StaticValue::MapFragPropID, Cave::PriceOf(chosen_->id), true)) return;
    ++PlayerDataMgr::data->unlockChapyerID;
    // Show redraws the chart but also closes the bubble, so the island is opened again below in
    // its new state.
    Show();
    return OnClickChapterItem(*chosen_); // "Go there"
  case CChapterState::unlock:
    return sails(chosen_->id);
  case CChapterState::lock_noCanUnlock:
    // Repeats the reason already standing in the bubble, so the two cannot differ.
    return ShowGameTip(Missing->Get());
  case CChapterState::iSOn:
    return;
  }
}

} // namespace Orbek
