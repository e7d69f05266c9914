#include "game/state/cd_mgr.h"
#include "engine/core/log.h"
#include "game/state/cooldown_names.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/stage_tables.h"

namespace Orbek {
COMPONENT(CDMgr)

// ---- of the chapter ----

Cooldowns CDMgr::Of(int chapter) {
  AyDataInfo& record = GMData::Data(chapter);
  return {record.CurChapterCD, record.playerLostFocusTime, record.playerDayTime};
}

void CDMgr::Init() {
  if (Of().NewDay()) ChangeDay();
  Of().TakeOffAbsence();
  Run(Tick());
}

Routine CDMgr::Tick() {
  for (;;) {
    co_await Seconds(1);
    Of().Tick();
    if (Of().NewDay()) ChangeDay();
  }
}

void CDMgr::ChangeDay() {
  AyDataInfo& record = GMData::Data();
  record.curDaySearchPopNum = record.mPTJob = record.mPTAdvJob = 0;
  Of().StampDay();
}

void CDMgr::OnFocus(bool focus) {
  if (!focus) LeaveChapter();
}
void CDMgr::LeaveChapter() {
  if (Of().NewDay()) ChangeDay(); // midnight may have passed while the game stood still
  Of().StampLeaving();
  Of().StampDay();
}

// ---- of the account ----

Cooldowns CDAllMgr::All() {
  PlayerData& data = *PlayerDataMgr::data;
  return {data.CurAllCD, data.playerLostFocusTime, data.playerDayTime};
}

void CDAllMgr::Init() {
  Object().Survive();
  if (All().NewDay()) ChangeDay();
  RefillStamina(All().TakeOffAbsence());
  Run(Tick());
}

Routine CDAllMgr::Tick() {
  for (;;) {
    co_await Seconds(1);
    RefillStamina(All().Tick());
    if (All().NewDay()) {
      LogInfo("天数发生变化");
      ChangeDay();
    }
  }
}

void CDAllMgr::ChangeDay() {
  PlayerDataMgr::data->gameLevelData.adNum = 0;
  All().StampDay();
}

void CDAllMgr::RefillStamina(int seconds) {
  const PZB_PlayOnHook_PropertyBase& rule = PZB_PlayOnHook_DataGetter::GetDataByID(CaveRule::StaminaReturn);
  int& stamina = PlayerDataMgr::data->gameLevelData.levelVit;
  if (rule.time.size() < 2) return;
  CDTime& next = Add_AllCD(NextStamina, float(rule.time[0]), false, false);
  next.m_Pause = true; // an absence may bring several: they are counted here
  for (; seconds > 0 && stamina < rule.cd; --seconds)
    if (--next.m_CD < 0) {
      stamina += rule.time[1];
      next.m_CD = float(rule.time[0]);
    }
}

void CDAllMgr::OnFocus(bool focus) {
  if (focus || !PlayerDataMgr::data) return;
  if (All().NewDay()) ChangeDay();
  RefillStamina(All().StampLeaving());
  All().StampDay();
}

} // namespace Orbek
