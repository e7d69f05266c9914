// Which of several objects one sees.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// The one with this number, from 1.
template <class T> void ShowOnly(const std::vector<Ref<T>>& all, int number) {
  for (size_t i = 0; i < all.size(); ++i) all[i]->SetActive(int(i) + 1 == number);
}
// The first `count` of them.
template <class T> void ShowFirst(const std::vector<Ref<T>>& all, int count) {
  for (size_t i = 0; i < all.size(); ++i) all[i]->SetActive(int(i) < count);
}
// Effects play with each activation.
inline void PlayAgain(SceneObject& effect) {
  effect.SetActive(false);
  effect.SetActive(true);
}

} // namespace Orbek
