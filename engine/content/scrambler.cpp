#include "engine/content/scrambler.h"

namespace ember {

static_assert(SCRAMBLER_KEY >= 0 && SCRAMBLER_KEY < 128, "scrambled ASCII must be valid text again");
const int ScramblerKey = SCRAMBLER_KEY;

} // namespace ember
