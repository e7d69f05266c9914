// Buttons beside the windows of buildings and the build menu, which do things there and then: build anything, finish
// it, raise its level. The switch m_DebugBuild shows them.
#pragma once

namespace Orbek {

void ShowBuildButtons(); // for this frame

} // namespace Orbek
