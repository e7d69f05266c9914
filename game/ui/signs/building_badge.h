// How those inside a building are: patients and their treatment, or residents who sleep or are ill.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/scene/world_ui.h"

namespace Orbek {

// A patient.
class UIBuildItem : public Component {
public:
  Ref<Image> m_ImagBar, m_HosImagBar; // work, treatment
  FIELDS(m_ImagBar, m_HosImagBar)
  void Fillamount(float t_FillAmount); // of the treatment
};

class AIBuildUIControl : public WorldUISign {
public:
  Ref<SceneObject> Group_pos, HOME, ZZZ, HT; // patients; residents: asleep, ill
  Ref<UIBuildItem> IBuildItem;               // copied for each patient
  Ref<Button> _ButtonHome;
  FIELDS(Group_pos, HOME, ZZZ, HT, IBuildItem, _ButtonHome)

  int Weight() const override; // sleepers matter least
  void OnStart() override;
  UIBuildItem* OnShow(int i); // the i-th patient; ask for them in order
  void OnShow(bool isZZZ);
  void OnHide() { HOME->SetActive(false); }

private:
  std::vector<Ref<UIBuildItem>> uibar;
};

} // namespace Orbek
