#include "game/ui/buildings/beds.h"

namespace Orbek {
COMPONENT(BedRow)
COMPONENT(BuildingBeds)

void BuildingBeds::Show() {
  const ValueShown all = BuildingValue::Ask(says, Building());
  Object().SetActive(all.places <= 8); // more would be crowded; the number says it, too
  std::vector<char> taken(size_t(std::max(all.places, 0)));
  std::fill_n(taken.begin(), std::clamp(all.taken, 0, all.places), true);
  beds.Fill(taken);
}

} // namespace Orbek
