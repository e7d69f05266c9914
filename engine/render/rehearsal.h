// Drivers prepare a program when they first draw with it, and for each of its uses anew, which may take a tenth of a
// second. So a point of every kind is drawn while the loading picture still covers the first island.
#pragma once
#include "engine/render/fleck.h"
#include "engine/render/model_list.h"
#include "engine/render/scenery.h"

namespace ember {

class Rehearsal {
public:
  Rehearsal();
  // Adds them to one of the first frames.
  void Play(ModelList& models, std::vector<Fleck>& flecks, Scenery& scenery);
  bool Played() const { return played_ == Frames; }

private:
  static constexpr int Frames = 24;
  std::array<Mesh, 4> points_; // resting and moving ones, with and without facets
  int played_ = 0;             // so often
};

} // namespace ember
