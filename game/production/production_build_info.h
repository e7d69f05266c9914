// The behaviour of a building that makes something: what, how much and how fast. Each kind gives the two formulas;
// windows, the ledger and the crew ask for what follows from them.
#pragma once
#include "engine/core/rounding.h"
#include "game/buildings/build_info_base.h"
#include "game/production/work_song.h"

namespace Orbek {

enum class TyType : int;

class ProductionBuildInfo : public BuildInfoBase {
public:
  int HarvestResID() const { return m_DataInfo().SavePropID; }
  virtual float HarvestResNum() const;   // of one worker in one cycle
  virtual float g_CurrCreatTime() const; // seconds of a cycle

  // A gatherer or hunter at a level, with the ideas and the hero that help him already: his strength, and what he
  // carries.
  virtual int StrengthAt(const DBuildingLevelInfo_PropertyBase&) const { return 0; }
  virtual int BagAt(const DBuildingLevelInfo_PropertyBase&) const { return 0; }
  int g_MonskeyAttAdd() const override { return m_DataLvInfo() ? StrengthAt(*m_DataLvInfo()) : 0; }
  int g_CurrBagCapicityAdd() const override { return m_DataLvInfo() ? BagAt(*m_DataLvInfo()) : 0; }

  // The same while videos help.
  float GetHarvestNum() const;
  float GetCurCDTime() const;

  // ---- a minute: as it is staffed now, and with a villager in every place ----
  float g_CreatNumForMin() const { return PerMinute(g_CurrMonkeyNum()); }
  virtual float g_MaxCreatNumForMin() const;
  virtual float PerMinute(int workers) const;
  virtual float SongAdds(const WorkSong&) const { return 1; } // a factor on that
  // They sleep by night, and go to eat by day; 1: a minute above has that in it, or work goes on.
  virtual float AwakeShare() const { return Awake; }
  static constexpr float Awake = 0.67f;

  // ---- what it uses up ----
  int m_NeedMatID() const { return m_DataInfo().NeedPropID; } // 0: nothing
  virtual float g_NeedNum() const;                            // for one worker's cycle
  float g_CostNumForMin() const;

  // What keeps it from working, for the sign above it: a resource that is missing, `Full`, or 0.
  static constexpr int Full = -1;
  virtual int g_Trouble() const { return 0; }

  // ---- what lies here, for raiders: its stock, or else all that the settlement has of it ----
  bool g_StockIsFull() const;
  int GetMaxCapacity() const override;
  int GetCurrSaveRes() const override;
  void LessenCurrSaveRes(int num) override;

  // So much was made at this place, or taken from it; 0 when raiders strike and get nothing.
  inline static Event<BuildingBase&, vec3, int, int> OnYield;

protected:
  float Card() const;               // what the building's hero adds, if the player has him: 0.15
  void Deliver(vec3 from, int num); // to its stock, or, when it has none, to the settlement
  Pieces made_;
};

} // namespace Orbek
