/*
 * Children of a row, column or grid get their lengths from ChildLength and their corners from
 * Place. Natural answers how much room the stack itself needs, padding included. Places and shares
 * are kept against the layout version of Rect, so whatever alters a size must move that version
 * on, or the old ones stay. y grows upwards, which is why filling from the top counts down.
 */
#include "engine/ui/stack.h"
#include "engine/ui/text.h"

namespace ember {

COMPONENT(Row)
COMPONENT(Column)
COMPONENT(Grid)

namespace {
// Where something of this length begins in a room: 0 at the start, 1 in the middle, 2 at the end.
float Begin(int align, float room, float length) { return (room - length) * float(align) / 2; }
} // namespace

std::vector<Rect*> Stack::Children() const {
  std::vector<Rect*> all;
  for (int i = 0; i < Object().ChildCount(); ++i) {
    const SceneObject& child = *Object().Child(i);
    Rect* rect = child.ActiveSelf() ? Rect::Of(child) : nullptr;
    if (rect && !rect->free_) all.push_back(rect);
  }
  return all;
}

Area Stack::Inner() const {
  const Rect* rect = Rect::Of(Object());
  const vec2 size = rect ? rect->Size() : vec2(0);
  return {{padding_.x, padding_.w}, {size.x - padding_.z, size.y - padding_.y}};
}
float Stack::InnerLength(int axis) const {
  const Rect* rect = Rect::Of(Object());
  return (rect ? rect->Length(axis) : 0) - Padding(axis);
}

void Stack::Arrange() {
  if (arranged_ == Rect::LayoutVersion()) return;
  // Marked before placing, so a call that comes back here during Place returns at once.
  arranged_ = Rect::LayoutVersion();
  Place(Children());
}

// ---- rows and columns ----

float Line::Natural(int axis) const {
  const auto children = Children();
  float length = axis == along_ ? spacing_ * std::max(0.f, float(children.size()) - 1) : 0;
  for (const Rect* child : children)
    length = axis == along_ ? length + Own(*child, axis) : std::max(length, Own(*child, axis));
  return length + Padding(axis);
}

float Line::ChildLength(const Rect& child, int axis) const {
  if (axis != along_) {
    if (stretch_) return InnerLength(axis);
    // Across the line, a child that fits its content is capped at the inner room, while one with a
    // length of its own may stick out.
    return Fits(child, axis) ? std::min(Own(child, axis), InnerLength(axis)) : Own(child, axis);
  }
  const float own = Own(child, axis);
  const auto [growth, shrinking, firm] = Shares();
  return own + Grow(child) * growth - (GivesWay(child, firm) ? own * shrinking : 0);
}

// A number beside words stays whole while the words can take another line, or smaller letters.
bool Line::GivesWay(const Rect& child, bool firm) const {
  if (!Fits(child, along_)) return false;
  // Firmness concerns widths only: in a row, a text that neither wraps nor may shrink its letters
  // holds its width.
  const Text* words = firm && along_ == 0 ? child.Get<Text>() : nullptr;
  return !words || words->Style().wrap || words->Style().smallest > 0;
}

const Line::Share& Line::Shares() const {
  if (shareVersion_ == Rect::LayoutVersion()) return share_;
  shareVersion_ = Rect::LayoutVersion();
  share_ = {};
  // Natural already holds the padding, so it is added back first. A row 300 wide without padding,
  // with spacing 10 and two children of 100, has 90 left; growing by 1 and 2 they become 130 and
  // 160.
  const float left = InnerLength(along_) + Padding(along_) - Natural(along_);
  float shares = 0, fitting = 0, yielding = 0;
  for (const Rect* child : Children()) {
    shares += Grow(*child);
    if (GivesWay(*child, false)) fitting += Own(*child, along_);
    if (GivesWay(*child, true)) yielding += Own(*child, along_);
  }
  if (left > 0 && shares > 0) share_.growth = left / shares;
  // When nothing else can give, texts of one line share the shortage after all. 50 too few over
  // 200 that can yield makes 0.25, so a child of 100 ends at 75.
  share_.firm = yielding > 0;
  if (share_.firm) fitting = yielding;
  if (left < 0 && fitting > 0) share_.shrinking = std::min(1.f, -left / fitting);
  return share_;
}

void Line::Place(std::span<Rect* const> children) {
  const Area inner = Inner();
  const vec2 room = inner.Size();
  // One spacing short from the start, since n children have n - 1 gaps.
  float length = -spacing_;
  for (const Rect* child : children) length += child->Size()[along_] + spacing_;
  const int across = int(align_) % 3, up = int(align_) / 3; // from the left, from the top
  float next = along_ == 0 ? inner.min.x + Begin(across, room.x, length) : inner.max.y - Begin(up, room.y, length);
  for (Rect* child : children) {
    const vec2 size = child->Size();
    if (along_ == 0) {
      Put(*child, {next, inner.max.y - Begin(up, room.y, size.y) - size.y});
      next += size.x + spacing_;
    } else {
      Put(*child, {inner.min.x + Begin(across, room.x, size.x), next - size.y});
      next -= size.y + spacing_;
    }
  }
}

// ---- grids ----

int Grid::Columns(size_t children) const {
  if (columns_ > 0) return columns_;
  // n cells have n - 1 gaps, so one more is added to the room: 320 with cells of 100 and spacing
  // 10 gives 330 / 110, three columns. The 0.01 keeps a rounding error from costing one.
  const int fit = int((InnerLength(0) + spacing_ + 0.01f) / std::max(1.f, cell_.x + spacing_));
  return std::clamp(fit, 1, std::max(1, int(children)));
}

float Grid::Natural(int axis) const {
  const size_t count = Children().size();
  // Without a set number, the width asked for is that of one single row; the height follows the
  // columns that the present width allows.
  const int columns = columns_ > 0 ? columns_ : axis == 0 ? int(count) : Columns(count);
  const int cells = axis == 0 ? columns : (int(count) + columns - 1) / std::max(1, columns);
  return float(cells) * cell_[axis] + spacing_ * std::max(0.f, float(cells) - 1) + Padding(axis);
}

float Grid::ChildLength(const Rect&, int axis) const { return cell_[axis]; }

void Grid::Place(std::span<Rect* const> children) {
  const Area inner = Inner();
  const int columns = Columns(children.size());
  const int rows = (int(children.size()) + columns - 1) / columns;
  const vec2 step = cell_ + spacing_;
  const vec2 used = vec2(columns, rows) * step - spacing_;
  const float left = inner.min.x + Begin(int(align_) % 3, inner.Size().x, used.x);
  const float top = inner.max.y - Begin(int(align_) / 3, inner.Size().y, used.y);
  for (size_t i = 0; i < children.size(); ++i)
    Put(*children[i], {left + step.x * float(int(i) % columns), top - step.y * float(int(i) / columns) - cell_.y});
}

} // namespace ember
