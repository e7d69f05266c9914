#pragma once
#include "game/tables/orbek.h"

namespace Orbek {

// What a technology improves.
enum class TyType : int {
  _None,
  SpeedUP,
  WeightUP,
  BuildUP,
  SleepUP,
  CookingUP,
  Food,
  Medical,
  Planting,
  Seed,
  Prey,
  Hunting,
  Fishing,
  FishingSpeed,
  FellingUp,
  FellingWH,
  Quarrying,
  QuarryingWH,
  ProcessUP,
  IronUP,
  IronAddNum,
  IntensifyDF,
  IntensifyGuard,
  waterAdd,
  WallHp,
  PopHP,
  Virus,
  picking,
  weapon,
  biochemistry
};

// Bags hold so much more weight; everything else is better by a percentage.
constexpr bool AddsWeight(TyType type) {
  return type == TyType::WeightUP || type == TyType::FellingWH || type == TyType::QuarryingWH;
}

} // namespace Orbek
