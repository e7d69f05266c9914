// The heart of the island: it decides how far one sees and builds, and villagers feed its fire.
#pragma once
#include "engine/world/light.h"
#include "game/buildings/build_info_base.h"

namespace Orbek {

class MapGrid;
class NpcMove;

enum class FireStateType : int { BigFire, MinFire, HideFire };

class LightHouseBuild : public BuildInfoBase {
public:
  Ref<PointLight> m_PointLight;
  std::vector<Ref<SceneObject>> m_BigFire, m_MiniFire;
  FIELDS_AFTER(BuildInfoBase, m_PointLight, m_BigFire, m_MiniFire)

  // ---- what the fire lights; its level is the building's, less what a cold start took ----
  int m_MinSafeLv() const;
  int m_CurrShowSafeLv() const;
  FireStateType g_FireStateType() const;
  int m_SafetyDistance() const;
  float m_ShowSafetyDistance() const;
  int m_ViewDistance() const;
  MapGrid* g_MapGrid = nullptr; // the cell below it

  void SetViewDistance(); // tells the map view
  void SetGrid();         // where one may build; the wall calls it when it grows
  void OnOneGotoSnow();   // the fire of a new chapter is nearly out

  // ---- fuel ----
  int g_NeedMatID() const;
  int g_NeedMaxMatNum() const;
  int g_NeedMatNum() const; // negative when more was brought
  int g_FullMatNumForFire() const;
  void AddMat(int t_Num);
  void DebugAddMat() { AddMat(g_NeedMaxMatNum()); }
  bool isBonfire = false;                     // no store has fuel: it must be gathered
  void Hamal(AIFSMControl& villager);         // sends him for fuel
  bool NpcHamal(NpcMove& npc, int _Need_num); // true: he must gather it
  void NpcToAddWood(NpcMove& npc, int WoodNum);

  void SetData(BuildingBase& owner) override;
  void MsgAIBuildEnter(AIFSMControl& villager) override;
  void MsgAIBuildOuit(AIFSMControl&, bool isHave, std::function<void()> mOuit, RestType) override;
  void OnBuildUpData() override;
  void OnLevelUpComplete() override;

private:
  void SetPointLight();
  float m_TargetIntensity = 0;
};

} // namespace Orbek
