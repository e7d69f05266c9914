// What stands in the place of a building, or round it, while villagers build.
#pragma once
#include "engine/motion/clip_player.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class BuildCreatShowType : int { Default, FullMat, FullEdurance };

// The site of a new building. Its clips: "lv1" while materials come, "lv2" while it is built.
class BuildCreatShow : public Component {
public:
  Ref<ClipPlayer> m_Animation;
  Ref<SceneObject> m_ObstracleParent;
  FIELDS(m_Animation, m_ObstracleParent)

  void SetFullMat();
  void SetFullEdurance();

private:
  BuildCreatShowType m_BuildCreatShowType = BuildCreatShowType::Default;
};

// The scaffold of an upgrade: plays "lv1" of everything on it.
class BuildUpLvShow : public Component {
public:
  void ShowAni();
};

} // namespace Orbek
