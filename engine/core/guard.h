#pragma once
#include "engine/core/log.h"
#include "engine/core/world.h"

namespace ember {

// Calls back a component. One that fails must not stop the others.
template <class Call> void Guard(const Component& component, const char* callback, const Call& call) {
  try {
    call();
  } catch (...) { LogException(World::NameOf(typeid(component)) + "::" + callback); }
}

} // namespace ember
