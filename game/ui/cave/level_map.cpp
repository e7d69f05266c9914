/*
 * Draws the cave's stages as nodes on a map, scrolls to the present one and opens closed stages
 * for map pieces. LevelPage gathers the nodes once in OnCreate; SetMapShow then gives them all the
 * same page, level and strength. A node's number is right only after that, and Node() and the
 * opening animation depend on it. Progress itself lies in Cave, and OnFrame renews just the fit,
 * the stamina and the finds, so a change of level shows only after another SetMapShow.
 */
#include "game/ui/cave/level_map.h"
#include "engine/ui/tween_ui.h"
#include "game/cave/cave.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/tips.h"
#include "game/state/cooldowns.h"
#include "game/state/global_function.h"
#include "game/tables/static_value.h"
#include "game/ui/ui_matching.h"
#include "texts/149.h"
#include "texts/51.h"

namespace Orbek {
COMPONENT(ItemsLevel)
COMPONENT(LevelPage)
namespace {

constexpr vec4 Enough{0.56f, 0.94f, 0.48f, 1}, TooLittle{1, 0.54f, 0.48f, 1};
constexpr vec4 Passed{1, 0.75f, 0.18f, 1}, Ahead{0.66f, 0.5f, 0.44f, 1};
constexpr int InSight = 5; // stages ahead that tell how strong their boss is

// Where the map stands while one is at a stage, up to the one named.
struct Spot {
  int upTo;
  float x, y;
};
// Sorted by upTo, because ScrollToLevel takes the first entry that isn't below the stage: stage 20
// gets the one for 25. The last must reach 100, or the search could end without a spot.
constexpr Spot Spots[] = {{5, 0.9f, 0},    {18, 0.03f, 0},       {25, 0.253f, 0.132f}, {35, 0.024f, 0.222f},
                          {60, 1, 0.434f}, {70, 0.552f, 0.936f}, {79, 1, 1},           {89, 0.1851f, 1},
                          {97, 0.63f, 1},  {100, 0.164f, 1}};

} // namespace

// ---- a stage ----

void ItemsLevel::OnCreate() { Tween(*this).Scale(jtou, 0.9f, 0.5f).From(1.1f).Ease(Ease::Linear).BackAndForth(); }

// The line is measured in local positions, so both nodes need the same parent space.
void ItemsLevel::SetStartPoint(const ItemsLevel& next) {
  StretchLine(*lineImagePre, vec2(next.Where().LocalPosition() - Where().LocalPosition()));
  lineImagePre->Object().SetActive(true);
}

void ItemsLevel::SetLevel(int page, int current, int strength) {
  // Node 7 stands for stage 7 on page 0 and for 107 on page 1.
  curLeve_id = Leve_id + 100 * page;
  // Only a boss's node has a bossBox. Where there is one, bossCom is used without a check and must
  // be set, too.
  const bool open = Cave::IsUnlockMap(curLeve_id), boss = bool(bossBox);
  const bool now = curLeve_id == current, passed = curLeve_id < current;
  items->SetActive(open);
  _UnlockMap->SetActive(!open);
  LanguageMgr::SetTranstion(level_Text.get(), texts::t149::stage, {curLeve_id});
  const float capability = Cave::Row(curLeve_id).capability;
  capacity_text->Set(MathToolss::GetLongString(capability));
  capacity_text->color = float(strength) >= capability ? Enough : TooLittle;
  // At stage 12 the strength shows on 12 to 17; beaten stages hide it.
  capacity_OBJ->SetActive(!passed && curLeve_id <= current + InSight);
  levelEnt_Btn->interactable = now;
  lock_obj->SetActive(!now && !passed && !boss);
  arrowTips_obj->SetActive(now);
  lineImagePre->color = passed ? Passed : Ahead;
  if (!boss) return;
  bossBox->SetActive(!passed);
  bossCom->SetActive(passed);
}

void ItemsLevel::SetUnlockDoScale(float delay) {
  // Zero at once, so that the node isn't seen at full size while it waits for its turn.
  items->transform.SetLocalScale(0);
  Sequence pop(*this);
  pop.Wait(delay);
  pop.Next().Scale(items, 1.2f, 0.15f).From(0);
  pop.Next().Scale(items, 0.9f, 0.1f);
  pop.Next().Scale(items, 1, 0.1f);
}

// ---- all of them ----

void LevelPage::OnCreate() {
  itemsLevels_ = curMap->GetAllBelow<ItemsLevel>(true);
  // The event carries no stage number. It needs none, since SetLevel leaves just the present
  // stage's button interactable.
  for (ItemsLevel* node : itemsLevels_) node->levelEnt_Btn->clicked.Listen(*this, [this] { entered(); });
  // Neighbours in the list are joined, so the nodes must come in the order of their stages. Adding
  // to i instead of subtracting from the size keeps an empty list from wrapping around.
  for (size_t i = 0; i + 1 < itemsLevels_.size(); ++i) itemsLevels_[i]->SetStartPoint(*itemsLevels_[i + 1]);
  maxLvLock_btn->clicked.Listen(*this, [this] { UnlockMap(); });
}

// Null for a stage of the other page, so callers have to check.
ItemsLevel* LevelPage::Node(int level) const {
  const auto found = std::ranges::find(itemsLevels_, level, &ItemsLevel::Level);
  return found == itemsLevels_.end() ? nullptr : *found;
}

// A window that is wider than the map shows it larger.
void LevelPage::FitMap() {
  // With a window of 1500 and a map of 1000 the scale is 1.5. The anchors then span the middle two
  // thirds, and scaled by 1.5 these fill the window again.
  const float larger = std::max(1.f, Rect::Of(Object())->Width() / Drag->content->Width());
  if (std::exchange(larger_, larger) == larger) return;
  const float half = 0.5f / larger;
  Rect::Of(Drag->Object())->SetAnchors(vec2(0.5f - half), vec2(0.5f + half));
  Drag->Where().SetLocalScale(vec3(larger));
}

void LevelPage::SetMapShow() {
  FitMap();
  // Stage 100 is still page 0 and 101 is page 1; anything beyond 200 stays on page 1.
  const int level = Cave::Level(), page = std::min(1, (level - 1) / 100), strength = Cave::Capability();
  map1->SetActive(page == 0);
  map2->SetActive(page == 1);
  for (ItemsLevel* node : itemsLevels_) node->SetLevel(page, level, strength);

  const int pieces = GlobalFunction::GetProp(StaticValue::MapFragPropID), closed = Cave::FirstClosed();
  CurGoldCount_Text->Set(MathToolss::GetLongString(pieces));
  // Looked up after the loop above has renumbered the nodes. If the first closed stage isn't on
  // this page, or none is closed, the lock is hidden.
  ItemsLevel* first = Node(closed);
  maxLvLock->SetActive(first);
  if (!first) return;
  maxLvLock->transform.SetPosition(first->_UnlockMap->transform.Position());
  const int need = Cave::Row(closed).unlockMap;
  maxLvLock_Text->Set("x" + std::to_string(need));
  maxLvLock_Text->color = pieces >= need ? Enough : TooLittle;
}

void LevelPage::ScrollToLevel() {
  // Stage 130 becomes 30. The level is capped before the remainder is taken, or being past the
  // last stage could scroll back to the beginning.
  const int level = (std::min(Cave::Level(), Cave::maxLevel) - 1) % 100 + 1;
  const auto spot = std::ranges::find_if(Spots, [=](const Spot& one) { return level <= one.upTo; });
  Drag->Stop();
  Drag->SetHorizontalPosition(spot->x);
  Drag->SetVerticalPosition(spot->y);
}

void LevelPage::UnlockMap() {
  const int closed = Cave::FirstClosed();
  if (!closed) return;
  const int missing = Cave::Row(closed).unlockMap - GlobalFunction::GetProp(StaticValue::MapFragPropID);
  if (missing > 0) return ShowGameTip(LanguageMgr::GetNewTranstion(texts::t51::first_pieces, missing));
  const auto opened = Cave::UnlockMap();
  // Redrawn before the animation, since this is what makes the items of the opened nodes active.
  SetMapShow();
  float delay = 0;
  // Opened nodes pop up 0, 0.2, 0.4 seconds later and so on. One that isn't on this page is
  // skipped and takes no turn.
  for (int level : opened)
    if (ItemsLevel* node = Node(level)) node->SetUnlockDoScale(std::exchange(delay, delay + 0.2f));
}

void LevelPage::OnFrame() {
  FitMap();
  MT_Text->Set(std::to_string(Cave::Data().levelVit));
  const int wait = Cave::SecondsToStamina();
  VitCd_OBJ->SetActive(wait > 0);
  if (wait > 0) vit_Text->Set(CooldownText(float(wait)));
  YW_Text->Set(MathToolss::GetLongString(Exploration::Found()));
}

} // namespace Orbek
