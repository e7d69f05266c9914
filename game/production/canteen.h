// Cooks turn food into soup, and the hungry queue for it.
#pragma once
#include "game/production/workshop_build_info.h"

namespace Orbek {

class CanteenInfo : public WorkshopBuildInfo {
public:
  // ---- the pot ----
  int g_CurrSaveVegetable() const { return g_SaveData() ? g_SaveData()->m_MaterialNum : 0; } // meals that are ready
  void SetCurrSaveVegetable(int meals);
  bool lessonSaveNum(int meals); // takes them, if there are so many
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
  float g_CurrRecoverHungerNum() const;
  float g_CurrRecoverTiLiNum() const { return m_DataLvInfo()->RecoverTiLiNum; }

  // ---- guests ----
  std::vector<Ref<AIFSMControl>> m_AI_Move;            // on their way, waiting or eating
  std::vector<Ref<AIFSMControl>> m_AI_LineIn;          // the line; the first is served next
  std::vector<vec3> LinePosArray() const;              // where they stand, the front first
  bool IsLineUp() const;                               // no place is free
  int GetOneAIMoveAI(const AIFSMControl& guest) const; // their places, from 1; 0: none
  int GetLineIndexAI(const AIFSMControl& guest) const;

  std::vector<float> PhaseTimes() const override { return {g_CookTime()}; } // videos don't help here
  bool Begin(Crew::Hand&, WorkPlace&) override;
  void Finish(vec3 at, int workers) override;
  bool LetsGo(RestType need) const override; // cooks taste: they never leave to eat
  int g_Trouble() const override;
  int GetCurrSaveRes() const override { return g_CurrSaveVegetable(); }
  void LessenCurrSaveRes(int) override {} // raiders don't care for soup
  void OnDestory() override;
};

} // namespace Orbek
