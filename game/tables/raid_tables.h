// Who attacks the island, when, and the wild animals.
#pragma once
#include "game/tables/table.h"

struct Monsters_PropertyBase {
  int ID = 0; // 6 lands behind a shield in chapter 1
  std::string beizhu;
  float size = 0;
  TextId Dec, Name;
  std::string Icon;
  int AttackType = 0; // read by nothing
  std::string ModelName, hitEffName, attackPlayerEffName;
  float shieldSpeed = 0, walkSpeed = 0, runSpeed = 0;
  float AttackRange = 0;
  int RangedAtk = 0; // 1 shoots
  std::string bulletName, bulletTrail;
  float attackCD = 0; // seconds
  float damage = 0;   // to soldiers
  int buildHit = 0;   // to buildings and the gate
  int Hp = 0;
  int MT = 0;      // hit points with the shield
  int Defense = 0; // read by nothing
  std::vector<int> BoundReveuenProp, RoteReveuenProp1, RoteReveuenProp2, RoteReveuenProp3;
  int IsRepel = 0;         // 1: a hit pushes it back
  float attackSpeed = 0;   // of its clip
  std::vector<int> summon; // read by nothing
  FIELDS(ID, beizhu, size, Dec, Name, Icon, AttackType, ModelName, hitEffName, attackPlayerEffName, shieldSpeed,
         walkSpeed, runSpeed, AttackRange, RangedAtk, bulletName, bulletTrail, attackCD, damage, buildHit, Hp, MT,
         Defense, BoundReveuenProp, RoteReveuenProp1, RoteReveuenProp2, RoteReveuenProp3, IsRepel, attackSpeed, summon)
};
TABLE(Monsters, 3)

struct MonsterInvasion_PropertyBase {
  int boID = 0;                 // wave, from 1; the last one repeats for ever
  std::vector<int> monsterType; // pairs: monster, how many; they land in this order
  std::string BeiZhu3, BeiZhu2;
  std::vector<int> feile;
  float HPRote = 0, DamageRote = 0, buildHitRote = 0, speedRote = 0; // factors on the monsters
  float DefenseRote = 0;                                             // read by nothing
  int MaxMonsterCount = 0;                                           // alive on land at the same time
  int InvadeReadinessTime = 0;                                       // seconds of warning
  int InbreakTime = 0;                                               // seconds until the raid counts as lost
  int IntervalTime = 0;                                              // read by nothing
  int intervalDay = 0, failIntervalDay = 0;                          // evenings until the next raid, after a lost one
  int MaxBuildCount = 0;                                             // read by nothing
  float foodCoe = 0;                                                 // loot: minutes of meat production
  std::vector<int> BoundReveuenProp;                                 // loot: pairs
  int boxLev = 0;                                                    // model of the loot box
  std::vector<int> RoteReveuenProp1;                                 // loot: resource, percent, rolls
  std::vector<int> RoteReveuenProp2, RoteReveuenProp3;               // loot: resource, percent, amount
  std::vector<int> mapFragments;                                     // read by nothing
  FIELDS(boID, monsterType, BeiZhu3, BeiZhu2, feile, HPRote, DamageRote, buildHitRote, DefenseRote, speedRote,
         MaxMonsterCount, InvadeReadinessTime, InbreakTime, IntervalTime, intervalDay, failIntervalDay, MaxBuildCount,
         foodCoe, BoundReveuenProp, boxLev, RoteReveuenProp1, RoteReveuenProp2, RoteReveuenProp3, mapFragments)
};
TABLE(MonsterInvasion, 3)

struct PZBAnimal_PropertyBase {
  int ID = 0;
  std::string Name;
  int HP = 0;
  int resId = 0, resNum = 0;
  std::string mode;                   // model
  int isAttack = 0;                   // when hurt: 1 fights back, 0 flees
  int attackflee = 0;                 // read by nothing
  int strikeAttack = 0;               // 1 attacks first
  int mild = 0;                       // 1: who is bitten falls ill, but doesn't die of the bite
  float hpflee = 0, fleeProb = 0;     // a fighter at this share of its hit points flees with this chance
  float detAtt = 0;                   // how far it sees
  float detAtt2 = 0, detNightAtt = 0; // read by nothing
  float rangeAtt = 0;                 // how far it strikes
  float attack = 0, attackCD = 0;
  float counterCD = 0; // seconds between two counter-attacks
  float MoveSp = 0, FleeSp = 0, InjuredSp = 0;
  FIELDS(ID, Name, HP, resId, resNum, mode, isAttack, attackflee, strikeAttack, mild, hpflee, fleeProb, detAtt, detAtt2,
         detNightAtt, rangeAtt, attack, attackCD, counterCD, MoveSp, FleeSp, InjuredSp)
};
TABLE(PZBAnimal, 3)

// Which animals come by ship at a level of the wall. The three lists belong together.
struct PZBShip_PropertyBase {
  int ID = 0; // level of the wall
  std::string Name;
  std::vector<int> canId, canNum; // animal, most of its kind
  std::vector<float> canCD;       // seconds between two of its kind
  int maxNum = 0;                 // most of all kinds
  FIELDS(ID, Name, canId, canNum, canCD, maxNum)
};
TABLE(PZBShip, 3)
