#pragma once
#include "game/tables/orbek.h"

namespace Orbek {

// The steps that lead a new player. Each chapter has a chain of its own; those from 101 on come at their occasion.
enum class GuideStep : int {
  GuideNull = 0,
  FirstSigninGame = 1,
  Build_lieren = 2,
  Build_ShiTang = 3,
  Build_NongTian = 4,
  Guide_Task = 5,
  guideOver = 6, // of every chapter
  FirstSigninGame_2 = 10,
  add_Fire = 11,
  add_ManToStove = 12,
  guideOver_2 = 13,
  FirstSigninGame_3 = 21,
  guideOver_3 = 22,
  tower_add = 101,
  Guide_treasureBox = 102,
  guide_hole = 104,
  Build_Tower = 1012,
  Tower_gift = 1013, // no step: its wood, once
  Build_Hospital = 1014,
};

} // namespace Orbek
