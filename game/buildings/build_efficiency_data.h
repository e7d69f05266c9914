// What a level of a building's efficiency gives, by kind of building. Each kind has a main and a minor track.
#pragma once
#include "game/framework/orbek.h"
#include <string>
#include <vector>

namespace Orbek {

struct BuildEfficiencyCommonData {
  std::vector<int> Name;
  std::string IconFolder, Icon;
  int UpLvMatID = 0, UpLvMatNum = 0;
  int LevelStage = 0, WeaponLv = 0, ShapeLv = 0;
  virtual ~BuildEfficiencyCommonData() = default;
};

struct WareHouseMainCommonData : BuildEfficiencyCommonData {
  float AddATT = 0, MulATT = 0;
};
struct WareHouseMinorCommonData : BuildEfficiencyCommonData {
  float BagCapacity = 0;
  int AddStation = 0;
};
struct FoodBuildMainCommonData : BuildEfficiencyCommonData {
  float AddFood = 0, MulFood = 0;
};
struct FoodBuildMinorCommonData : BuildEfficiencyCommonData {
  float AddTime = 0;
  int AddStation = 0;
};
struct HomeBuildMainCommonData : BuildEfficiencyCommonData {
  float AddRecoverNum = 0;
  int AddBedNum = 0;
};
struct HomeBuildMinorCommonData : BuildEfficiencyCommonData {
  float AddRecoverNum = 0;
};
struct SmeltBuildMainCommonData : BuildEfficiencyCommonData {
  float AddNum = 0, MulNum = 0;
};
struct SmeltBuildMinorCommonData : BuildEfficiencyCommonData {
  float LessonTime = 0;
  int AddStation = 0;
};
struct CanteenBuildMainCommonData : BuildEfficiencyCommonData {
  float AddNum = 0;
  int AddStation = 0;
};
struct CanteenBuildMinorCommonData : BuildEfficiencyCommonData {
  float AddNum = 0;
  int AddVegetableNum = 0;
};
struct HospitalBuildMainCommonData : BuildEfficiencyCommonData {
  float ReduceRecoverTime = 0;
  int AddStation = 0;
};
struct HospitalBuildMinorCommonData : BuildEfficiencyCommonData {
  float ReduceMakeTime = 0;
  int AddBedNum = 0;
};
struct IronBuildMainCommonData : BuildEfficiencyCommonData {
  float AddNum = 0, MulNum = 0;
};
struct IronBuildMinorCommonData : BuildEfficiencyCommonData {
  float LessenOutputTime = 0;
  int AddStation = 0;
};
struct GoHuntingBuildMainCommonData : BuildEfficiencyCommonData {
  float AddNum = 0, MulNum = 0;
};
struct GoHuntingBuildMinorCommonData : BuildEfficiencyCommonData {
  float BagNum = 0;
  int AddStation = 0;
};
struct BarracksBuildMainCommonData : BuildEfficiencyCommonData {
  float AddNum = 0, MulNum = 0;
  int AddStation = 0;
};
struct BarracksBuildMinorCommonData : BuildEfficiencyCommonData {
  float HPNum = 0;
  std::vector<float> RecoveryBlood;
};

} // namespace Orbek
