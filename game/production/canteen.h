// Cooks turn food into soup, and the hungry queue for it.
#pragma once
#include "game/production/workshop_build_info.h"
#include "game/villagers/care_buildings.h"

namespace Orbek {

class CanteenInfo : public WorkshopBuildInfo, public ICanteenBuildable {
public:
  // ---- the pot ----
  int g_CurrSaveVegetable() const override; // meals that are ready
  void SetCurrSaveVegetable(int meals);
  bool lessonSaveNum(int meals) override;
  int g_CurrSaveMaxNum() const { return m_DataLvInfo()->WareHouseCap; }
  Event<> m_OnVegetableNumChanage;

  // ---- a batch of one cook ----
  float g_CookTime() const { return g_CurrCreatTime(); }
  int g_CookMatNum() const { return m_DataLvInfo()->CreatCostNum; } // food that it takes
  float g_VegetableNum() const { return HarvestResNum(); }
  float g_CurrCreatTime() const override;
  float g_NeedNum() const override { return float(g_CookMatNum()); }
  float GetTimeCreat(float seconds) const { return g_CreatNumForMin() * seconds / 60; } // meals of all cooks
  float GetFoodMaxCost(float seconds) const { return g_CostNumForMin() * seconds / 60; }

  // ---- a meal ----
  float g_CurrRecoverHungerNum() const override;
  float g_CurrRecoverTiLiNum() const override { return m_DataLvInfo()->RecoverTiLiNum; }

  std::vector<vec3> LinePosArray() const override;
  size_t LinePlaces() const override;

  std::vector<float> PhaseTimes() const override { return {g_CookTime()}; } // videos don't help here
  float SongAdds(const WorkSong&) const override { return 1; }
  bool Begin(Crew::Hand&, WorkPlace&) override;
  void Finish(vec3 at, int workers) override;
  bool LetsGo(RestType need) const override; // cooks taste: they never leave to eat
  int g_Trouble() const override;
  int GetCurrSaveRes() const override { return g_CurrSaveVegetable(); }
  void LessenCurrSaveRes(int) override {} // raiders don't care for soup
  void OnDestory() override;
};

} // namespace Orbek
