// Turns content/ into the archives that the game reads, doing again only what has changed.
#pragma once
#include "engine/core/files.h"
#include "tools/pack/kind.h"

namespace ember::pack {

struct Outcome {
  std::vector<Mistake> mistakes;    // by file and line
  std::vector<std::string> ran;     // the sources that were packed anew
  std::vector<std::string> written; // the archives that have changed
};

Outcome PackAll(const Path& content, const Path& out);

} // namespace ember::pack
