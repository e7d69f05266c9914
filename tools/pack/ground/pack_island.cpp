// *.island: the ground of an island; see island.h.
#include "engine/core/save_graph.h"
#include "tools/pack/ground/island.h"
#include "tools/pack/kind.h"
#include "tools/pack/model/build.h"

namespace ember::pack {
namespace {

void PackIsland(Job& job) {
  const Complain complain = [&](Place place, const std::string& what) { job.ErrorIn(place.file, place.line, what); };
  std::string file;
  const std::string* colors = job.Read("models/world", ".palette", &file);
  const Palette palette = colors ? ParsePalette(*colors, file, complain) : Palette();
  const auto color = [&](std::string_view name) {
    const int found = palette.Find(name);
    if (found >= 0) return palette.colors[size_t(found)].second;
    job.Error(0, "islands need the colour `" + std::string(name) + "` in content/models/world.palette");
    return vec3(1);
  };
  std::optional<MapText> found;
  const auto map = [&](const std::string& name) -> const MapText* {
    std::string mapFile;
    const std::string* text = job.Read("maps/" + name, ".map", &mapFile);
    if (text) found = ParseMap(*text, mapFile, name, [](Place, const std::string&) {}); // the map's own job complains
    return found && found->width > 0 ? &*found : nullptr;
  };
  job.Add(job.name + ".island", GraphToBytes(MakeIsland(job.Text(), job.file, color, map, complain)));
  job.Needs("models/world");
}
PACKS(".island", PackIsland, "tools/pack/lines.cpp", "tools/pack/model/build.cpp", "tools/pack/map/map_text.cpp",
      "engine/render/noise.h", "engine/world/island.h")

} // namespace
} // namespace ember::pack
