// The battles that hero cards fight, stage by stage.
#pragma once
#include "game/tables/table.h"

struct PZB_PlayLevel_PropertyBase {
  int ID = 0; // each tenth is a boss
  std::string Bz;
  int unlockMap = 0; // map fragments to hold; they aren't spent
  float capability = 0;
  int hp = 0, atk = 0, sp = 0, def = 0;
  std::vector<int> awardId; // pairs
  std::vector<int> time;    // [1]: what exploring earns a minute
  std::string bossIocn, bossSkeleton;
  FIELDS(ID, Bz, unlockMap, capability, hp, atk, sp, def, awardId, time, bossIocn, bossSkeleton)
};
TABLE(PZB_PlayLevel, 1)

struct CaveRule {
  enum { Exploring = 1, StaminaReturn, StaminaSale };
};
struct PZB_PlayOnHook_PropertyBase {
  int ID = 0;
  std::string Bz;
  int cd = 0;            // 1: seconds of a run; 2: most stamina
  std::vector<int> time; // 1: [1] a minute on the first stage; 2: seconds, stamina; 3: resource, amount a stage
  int Vit = 0;           // 3: stamina
  FIELDS(ID, Bz, cd, time, Vit)
};
TABLE(PZB_PlayOnHook, 1)

struct PZB_PlayUnlock_PropertyBase {
  int ID = 0; // chapter
  std::string Bz;
  int BuildId = 0, BuildLV = 0;
  FIELDS(ID, Bz, BuildId, BuildLV)
};
TABLE(PZB_PlayUnlock, 1)
