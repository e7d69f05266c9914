// Music as text.
//
//   tempo 104 swing .1 loud -20
//   ukulele  nylon_guitar  volume .8 pan -.3        a voice: its name, its instrument
//   shaker   drum 70       volume .4
//
//   part A
//   chords   C F | G7 C                              chords share their bar evenly
//   ukulele  D . D U . U D U                         patterns repeat until the part is full
//   shaker   x . x .
//   flute    E5 - G5 . | A5 - - - | G5 - E5 - | D5 - - .
//
//   play A A B A
//
// Bars lie between |, and what stands in a bar shares it evenly: four words are quarters, eight are eighths.
//   E5 - .     a note, a longer one, a rest
//   1 2 3 ..   tones of the chord from the lowest up; 0 is its bass
//   D U        the whole chord, strummed down or up
//   x o        a stroke and a soft one, for drums
// An ! behind a word makes it stronger, a , softer. The whole piece is a loop: what still sounds at its end sounds on
// at its beginning.
#pragma once
#include "tools/pack/sound/samples.h"

namespace ember::pack {

Samples Perform(std::string_view score, const SoundErrors& error);

} // namespace ember::pack
