// Islands: from lines of text to ground with its paint.
//
//   size 48                       units across, round the origin; x to the right, z towards the viewer
//   land 0 -2 6.6                 circles that melt together: x, z, radius
//   map island1                   instead: the land of content/maps/island1.map, whose nodes keep their places free
//   color grass snow              another colour of the palette for sand, wet_sand, grass, light_grass,
//                                 dark_grass, rim, path, soil, furrow, seabed, rock, rock_warm
//   hill 1.6 -8.2 2.7 1.5         and height
//   path .42 1.2 9 1.2 5 .9 2.6   half its width, then points
//   field 4.4 .2 3.4 2.6          middle, width and depth of a ploughed one
//   settled 0 -2 8                where the wilderness ends
//   free -2.6 -1.5 1.4            nothing grows there by itself
//   put palm at -5.6 -.8 yaw 160  single plants and stones; also: scale, paint
//   rows corn at 4.5 .2 size .8 2.1 step .45
//   scatter tuft n 420 on grass   many of them, on grass, in thickets there, along paths (verge), on sand
//                                 or in the wild; `small` ones stand closer
#pragma once
#include "engine/world/island.h"
#include "tools/pack/map/map_text.h"

namespace ember::pack {

// `color` is asked for those of content/models/world.palette, `map` for the map of that name; null when there is none.
Island MakeIsland(std::string_view text, std::string_view file, const std::function<vec3(std::string_view)>& color,
                  const std::function<const MapText*(const std::string&)>& map, const Complain& complain);

} // namespace ember::pack
