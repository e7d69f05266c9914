#include "game/buildings/build_creat_show.h"
#include "engine/motion/tween.h"

namespace Orbek {
COMPONENT(BuildCreatShow)
COMPONENT(BuildUpLvShow)

void BuildCreatShow::SetFullMat() {
  if (m_BuildCreatShowType == BuildCreatShowType::FullMat) return;
  m_BuildCreatShowType = BuildCreatShowType::FullMat;
  m_Animation->Play("lv1");
  Tween(*this).Scale(*this, 1, 0.2f).From(0).Ease(Ease::Linear);
  if (m_ObstracleParent) Tween(*this).Scale(m_ObstracleParent, 1, 0.2f).From(0).Ease(Ease::Linear);
}

void BuildCreatShow::SetFullEdurance() {
  if (m_BuildCreatShowType == BuildCreatShowType::FullEdurance) return;
  m_BuildCreatShowType = BuildCreatShowType::FullEdurance;
  m_Animation->Play("lv2");
}

void BuildUpLvShow::ShowAni() {
  for (ClipPlayer* player : Object().GetAllBelow<ClipPlayer>(true)) player->Play("lv1");
}

} // namespace Orbek
