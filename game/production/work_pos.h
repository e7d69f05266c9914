// Where villagers work in a building: the markers of its model, in the world. They are read again when it has moved or
// grown. See objects/buildings/WorkPlaces.yaml.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

struct PlotWorkPosParm {
  Ref<SceneObject> enterHousePos; // the door
  Ref<SceneObject> resourcePos;   // where fetched material is put down
  std::vector<vec3> plotPos;      // what is worked at
  std::vector<vec3> stand;        // from where
  std::vector<vec3> workInPos, workOutPos;
  std::vector<vec3> plantPos; // of the first bed

  // The last level that has markers serves higher ones, too. None: there are no places.
  static PlotWorkPosParm Read(const SceneObject& building, int level);
  vec3 Plant(size_t bed, size_t plant) const { return plantPos[plant] + plotPos[bed] - plotPos[0]; }
};

} // namespace Orbek
