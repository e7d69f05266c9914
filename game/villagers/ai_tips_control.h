// The sign over a villager's head: what he lacks, or how far his meal or his treatment is.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "game/villagers/villager_types.h"

namespace Orbek {

class AIUI : public Component {
public:
  Ref<SceneObject> Tips_Obj, Hos_Obj; // the sign; a bar
  Ref<Image> icon, m_HosBar;
  FIELDS(Tips_Obj, Hos_Obj, icon, m_HosBar)

  void SetShow(RestType tipsType, bool isShow, int type);
  // Fills in so many seconds, then goes.
  void HosFillamount(float cd, std::function<void()> mComplete);
};

// Over those who help on the island, below their name: how far a treatment is.
class NpcUI : public Component {
public:
  Ref<SceneObject> Hos_Obj;
  Ref<Image> bar;
  FIELDS(Hos_Obj, bar)
  void SetBar(float f); // in so many seconds
};

class AITipsControl : public Component {
public:
  Ref<SceneObject> ui_pos;
  FIELDS(ui_pos)

  // None stands for a meal. Style 2 warns. Only one is shown at a time.
  void _NeetTips(RestType tipsType, bool isShow, int type);
  void TipsShow(bool isShow);
  void HosShow(float cd, std::function<void()> mComplete = {});
  void NeedOnDestroy();

private:
  AIUI* Sign();
  Ref<AIUI> ai_ui_tips;
};

} // namespace Orbek
