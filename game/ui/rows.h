// A list that is filled from one row. The template holds that row once; it stays hidden and is only copied.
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
#include "game/framework/orbek.h"

namespace Orbek {

template <class T> class RowOf : public Component {
public:
  using Item = T;
  T item{}; // what this row stands for: ask it when a button is pressed, keep nothing of it in the listener
  virtual void Show() = 0;
};

template <class R> class Rows {
public:
  using Item = typename R::Item;

  // One row an item, in their order. Rows that are there already take the new items; all others are hidden. A row is
  // called after its number, "Dish7", or else after its place from 1.
  template <class Items> void Fill(const Items& items) {
    size_t count = 0;
    for (const auto& item : items) {
      R& row = At(count++);
      row.item = item;
      if constexpr (std::is_same_v<Item, int>) row.Object().name = pattern_->Object().name + std::to_string(item);
      row.Object().SetActive(true);
      row.Show();
    }
    for (size_t i = count; i < rows_.size(); ++i) rows_[i]->Object().SetActive(false);
    count_ = count;
  }
  void Fill(std::initializer_list<Item> items) { Fill<std::initializer_list<Item>>(items); }
  void Clear() { Fill(std::initializer_list<Item>()); }
  // Writes the rows again, for the same items.
  void Refresh() {
    for (R* row : All()) row->Show();
  }

  std::vector<R*> All() const {
    std::vector<R*> all;
    for (size_t i = 0; i < count_; ++i) all.push_back(rows_[i].get());
    return all;
  }
  R* Find(const Item& item) const {
    for (R* row : All())
      if (row->item == item) return row;
    return nullptr;
  }
  size_t Count() const { return count_; }
  explicit operator bool() const { return bool(pattern_); }

  bool Bind(SceneObject& object) {
    R* found = object.Get<R>();
    for (int i = 0; !found && i < object.ChildCount(); ++i) found = object.Child(i)->Get<R>();
    if (!found) return false;
    pattern_ = found;
    rows_.clear(); // a copy of the window has its own
    count_ = 0;
    found->Object().SetActive(false);
    return true;
  }
  SceneObject* Pattern() const { return pattern_ ? &pattern_->Object() : nullptr; }

private:
  R& At(size_t place) {
    if (place < rows_.size()) return *rows_[place];
    SceneObject& copy = pattern_->Object().Copy();
    copy.name = pattern_->Object().name + std::to_string(place + 1);
    copy.SetPlace(pattern_->Object().Place() + int(place) + 1);
    return *rows_.emplace_back(copy.Get<R>());
  }
  Ref<R> pattern_;
  std::vector<Ref<R>> rows_;
  size_t count_ = 0;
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
