// The heart of the island: it decides how far one sees and builds, and villagers feed its fire.
#pragma once
#include "engine/world/light.h"
#include "game/buildings/build_info_base.h"
#include "game/state/day_clock.h"

namespace Orbek {

class MapGrid;
class NpcMove;

enum class FireStateType : int { BigFire, MinFire, HideFire };

class LightHouseBuild : public BuildInfoBase {
public:
  Ref<PointLight> m_PointLight; // burns at night
  std::vector<Ref<SceneObject>> m_BigFire, m_MiniFire;
  FIELDS_AFTER(BuildInfoBase, m_PointLight, m_BigFire, m_MiniFire)

  MapGrid* g_MapGrid = nullptr; // the cell below it
  int m_ViewDistance() const;   // cells
  void SetViewDistance();       // what it sees and lights
  void SetGrid();               // where one may build; for the wall when it grows

  // ---- the fire's level: that of the building, less what a new chapter's cold took ----
  int m_MinSafeLv() const; // here it goes out
  int m_CurrShowSafeLv() const;
  FireStateType g_FireStateType() const;
  int m_SafetyDistance() const;
  float m_ShowSafetyDistance() const;
  void OnOneGotoSnow(); // it is nearly out

  // ---- the big fire burns while the fuel covers what the hour and the level ask for; else a small one ----
  void OpenFire();
  void CloseFire();
  Event<> m_OnFlare;

  // ---- fuel: it is never used up, but by night more is wanted ----
  int g_NeedMatID() const;
  int g_NeedMaxMatNum() const;
  int WantedAt(DayTimest hour) const; // the same for another part of the day
  int g_NeedMatNum() const;           // negative when more was brought
  int g_FullMatNumForFire() const;
  bool AddMat(int t_Num); // true: that was all it lacked, and it flares up
  void DebugAddMat() { AddMat(g_NeedMaxMatNum()); }
  Event<int> m_OnAddMat;
  void Hamal(AIFSMControl& keeper); // he fetches some
  bool isBonfire = false;           // no store has any: it must be gathered
  // Whether a hero must gather it.
  bool NpcHamal(NpcMove& Npc, int _Need_num);
  void NpcToAddWood(NpcMove& Npc, int WoodNum);
  // Whether workers have something to do there: keepers only while the fire lacks something, all others always.
  static bool WantsWorkers(const BuildingBase& building);

  void SetData(BuildingBase& owner) override;
  void MsgAIBuildEnter(AIFSMControl& villager) override;
  void MsgAIBuildOuit(AIFSMControl& villager, bool isHave, std::function<void()> mOuit, RestType) override;
  void OnBuildUpData() override;
  void OnLevelUpComplete() override;

private:
  void SetFireForInit();
  void SizeSmallFire();
  void UpDataFire();
  void LightUpData();
};

} // namespace Orbek
