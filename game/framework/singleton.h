// The base of every manager: one component in the whole world, reached by its class.
#pragma once
#include "engine/core/world.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Found among the loaded objects, inactive ones included, or made on first use. One that shall outlive its scene moves
// itself: Object().Survive().
template <class T> class Singleton : public Component {
public:
  // Throws EmptyReference when the manager has gone with its scene and none may be made any more.
  static T& Ins() {
    if (T* present = InsIfAny()) return *present;
    throw EmptyReference(typeid(T));
  }
  // For what may run while a scene is being torn down: null when there is none any more.
  static T* InsIfAny() {
    if (T* present = ins_.get()) return present;
    T* found = World::Get().Manager<T>();
    ins_ = found;
    return found;
  }

private:
  inline static Ref<T> ins_;
};

} // namespace Orbek
