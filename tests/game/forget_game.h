// What outlives a world would otherwise outlive the test, and the next one would meet it.
#pragma once
#include "game/framework/game_config.h"
#include "game/framework/input_test_mgr.h"
#include "game/state/game_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/state/stores.h"

namespace Orbek {

inline void ForgetGame() {
  GameConfig::gameConfig.reset();
  GameMgr::mUpTyData = {};
  GameMgr::UPTyBuff();
  Stores::byResource.clear();
  Stores::keptInStores.clear();
  GameMgr::mDeathTips.clear();
  PlayerDataMgr::data.reset();
  InputTestMgr::isCloseGuide = false;
}

} // namespace Orbek
