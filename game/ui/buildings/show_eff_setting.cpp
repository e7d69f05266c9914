#include "game/ui/buildings/show_eff_setting.h"
#include "engine/core/world.h"

namespace Orbek {
COMPONENT(ShowEffSetting)

void ShowEffSetting::PlayEff() {
  Object().SetActive(true);
  m_CurrShowTime = 0;
  for (Particles* effect : Object().GetAllBelow<Particles>()) effect->Restart();
}
void ShowEffSetting::OnFrame() {
  if ((m_CurrShowTime += InWorld().clock.Delta()) >= m_ShowTime) CloseEff();
}

} // namespace Orbek
