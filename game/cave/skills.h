// The heroes' skills, rows of the table PZB_Skill, by their English names.
#pragma once

namespace Orbek::skills {

enum : int {
  Timber = 1,
  LeftRight,
  ThreeInARow,
  BigRock,
  FreshBun,
  BoltedOn,
  Scaffolding,
  BehindMe,
  Sawdust,
  SixSmallCurses,
  FallingStar,
  HotPotatoes,
  ItchingLeaves,
  Harpoon,
  Broadside,
  BonusForAll,
  WakeUp,
  Humming,
  GoldenWall,
  TooFastToSee,
  NapSpell,
  UpYouGet
};

} // namespace Orbek::skills
