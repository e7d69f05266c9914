// Events and values that tell others when they change. Every listener names its owner and ends with it.
#pragma once
#include "engine/core/log.h"
#include "engine/core/ordered_map.h"
#include "engine/core/ref.h"
#include <functional>
#include <memory>
#include <vector>

namespace ember {

// Calls listeners in the order in which they came. Changes while it is raised count from the next time on; a
// listener whose owner has ended meanwhile stays silent, and one that fails doesn't cut off the rest.
template <class... Args> class Event {
public:
  using Call = std::function<void(Args...)>;

  // Returns a number for Remove; most listeners just end with their owner.
  int Listen(const Owner& owner, Call call) {
    DropEnded();
    listeners_.push_back(std::make_shared<Listener>(Listener{&owner, std::move(call), ++last_}));
    return last_;
  }
  void Remove(int number) {
    std::erase_if(listeners_, [&](auto& listener) { return listener->number == number; });
  }
  void operator()(Args... args) const {
    if (listeners_.empty()) return;
    const auto now = listeners_;
    for (auto& listener : now) {
      if (!listener->owner.Hears()) continue;
      try {
        listener->call(args...);
      } catch (...) { LogException("a listener"); }
    }
  }

private:
  struct Listener {
    Ref<const Owner> owner;
    Call call;
    int number;
  };
  void DropEnded() {
    std::erase_if(listeners_, [](auto& listener) { return !listener->owner; });
  }
  std::vector<std::shared_ptr<Listener>> listeners_;
  int last_ = 0;
};

// A value that is watched. Setting it inside a notification is normal: no listener hears an older value after a newer.
template <class T> class Value {
public:
  Value() = default;
  explicit Value(T value) : value_(std::move(value)) {}
  Value(const Value&) = delete; // its listeners are its own
  Value& operator=(const Value& other) { return *this = other.value_; }

  const T& Get() const { return value_; }
  operator const T&() const { return value_; }
  Value& operator=(const T& value) {
    if (value == value_) return *this;
    value_ = value;
    ++version_;
    const auto version = version_;
    changed_([version, this] { return version == version_; });
    return *this;
  }
  // Called at once with the present value, then whenever it becomes a different one. What `when` holds back is not
  // repeated later.
  void Watch(const Owner& owner, std::function<void(const T&)> call, std::function<bool()> when = {}) {
    const auto tell = [this, call = std::move(call), when = std::move(when)] {
      if (!when || when()) call(T(value_));
    };
    changed_.Listen(owner, [tell](const StillNewest& newest) {
      if (newest()) tell();
    });
    tell(); // after it listens: the first call may set the value already
  }

private:
  using StillNewest = std::function<bool()>;
  T value_{};
  uint64_t version_ = 0;
  Event<const StillNewest&> changed_;
};

// A view over a map that someone else keeps (usually a saved record): it stores nothing, but tells of every change
// that is made through it. Listeners may change the map; what they do is told at once, in the middle of the first news.
template <class K, class V> class WatchedMap {
public:
  WatchedMap() = default;
  explicit WatchedMap(OrderedMap<K, V>& map) : map_(&map) {}
  // The listeners stay; use it when a chapter brings its own record.
  void Over(OrderedMap<K, V>& map) { map_ = &map; }

  const OrderedMap<K, V>& Map() const {
    static const OrderedMap<K, V> none;
    return map_ ? *map_ : none;
  }
  const V* Find(const K& key) const { return Map().Find(key); }
  V Get(const K& key, V otherwise = {}) const { return Map().Get(key, otherwise); }
  bool Contains(const K& key) const { return Map().Contains(key); }
  size_t size() const { return Map().size(); }

  // Keys are copied: the one handed in may lie in the map itself and go with a listener's changes.
  void Set(K key, V value) {
    if (!map_) return;
    if (V* present = map_->Find(key)) {
      const V old = std::exchange(*present, value);
      replaced(key, old, value);
    } else {
      map_->Set(key, value);
      added(key, value);
      counted(size());
    }
  }
  bool Remove(K key) {
    const V* present = map_ ? map_->Find(key) : nullptr;
    if (!present) return false;
    const V old = *present;
    map_->Remove(key);
    removed(key, old);
    counted(size());
    return true;
  }
  void Clear() {
    if (!map_) return;
    map_->clear();
    cleared();
    counted(size());
  }

  Event<const K&, const V&> added;
  Event<const K&, const V&, const V&> replaced; // key, old, new; also when they are equal
  Event<const K&, const V&> removed;
  Event<size_t> counted;
  Event<> cleared;

private:
  OrderedMap<K, V>* map_ = nullptr;
};

} // namespace ember
