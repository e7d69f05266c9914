// What somebody who has found the way to this island brings along: heroes, and the cave as far as its hundredth stage.
#pragma once

namespace Orbek {

void BringAlong(int chapter);

} // namespace Orbek
