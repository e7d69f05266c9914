// What is saved of one chapter, but for its buildings, tasks and raids.
#pragma once
#include "engine/core/fields.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct AataPOS {
  float x = 0, z = 0;
  FIELDS(x, z)
};

// A tree, a rock or another thing to gather.
struct MapResoData {
  int id = -1, lv = 0;
  bool isComplete = false; // used up
  int collectNum = 0;      // hits since it was last full
  bool isRepetition = false;
  int durableNum = 0; // what those hits have taken off
  FIELDS(id, lv, isComplete, collectNum, isRepetition, durableNum)
  bool IsCreate() const { return isRepetition || !isComplete; }
};

// The chest on the map that an advertisement opens.
struct AdvBoxData {
  int id = -1; // its kind; -1: there is none
  AataPOS POS;
  int res_id = 0, res_Num = 0;
  FIELDS(id, POS, res_id, res_Num)
};

struct CDTime {
  std::string m_Id;
  bool m_OffTimesCD = true; // time away counts
  float m_CD = 0;           // seconds left
  bool m_Pause = false;
  bool m_Remove = true; // goes when it has run out
  float max_CD = 0;
  FIELDS(m_Id, m_OffTimesCD, m_CD, m_Pause, m_Remove, max_CD)
};

struct DayData {
  bool isDayOrNight = true;
  float dayCd = -1; // seconds left of the day or the night; -1: not begun
  int dayNum = -1;
  FIELDS(isDayOrNight, dayCd, dayNum)
};

struct GameLevelData {
  int eCompleteLevelId = 0; // minutes of the exploration that are paid
  int levelId = 1, levelVit = 5;
  int award_phase = -1;
  bool isExplorationIng = false, isSuccessful = false;
  OrderedMap<int, int> card_pos_id; // the team: place, card
  std::vector<int> awardPzbId;
  int adNum = 0; // advertisements for stamina today
  FIELDS(eCompleteLevelId, levelId, levelVit, award_phase, isExplorationIng, isSuccessful, card_pos_id, awardPzbId,
         adNum)
};

enum class AIBuild_Type : int { None, idle, garrison, build, repair };

// A villager.
struct AIData {
  float x = 0, z = 0;
  int _id = 0, num = 0; // what is being carried, and how much
  int _build_id = 0, dwellingg_OnlyID = 0;
  AIBuild_Type build_Type{};
  float HP = 0, _eatValue = 0, _SleepValue = 0, _HealthValue = 0;
  bool isInjury = false;
  float illFor = 0;   // seconds
  int _AIModeId = -1; // look
  FIELDS(x, z, _id, num, _build_id, dwellingg_OnlyID, build_Type, HP, _eatValue, _SleepValue, _HealthValue, isInjury,
         illFor, _AIModeId)

  static AIData New(AIBuild_Type type, int dwellingg_OnlyID); // well and rested
  int build_id() const { return _build_id > 0 ? _build_id : dwellingg_OnlyID; }
  void SetItemID(int i) { // another thing in hand: the old one is gone
    if (i != _id) _id = i, num = 0;
  }
};

struct UIMainData {
  int prosperity = 0, popCeiling = 0, powerLev = 1;
  std::vector<std::shared_ptr<AIData>> popMonkey; // shared with the villagers
  FIELDS(prosperity, popCeiling, powerLev, popMonkey)
};

struct AyDataInfo {
  UIMainData _UIMainData;
  OrderedMap<int, int64_t> mBasicItems_total; // resources that don't lie in stores
  OrderedMap<std::string, MapResoData> mapResData;
  OrderedMap<std::string, AataPOS> mapPos;
  AdvBoxData advBoxData;
  std::vector<int> mRes_Id; // resources that were ever held
  int wall_level = 1;
  OrderedMap<int, int> mUpTyData; // technologies, and their levels
  OrderedMap<int, int> animalsIDShip_Num;
  OrderedMap<std::string, CDTime> CurChapterCD;
  DateTime playerLostFocusTime; // by the device's clock
  DayData mDayData;
  int regADnum = -1;
  OrderedMap<int, int> mPlayADNumn;
  OrderedMap<int, int> _ResRecoverNum; // regrown since the day or night began, by kind
  std::optional<GameLevelData> gameLevelData;
  int curDaySearchPopNum = 0;
  DateTime playerDayTime; // the same, local
  int mPTJob = 0, mPTAdvJob = 0;
  FIELDS(_UIMainData, mBasicItems_total, mapResData, mapPos, advBoxData, mRes_Id, wall_level, mUpTyData,
         animalsIDShip_Num, CurChapterCD, playerLostFocusTime, mDayData, regADnum, mPlayADNumn, _ResRecoverNum,
         gameLevelData, curDaySearchPopNum, playerDayTime, mPTJob, mPTAdvJob)

  static AyDataInfo New();
  void Meet(int resource) {
    if (std::find(mRes_Id.begin(), mRes_Id.end(), resource) == mRes_Id.end()) mRes_Id.push_back(resource);
  }
};

} // namespace Orbek
