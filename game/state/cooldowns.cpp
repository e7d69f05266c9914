#include "game/state/cooldowns.h"
#include "engine/core/world.h"
#include "game/framework/math_tools.h"

namespace Orbek {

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

float Cooldowns::WithoutAbsence(float cd) const {
  return std::max(0.f, cd - float(SecondsBetween(World::Get().clock.Date(), lostFocus_)));
}
void Cooldowns::TakeOffAbsence() {
  std::vector<std::string> over;
  for (auto& [id, cooldown] : all_) {
    if (cooldown.m_OffTimesCD) cooldown.m_CD = WithoutAbsence(cooldown.m_CD);
    if (cooldown.m_Remove && cooldown.m_CD <= 0) over.push_back(id);
  }
  for (const std::string& id : over) all_.Remove(id);
}
void Cooldowns::Tick() {
  for (auto& [id, cooldown] : all_)
    if (!cooldown.m_Pause && cooldown.m_CD != 0) cooldown.m_CD = cooldown.m_CD > 0 ? cooldown.m_CD - 1 : 0;
}

void Cooldowns::StampLeaving() { lostFocus_ = World::Get().clock.Date(); }
void Cooldowns::StampDay() { day_ = World::Get().clock.Date(); }
bool Cooldowns::NewDay() const { return day_.Day() != World::Get().clock.Date().Day(); }

std::string CooldownText(float seconds) { return MathToolss::SetTextCD(std::max(0.f, seconds)); }
std::string CooldownTextWithHours(float seconds) {
  return MathExtension::CoverNumberToTimer(std::max(0.f, seconds), true);
}

} // namespace Orbek
