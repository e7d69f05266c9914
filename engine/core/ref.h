// References that read as empty once what they point to has ended.
#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <utility>

namespace ember {

// Thrown when an empty reference is used; the engine logs it with the running callback's name and goes on.
struct EmptyReference : std::runtime_error {
  explicit EmptyReference(const std::type_info& type);
};

// What an owner and the references to it share. It outlives the owner for as long as a reference is kept, so an
// ended owner's place in a map can never be mistaken for that of a later one.
struct Life {
  uint32_t references = 1;
  bool over = false;
  bool silent = false; // it hangs below something that has ended; it may still be taken out and live on
  void Release() {
    if (--references == 0) delete this;
  }
};

// Anything that others may refer to and that later events (listeners, timers, tweens) can belong to.
// They fall silent when it ends. Not for sharing between threads.
class Owner {
public:
  Owner() : life_(new Life) {}
  Owner(const Owner&) : Owner() {}
  Owner& operator=(const Owner&) { return *this; }
  virtual ~Owner() {
    life_->over = true;
    life_->Release();
  }
  bool Ended() const { return life_->over; }
  // Whether listeners, timers and the like that belong to it should stay silent.
  bool Silent() const { return life_->over || life_->silent; }

protected:
  void SetSilent(bool silent) { life_->silent = silent; }
  // From here on references read as empty, although the memory may live a little longer.
  void EndLife() { life_->over = true; }

private:
  template <class T> friend class Ref;
  Life* life_;
};

// A span of time that listeners and timers can belong to, such as "while this window is open".
class Span : public Owner {
public:
  void End() { EndLife(); }
};

template <class T> class Ref {
public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* to) : to_(to), life_(to ? static_cast<const Owner*>(to)->life_ : nullptr) { Keep(); }
  Ref(const Ref& other) : to_(other.to_), life_(other.life_) { Keep(); }
  Ref(Ref&& other) noexcept : to_(std::exchange(other.to_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : to_(other.to_), life_(other.life_) { Keep(); }
  Ref& operator=(Ref other) noexcept {
    std::swap(to_, other.to_);
    std::swap(life_, other.life_);
    return *this;
  }
  ~Ref() {
    if (life_) life_->Release();
  }

  T* get() const { return life_ && !life_->over ? to_ : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* alive = get()) return *alive;
    throw EmptyReference(typeid(T));
  }
  explicit operator bool() const { return get() != nullptr; }
  // For what belongs to an owner: whether it may still make itself heard.
  bool Hears() const { return life_ && !life_->over && !life_->silent; }
  // Two references are equal when they were made from the same life, or when both read as empty.
  bool operator==(const Ref& other) const { return life_ == other.life_ || (!get() && !other.get()); }
  bool operator==(const T* other) const { return get() == other; }

  // Tells lives apart even after their end; for maps.
  const void* Identity() const { return life_; }

private:
  template <class U> friend class Ref;
  void Keep() {
    if (life_) ++life_->references;
  }
  T* to_ = nullptr;
  Life* life_ = nullptr;
};

// A reference that a template may leave without an object. Look before using it.
template <class T> class Maybe : public Ref<T> {
public:
  using Ref<T>::Ref;
  Maybe(const Ref<T>& other) : Ref<T>(other) {}
};

} // namespace ember
