// Flat figures of the interface, such as a treasure box: pictures that hang on one another, and their clips.
//
//   piece box at 0 -40
//   piece shine on box sprite kit/rays glow opacity 0       drawn in the order of the lines
//   piece lid on box at 0 60 sprite skeletons/box_lid pivot .5 0
//   clip open .5 once                                       see clip_text.h; flat:
//     lid turn 0 0  .2 -50  .5 -40
//     event .2 tx
#pragma once
#include "engine/motion/clip_text.h"

namespace ember {

struct Piece {
  std::string name;
  int above = -1; // what it hangs on
  vec2 at{0};     // canvas units from there, y upwards
  float turn = 0; // degrees
  vec2 scale{1};
  std::string sprite; // "archive/name"; without one it only carries others
  vec2 pivot{0.5f};   // the point of the sprite that lies there, from its bottom left
  vec4 color{1};
  bool glow = false; // adds its light to what lies below
};

struct Figure {
  std::vector<Piece> pieces; // back to front
  std::vector<int> order;    // each after what it hangs on
  std::shared_ptr<const Clips> clips;
};

Figure ReadFigure(std::string_view text, const LineError& error);

} // namespace ember
