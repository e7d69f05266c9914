// Kinds of buildings, their levels, what copies cost, and where the first ones stand.
#pragma once
#include "game/tables/table.h"

// The BuildFunction column: which behaviour a building has.
enum class BuildFunType {
  None = 0,
  HomeBuild = 1,
  WareHouse = 2,
  LightHouse = 3,
  FishBuild = 4,
  Farmland = 5,
  ToolBuild = 6,
  WorkBuild = 7,
  QuaryBuild = 8,
  IronBuild = 9,
  Smeltint = 10,
  Hunting = 11,
  defeTower1 = 12,
  Barracks = 13,
  Hospital = 14,
  defeTower2 = 15,
  defeTower3 = 16,
  defeTower4 = 17,
  SawMill = 18,
  Canteen = 19,
  Cropland = 20,
  BaseBoat = 21,
  Coal = 25,
  BarracksSmall = 26,
  Water = 27,
  Weapon = 30,
  Junkyard = 31,
  Exp = 32,
  Bonfire = 33,
};

struct DBuildingInfo_PropertyBase {
  int ID = 0;
  std::string BeiZhu; // remark
  int MusicID = 0;    // when it is tapped
  TextId Name, Des;
  std::string BeiZhu2; // remark
  int CreatOrder = 0;  // place in the build menu; 0: not in it
  std::string BeiZhu5; // remark
  std::string IconFolder, Icon;
  std::string PMgrIconFD, PMgrIcon;              // icon in the lists of workers and unlocks
  TextId WorkName;                               // what its workers are called
  int ShowPeopleMgr = 0;                         // 1: in the list of workers
  std::string PreName;                           // model, with the behaviour on it
  std::string WrokerPreName;                     // model of its workers
  int spNpc = 0;                                 // card whose bonus raises its rates
  int CreatTerrain = 0;                          // 0 ground, 1 iron deposit, 2 water that touches the shore
  int BuildFunction = 0;                         // BuildFunType
  int IsShowRedMat = 0;                          // read by nothing
  std::string UpLvBaseName, CreatBaseName;       // shown during an upgrade, during construction
  int Xnum = 0, Znum = 0;                        // footprint in cells
  std::vector<float> TriggerCenter, TriggerSize; // tap box
  int WorkMaxNum = 0;
  int Construction = 0;                // most villagers who build or repair it together
  int AiPriority = 0, AiRepairNum = 0; // read by nothing
  std::vector<int> NeedIDNum;          // second input of a converting building: resource, amount per unit and worker
  int NeedPropID = 0;                  // main input
  int SavePropID = 0;                  // what it produces or stores
  float ConvertRota = 0;               // main input per unit of output
  int monsterCount = 0;                // read by nothing
  int canAttacked = 0;                 // 1: raiders may plunder it
  int FrozenTime = 0;                  // 1: freezes without a lit bonfire near by
  int ThawTime = 0;                    // read by nothing
  std::vector<float> ThawEfficiency;   // while frozen: added to its work time, taken off its yield
  float LessFireTime = 0;              // read by nothing
  float MaxFireTime = 0;               // lighthouse: seconds that an open fire burns
  FIELDS(ID, BeiZhu, MusicID, Name, Des, BeiZhu2, CreatOrder, BeiZhu5, IconFolder, Icon, PMgrIconFD, PMgrIcon, WorkName,
         ShowPeopleMgr, PreName, WrokerPreName, spNpc, CreatTerrain, BuildFunction, IsShowRedMat, UpLvBaseName,
         CreatBaseName, Xnum, Znum, TriggerCenter, TriggerSize, WorkMaxNum, Construction, AiPriority, AiRepairNum,
         NeedIDNum, NeedPropID, SavePropID, ConvertRota, monsterCount, canAttacked, FrozenTime, ThawTime,
         ThawEfficiency, LessFireTime, MaxFireTime)
};
TABLE(DBuildingInfo, 3)

