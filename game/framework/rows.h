// A list that is filled from one row. The template holds that row once; it stays hidden and is only copied. What fills
// a screen is copied at once and the rest in the frames that follow, or as soon as somebody asks for it.
//
//   class DishRow : public RowOf<int> {            // stands for a dish, by its id
//     Ref<Text> Name; Ref<Button> Cook_btn;
//     FIELDS(Name, Cook_btn)
//     void OnCreate() override { Cook_btn->clicked.Listen(*this, [this] { Cook(item); }); }   // once a row
//     void Show() override { Name->Set(...item...); }                                        // for each item
//   };
//
//   class UIKitchen : public UIBase {
//     Rows<DishRow> dishes;                        // a field like any other: the row, or the object that it lies in
//     void OnShow() override { dishes.Fill({1, 4, 7}); }
//   };
#pragma once
#include "engine/core/object.h"
#include "engine/core/timers.h"
#include "game/tables/orbek.h"

namespace Orbek {

template <class T> class RowOf : public Component {
public:
  using Item = T;
  T item{}; // what this row stands for: ask it when a button is pressed, keep nothing of it in the listener
  virtual void Show() = 0;
};

// Raised when an element isn't found: it may be in a row that has yet to come.
inline Event<> elementMissed;

template <class R> class Rows {
  static constexpr size_t AtOnce = 10, AFrame = 3;

public:
  using Item = typename R::Item;

  // One row an item, in their order. Rows that are there already take the new items; all others are hidden. A row is
  // called after its number, "Dish7", or else after its place from 1.
  template <class Items> void Fill(const Items& items) {
    items_.assign(std::begin(items), std::end(items));
    count_ = 0;
    rest_ = nullptr;
    MakeUntil(std::max(AtOnce, rows_.size()));
    for (size_t i = count_; i < rows_.size(); ++i) rows_[i]->Object().SetActive(false);
    if (count_ == items_.size()) return;
    rest_ = std::make_shared<Span>();
    Every(
        *rest_, 0, 0, [this] { MakeUntil(count_ + AFrame); }, TimeKind::Unscaled);
    elementMissed.Listen(*rest_, [this] { MakeUntil(items_.size()); });
  }
  void Fill(std::initializer_list<Item> items) { Fill<std::initializer_list<Item>>(items); }
  void Clear() { Fill(std::initializer_list<Item>()); }
  // Writes the rows again, for the same items.
  void Refresh() {
    for (R* row : Made()) row->Show();
  }

  std::vector<R*> All() {
    MakeUntil(items_.size());
    return Made();
  }
  std::vector<R*> Made() const { // by now; the others will show how things are then
    std::vector<R*> all;
    for (size_t i = 0; i < count_; ++i) all.push_back(rows_[i].get());
    return all;
  }
  R* Find(const Item& item) {
    const size_t place = size_t(std::ranges::find(items_, item) - items_.begin());
    if (place == items_.size()) return nullptr;
    MakeUntil(place + 1);
    return rows_[place].get();
  }
  size_t Count() const { return items_.size(); }
  explicit operator bool() const { return bool(pattern_); }

  bool Bind(SceneObject& object) {
    R* found = object.Get<R>();
    for (int i = 0; !found && i < object.ChildCount(); ++i) found = object.Child(i)->Get<R>();
    if (!found) return false;
    pattern_ = found;
    rows_.clear(); // a copy of the window has its own
    items_.clear();
    count_ = 0;
    rest_ = nullptr;
    found->Object().SetActive(false);
    return true;
  }
  SceneObject* Pattern() const { return pattern_ ? &pattern_->Object() : nullptr; }

private:
  void MakeUntil(size_t until) {
    for (until = std::min(until, items_.size()); count_ < until;) {
      const Item& item = items_[count_];
      R& row = At(count_++);
      row.item = item;
      if constexpr (std::is_same_v<Item, int>) row.Object().name = pattern_->Object().name + std::to_string(item);
      row.Object().SetActive(true);
      row.Show();
    }
    if (count_ == items_.size() && rest_) rest_->End();
  }
  R& At(size_t place) {
    if (place < rows_.size()) return *rows_[place];
    SceneObject& copy = pattern_->Object().Copy();
    copy.name = pattern_->Object().name + std::to_string(place + 1);
    copy.SetPlace(pattern_->Object().Place() + int(place) + 1);
    return *rows_.emplace_back(copy.Get<R>());
  }
  Ref<R> pattern_;
  std::vector<Item> items_;
  std::vector<Ref<R>> rows_;
  size_t count_ = 0;           // rows that stand for their items by now
  std::shared_ptr<Span> rest_; // until all do
};

} // namespace Orbek

// Templates bind it like a reference.
template <class R> struct ember::fields::Describe<Orbek::Rows<R>> {
  static Type Make() {
    Type type{Kind::Reference};
    type.bind = [](void* rows, SceneObject& object) { return static_cast<Orbek::Rows<R>*>(rows)->Bind(object); };
    type.boundTo = [](const void* rows) { return static_cast<const Orbek::Rows<R>*>(rows)->Pattern(); };
    return type;
  }
};
