#include "game/scene/speech.h"
#include "engine/ui/canvas.h"
#include "game/buildings/building_mgr.h"
#include "game/scene/world_ui.h"
#include "game/ui/main/screen_top.h"

namespace Orbek {
COMPONENT(DialogWorld)
namespace {

constexpr float Widest = 312, Narrowest = 32; // of its words
constexpr float Padding = 24;
constexpr float Left = 108, Right = 140;         // the columns at the edges: buttons, and what runs out
constexpr vec2 Room{340, 170};                   // that a bubble needs for itself
constexpr float Reading = 0.04f, Longest = 2.5f; // seconds for a letter, and for all of them

// The narrowest room in which the words take no more lines than in the widest.
float WidthOf(const Text& words) {
  const TextStyle style = words.Style();
  const int lines = TextLayout(words.Get(), style, {Widest, 0}).Lines();
  float narrow = Narrowest, wide = Widest;
  while (wide - narrow > 4) {
    const float width = (narrow + wide) / 2;
    (TextLayout(words.Get(), style, {width, 0}).Lines() > lines ? narrow : wide) = width;
  }
  return std::ceil(wide);
}

} // namespace

void DialogWorld::Say(SceneObject& speaker, const std::string& words) {
  move_pos = &speaker;
  StartAnimate(words);
  Rect& bubble = *Rect::Of(msgBackground->Object());
  bubble.SetFit(false, true);
  bubble.SetWidth(WidthOf(*msgLabel) + 2 * Padding);
  OnLate();
}
// One wants to read it to its end. A sign of Chinese counts three times, as it says more than a letter.
Routine DialogWorld::Stay() { co_await Seconds(CD_TIME + std::min(Reading * float(msgLabel->Get().size()), Longest)); }

bool DialogWorld::Near(const SceneObject& other) const {
  if (!move_pos) return false;
  const vec2 away = glm::abs(WorldUIBase::OnCanvas(move_pos->transform.Position()) -
                             WorldUIBase::OnCanvas(other.transform.Position()));
  return away.x < Room.x && away.y < Room.y;
}

bool DialogWorld::Seen(const SceneObject& speaker) {
  const vec2 head = WorldUIBase::OnCanvas(speaker.transform.Position()), screen = CanvasSize();
  return speaker.Active() && head.x > Left && head.x < screen.x - Right && head.y > 0 && head.y < screen.y;
}

bool DialogWorld::Covers(const DialogWorld& other) const {
  const Area own = CanvasArea(*Rect::Of(msgBackground->Object())),
             there = CanvasArea(*Rect::Of(other.msgBackground->Object()));
  const vec2 both = glm::min(own.max, there.max) - glm::max(own.min, there.min);
  return both.x > 0 && both.y > 0;
}

void DialogWorld::OnLate() {
  if (!move_pos) return;
  const auto* buildings = BuildingMgr::InsIfAny();
  const bool placing = buildings && buildings->g_IsSelectPattern(); // its buttons lie where somebody may stand
  const bool seen = Seen(*move_pos) && !placing && !interrupts;
  msgBackground->Object().SetActive(seen);
  if (!seen) return;
  const vec2 head = WorldUIBase::OnCanvas(move_pos->transform.Position()), screen = CanvasSize();
  const Rect& bubble = *Rect::Of(msgBackground->Object());
  const float half = bubble.Width() / 2;
  const float x = std::clamp(head.x, half + Left, std::max(half + Left, screen.x - half - Right));
  const float top = ScreenTop::BelowAll() - bubble.Height() - bubble.AnchoredPosition().y;
  Where().SetLocalPosition({x, std::min(head.y, top), 0});
  Rect& tip = *Rect::Of(*tail);
  const float reach = std::max(0.f, bubble.Width() / 2 - 2 * Padding);
  tip.SetAnchoredPosition({std::clamp(head.x - x, -reach, reach), tip.AnchoredPosition().y});
}

} // namespace Orbek
