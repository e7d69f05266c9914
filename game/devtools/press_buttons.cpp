// Presses every button of what is open, each at the same moment: a copy of the game tries it, and nothing has happened.
#include "engine/core/format.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "game/framework/ui_mgr.h"
#include "game/start/game_command.h"

namespace Orbek {
namespace {

// Goes from the rectangle's own centre through the world to the screen, so it holds wherever the
// pivot sits.
vec2 MiddleOf(const Button& button) {
  const Rect& rect = *Rect::Of(button.Object());
  return ToScreen(rect, button.Where().ToWorld({rect.LocalArea().Center(), 0}));
}

// Measures between two opposite corners on the screen. Both directions have to pass nine tenths:
// on 1000 by 2000 pixels, more than 900 by 1800.
bool FillsScreen(const SceneObject& element) {
  const Rect& rect = *Rect::Of(element);
  const auto corner = [&](vec2 at) { return ToScreen(rect, element.transform.ToWorld({at, 0})); };
  const vec2 size = corner(rect.LocalArea().max) - corner(rect.LocalArea().min);
  return glm::all(glm::greaterThan(size, Use<Input>().ScreenSize() * 0.9f));
}

// In sight, and meant to be pressed now. What only catches taps beside a window doesn't shrink.
bool ToPress(const Button& button) {
  if (!button.Object().Active() || !button.Interactable() || button.shrink == 1) return false;
  if (!Area{vec2(0), Use<Input>().ScreenSize()}.Contains(MiddleOf(button))) return false;
  // Whatever lies in front of the button is looked at until the button itself turns up. Small
  // things before it don't matter, but something the size of the screen rules it out. If the
  // button isn't among the hits, the whole list is checked.
  for (const auto& hit : Use<Pointers>().HitsAt(MiddleOf(button))) { // front to back
    if (hit.button && hit.button->object == &button.Object()) break;
    if (hit.object && FillsScreen(*hit.object)) return false; // something is open before it
  }
  const Rect& rect = *Rect::Of(button.Object());
  const vec3 middle = button.Where().ToWorld({rect.LocalArea().Center(), 0});
  // A mask further up can cut the button off, as when it is scrolled out of a list, though its
  // middle is still on the screen.
  for (const Rect* above = rect.Above(); above; above = above->Above())
    if (above->GetParts().mask && !above->Contains(middle)) return false;
  return true;
}

// Those of the front window that has any.
std::vector<Button*> ToPress() {
  // Levels and their windows are walked from back to front, and a later window with buttons
  // replaces the earlier find. A window without any leaves it alone.
  std::vector<Button*> buttons;
  for (const auto& level : UIMgr::Ins().levels)
    for (int i = 0; i < level->ChildCount(); ++i) {
      auto found = level->Child(i)->GetAllBelow<Button>();
      std::erase_if(found, [](Button* button) { return !ToPress(*button); });
      if (!found.empty()) buttons = std::move(found);
    }
  return buttons;
}

} // namespace

GAME_COMMAND(finger, "NUMBER",
             "a finger on the button of this number, of those that are to be pressed; it must answer") {
  const auto buttons = ToPress();
  const size_t number = size_t(std::atoi(arguments.c_str()));
  // A negative number turns huge as size_t and is refused here too. Text that is no number counts
  // as 0.
  if (number >= buttons.size()) throw std::runtime_error("there are only " + std::to_string(buttons.size()));
  struct Press {
    std::string path;
    bool answered = false;
    int frames = 0;
    Span span;
  };
  // Shared, because the wait below goes on after this command has returned. The listener hangs on
  // the span inside, so a plain pointer is enough for it.
  const auto press = std::make_shared<Press>();
  // Noted now, as the press may do away with the button before the message needs its path.
  press->path = buttons[number]->Object().Path();
  buttons[number]->clicked.Listen(press->span, [press = press.get()] { press->answered = true; });
  for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
    Use<Input>().Report(0, phase, MiddleOf(*buttons[number]));
  Use<Script>().Wait([press] {
    // Three rounds pass before the fourth decides, which gives the touch time to arrive as a
    // click.
    if (++press->frames < 4) return true;
    if (!press->answered) throw std::runtime_error(press->path + " can't be reached");
    return false;
  });
}

GAME_COMMAND(buttons, "[PICTURE]", "tries every button of the front window; pictures show what each does") {
  const auto buttons = ToPress();
  std::string script;
  for (size_t i = 0; i < buttons.size(); ++i) {
    // With "kit.png" and a first button named Close, the line reads "apart finger 0; wait 1; shot
    // kit-0-Close.png". The number is looked up anew when the line is played, so it relies on
    // ToPress finding the same order.
    script += Format("apart finger {0}; wait 1", i);
    if (!arguments.empty())
      script +=
          Format("; shot {0}-{1}-{2}.png", arguments.substr(0, arguments.rfind(".png")), i, buttons[i]->Object().name);
    script += "\n";
  }
  Use<Script>().PlayFirst(script);
}

} // namespace Orbek
