// The goods that a building keeps until somebody fetches them. The ledger knows of it from the registry of buildings.
#pragma once
#include "game/buildings/build_part.h"
#include "game/state/stores.h"

namespace Orbek {

class ProductionBuildInfo;

class Stock : public BuildPart, public ISaveResBuildable {
public:
  int m_MaterialID() const; // what it keeps
  int g_CurrSaveNum() const override;
  int g_MaxSaveNum() const override; // 0 until the building runs
  int Room() const override;         // without limit for what a task asks for, or who has plenty could never do it
  bool m_IsFill() const { return g_MaxSaveNum() > 0 && Room() == 0; }
  void AddMaterial(int id, int num) override; // also beyond its room
  void UseMaterial(int num) override;
  bool IsFire() const override;
  vec3 Position() const override { return Where().Position(); }
  BuildingBase* g_BuildingBase() const override { return &Info().g_BuildingBase(); }
  float g_CreatNumForMin() const override;
  float g_MaxCreatNumForMin() const override;
  float g_CostNumForMin() const override;
  int g_CostResID() const override;
  Event<> m_OnMatNumChanage;

  // Goods that can be seen: the parts "pile1", "pile2" ... of the building's model appear as it fills.
  void OnWork(float) override;

private:
  const ProductionBuildInfo& Maker() const;
  Ref<SceneObject> model_; // whose piles show
  int shown_ = -1;         // so many goods
};

} // namespace Orbek
