// The player orders the next level of a building: what stands in the way, or it is paid and begins.
#pragma once

namespace Orbek {

class BuildingBase;

enum class Refusal { None, Busy, Top, Fame, Goods };
Refusal MayUpgrade(const BuildingBase& building);
Refusal OrderUpgrade(BuildingBase& building);

} // namespace Orbek
