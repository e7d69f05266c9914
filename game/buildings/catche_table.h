// The chapter's building tables, regrouped for play: by building and level, by resource, by star.
#pragma once
#include "engine/core/ordered_map.h"
#include "game/map/grid_map_data.h"
#include "game/state/stores.h"
#include "game/tables/box_tables.h"
#include "game/tables/building_tables.h"
#include "game/tables/card_tables.h"

struct BuildEfficiencyCommonData;

namespace Orbek {

class CatcheTable {
public:
  using Mats = OrderedMap<int, int>;                                      // resource, amount
  template <class T> using ByLevel = OrderedMap<int, OrderedMap<int, T>>; // building (or card), level (or copy, star)

  static void Init(); // with each chapter, before anything else of it

  static const DBuildingLevelInfo_PropertyBase* GetBuildLvData(int buildId, int level); // null when there is none
  static bool ContainLevel(int buildId, int level) { return GetBuildLvData(buildId, level); }
  static int BuildMaxLv(int buildId);
  static const Mats& GetBuildMainMats(int buildId, int level);  // paid when it is ordered
  static const Mats& GetBuildMinorMats(int buildId, int level); // hauled to the site
  static const Mats& GetUnlockBuild(int level); // by the boat's level: how many of each building may stand

  inline static ByLevel<const DBuildingLevelInfo_PropertyBase*> m_BuildLvDatas;
  inline static ByLevel<Mats> m_BuildMainMats, m_BuildMinorMats;
  static const std::vector<int>& g_BuildMatsID() { return Stores::keptInStores; } // resources that lie in stores
  inline static std::vector<const DBuildingInfo_PropertyBase*> m_BuildOrder;      // of the build menu
  inline static ByLevel<int> m_UnlockBuildData;
  inline static Mats m_UnlockBuildLvData;        // building: level of the boat from which it may stand
  inline static ByLevel<float> m_BuildCreatCost; // by the copies that stand: factor on the next one's materials
  inline static ByLevel<std::vector<GridIndexData>> m_BuildCreatSetData;      // cells of certain copies
  inline static ByLevel<std::vector<GridIndexData>> m_BuildCreatAtMapSetData; // those that a chapter begins with
  inline static ByLevel<const DRoleAdvanceLv_PropertyBase*> m_RoleStarLvDic;
  inline static OrderedMap<int, std::vector<const PZBCardReward_PropertyBase*>> m_CardRewardDic; // by pool

  // The steps of the efficiency tracks. Empty until a BuildEfficiency files them: the game itself shows none yet.
  static void FoodBuildCatcheInit(); // of all trades but these two:
  static void WareHouseCatcheInit(); // woodcutters and stonecutters
  inline static ByLevel<const BuildEfficiencyCommonData*> m_BuildMainEfficiencyDataDic, m_BuildMinorEfficiencyDataDic;
  inline static ByLevel<int> m_MainLevelToTarget, m_MinorLevelToTarget;     // stage: its last step
  inline static ByLevel<int> m_MainLevelToLvLenght, m_MinorLevelToLvLenght; // and how many it has

private:
  static void IndexLevels();
  static void IndexUnlocks();
  static void IndexPlaces();
  static void IndexCards();
  static void CatcheEfficiencyTargetLevel();
};

} // namespace Orbek
