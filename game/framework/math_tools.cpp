/*
 * Formats numbers and durations for the screen, draws by weight, scales large integers by
 * fractions and measures waits. The GetLongString overloads end in the one that works on digits,
 * so the rules for units stand in one place. Likewise the weighted draws share Draw, and the timer
 * texts share Duration.
 */
#include "game/framework/math_tools.h"
#include "engine/core/format.h"
#include "engine/core/random.h"
#include "engine/core/rounding.h"
#include "engine/platform/unbiased_clock.h"
#include "game/framework/game_config.h"
#include <numeric>

namespace Orbek {
namespace {

constexpr size_t LongestPlain = 5; // digits; longer numbers get a unit
constexpr const char* Units[] = {"",   "K",  "M",  "B",  "T",  "q",  "Q",  "s",  "S",  "o`",
                                 "ff", "gg", "hh", "ii", "jj", "kk", "ll", "mm", "nn", "oo"};

// One comma is enough, because GetLongString hands over five digits at most.
std::string Grouped(std::string digits) {
  if (digits.size() >= 4) digits.insert(digits.size() - 3, ",");
  return digits;
}

struct Duration {
  int hours, minutes, seconds;
  // Fractions of a second are cut off and hours start again after a day: 90061 seconds are 25
  // hours, 1 minute and 1 second, and give 1, 1 and 1.
  explicit Duration(float all) {
    const int64_t whole = Truncate<int64_t>(all);
    hours = int(whole / 3600 % 24);
    minutes = int(whole / 60 % 60);
    seconds = int(whole % 60);
  }
};

// Walks along the running sum until it passes the drawn number. With weights 2, 3 and 5 a draw of
// 4 isn't below 2 but below 5, so the place is 1. A weight of 0 can't win while others weigh
// something. A total above the real sum can end in -1.
template <class WeightAt> int Draw(int total, size_t count, const WeightAt& weightAt) {
  const int drawn = ruleRandom.Int(0, total);
  int sum = 0;
  for (size_t i = 0; i < count; ++i)
    if (drawn < (sum += weightAt(i))) return int(i);
  return count > 0 && total == 0 ? 0 : -1; // nothing weighs anything: the first
}

} // namespace

std::string MathToolss::GetLongString(float value) { return GetLongString(ToText(value, "0")); }
std::string MathToolss::GetLongString(double value) { return GetLongString(ToText(value, "0")); }

std::string MathToolss::GetLongString(std::string digits) {
  // The sign is set aside so that it doesn't count as a digit: -123456 becomes -123K.
  if (digits.starts_with("-")) {
    std::erase(digits, '-');
    return "-" + GetLongString(std::move(digits));
  }
  if (digits.size() <= LongestPlain) return Grouped(std::move(digits));
  // Takes away as many groups of three as it needs to leave three to five digits. 1234567 has
  // seven, (7 - 5 + 2) / 3 is 1, so 1234 stays and gives 1,234K. The rest is cut, not rounded.
  const size_t thousands = (digits.size() - LongestPlain + 2) / 3;
  digits.resize(digits.size() - 3 * thousands);
  // Numbers too long for the table keep its last unit.
  return Grouped(std::move(digits)) + Units[std::min(thousands, std::size(Units) - 1)];
}

std::string MathToolss::SetTextCD(float seconds) {
  const Duration time(seconds);
  return Format("{0:00}:{1:00}", time.minutes, time.seconds);
}

int MathToolss::GetWeight(std::span<const int> list) {
  int total = 0;
  // Weights stand at the odd places, each after its id. An id at the end without a weight takes no
  // part.
  for (size_t i = 1; i < list.size(); i += 2) total += list[i];
  const int pair = Draw(total, list.size() / 2, [&](size_t i) { return list[2 * i + 1]; });
  return pair < 0 ? -1 : list[2 * pair];
}
int MathToolss::GetWeight(const OrderedMap<int, int>& weights) {
  // A single entry is certain, whatever its weight, and uses up no random number.
  if (weights.size() == 1) return weights.begin()->first;
  std::vector<int> list;
  for (auto& [id, weight] : weights) list.insert(list.end(), {id, weight});
  return GetWeight(list);
}

bool MathToolss::IsInteger(std::string_view s) { return s.find_first_not_of("0123456789") == s.npos; }
bool MathToolss::IsNumber(std::string_view s, int precision, int scale) {
  // Without a scale the point isn't looked for and fails as a non-digit. With one, "1." passes, as
  // no decimals are needed, but ".5" doesn't, as the whole part can't be empty.
  const size_t point = scale > 0 ? s.find('.') : s.npos;
  const std::string_view whole = s.substr(0, point), decimals = point == s.npos ? "" : s.substr(point + 1);
  return !whole.empty() && IsInteger(whole) && int(whole.size()) <= precision && IsInteger(decimals) &&
         int(decimals.size()) <= scale;
}

// The remainder goes by itself, so that nothing in between is too long for its type.
int64_t BigIntExtension::Multiply(int64_t self, double number) {
  // 25000 times 1.5: parts is 15000, the first term gives 2 * 15000, the remainder 5000 * 15000 /
  // 10000, together 37500.
  const int64_t parts = Truncate<int64_t>(number * 10000);
  return self / 10000 * parts + self % 10000 * parts / 10000;
}
int64_t BigIntExtension::Divid(int64_t self, double number) {
  const int64_t parts = Truncate<int64_t>(number * 10000);
  // 25000 by 1.5: 1 * 10000 from the whole part and 10000 * 10000 / 15000 = 6666 from the
  // remainder make 16666.
  return self / parts * 10000 + self % parts * 10000 / parts;
}

float MathExtension::ConvertTwoDecimal(float value, int keepNum) { return RoundDecimal(value, keepNum); }
float MathExtension::ConvertTwoDecimal(double value) { return float(RoundDecimal(value, 2)); }

std::string MathExtension::CoverNumberToTimer(float seconds, bool haveHour) {
  const Duration time(seconds);
  return haveHour ? Format("{0:00}:{1:00}:{2:00}", time.hours, time.minutes, time.seconds)
                  : Format("{0:00}:{1:00}", time.minutes, time.seconds);
}

int MathExtension::GetIndexByWeight(std::span<const int> weights, int totalWeight) {
  if (totalWeight == -1) totalWeight = std::accumulate(weights.begin(), weights.end(), 0);
  const int place = Draw(totalWeight, weights.size(), [&](size_t i) { return weights[i]; });
  if (place < 0) LogError("权值范围计算错误！");
  return place;
}

std::string MathExtension::CoverByteToUnit(int64_t byteLength) {
  static constexpr const char* Patterns[] = {"{0:F2} KB", "{0:F2} MB", "{0:F2} GB",
                                             "{0:F2} TB", "{0:F2} PB", "{0:F2} EB"};
  if (byteLength < 1024) return Format("{0} Bytes", byteLength);
  // Climbs while the next larger unit still fits at least once; 1536 stays in KB as 1.50. The
  // limit keeps the index inside Patterns and the shift at 60 bits or less.
  int unit = 0;
  while (unit < 5 && byteLength >> (10 * (unit + 2))) ++unit;
  return Format(Patterns[unit], float(byteLength) / float(int64_t(1) << (10 * (unit + 1))));
}

DateTime TimeHelp::Now() { return GameConfig::IsDebugModel() ? World::Get().clock.Utc() : Use<UnbiasedClock>().Now(); }
int TimeHelp::TimeDuration(DateTime a, DateTime b, int MaxSecond) {
  return std::max(0, std::min(SecondsBetween(a, b), MaxSecond));
}
int TimeHelp::SecondsLeft(DateTime since, double wait, DateTime now) {
  const DateTime due = since.Plus(wait);
  // A wait of 60 seconds begun at 12:00:00 has 15 left at 12:00:45, and none from 12:01:00 on.
  return since <= now && now < due ? SecondsBetween(due, now) : 0;
}

} // namespace Orbek
