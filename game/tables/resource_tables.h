// Goods, the wild nodes that they come from, and how many nodes grow back.
#pragma once
#include "game/tables/table.h"

struct PZBMainRes_PropertyBase {
  int ID = 0;
  std::string Bz;
  float ColleCD = 0; // a gatherer goes home after so many seconds, even with room in the bag
  std::string carryAnimeTypeRun, carryAnimeTypeWalk; // clips of a porter; empty: the usual ones
  int isShow = 0;                                    // 1: on the main screen from the start
  int type = 0;                                      // WildMinesType of the nodes it is gathered from
  std::string HamalShow;                             // what a porter holds
  int IsUniversal = 0;                               // 1: goes along to the next chapter
  int initialNum = 0;                                // read by nothing
  std::string Iocn, BigIocn;
  std::string Prefabs; // what flies to the counter when it is gained
  TextId name, des;
  int weight = 0;                            // of a unit, for porters
  int exchange = 0;                          // meat for a unit that an idle villager brings to the boat
  int IsWorkBench = 0;                       // read by nothing
  float GatherBar = 0;                       // gathering work a unit, for estimates
  int advBoxWeight = 0, advBoxWeightMin = 0; // in the map's chest; the second for what the player has least of
  std::vector<float> advBoxNum1, advBoxNum2; // the second: factors by kind of chest
  std::vector<int> advBoxMinNum;             // least amounts by kind of chest
  int gmLevelMinNum = 0;                     // read by nothing
  FIELDS(ID, Bz, ColleCD, carryAnimeTypeRun, carryAnimeTypeWalk, isShow, type, HamalShow, IsUniversal, initialNum, Iocn,
         BigIocn, Prefabs, name, des, weight, exchange, IsWorkBench, GatherBar, advBoxWeight, advBoxWeightMin,
         advBoxNum1, advBoxNum2, advBoxMinNum, gmLevelMinNum)
};
TABLE(PZBMainRes, 3)

struct PZBScenRes_PropertyBase {
  int ID = 0; // what a cell of the map names
  std::string Name;
  int type = 0;           // WildMinesType: 1 wood, 2 grass, 3 stone, 4 iron, 5 gold, 6 fruit
  int SetType = 0;        // read by nothing
  std::string EditorIcon; // read by nothing
  int musicId2 = 0;       // read by nothing
  std::vector<int> resId; // pairs: resource, amount in the whole node
  std::string BeiZhu, BeiZhu2, BeiZhu3;
  int sumDur = 0;                 // durability
  std::vector<int> resIdComplete; // pairs: bonus of the last stroke
  int WorkTypeId = 0;
  float MinSize = 0, MaxSize = 0;
  std::string Prefabs;
  int CD = 0; // seconds until it has grown back
  FIELDS(ID, Name, type, SetType, EditorIcon, musicId2, resId, BeiZhu, BeiZhu2, BeiZhu3, sumDur, resIdComplete,
         WorkTypeId, MinSize, MaxSize, Prefabs, CD)
};
TABLE(PZBScenRes, 3)

struct PZBResRecover_PropertyBase {
  int ID = 0; // level of the lighthouse
  std::string Name;
  int canWoodNum = 0, canStoneNum = 0; // nodes that may grow back in a day: trees, each other kind
  FIELDS(ID, Name, canWoodNum, canStoneNum)
};
TABLE(PZBResRecover, 1)
