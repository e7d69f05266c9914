#include "game/state/cooldowns.h"
#include "engine/core/world.h"
#include "game/framework/math_tools.h"
#include "game/state/cooldown_names.h"

namespace Orbek {
namespace {
constexpr int Hitch = 10; // seconds between two ticks that are no absence yet
} // namespace

CDTime& Cooldowns::Add(const std::string& id, float cd, bool offTimesCD, bool remove) {
  if (CDTime* present = all_.Find(id)) return *present;
  return all_[id] = {id, offTimesCD, cd, false, remove, cd};
}
void Cooldowns::Replace(const std::string& id, float cd, bool offTimesCD, bool remove) {
  Add(id, cd, offTimesCD, remove).m_CD = cd;
}
CDTime& Cooldowns::Lengthen(const std::string& id, float cd, bool offTimesCD, bool remove) {
  if (!all_.Contains(id)) return Add(id, cd, offTimesCD, remove);
  CDTime& present = all_[id];
  present.m_CD += cd;
  return present;
}
float Cooldowns::Left(const std::string& id) const {
  const CDTime* present = all_.Find(id);
  return present ? present->m_CD : 0;
}
void Cooldowns::Reduce(const std::string& id, float cd) {
  if (CDTime* present = all_.Find(id)) present->m_CD = std::max(0.f, present->m_CD - cd);
}

int Cooldowns::Pass(int atLeast, bool closed) {
  const DateTime now = World::Get().clock.Utc();
  const int away = SecondsBetween(now, std::exchange(lostFocus_, now));
  if (away < atLeast) return 0;
  for (auto& [id, cooldown] : all_)
    if (cooldown.m_OffTimesCD && (closed || !Lasts(id))) cooldown.m_CD = std::max(0.f, cooldown.m_CD - float(away));
  return away;
}

int Cooldowns::TakeOffAbsence() {
  const int away = Pass(0, true);
  std::vector<std::string> over;
  for (auto& [id, cooldown] : all_)
    if (cooldown.m_Remove && cooldown.m_CD <= 0) over.push_back(id);
  for (const std::string& id : over) all_.Remove(id);
  return away;
}
int Cooldowns::Tick() {
  if (const int away = Pass(Hitch, false)) return away;
  for (auto& [id, cooldown] : all_)
    if (!cooldown.m_Pause && cooldown.m_CD != 0) cooldown.m_CD = cooldown.m_CD > 0 ? cooldown.m_CD - 1 : 0;
  return 1;
}
int Cooldowns::StampLeaving() { return Pass(Hitch, false); }

void Cooldowns::StampDay() { day_ = World::Get().clock.Date(); }
bool Cooldowns::NewDay() const {
  const DateTime now = World::Get().clock.Date();
  return day_.Year() != now.Year() || day_.DayOfYear() != now.DayOfYear();
}

std::string CooldownText(float seconds) { return MathToolss::SetTextCD(std::max(0.f, seconds)); }
std::string CooldownTextWithHours(float seconds) {
  return MathExtension::CoverNumberToTimer(std::max(0.f, seconds), true);
}

} // namespace Orbek
