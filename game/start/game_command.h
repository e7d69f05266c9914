// What scripts can do with the game, on top of the engine's taps and pictures:
//
//   build/embershore --offscreen --do "chapter 2" --do 'show UITips {"showTxt": "Hello"}' --shot tip.png
//
// A command stands in a source file of whoever it serves:
//
//   GAME_COMMAND(light, "day|dusk|night|dawn", "another time of day") { light->Turn(arguments); }
#pragma once
#include "engine/platform/script.h"
#include "game/start/chapter_scene.h"

namespace Orbek {

// It is played once there is a village to play with.
#define GAME_COMMAND(NAME, takes, does) SCRIPT_COMMAND(NAME, takes, does, VillageStands)

} // namespace Orbek
