// Who is near. It looks at one candidate and at one of those it knows in a frame, so it costs the same however many
// there are.
#pragma once
#include "engine/core/ref.h"
#include "game/tables/orbek.h"
#include <algorithm>
#include <vector>

namespace Orbek {

template <class T> class MonsterCheckCollider {
public:
  const std::vector<Ref<T>>& Known() const { return known_; }
  bool Knows(const T& one) const {
    return std::ranges::any_of(known_, [&](auto& known) { return known == &one; });
  }
  void Clear() { known_.clear(); }
  T* Nearest(vec3 to) const {
    T* nearest = nullptr;
    float best = 100000;
    for (auto& one : known_) {
      const float distance = one ? glm::distance(one->Where().Position(), to) : best;
      if (distance < best) best = distance, nearest = one.get();
    }
    return nearest;
  }

  template <class Reaches> void Step(const std::vector<Ref<T>>& all, const Reaches& reaches) {
    const auto near = [&](const Ref<T>& one) { return one && reaches(*one); };
    if (drop_ >= known_.size()) drop_ = 0;
    if (!known_.empty()) {
      if (near(known_[drop_])) ++drop_;
      else known_.erase(known_.begin() + long(drop_)); // the next one slides into its place
    }
    if (add_ >= all.size()) add_ = 0;
    if (all.empty()) return;
    if (const Ref<T>& one = all[add_++]; near(one) && !Knows(*one)) known_.push_back(one);
  }

private:
  std::vector<Ref<T>> known_;
  size_t add_ = 0, drop_ = 0;
};

} // namespace Orbek