// A building while it stands at a level; the costs are those of reaching the level.
struct DBuildingLevelInfo_PropertyBase {
  int BuildID = 0;
  std::string Name;   // remark
  int BuildLabor = 0; // work to reach this level
  std::string IconABName, Icon;
  int Level = 0;
  int sleep = 0;                              // stamina that a tick of work takes: 0 takes 1, -1 nothing
  std::vector<int> MainConsume, MinorConsume; // pairs: resource, amount. Further copies scale the second list
  int WorkerNum = 0;                          // places for workers
  int BuildHP = 0;
  int MainMaxLv = 0, MinorMaxLv = 0;
  int HonorNum = 0;      // prosperity needed
  int OfferHonorNum = 0; // prosperity that it adds
  int WareHouseCap = 0;
  float CostTime = 0;               // seconds of a cycle
  int CreatNum = 0;                 // output of a cycle
  int PeopleCap = 0;                // beds
  int CreatCostNum = 0;             // canteen: material a cycle
  float RecoverHungerNum = 0;       // canteen: a meal
  float RecoverTiLiNum = 0;         // stamina that a cycle restores
  float WorkerArrack = 0;           // a worker's strike: at trees, animals, monsters
  int WorkerBagNum = 0;             // what a worker carries
  float WorkerHP = 0;               // barracks: factor
  int BedNum = 0;                   // hospital: patients at once
  float CureTime = 0;               // hospital: seconds to full health
  std::vector<float> RecoveryBlood; // barracks: seconds between heals, percent of hit points
  int WeaponLv = 0, ShapeLv = 0;    // read by nothing
  int LessConsumer = 0;
  int FirePropID = 0, FireCost = 0; // fuel, and how much fills the fire once
  int FireDistance = 0;
  std::vector<int> ShotDistance;        // lighthouse: how far the camera moves
  float DenseCloud = 0, LightCloud = 0; // lighthouse: clouds
  int SafetyDistance = 0;               // lighthouse, bonfire: safe radius
  int ViewDistance = 0;                 // lighthouse: revealed cells
  int CreatDistance = 0;                // lighthouse: cells with map content
  std::vector<int> unlockBuildIdNum;    // base boat: pairs: building, how many may stand
  FIELDS(BuildID, Name, BuildLabor, IconABName, Icon, Level, sleep, MainConsume, MinorConsume, WorkerNum, BuildHP,
         MainMaxLv, MinorMaxLv, HonorNum, OfferHonorNum, WareHouseCap, CostTime, CreatNum, PeopleCap, CreatCostNum,
         RecoverHungerNum, RecoverTiLiNum, WorkerArrack, WorkerBagNum, WorkerHP, BedNum, CureTime, RecoveryBlood,
         WeaponLv, ShapeLv, LessConsumer, FirePropID, FireCost, FireDistance, ShotDistance, DenseCloud, LightCloud,
         SafetyDistance, ViewDistance, CreatDistance, unlockBuildIdNum)
};
TABLE(DBuildingLevelInfo, 3)

struct DBuildCreatCost_PropertyBase {
  int ID = 0; // building
  std::string BeiZhu, BeiZhu2;
  std::vector<float> CreatCost; // factor on the second list of materials, for each copy; missing: 1
  FIELDS(ID, BeiZhu, BeiZhu2, CreatCost)
};
TABLE(DBuildCreatCost, 3)

struct DBuildCreatSetting_PropertyBase {
  int ID = 0;
  std::string BeiZhu;
  int BuildID = 0, BuildNum = 0;       // which copy of a building, from 1
  int IsCreat = 0;                     // 1: stands when the chapter begins
  std::vector<std::string> OccupyGrid; // its cells, "x_z"
  FIELDS(ID, BeiZhu, BuildID, BuildNum, IsCreat, OccupyGrid)
};
TABLE(DBuildCreatSetting, 3)
