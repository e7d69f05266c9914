#include "game/villagers/care_buildings.h"
#include "game/villagers/ai_fsm_control.h"

namespace Orbek {

int IGuestBuildable::Place(const Guests& list, const AIFSMControl& villager) {
  int place = 0;
  for (const auto& guest : list) {
    if (guest) ++place; // the dead don't wait
    if (guest == &villager) return place;
  }
  return 0;
}
void IGuestBuildable::Join(Guests& list, AIFSMControl& villager) {
  std::erase_if(list, [](const auto& guest) { return !guest; });
  if (!Place(list, villager)) list.push_back(&villager);
}
void IGuestBuildable::Leave(const AIFSMControl& villager) {
  for (Guests* list : {&m_AI_Move, &m_AI_LineIn})
    std::erase_if(*list, [&](const auto& guest) { return !guest || guest == &villager; });
}

} // namespace Orbek
