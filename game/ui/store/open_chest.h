// A chest opens: the lid goes up, light comes out, and after a breath `then` shows what was in it. Pay before: whatever
// happens meanwhile, nothing is lost.
#pragma once
#include "engine/ui/skeleton.h"
#include "game/framework/ui_base.h"

namespace Orbek {

void OpenChest(UIBase& window, Skeleton& chest, std::function<void()> then);

} // namespace Orbek
