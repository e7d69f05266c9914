#pragma once

namespace ember {

// Nobody looks at this frame, as between two pictures of a script: it needn't be drawn.
inline bool frameUnseen = false;
// This one is kept as a picture: nothing may come later.
inline bool framePictured = false;

} // namespace ember
