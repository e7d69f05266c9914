#pragma once
#include "engine/core/node.h"
#include <functional>

namespace ember::pack {

// YAML text to nodes that know their file and line. Each mistake goes to `error` with its line; what is broken as a
// whole gives a node that is Nothing.
Node ParseYaml(std::string_view text, std::string_view file,
               const std::function<void(int line, const std::string& what)>& error);

} // namespace ember::pack
