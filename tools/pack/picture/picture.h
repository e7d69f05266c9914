// Pictures are drawn as SVG. Two additions help with icons:
//   <image xlink:href="emoji:🐵" .../>    a colour emoji, 136 wide and 128 high
//   <g filter="url(#ink)">...</g>         the ink outline that every icon has, in a picture of 160 x 160
#pragma once
#include "engine/content/sprite.h"

namespace ember::pack {

class Job;

// Puts in the other pictures that this one is made of: <use href="part:monkey/head" fill="#F6D2A0"/>. What they leave
// open, they take from here. `part:it` is `it`; see the word `in` of icons.cpp.
std::string WithParts(Job& job, std::string svg, const std::string& it = "");

// Throws std::runtime_error with the message of the renderer.
Sprite DrawSvg(std::string svg, float density);

// The emoji as a PNG file. Throws when the font has none.
std::string EmojiPng(char32_t sign);

} // namespace ember::pack
