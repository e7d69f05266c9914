// The saved game. Everybody works on the live records; every save writes them whole.
#pragma once
#include "game/cards/card_data.h"
#include "game/state/building_record.h"
#include "game/state/chapter_record.h"
#include "game/state/raid_records.h"
#include "game/state/task_record.h"

namespace Orbek {

struct ModuleRequest {
  std::string gameVersion; // of the build that began this game
  int curChapterID = 1;
  FIELDS(gameVersion, curChapterID)
};

// Treasure boxes and offers of the store.
struct StoreSave {
  bool buyOfflineAdmini = false;
  DateTime getBoxTime; // the present period of free boxes began
  int freeCount_box = 0, playAds_box = 0;
  DateTime playAdsTime_box;
  bool unlockBox = false;
  FIELDS(buyOfflineAdmini, getBoxTime, freeCount_box, playAds_box, playAdsTime_box, unlockBox)
};

struct PlayerData {
  ModuleRequest moduleRequest;
  int playerGameLanguageID = 1;
  OrderedMap<int, AyDataInfo> ayData; // by chapter, like the next ones
  OrderedMap<int, OrderedMap<int, S_Build>> S_BuildSaveDic;
  OrderedMap<int, TaskSystemData> taskSystemDataDic;
  OrderedMap<int, ChapterData> ChapterData_Lz;
  OrderedMap<int, bool> m_IsSetBuild; // the guide's buildings stand
  int unlockChapyerID = 0;
  int MapFrag = 0;                                    // map fragments
  DateTime S_OfflineTime;                             // the present absence began
  std::optional<OrderedMap<int, bool>> gameGuideRate; // side steps of the guide that are done
  bool S_isOpenMusic = false, S_isOpenSound = false;  // true: switched off
  int sendTime = 0;                                   // minutes of play
  int saves = 0;                                      // how often it was written: the latest copy has the most
  // The cloud may hold an earlier game that nobody has seen yet: this one must not be sent over it.
  bool cloudUnasked = false;
  StoreSave storeSave;
  float gmTime = 0;
  int logins = 0;
  bool isAssess = false;
  int notAssessNum = 0, assessDay = 0;
  bool S_isFristLickIllustrated = false;
  OrderedMap<int, CardData> dicCardItem_ID_LV_Debris;
  int64_t S_GetDiamNum = 0, S_GetDiamSendNum = 0, S_CostDiamNum = 0, S_CostDiamSendNum = 0;
  GameLevelData gameLevelData;
  OrderedMap<std::string, CDTime> CurAllCD;
  DateTime playerLostFocusTime; // by the device's clock
  DateTime playerDayTime;       // the same, local
  OrderedMap<int, DateTime> DiaPreviousWatchAdDateTime;
  OrderedMap<int, int> DiaTotalWatchAdTime;
  int ResourcePackAdTimes = 0, ResourcePackClaimTimes = 0;
  DateTime ResourcePackAdReadyDateTime;
  int CharacterPackAdTimes = 0, CharacterPackClaimTimes = 0;
  DateTime CharacterPackAdReadyDateTime;
  int PreviousSignMonth = 0, PreviousSignYear = 0, PreviousResign = 0;
  int SignedFrom = 1; // the day of this month on which the calendar began
  std::array<bool, 31> SignedDate{};
  int isPlayAdNum = 0; // advertisements watched
  bool inUtc = false;  // all dates from which spans of time are counted; earlier builds kept local ones
  FIELDS(moduleRequest, playerGameLanguageID, ayData, S_BuildSaveDic, taskSystemDataDic, ChapterData_Lz, m_IsSetBuild,
         unlockChapyerID, MapFrag, S_OfflineTime, gameGuideRate, S_isOpenMusic, S_isOpenSound, sendTime, saves,
         cloudUnasked, storeSave, gmTime, logins, isAssess, notAssessNum, assessDay, S_isFristLickIllustrated,
         dicCardItem_ID_LV_Debris, S_GetDiamNum, S_GetDiamSendNum, S_CostDiamNum, S_CostDiamSendNum, gameLevelData,
         CurAllCD, playerLostFocusTime, playerDayTime, DiaPreviousWatchAdDateTime, DiaTotalWatchAdTime,
         ResourcePackAdTimes, ResourcePackClaimTimes, ResourcePackAdReadyDateTime, CharacterPackAdTimes,
         CharacterPackClaimTimes, CharacterPackAdReadyDateTime, PreviousSignMonth, PreviousSignYear, PreviousResign,
         SignedFrom, SignedDate, isPlayAdNum, inUtc)

  // Makes this the beginning of a game. Needs the tables, which ask it for the current chapter.
  void Init();
  // Of a game that was loaded.
  void SpansToUtc();
};

} // namespace Orbek
