#pragma once
#include "game/framework/orbek.h"
#include <string>
#include <vector>

namespace Orbek {

// A level of a building's main or minor efficiency: its price, its looks, and what it adds. Each kind of building has
// some of the additions.
struct BuildEfficiencyCommonData {
  std::vector<int> Name;
  std::string IconFolder, Icon;
  int UpLvMatID = 0, UpLvMatNum = 0;
  int LevelStage = 0, WeaponLv = 0, ShapeLv = 0;

  float AddNum = 0, MulNum = 0;                    // output, food or strength: first the sum, then the factor
  float BagCapacity = 0;                           // what gatherers and hunters carry
  float LessenTime = 0;                            // seconds taken off a cycle
  float AddRecoverNum = 0;                         // homes
  float ReduceRecoverTime = 0, ReduceMakeTime = 0; // hospital
  float HPNum = 0;                                 // barracks
  std::vector<float> RecoveryBlood;
  int AddStation = 0, AddBedNum = 0, AddVegetableNum = 0; // places, beds, stock
};

} // namespace Orbek
