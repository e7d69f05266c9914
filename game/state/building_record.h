// What is saved of a building.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

namespace Orbek {

// A place where a villager works inside a building. It outlives him: the next one goes on where he stopped.
struct WorkPlace {
  bool used = false; // somebody has worked here: a bed is dug
  int phase = 0;     // of the present cycle of work
  bool paid = false; // the cycle is under way, and its input has been paid
  int taken = 0;     // input that was fetched for the next one
  FIELDS(used, phase, paid, taken)
};

// A batch in a kiln.
struct S_CoalBuild {
  int m_SaveTempMatNum = 0; // gathered for the next one
  float m_CoalCreatTime = 0;
  bool m_IsCreat = false;
  int m_CurrCreatNum = 0;
  FIELDS(m_SaveTempMatNum, m_CoalCreatTime, m_IsCreat, m_CurrCreatNum)
};

struct S_Build {
  int m_OnlyID = 0; // unique in the chapter
  int m_BuildID = 0;
  int m_BuildLv = 1, m_MainEfficientLv = 1, m_MinorEfficientLv = 1;
  float m_CreatPosX = 0, m_CreatPosZ = 0;

  // Construction: placed, materials, labour, done
  bool m_IsCreatPos = false, m_IsFillMaterial = false;
  OrderedMap<int, int> m_FillMaterials;
  int m_CurrEndurance = 0;
  bool m_IsFillEndurance = false, m_BuildComplete = false;
  bool m_IsPutBuild = false;                          // belongs to the island from the start
  std::optional<OrderedMap<int, int>> m_CreatMatsDic; // fixed when the first construction began

  int m_CurrHP = 0;
  int m_MonkeyNumToFire = 0; // garrison before the fire
  bool m_IsFire = false;
  int m_SetTargerPilfer = 0, m_CurrPilferNum = 0;
  int m_MaterialNum = 0; // stock
  bool g_isFrozen = false;
  float m_SelectPosX = 0, m_SelectPosZ = 0; // where a storehouse gathers
  bool m_IsSelectPos = false;

  std::vector<WorkPlace> workPlaces;

  // The lighthouse's fire
  int m_FullMatNumForFire = 0;
  float m_CurrFireTime = 0;
  bool m_IsOpenFire = false;
  int m_LessLevelFire = 0;

  std::optional<S_CoalBuild> m_CoalData;
  S_CoalBuild& Batch() { return m_CoalData ? *m_CoalData : m_CoalData.emplace(); }

  FIELDS(m_OnlyID, m_BuildID, m_BuildLv, m_MainEfficientLv, m_MinorEfficientLv, m_CreatPosX, m_CreatPosZ, m_IsCreatPos,
         m_IsFillMaterial, m_FillMaterials, m_CurrEndurance, m_IsFillEndurance, m_BuildComplete, m_IsPutBuild, m_CurrHP,
         m_MonkeyNumToFire, m_IsFire, m_SetTargerPilfer, m_CurrPilferNum, m_MaterialNum, g_isFrozen, m_SelectPosX,
         m_SelectPosZ, m_IsSelectPos, workPlaces, m_FullMatNumForFire, m_CurrFireTime, m_IsOpenFire, m_LessLevelFire,
         m_CreatMatsDic, m_CoalData)
};

} // namespace Orbek
