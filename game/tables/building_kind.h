// What a kind of building is, in one line each. What it does is written where it is done: in its component, and in its
// window. A new kind is an enumerator of BuildFunType and a line here.
#pragma once
#include "engine/core/ordered_map.h"
#include "game/tables/building_tables.h"
#include "game/tables/orbek.h"
#include <optional>

struct AppConst_Property;

namespace Orbek {

// What a villager can have on his shoulder, apart from goods that the table of resources names.
enum class ModeItemType : int {
  wood,
  shikuang,
  tiekuang,
  yukuang,
  jinkuang,
  kuangshi,
  mutou,
  shitou,
  rou,
  mutan,
  bingkuai,
  bu
};

struct BuildingKind {
  bool store = false;    // keeps what it has until someone fetches it
  bool gathers = false;  // its villagers bring that from the wild
  bool converts = false; // uses up one good to make another
  bool shines = false;   // and drives the dark away
  bool tower = false;    // its guards stay by night and sleep by day
  bool armed = false;    // soldiers and guards: a raid calls them
  bool fights = false;   // its people stand up to a beast
  bool lodges = false;   // they sleep there, and have no bed elsewhere
  bool nights = false;   // there is work by night, too
  bool feeds = false;    // the hungry; its own people never are
  bool heals = false;    // the ill
  bool advised = false;  // the wise man visits it
  int plunder = 0;       // the resource that raiders carry off
  // It brings food; how much of what it promises really comes, by chapter.
  std::vector<float> AppConst_Property::*harvest = nullptr;

  // Its workers:
  std::optional<ModeItemType> load;                 // what they carry
  bool keepsLoad = false;                           // or whatever they came with
  const char *carryingWalk = "", *carryingRun = ""; // their gait under a load; empty: that of the goods
};
const BuildingKind& KindOf(BuildFunType type);                 // of an unknown number: a plain one
const OrderedMap<BuildFunType, BuildingKind>& BuildingKinds(); // in the order of their numbers

} // namespace Orbek
