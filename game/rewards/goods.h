// Handing out what a pack or an offer holds: resources, and heroes among them.
#pragma once
#include "game/tables/orbek.h"
#include <vector>

namespace Orbek {

struct Goods {
  int id = 0; // a resource; from 1000 on a card
  int num = 0;
  bool Role() const { return id >= 1000; }
  bool operator==(const Goods&) const = default;
};

std::vector<Goods> AsGoods(const std::vector<int>& pairs); // resource, amount, resource, amount ...

// Of a card so many pieces, and the card itself if it is new. Returns the new cards.
std::vector<int> Give(const std::vector<Goods>& all);

} // namespace Orbek
