// Plays the effects of its object for a moment, then hides them.
#pragma once
#include "engine/world/particles.h"
#include "game/tables/orbek.h"

namespace Orbek {

class ShowEffSetting : public Component {
public:
  float m_ShowTime = 1; // seconds
  FIELDS(m_ShowTime)

  void PlayEff(); // from the start when it plays already
  void CloseEff() { Object().SetActive(false); }
  void OnFrame() override;

private:
  float m_CurrShowTime = 0;
};

} // namespace Orbek
