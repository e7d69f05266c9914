// Only free monkeys build. When everybody has a job, a site has to call somebody.
#pragma once
#include "engine/core/maths.h"
#include "game/tables/orbek.h"

namespace Orbek {

bool CallBuilder(vec3 site); // the nearest gatherer leaves his work; false: there is none

} // namespace Orbek
