// *.map: the grid of a chapter; see map_text.h.
#include "engine/core/save_graph.h"
#include "tools/pack/kind.h"
#include "tools/pack/map/map_text.h"

namespace ember::pack {
namespace {

void PackMap(Job& job) {
  const MapText map = ParseMap(job.Text(), job.file, job.name, [&](Place place, const std::string& what) {
    job.ErrorIn(place.file, place.line, what);
  });
  // One map gives two streamed files, the cells and the nodes, each saved as a graph of its own;
  // both take their names from `map.name`, so they stay a pair.
  job.AddTo("streaming", Orbek::MapDataFile(map.name), GraphToBytes(map.cells));
  job.AddTo("streaming", Orbek::MapSetDataFile(map.name), GraphToBytes(map.nodes));
}
PACKS(".map", PackMap, "game/map/map_file.h", "tools/pack/lines.cpp")

} // namespace
} // namespace ember::pack
