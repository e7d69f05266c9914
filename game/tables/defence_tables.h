// Towers, the wall and the power station.
#pragma once
#include "game/tables/table.h"

struct DefenseTower_PropertyBase {
  int id = 0; // building
  int Level = 0;
  std::string BeiZhu, BeiZhu1;
  int hp = 0;
  int illuminateRange = 0;             // the fog is clear within it
  std::string bulletName, bullerTrail; // "null": no trail
  std::string beizhu2, beizhu;
  float CritProb = 0, CritMult = 0; // percent, factor
  int ATK = 0;
  float AtkCD = 0;       // seconds between shots
  float radius = 0;      // reach
  int arrowMoveType = 0; // 1 flies straight, else in an arc
  float arrowSpeed = 0;
  int arrowType = 0;           // 0 hits one, 1 explodes, 2 slows, 3 burns the ground, 4 pierces
  float bomb = 0;              // type 1: diameter
  std::vector<float> slowDown; // type 2: percent, seconds
  std::vector<float> burn;     // type 3: diameter, seconds between hits, seconds in all
  int penetrateCount = 0;      // type 4: monsters
  FIELDS(id, Level, BeiZhu, BeiZhu1, hp, illuminateRange, bulletName, bullerTrail, beizhu2, beizhu, CritProb, CritMult,
         ATK, AtkCD, radius, arrowMoveType, arrowSpeed, arrowType, bomb, slowDown, burn, penetrateCount)
};
TABLE(DefenseTower, 3)

struct PZBWall_PropertyBase {
  int ID = 0; // level of the wall
  std::string Name;
  int Gate = 0;           // hit points of the gate
  std::vector<int> build; // the building and its level that raise the wall to this level
  FIELDS(ID, Name, Gate, build)
};
TABLE(PZBWall, 1)

struct PowerStation_PropertyBase {
  int ID = 0;                                  // level
  int NeedMaterialID = 0, NeedMaterialNum = 0; // price of the next level
  int AddPowerNum = 0;                         // prosperity that it adds
  FIELDS(ID, NeedMaterialID, NeedMaterialNum, AddPowerNum)
};
TABLE(PowerStation, 1)

// What a settlement of this prosperity could be allowed. Nothing asks yet: the boat's levels decide that.
struct PZBProsperity_PropertyBase {
  int ID = 0;
  int prosperity = 0;
  std::vector<int> unlockBuildIdNum; // pairs: building, how many may stand
  FIELDS(ID, prosperity, unlockBuildIdNum)
};
TABLE(PZBProsperity, 1)
