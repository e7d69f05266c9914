// Where goods lie that are kept in buildings.
#pragma once
#include "engine/core/maths.h"
#include "engine/core/ordered_map.h"
#include "game/tables/orbek.h"
#include <algorithm>
#include <vector>

namespace Orbek {

class BuildingBase;

// A building that holds goods of one kind.
class ISaveResBuildable {
public:
  virtual ~ISaveResBuildable() = default;
  virtual int g_CurrSaveNum() const = 0;
  virtual int g_MaxSaveNum() const = 0;
  virtual int Room() const { return std::max(0, g_MaxSaveNum() - g_CurrSaveNum()); } // for what comes from work
  virtual void AddMaterial(int id, int num) = 0;                                     // may go beyond its capacity
  virtual void UseMaterial(int num) = 0;
  virtual bool IsFire() const = 0;
  virtual vec3 Position() const = 0;
  virtual BuildingBase* g_BuildingBase() const { return nullptr; }
  // A minute: what it brings as it is staffed now, and at best; and what it uses up, of which resource (0: none).
  virtual float g_CreatNumForMin() const { return 0; }
  virtual float g_MaxCreatNumForMin() const { return 0; }
  virtual float g_CostNumForMin() const { return 0; }
  virtual int g_CostResID() const { return 0; }
};

// The stores of the current chapter. Their order is that of filling and draining; queries for the nearest change it.
struct Stores {
  inline static OrderedMap<int, std::vector<ISaveResBuildable*>> byResource; // buildings register themselves
  inline static std::vector<int> keptInStores; // the resources that have buildings of their own in this chapter

  static bool Keep(int resource);
  static std::vector<ISaveResBuildable*>& Of(int resource); // none for others
  static int Stock(int resource);
  static void SortByDistance(std::vector<ISaveResBuildable*>& stores, vec3 from);
};

} // namespace Orbek
