// The technology tree.
#pragma once
#include "game/tables/table.h"

struct PZBTey_PropertyBase {
  int ID = 0;
  std::string beizhu;
  std::vector<int> tyLV; // the technology and its level that come first
  std::vector<int> Exp;  // price of level 1: resource, amount
  TextId Name;
  TextId des, des2, des3; // once researched; before; read by nothing
  std::string imgNotUnlock, imgUnlock;
  FIELDS(ID, beizhu, tyLV, Exp, Name, des, des2, des3, imgNotUnlock, imgUnlock)
};
TABLE(PZBTey, 1)

struct PZBTeyLevel_PropertyBase {
  int ID = 0;
  int tyId = 0, tyMinLv = 0;     // technology, level from 1
  std::vector<int> EXP, goldExp; // price of the next level: pairs, and one more pair
  int addEff = 0;                // TyType
  float effNum = 0;              // in all, not on top of the level before
  FIELDS(ID, tyId, tyMinLv, EXP, goldExp, addEff, effNum)
};
TABLE(PZBTeyLevel, 1)

// What the workers of a building look like from a level of a technology on.
struct PZBTechnologyMode_PropertyBase {
  int ID = 0; // the row's own place, from 0: it is kept as an id and read back as a place
  int tyId = 0, tyMinLv = 0;
  int body = 0, weapon = 0; // models, from 1
  int build = 0;
  FIELDS(ID, tyId, tyMinLv, body, weapon, build)
};
TABLE(PZBTechnologyMode, 3)
