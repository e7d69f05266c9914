#include "game/state/stores.h"
#include <algorithm>

namespace Orbek {

bool Stores::Keep(int resource) {
  return std::find(keptInStores.begin(), keptInStores.end(), resource) != keptInStores.end();
}

std::vector<ISaveResBuildable*>& Stores::Of(int resource) {
  static std::vector<ISaveResBuildable*> none;
  auto* stores = byResource.Find(resource);
  return stores ? *stores : none;
}

int Stores::Stock(int resource) {
  int sum = 0;
  for (const ISaveResBuildable* store : Of(resource)) sum += store->g_CurrSaveNum();
  return sum;
}

// Plain exchange: how equal distances end up is part of the order in which stores are filled.
void Stores::SortByDistance(std::vector<ISaveResBuildable*>& stores, vec3 from) {
  for (size_t i = 0; i < stores.size(); ++i)
    for (size_t j = i + 1; j < stores.size(); ++j)
      if (glm::distance(from, stores[i]->Position()) > glm::distance(from, stores[j]->Position()))
        std::swap(stores[i], stores[j]);
}

} // namespace Orbek
