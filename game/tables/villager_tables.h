// What villagers can do, need and look like, and the help that can be hired.
#pragma once
#include "game/tables/table.h"

struct PZBCharacterID_PropertyBase {
  int ID = 0; // only kind 1 is in use; it comes first
  std::string Bz;
  int hp = 0;
  float attackRange = 0, stopAttack = 0;              // a hunter strikes within the first, gives up beyond the second
  std::vector<int> foodExp;                           // read by nothing
  float moveSpeed = 0, fleeSpeed = 0, DeathSpeed = 0; // the others are factors on the first
  float Guide = 0;                                    // factor while the guide runs
  int repairNum = 0;                                  // hit points a pulse
  std::vector<float> buildLimit;                      // [1]: construction work a pulse
  int weight = 0;                                     // what one can carry
  std::vector<float> Collect;                         // seconds between strokes, power of a stroke
  std::vector<float> Attack;                          // [0]: seconds between a hunter's strikes
  std::string Prefabs;
  TextId name, des;
  FIELDS(ID, Bz, hp, attackRange, stopAttack, foodExp, moveSpeed, fleeSpeed, DeathSpeed, Guide, repairNum, buildLimit,
         weight, Collect, Attack, Prefabs, name, des)
};
TABLE(PZBCharacterID, 1)

struct PZBPlayerLiveID_PropertyBase {
  int ID = 0; // 1 sleep, 2 food, 3 health, 4 injury
  std::string Bz;
  float shProbability = 0; // illness: up to twice the chance that the dead turn into animals
  std::string icon1, icon2, icon3, icon4;
  float IntiValue = 0;                   // all is well
  std::vector<float> Deduct;             // seconds between drops, a drop
  float DeathTimeMin = 0, DeathTime = 0; // seconds that one lives without; -1: for ever
  float efficiency = 0, moveSp = 0;      // shares of work and speed that are lost without
  float dialogCd = 0;                    // seconds between complaints
  TextId tips1, tips2, tips3;
  float DeathCD = 0; // seconds until complaints turn into farewells
  TextId DeathTips1, DeathTips2, DeathTips3;
  TextId fleeTips1, fleeTips2, fleeTips3; // the others, when someone starves
  FIELDS(ID, Bz, shProbability, icon1, icon2, icon3, icon4, IntiValue, Deduct, DeathTimeMin, DeathTime, efficiency,
         moveSp, dialogCd, tips1, tips2, tips3, DeathCD, DeathTips1, DeathTips2, DeathTips3, fleeTips1, fleeTips2,
         fleeTips3)
};
TABLE(PZBPlayerLiveID, 3)

struct PZBPlayerMode_PropertyBase {
  int ID = 0;
  std::string Bz;
  int head = 0;           // which of the model's heads, from 0
  std::string hair, skin; // materials
  FIELDS(ID, Bz, head, hair, skin)
};
TABLE(PZBPlayerMode, 1)

struct PZB_PartTimeJob_PropertyBase {
  int ID = 0;
  std::string beiz;
  int cdTime = 0;             // seconds that they stay
  int AdFree = 0, AdvNum = 0; // hires a day: free, for a video
  std::vector<int> idNum;     // price of the others
  float BuildSpeedNum = 0;    // construction work a pulse
  TextId Des1;
  FIELDS(ID, beiz, cdTime, AdFree, AdvNum, idNum, BuildSpeedNum, Des1)
};
TABLE(PZB_PartTimeJob, 1)
