// The standard map of the whole game: keeps the order of insertion, which players can see in costs, repairs and draws.
#pragma once
#include <cstddef>
#include <initializer_list>
#include <list>
#include <unordered_map>
#include <utility>

namespace ember {

// Values keep their address until they are removed, whatever happens to the others.
template <class Key, class Value, class Hash = std::hash<Key>> class OrderedMap {
public:
  using Entry = std::pair<const Key, Value>;

  OrderedMap() = default;
  // A key that stands twice keeps its first place and gets its last value: {a:1, b:2, a:3} becomes
  // a:3, b:2.
  OrderedMap(std::initializer_list<std::pair<Key, Value>> entries) {
    for (auto& [key, value] : entries) Set(key, value);
  }
  // Can't be defaulted: a copied index would hold iterators into the other map's list.
  OrderedMap(const OrderedMap& other) { *this = other; }
  OrderedMap(OrderedMap&&) noexcept = default;
  OrderedMap& operator=(OrderedMap&&) noexcept = default;
  // Setting each entry anew gives the index iterators into this map's own list. The check for self
  // comes first because clear() would otherwise empty the source.
  OrderedMap& operator=(const OrderedMap& other) {
    if (this == &other) return *this;
    clear();
    for (auto& [key, value] : other) Set(key, value);
    return *this;
  }

  Value* Find(const Key& key) {
    auto found = index_.find(key);
    return found == index_.end() ? nullptr : &found->second->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const Key& key) const { return index_.contains(key); }
  // The value, or `otherwise` when there is none.
  Value Get(const Key& key, Value otherwise = {}) const {
    const Value* found = Find(key);
    return found ? *found : otherwise;
  }
  Value& operator[](const Key& key) {
    if (Value* found = Find(key)) return *found;
    // Builds the pair in its list node with a default Value, so Value needs a default constructor
    // but no copy or move here.
    entries_.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple());
    index_.emplace(key, std::prev(entries_.end()));
    return entries_.back().second;
  }
  // A key that is already present keeps its place in the order; only its value changes.
  void Set(const Key& key, Value value) { (*this)[key] = std::move(value); }
  bool Remove(const Key& key) {
    auto found = index_.find(key);
    if (found == index_.end()) return false;
    // The list entry goes while `found` still holds its iterator. `key` may refer into that entry,
    // so nothing reads it from here on.
    entries_.erase(found->second);
    index_.erase(found);
    return true;
  }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  void clear() {
    index_.clear();
    entries_.clear();
  }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

private:
  std::list<Entry> entries_;
  std::unordered_map<Key, typename std::list<Entry>::iterator, Hash> index_;
};

} // namespace ember
