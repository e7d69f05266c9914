// A setting that the game doesn't know, or a value that doesn't fit it, is logged when it is read.
#include "game/framework/game_config.h"
#include "tools/check/check.h"

namespace ember::check {
namespace {

void CheckSettings(Checker&) { Orbek::GameConfig::LoadGameConfig(); }
CHECKS(CheckSettings)

} // namespace
} // namespace ember::check
