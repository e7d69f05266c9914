// Numbers that tune the game, in one record. Times are in seconds unless they say otherwise.
#pragma once
#include "game/tables/table.h"

struct AppConst_Property {
  int popCeiling = 0;     // population without any dwelling
  float guolanShowCD = 0; // a fruit basket stays on the map
  float guolanNum = 0;    // minutes of meat production in a basket
  int guolanMinNum = 0;
  float guolanCD = 0;                   // between two baskets
  float monsterDisembark = 0;           // between two monsters that land
  float ColleCD = 0;                    // a villager's stroke
  float CreateAICD = 0;                 // between two villagers who arrive by themselves
  float BuildCreateAICD = 0;            // between two who leave the boat
  int recPopCD = 0;                     // a search for villagers
  int recPopNum = 0;                    // free beds that the search covers
  float recPopTime = 0;                 // on top for each further bed
  int SearchPopDiamondExp = 0;          // diamonds that end a search
  int SearchPopNum = 0;                 // searches a day that a video ends
  float PathMean = 0;                   // a gatherer's walk, for estimates
  std::vector<float> FoodStandard;      // minutes of food in stock: below is bad, below is middling
  std::vector<float> VegetableStandard; // shares of the hungry
  std::vector<float> HospitalStandard;  // shares of the sick
  float SoldierCampRadius = 0;
  float SoldierCampRadius2 = 0;   // of the small camp
  int AttackRodierMaxCount = 0;   // monsters that fight one soldier
  float OffLineGetRatio = 0;      // share of production paid for time away
  float OffLineGetRatio2 = 0;     // the same beyond InitOfflineMaxTime
  int InitOfflineMaxTime = 0;     // minutes away that count
  int BuyTimeOfflineMaxTime = 0;  // the same with the offline manager
  int OffLineTimeHeigh = 0;       // minutes away that open the earnings window
  int EnterOffLineMgrTime = 0;    // minutes away, or idle, that open the offline manager
  int OutLineInitRouCreatNum = 0; // least meat a minute while away
  int OutLineInitRouNum = 0;      // least meat for time away
  float OutLineCanNotNum = 0;     // share of gross meat when more is eaten than made
  std::vector<int> FinishNowCost; // resource and amount that finish a tower at once
  float IsInvadeDist = 0;         // villagers this near to a monster hide
  int tyBuild = 0;                // building that opens technology
  int tyBuildLevel = 0;
  int HonorInitNum = 0;               // prosperity of an empty island
  float GuideAddEduranceRota = 0;     // factor on construction while the guide runs
  float WoodCoefficient = 0;          // factor on estimated wood
  float StoneCoefficient = 0;         // the same for other goods
  int InitWoodNum = 0;                // wood of a new game
  int AddSpeedBuildInitNum = 0;       // diamonds that finish a construction: fixed part
  float AddSpeedBuildToDiamond = 0;   // diamonds a unit of work
  int MonsterBoxHideTime = 0;         // a loot box stays
  int AddSpeedBuildUnlockLevel = 0;   // level of the boat from which constructions can be finished at once
  float DHTipsCD = 0;                 // deaths within this time count
  float DHTipsNum = 0;                // so many bring up the summary
  float DHAllTips = 0;                // so does this share of the population
  float CanteenCD = 0;                // a hungry villager waits for food
  std::vector<int> UnlockInvade;      // building and level from which raids come
  float carrySpeed = 0;               // picking up, putting down
  int hunterCarTime1 = 0;             // left of the day when hunters are called home
  int hunterCarTime2 = 0;             // and again
  float GoHuntingTimeLong = 0;        // a hunting trip
  float completeAD = 0;               // between two offers
  float completeADAdd = 0;            // more after a video
  int monsterBoxCoe = 0;              // factor on a loot box for a video
  std::vector<float> HuntingCreatCOE; // factors by chapter on estimated food
  std::vector<float> FarmlandCreatCOE;
  std::vector<float> FishBuildCreatCOE;
  std::vector<float> CroplandCreatCOE;
  float BuildingAutoRecoverTime = 0; // a burning storehouse recovers by itself
  int boxFreeTime = 0;               // hours between free boxes
  int boxFreeCount = 0;              // how many then
  int goldenSoldierReviveCD = 0;
  float AutoLickBoxTime = 0; // a box opens by itself
  int LightHouseLv0Safe = 0; // safe distance while the fire dies
  int LightHouseLvFu1Safe = 0;
  int LightHouseLv0ShowSafe = 0;
  int LightHouseLvFu1ShowSafe = 0;
  float resExp = 0;                       // minutes of consumption taken off a gift
  float resTime1 = 0;                     // minutes of full production in a gift
  float resTime2 = 0;                     // minutes of current production on top
  float playBoxAdsTime = 0;               // minutes between two boxes for a video
  std::vector<float> GoldSoldierSpeed;    // walking, running
  std::vector<float> GoldSoldierRecBlood; // seconds between two steps, percent of a step
  float GetOutOfWarTime = 0;              // without a fight until he recovers
  float CardWeightAdd = 0;                // factor on the weight of cards that are owned
  float NightFactor = 0;                  // how dark the fog grows at night
  float NightExceFactor = 0;
  // Read by nothing.
  int TestInt = 0, buildingAttackedWeight = 0, TowerReduceBuildingWeight = 0, sodCampReduceBuildingWeight = 0,
      MaxPowerStationGradle = 0, BuildMinWeight = 0, boxPlayAdsCount = 0;
  float TestFloat = 0, Farmland_SowingTime = 0, Farmland_Watering = 0, Farmland_HarvestTime = 0, Farmland_RestTime = 0,
        Fish_OpenNet = 0, Fish_Wait = 0, Fish_CloseNet = 0, Fish_Rest = 0, PilferCerealRes = 0, monsterSortieSpeed = 0,
        HuntingGetTransition = 0, HuntingGoHomeTime = 0, animalFleeDist = 0, nightAnimalAttackCD = 0, followPop = 0,
        akFollowPop = 0, akPop = 0, newOneAD = 0, HuntingHealingHP = 0, resTime3 = 0, resTime4 = 0;
  FIELDS(TestInt, TestFloat, popCeiling, guolanShowCD, guolanNum, guolanMinNum, guolanCD, Farmland_SowingTime,
         Farmland_Watering, Farmland_HarvestTime, Farmland_RestTime, Fish_OpenNet, Fish_Wait, Fish_CloseNet, Fish_Rest,
         PilferCerealRes, monsterSortieSpeed, monsterDisembark, ColleCD, CreateAICD, BuildCreateAICD, recPopCD,
         recPopNum, recPopTime, SearchPopDiamondExp, SearchPopNum, PathMean, FoodStandard, VegetableStandard,
         HospitalStandard, SoldierCampRadius, SoldierCampRadius2, AttackRodierMaxCount, buildingAttackedWeight,
         TowerReduceBuildingWeight, sodCampReduceBuildingWeight, BuildMinWeight, OffLineGetRatio, OffLineGetRatio2,
         InitOfflineMaxTime, BuyTimeOfflineMaxTime, OffLineTimeHeigh, EnterOffLineMgrTime, OutLineInitRouCreatNum,
         OutLineInitRouNum, OutLineCanNotNum, FinishNowCost, HuntingGetTransition, HuntingGoHomeTime, IsInvadeDist,
         tyBuild, tyBuildLevel, animalFleeDist, nightAnimalAttackCD, followPop, akFollowPop, akPop, HonorInitNum,
         GuideAddEduranceRota, WoodCoefficient, StoneCoefficient, InitWoodNum, AddSpeedBuildInitNum,
         AddSpeedBuildToDiamond, MonsterBoxHideTime, AddSpeedBuildUnlockLevel, DHTipsCD, DHTipsNum, DHAllTips,
         CanteenCD, UnlockInvade, carrySpeed, hunterCarTime1, hunterCarTime2, GoHuntingTimeLong, newOneAD, completeAD,
         completeADAdd, monsterBoxCoe, HuntingCreatCOE, FarmlandCreatCOE, FishBuildCreatCOE, CroplandCreatCOE,
         BuildingAutoRecoverTime, boxFreeTime, boxFreeCount, boxPlayAdsCount, goldenSoldierReviveCD, AutoLickBoxTime,
         LightHouseLv0Safe, LightHouseLvFu1Safe, LightHouseLv0ShowSafe, LightHouseLvFu1ShowSafe, HuntingHealingHP,
         resExp, resTime1, resTime2, resTime3, resTime4, playBoxAdsTime, GoldSoldierSpeed, GoldSoldierRecBlood,
         GetOutOfWarTime, CardWeightAdd, NightFactor, NightExceFactor, MaxPowerStationGradle)
};

struct Const_DataGetter {
  static const AppConst_Property& Data(); // read at the first use
  static inline std::optional<AppConst_Property> data;
};
