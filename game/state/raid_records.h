// What a chapter remembers of its raids.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

struct MonsterInvasion_PropertyBase;

namespace Orbek {

// The raid cycle. Raiders are ashore, or about to be, in waitInvade and beginInvade.
enum class InvadeState_SeaRover : int {
  None,
  gotoPort,           // a raid has begun, the ship comes in
  waitInvade,         // it lies before the beach
  beginInvade,        // the raiders land and attack
  waitMReturn,        // they won and leave
  InvadeOver_outPort, // it is over, the ship leaves
  InvadeDownTime,     // countdown until night
  stopInvade,
  toDay, // nothing is on
  night, // the raid comes this night
};

struct SeaRoverSave {
  InvadeState_SeaRover invadeState = InvadeState_SeaRover::toDay;
  int curCreateCount = 0, maxMonsterCount = 0; // raiders made so far, and in all
  float curPos_x = 0, curPos_Z = 0;            // of the ship
  int goPortIndex = 0;
  float downTime = 0, downTime_max = 0; // seconds of the countdown
  int InvadeBoNum = 1;                  // the wave, from 1
  bool isWin = false;                   // the raiders won the last time
  OrderedMap<int, int> enemyCount;      // kinds of raiders, and how many still live
  int atkCount = 0;                     // the raid's strength, as shown
  int intervalDay = 1;                  // until the next one
  int mapPieceCount = 0;                // fragments of boxes that nobody took: the next box has them
  int duskDay = -1;                     // the last day that was counted off `intervalDay`
  FIELDS(invadeState, curCreateCount, maxMonsterCount, curPos_x, curPos_Z, goPortIndex, downTime, downTime_max,
         InvadeBoNum, isWin, enemyCount, atkCount, intervalDay, mapPieceCount, duskDay)

  static SeaRoverSave New(); // with the countdown of the first wave
};

enum class InvadeState_monster : int { None, goAshore, waitInvade, outPort, beginInvade, stopInvade };

// Any fighter; the defenders' are never saved.
struct MonsterSave {
  int ID = 0, typeID = 0;
  int gathIndex = 0; // next point of the landing path
  InvadeState_monster invadeState = InvadeState_monster::None;
  int curHp = 0, maxHp = 0; // 0: untouched
  bool Shield = false, isDeath = false;
  float m_CreatPosX = 0, m_CreatPosZ = 0;
  FIELDS(ID, typeID, gathIndex, invadeState, curHp, maxHp, Shield, isDeath, m_CreatPosX, m_CreatPosZ)

  static MonsterSave Defender(int curHp, int maxHp);
  static MonsterSave Raider(int id, const MonsterInvasion_PropertyBase& wave);
};

struct MonsterBoxAwardSave {
  OrderedMap<int, int> awards; // resource, amount
  float pos_x = 0, pos_z = 0;
  float downTime = 0; // seconds until it goes
  int level = 1;
  FIELDS(awards, pos_x, pos_z, downTime, level)
};

struct GoldenSoldierSave {
  int curHp = 0;
  bool isDie = false;
  float reviveTime = 0;
  float pos_x = 0, pos_z = 0;
  FIELDS(curHp, isDie, reviveTime, pos_x, pos_z)
};

// The records are shared with the units and boxes that they belong to.
struct ChapterData {
  std::vector<std::shared_ptr<MonsterSave>> invadeMonster; // raiders that live
  std::vector<std::shared_ptr<GoldenSoldierSave>> goldenSoldier;
  SeaRoverSave SeaRover_save;
  std::vector<std::shared_ptr<MonsterBoxAwardSave>> monsterBoxAward;
  int CurGameGuide = 0; // GuideStep
  FIELDS(invadeMonster, goldenSoldier, SeaRover_save, monsterBoxAward, CurGameGuide)

  static ChapterData New(int chapter);
};

} // namespace Orbek
