// The game's namespace. It sees all of the engine.
#pragma once

namespace ember {}
namespace Orbek {
using namespace ember;
}
