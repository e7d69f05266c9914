// A building that holds goods of one kind.
#pragma once
#include "game/buildings/build_info_base.h"
#include "game/state/stores.h"

namespace Orbek {

class StoreBuildInfo : public BuildInfoBase, public ISaveResBuildable {
public:
  int g_CurrSaveNum() const override { return g_SaveData() ? g_SaveData()->m_MaterialNum : 0; }
  int g_MaxSaveNum() const override { return GetMaxCapacity(); }
  void AddMaterial(int id, int num) override;
  void UseMaterial(int num) override;
  bool IsFire() const override { return BuildInfoBase::IsFire(); }
  vec3 Position() const override { return Where().Position(); }

  int GetMaxCapacity() const override { return m_BuildIsRun() && m_DataLvInfo() ? m_DataLvInfo()->WareHouseCap : 0; }
  int GetCurrSaveRes() const override { return g_CurrSaveNum(); }
  void LessenCurrSaveRes(int num) override;
};

} // namespace Orbek
