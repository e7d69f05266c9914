// Numbers, countdowns and weighted draws, the way the whole game shows and makes them.
#pragma once
#include "engine/core/date.h"
#include "engine/core/event.h"
#include "engine/core/ordered_map.h"
#include "game/tables/orbek.h"
#include <algorithm>
#include <span>
#include <string>
#include <vector>

namespace Orbek {

struct MathToolss {
  // 2,345 and 23,456; longer ones lose digits for a unit: 234K, 23,456K.
  static std::string GetLongString(int64_t value) { return GetLongString(std::to_string(value)); }
  static std::string GetLongString(int value) { return GetLongString(int64_t(value)); }
  static std::string GetLongString(float value);
  static std::string GetLongString(double value);
  static std::string GetLongString(std::string digits);

  // Minutes and seconds, "02:05"; whole hours aren't shown.
  static std::string SetTextCD(float seconds);

  // Draws from [id, weight, id, weight ...], each as often as its weight says. -1 when there is none.
  static int GetWeight(std::span<const int> list);
  static int GetWeight(const OrderedMap<int, int>& weights);

  // 0 where there is nothing; the last element beyond the end.
  template <class T> static T _GetArrayValue(const std::vector<T>& array, int key) {
    if (key < 0 || array.empty()) return T();
    return array[std::min(size_t(key), array.size() - 1)];
  }
  template <class K, class V> static V GetValue(const OrderedMap<K, V>& map, const K& id) { return map.Get(id); }
  template <class K, class V> static V GetValue(const WatchedMap<K, V>& map, const K& id) { return map.Get(id); }

  // The value itself when the denominator is 0.
  static float Division(float value, float denominator) { return denominator == 0 ? value : value / denominator; }

  // As many items, and each of the first among the second.
  template <class T> static bool ListEquals(const std::vector<T>& one, const std::vector<T>& another) {
    return one.size() == another.size() && std::all_of(one.begin(), one.end(), [&](const T& item) {
             return std::find(another.begin(), another.end(), item) != another.end();
           });
  }

  static bool IsInteger(std::string_view s); // nothing but digits, or nothing at all
  // Up to `precision` digits; with a scale, maybe a point and up to `scale` more.
  static bool IsNumber(std::string_view s, int precision = 32, int scale = 0);
};

struct MathExtension {
  static float ConvertTwoDecimal(float value, int keepNum = 2);
  static float ConvertTwoDecimal(double value);
  static std::string CoverNumberToTimer(float seconds, bool haveHour);
  // The place of the drawn weight; the sum of them all when no total is given.
  static int GetIndexByWeight(std::span<const int> weights, int totalWeight = -1);
  static std::string CoverByteToUnit(int64_t byteLength);
};

// Large amounts times and by fractions, exact to four decimals of the fraction.
struct BigIntExtension {
  static int64_t Multiply(int64_t self, double number);
  static int64_t Divid(int64_t self, double number); // by at least 0.0001
};

struct TimeHelp {
  // The clock that players can't turn; the device's in the debug model. In UTC, for spans of time.
  static DateTime Now();
  // Whole seconds between two dates, in either order.
  static int TimeDuration(DateTime a, DateTime b, int MaxSecond = 2147483647);
  // Of a wait that began then. None when that lies in the future: somebody has moved the clock.
  static int SecondsLeft(DateTime since, double wait, DateTime now);
};

} // namespace Orbek
