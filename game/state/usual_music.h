#pragma once

namespace Orbek {

// The piece that belongs to the chapter and to the time of day while nothing else happens: its row of the sounds.
int UsualMusic();

} // namespace Orbek
