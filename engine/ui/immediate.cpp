/*
 * Draws buttons and labels that are announced anew in each frame and finds out which button was
 * clicked. The input step compares the finger with what was drawn last, since that is what the
 * user saw. Calls to `Button` in the same frame then fetch the click, and the draw step makes the
 * new items the shown ones.
 */
#include "engine/ui/immediate.h"
#include "engine/input/input.h"
#include "engine/render/painter.h"
#include "engine/ui/canvas.h"

namespace ember {

Immediate::Immediate() {
  Use<Input>();     // reads the fingers first
  Use<Interface>(); // draws before, so it lies below
}

void Immediate::Label(const Box& box, std::string text, vec4 color, float size) {
  items_.push_back({box, std::move(text), color, size, false});
}

bool Immediate::Button(const Box& box, std::string text, vec4 color, float size) {
  items_.push_back({box, std::move(text), color, size, true});
  // A button is known by its box alone, so one that moves between press and release gets no click.
  // Of two with the same box, the first to ask takes it.
  if (clicked_ != box) return false;
  clicked_.reset();
  return true;
}

const Immediate::Item* Immediate::Under(vec2 pixels) const {
  vec2 point = ScreenToCanvas(pixels);
  // Boxes count from the top: on a canvas 1280 high, 1180 from the bottom becomes 100.
  point.y = CanvasSize().y - point.y;
  // Later items are drawn above earlier ones, so the search starts at the end.
  for (auto item = shown_.rbegin(); item != shown_.rend(); ++item) {
    const Box& box = item->box;
    if (item->button && Area{{box.x, box.y}, {box.x + box.width, box.y + box.height}}.Contains(point)) return &*item;
  }
  return nullptr;
}

void Immediate::OnStep(Step step) {
  if (step == Step::Draw) return Draw();
  clicked_.reset();
  const Input& input = Use<Input>();
  const Item* under = input.Pressed() || input.Released() ? Under(input.Position()) : nullptr;
  if (input.Pressed()) pressed_ = under ? std::optional(under->box) : std::nullopt;
  if (input.Released()) {
    if (under && pressed_ == under->box) clicked_ = pressed_;
    pressed_.reset();
  }
}

void Immediate::Draw() {
  // Leaves `items_` empty: what is not announced again disappears and takes no more fingers.
  shown_ = std::exchange(items_, {});
  if (shown_.empty()) return;
  const vec2 canvas = CanvasSize(), pixels = Use<Input>().ScreenSize();
  Painter& painter = Use<Painter>();
  painter.Begin({glm::ortho(0.f, canvas.x, 0.f, canvas.y), pixels, pixels.y / canvas.y});
  for (const Item& item : shown_) {
    const Box& box = item.box;
    // With a height of 1280, a box at 180 that is 40 high reaches from 1060 to 1100.
    const Area area{{box.x, canvas.y - box.y - box.height}, {box.x + box.width, canvas.y - box.y}};
    TextStyle style;
    style.size = item.size;
    if (item.button) {
      painter.DrawRectangle({area}, {{0, 0, 0, 0.35f}});
      painter.DrawRectangle({area.Inset(1)},
                            {pressed_ == box ? vec4(0.3f, 0.5f, 0.6f, 1) : vec4(0.1f, 0.2f, 0.3f, 0.85f)});
      style.align = TextAlign::Center;
      style.smallest = 10;
    }
    painter.Draw(TextLayout(item.text, style, area.Size()), {area}, {item.button ? 0.f : 2.f}, {item.color});
  }
  painter.End();
}

} // namespace ember
