/*
 * Night, when isDayOrNight is false, has one piece for all chapters; by day, those other than 1
 * and 2 share bgm3.
 */
#include "game/state/usual_music.h"
#include "game/framework/music_mgr.h"
#include "game/state/player_data_mgr.h"

namespace Orbek {

int UsualMusic() {
  constexpr int Night = 71;
  if (!GMData::Data().mDayData.isDayOrNight) return Night;
  const int chapter = PlayerDataMgr::CurChapterID();
  return int(chapter == 1 ? SoundType::bgm1 : chapter == 2 ? SoundType::bgm2 : SoundType::bgm3);
}

} // namespace Orbek
