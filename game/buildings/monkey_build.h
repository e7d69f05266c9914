#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

// Where new villagers come ashore.
class MonkeyBuild : public Component {
public:
  Ref<SceneObject> m_MonkeyCreatPos;
  FIELDS(m_MonkeyCreatPos)
};

} // namespace Orbek
