/*
 * Gives raid records their starting values. A new chapter takes its raid record from the table of
 * waves and its guide step from its number.
 */
#include "game/state/raid_records.h"
#include "engine/core/log.h"
#include "engine/core/rounding.h"
#include "game/framework/input_test_mgr.h"
#include "game/state/guide_step.h"
#include "game/tables/raid_tables.h"

namespace Orbek {

SeaRoverSave SeaRoverSave::New() {
  SeaRoverSave made;
  // With no waves the record keeps its defaults: the state stays toDay and the countdown 0.
  if (MonsterInvasion_DataGetter::GetArray().empty()) {
    LogError("船初始化错误");
    return made;
  }
  made.invadeState = InvadeState_SeaRover::InvadeDownTime;
  made.downTime = made.downTime_max = float(MonsterInvasion_DataGetter::GetDataByIndex(0).InvadeReadinessTime);
  return made;
}

MonsterSave MonsterSave::Defender(int curHp, int maxHp) {
  MonsterSave made;
  made.ID = -1000;
  made.curHp = curHp;
  made.maxHp = maxHp;
  return made;
}
MonsterSave MonsterSave::Raider(int id, const MonsterInvasion_PropertyBase& wave) {
  MonsterSave made;
  made.ID = id;
  // Only maxHp is scaled by the wave; curHp stays 0, which marks a raider as untouched.
  made.maxHp = Truncate(wave.HPRote * float(Monsters_DataGetter::GetDataByID(id).Hp));
  made.gathIndex = -1;
  return made;
}

ChapterData ChapterData::New(int chapter) {
  ChapterData made;
  made.SeaRover_save = SeaRoverSave::New();
  // Chapters other than 1 and 3 share one first step: 4 begins as 2 does.
  const GuideStep first = chapter == 1   ? GuideStep::FirstSigninGame
                          : chapter == 3 ? GuideStep::FirstSigninGame_3
                                         : GuideStep::FirstSigninGame_2;
  made.CurGameGuide = int(InputTestMgr::isCloseGuide ? GuideStep::guideOver : first);
  return made;
}

} // namespace Orbek
