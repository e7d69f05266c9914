// Clips as text, the same for models, windows and 2D figures:
//
//   clip wave 1.2 once            name, length; `once` unless it loops
//     body move 0 0 0 0  .6 0 .1 0      part, what changes, then time and value by turns
//     arm.L turn 0 0 0 0  .6 0 0 90     degrees
//     tail scale 0 1 1 1  .6 1 1.2 1
//     . size 0 1  .6 1.2                the animated object itself, evenly
//     Icon/Glow opacity 0 0  .6 1       also: fill, active
//     Icon color 0 #ffffff  .6 #ff000080
//     Icon sprite 0 box/shut  .6 box/open
//     Sea parameter _glow 0 .5  .6 1
//     event .6 waved
#pragma once
#include "engine/core/words.h"
#include "engine/motion/clip.h"
#include <span>

namespace ember {

// Flat figures have two numbers for move and scale, and one for turn.
enum class Space { Solid, Flat };

// Reads the line `clip NAME LENGTH [once]`, and one of the lines below it. They return what is wrong, or nothing.
std::string ReadClipHead(Clip& clip, std::span<const std::string_view> words);
std::string ReadClipLine(Clip& clip, std::span<const std::string_view> words, Space space = Space::Solid);

using LineError = std::function<void(int line, const std::string& what)>; // lines count from 0

// Reads a text with nothing but clips.
Clips ReadClips(std::string_view text, const LineError& error);

} // namespace ember
