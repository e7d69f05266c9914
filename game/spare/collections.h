// What lists and maps of the game can do beyond the standard library. Draws need something to draw from.
#pragma once
#include "engine/core/random.h"
#include "game/framework/math_tools.h"
#include <stdexcept>

namespace Orbek {

// A key that `dict` has already keeps its value, unless `isOverride`.
template <class K, class V>
void AddRange(OrderedMap<K, V>& dict, const OrderedMap<K, V>& addInDict, bool isOverride = false) {
  for (auto& [key, value] : addInDict)
    if (isOverride || !dict.Contains(key)) dict.Set(key, value);
}

// The union. Throws when two of them differ about a key.
template <class K, class V, class... Maps> OrderedMap<K, V> Merge(OrderedMap<K, V> dictionary, const Maps&... others) {
  const auto add = [&](const OrderedMap<K, V>& other) {
    for (auto& [key, value] : other)
      if (const V* present = dictionary.Find(key); !present) dictionary.Set(key, value);
      else if (!(*present == value)) throw std::invalid_argument("two maps differ about a key");
  };
  (add(others), ...);
  return dictionary;
}

// The first entry that `func(key, value)` accepts, or the last one; an empty pair when there is none.
template <class K, class V, class Func>
std::pair<K, V> Find(const OrderedMap<K, V>& selfDict, const Func& func, bool firstOrEnd) {
  std::pair<K, V> found{};
  for (auto& [key, value] : selfDict) {
    if (!func(key, value)) continue;
    found = {key, value};
    if (firstOrEnd) break;
  }
  return found;
}
template <class K, class V, class Func> OrderedMap<K, V> FindAll(const OrderedMap<K, V>& selfDict, const Func& func) {
  OrderedMap<K, V> found;
  for (auto& [key, value] : selfDict)
    if (func(key, value)) found.Set(key, value);
  return found;
}

template <class T> const T& GetRandomItem(const std::vector<T>& list) { return ruleRandom.Pick(list); }
// From items with their weights.
template <class T> T GetRandomWithPower(const OrderedMap<T, int>& powersDict) {
  std::vector<int> weights;
  for (auto& [item, weight] : powersDict) weights.push_back(weight);
  return std::next(powersDict.begin(), MathExtension::GetIndexByWeight(weights))->first;
}

template <class T> std::vector<T>& RandomArray(std::vector<T>& numArray) {
  for (T& item : numArray) std::swap(item, ruleRandom.Pick(numArray));
  return numArray;
}
// Each item goes before one of those that are there already, so the first always ends last.
template <class T> std::vector<T> RandomList(const std::vector<T>& list) {
  std::vector<T> mixed;
  for (const T& item : list) mixed.insert(mixed.begin() + ruleRandom.Int(0, int(mixed.size())), item);
  return mixed;
}

} // namespace Orbek
