// Sounds as short recipes. Each line is a layer: what vibrates, at which pitches, and how.
//
//   # a mallet on a hollow log
//   log   G4 decay .15
//   noise decay .02 low 3000 gain .3
//   room  .2 .5
//
// What vibrates:
//   sine triangle saw        plain waves                      noise   all pitches at once
//   wood log skin            a marimba, a block, a drum       pluck   a string
//   bell glass metal
// Pitches are notes (C4) or hertz, one or several; A3>A4 glides.
//
// key                  meaning                                                          else
// at T                 begins later                                                      0
// every T              time between several pitches, or repeats                          .08
// repeat N             so many times
// scatter X            unevenness of repeats in time, pitch and strength, 0 to 1         0
// fade X               each stroke is this much as strong as the one before              1
// gain X               strength                                                          1
// attack T hold T decay T    rise, full strength, time until it has died away            .002 0 .3
// low F high F         only what is below or above; 4000>300 moves                       all
// vibrato RATE DEPTH   trembling pitch, in strokes a second and semitones
// drive X              rougher
//
// `room AMOUNT SECONDS` adds an echo of all of it; `loud DB` sets how loud the whole is (-16).
#pragma once
#include "tools/pack/sound/samples.h"

namespace ember::pack {

Samples Synthesise(std::string_view recipe, const SoundErrors& error);

} // namespace ember::pack
