// On the main screen, while the lighthouse's fire lacks wood. A tap leads to its keepers.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

class FireSign : public Component {
public:
  Ref<Button> m_FireBtn;
  Ref<Text> m_FireTipDes;
  Ref<SceneObject> m_MinFireObj, m_HideFireObj;
  FIELDS(m_FireBtn, m_FireTipDes, m_MinFireObj, m_HideFireObj)

  void SetBigFireTip(); // all is well
  void SetMinFireTip();
  void SetHideFireTip();

  void OnCreate() override;

private:
  void Show();
};

} // namespace Orbek
