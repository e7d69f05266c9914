/*
 * Fills in the records of a new game, chapter or villager, and converts the dates of an older
 * save. Init sets inUtc, so SpansToUtc leaves a new game alone; a loaded one is converted once,
 * while that flag is still false.
 */
#include "game/state/player_data.h"
#include "engine/core/log.h"
#include "engine/platform/publishing.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/tables/villager_tables.h"
#include "game/villagers/villager_types.h"

namespace Orbek {

AIData AIData::New(AIBuild_Type type, int dwellingg_OnlyID) {
  AIData made;
  made.build_Type = type;
  made.dwellingg_OnlyID = dwellingg_OnlyID;
  made.HP = float(PZBCharacterID_DataGetter::GetDataByID(1).hp);
  // The need's number serves as the row's ID, so RestType and this table must keep the same
  // numbering.
  const auto fullNeed = [](RestType need) {
    return float(PZBPlayerLiveID_DataGetter::GetDataByID(int(need)).IntiValue);
  };
  made._SleepValue = fullNeed(RestType::sleep);
  made._eatValue = fullNeed(RestType::eat);
  made._HealthValue = fullNeed(RestType::healing);
  return made;
}

AyDataInfo AyDataInfo::New() {
  AyDataInfo made;
  made.gameLevelData.emplace();
  made.playerLostFocusTime = World::Get().clock.Utc();
  made.playerDayTime = World::Get().clock.Date();
  return made;
}

void PlayerData::Init() {
  moduleRequest.gameVersion = Use<Publishing>().application.version;
  LogError("Application.version:" + moduleRequest.gameVersion);
  ChapterData_Lz.Set(moduleRequest.curChapterID, ChapterData::New(moduleRequest.curChapterID));
  playerGameLanguageID = PhoneLanguage::GetDefaultLanguageID();
  taskSystemDataDic.Set(1, {});
  S_OfflineTime = TimeHelp::Now();
  // The period is dated a day back, so it is already 24 hours old when the game begins.
  storeSave.getBoxTime = TimeHelp::Now().Plus(-24 * 3600.0);
  playerLostFocusTime = World::Get().clock.Utc();
  playerDayTime = World::Get().clock.Date();
  inUtc = true;
}

void PlayerData::SpansToUtc() {
  if (std::exchange(inUtc, true)) return;
  // Local time is UTC plus the zone, so 10:00 at two hours ahead becomes 08:00. playerDayTime
  // isn't among the converted dates, because it is kept local.
  const auto convert = [ahead = World::Get().clock.zone()](DateTime& date) { date = date.Plus(-ahead); };
  for (DateTime* date : {&S_OfflineTime, &storeSave.getBoxTime, &storeSave.playAdsTime_box, &playerLostFocusTime,
                         &ResourcePackAdReadyDateTime, &CharacterPackAdReadyDateTime})
    convert(*date);
  for (auto& [chapter, island] : ayData) convert(island.playerLostFocusTime);
  for (auto& [diamonds, watched] : DiaPreviousWatchAdDateTime) convert(watched);
}

} // namespace Orbek
