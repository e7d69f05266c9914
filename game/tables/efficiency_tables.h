// A second way for buildings to grow, beside their own levels: each trade has a main and a minor track of steps, and a
// table for each. The window BuildDesWindow sells them; play itself only asks how many come with its first hut.
#pragma once
#include "game/tables/table.h"

// A step of a track. It stands at 1 in a new building; what all steps up to the present one give is added up.
struct BuildEfficiencyCommonData {
  int Level = 0; // from 0
  std::string BeiZhu;
  TextId Name;
  std::string IconFolder, Icon;
  int UpLvMatID = 0, UpLvMatNum = 0; // price of the next step
  int LevelStage = 0;                // steps come in stages, from 1
  int WeaponLv = 0, ShapeLv = 0;     // read by nothing
  // Each table has one or two of these. Main tracks: output and strength are first added to, then multiplied.
  float AddNum = 0, MulNum = 0, AddFood = 0, MulFood = 0, AddATT = 0, MulATT = 0;
  float AddRecoverNum = 0, AddHungerNum = 0, ReduceRecoverTime = 0;
  // Minor tracks: what one carries (or, in barracks, hit points), stamina, and seconds taken off the work.
  float BagNum = 0, BagCapacity = 0, AddTiLiNum = 0, AddCreatTime = 0, ReduceMakeTime = 0, LessenTime = 0,
        LessonTime = 0;
  std::vector<float> RecoveryBlood;
  int AddStation = 0, AddVegetable = 0, AddDrugNum = 0; // places or beds, stock, beds
  FIELDS(Level, BeiZhu, Name, IconFolder, Icon, UpLvMatID, UpLvMatNum, LevelStage, WeaponLv, ShapeLv, AddNum, MulNum,
         AddFood, MulFood, AddATT, MulATT, AddRecoverNum, AddHungerNum, ReduceRecoverTime, BagNum, BagCapacity,
         AddTiLiNum, AddCreatTime, ReduceMakeTime, LessenTime, LessonTime, RecoveryBlood, AddStation, AddVegetable,
         AddDrugNum)
};

// DMainHomeEfficientLv, DMinorHomeEfficientLv and so on.
#define EFFICIENCY_TABLES(TRADE)                                                                                       \
  using DMain##TRADE##EfficientLv_PropertyBase = BuildEfficiencyCommonData;                                            \
  using DMinor##TRADE##EfficientLv_PropertyBase = BuildEfficiencyCommonData;                                           \
  TABLE(DMain##TRADE##EfficientLv, 1)                                                                                  \
  TABLE(DMinor##TRADE##EfficientLv, 1)
EFFICIENCY_TABLES(Farmland)
EFFICIENCY_TABLES(Cropland)
EFFICIENCY_TABLES(Fishing)
EFFICIENCY_TABLES(Home)
EFFICIENCY_TABLES(BigHome)
EFFICIENCY_TABLES(Smelter)
EFFICIENCY_TABLES(SawMill)
EFFICIENCY_TABLES(Cook)
EFFICIENCY_TABLES(Hospital)
EFFICIENCY_TABLES(Iron)
EFFICIENCY_TABLES(GoHunting)
EFFICIENCY_TABLES(Barracks)
EFFICIENCY_TABLES(Wood)
EFFICIENCY_TABLES(Stone)
#undef EFFICIENCY_TABLES

enum class EfficiencyTrade {
  WareHouse, // gathers in the wild
  Fishing,   // brings food
  Home,
  Smelt, // turns one material into another
  Canteen,
  Hospital,
  IronBuild,
  GoHuntingBuild,
  BarracksBuild
};

// The tracks of a kind of building.
struct EfficiencyTracks {
  using Steps = const ember::Table<BuildEfficiencyCommonData>& (*)(int chapter);
  int building;
  EfficiencyTrade trade;
  Steps main, minor;
  static const std::vector<EfficiencyTracks>& All();
};
