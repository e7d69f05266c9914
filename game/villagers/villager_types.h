// Words that villagers, their buildings and their windows share.
#pragma once
#include "game/state/game_mgr.h" // DeathType

namespace Orbek {

// What a villager does, or is wished to do.
enum class FSMStateType : int {
  None, // inside a building
  Idle,
  buildIng,
  Collection,   // gathers, or fetches from a store
  TransportIng, // brings it
  Rest,
  Death,
  ChangeBuild, // on the way to work
  Injury,
  Hos, // a doctor on his way to the injured
  Hamal,
  GoHunting,
  RepairBuild,
  InvadeIng, // hides at home
  bonfire    // keeps the lighthouse's fire
};

enum class RestType : int { None, sleep, eat, healing, injury }; // rows of PZBPlayerLiveID
enum class AIMode_Type : int { buildMode = 1, mIntiMode };       // looks: that of his building's workers, his own
enum class ALStateShowType : int { Health, CanNotWork, Beill };  // for lists of people
enum class MoveType : int { walk, carry, flee, Death };
enum class AIMoveDistanceType : int { None, buildTarget, resTarget, GoHunting, flee }; // how near is there
enum class HamalType : int { commonType, BonfireType };

enum class AAnimeType : int {
  _null,
  _idle,
  _s_idle,
  _build,
  _run,
  _collec,
  _walk,
  _stand_eat,
  _injured,
  _death,
  _stab,
  _running,
  release,
  inversion_reverse,
  _cure,
  _walk_ks,
  _walk_mt
};

} // namespace Orbek
