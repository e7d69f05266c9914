// Flat figures of the interface; the form is that of engine/ui/figure.h. They stay text: the game reads them fast.
#include "engine/ui/figure.h"
#include "tools/pack/kind.h"

namespace ember::pack {
namespace {

void PackFigure(Job& job) {
  const Figure figure = ReadFigure(job.Text(), [&](int line, const std::string& what) { job.Error(line + 1, what); });
  for (const Piece& piece : figure.pieces) job.Needs(piece.sprite);
  job.Add(job.name + ".figure", job.Text());
}
PACKS(".figure", PackFigure, "engine/ui/figure.cpp", "engine/motion/clip_text.cpp")

} // namespace
} // namespace ember::pack
