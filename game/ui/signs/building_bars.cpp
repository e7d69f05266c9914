/*
 * Turns current and greatest values into fills and labels for the bars over buildings. Hit points,
 * construction and materials glide to a new value by a tween, while the batch bar is set at once.
 */
#include "game/ui/signs/building_bars.h"
#include "engine/core/format.h"
#include "engine/ui/tween_ui.h"
#include "engine/world/camera.h"
#include "game/framework/math_tools.h"
#include "game/state/global_function.h"

namespace Orbek {
COMPONENT(WUI_BuildHPBar)
COMPONENT(WUI_CreatBuildBar)
COMPONENT(WUI_CreatMatBar)
COMPONENT(WUI_WorkerCircle)
COMPONENT(WUI_CoalCreat)

namespace {
constexpr float Seconds = 0.5f; // that a bar takes to a new value
// A greatest value of 0 gives an empty bar instead of a division by zero.
float Part(float current, float most) { return most > 0 ? current / most : 0; }
} // namespace

void WUI_BuildHPBar::SetData(float _Curr, float _Max, bool _isSelect) {
  const float part = Part(_Curr, _Max);
  // A bar that has just opened has no earlier value to shrink from, so its back starts level with
  // the front.
  if (_isSelect) m_ImagBarBG->SetFillAmount(part);
  m_ImagBar->SetFillAmount(part);
  m_BarDes->Set(Format("{0}/{1}", _Curr, _Max));
  Tween(*this).Fill(m_ImagBarBG, part, Seconds);
}

void WUI_CreatBuildBar::SetData(float _Curr, float _Max) {
  // The cast cuts off: 199 of 200 still reads 99%.
  m_Des->Set(Format("{0}%", int(Part(_Curr, _Max) * 100)));
  Tween(*this).Fill(m_Slider, Part(_Curr, _Max), Seconds);
}

void WUI_CreatMatBar::SetData(const OrderedMap<int, int>& have, const OrderedMap<int, int>& need) {
  // With 3 held of 10 needed, the label says 7 and the slider goes to 0.3. If nothing is lacking,
  // the bar keeps what it showed last.
  for (auto& [material, amount] : need) {
    const int held = have.Get(material);
    if (have.Contains(material) && held >= amount) continue;
    m_Icon->SetSprite(GlobalFunction::GetSmallPropIcon(material));
    m_Des->Set(std::to_string(amount - held));
    if (std::exchange(shown_, material) != material) m_Slider->Set(0); // another one
    Tween(*this).Fill(m_Slider, Part(float(held), float(amount)), Seconds);
    return;
  }
}

void WUI_WorkerCircle::OnUpdate() {
  constexpr float Usual = 45; // how far the camera mostly is
  const auto camera = Camera::Main();
  const float away = camera ? camera->ToScreen({0, 0, 0}).z : Usual;
  // At a depth of 45 or less it has full size, at 60 three quarters, from 90 on half. The inner
  // max keeps a depth of zero or below out of the division.
  Where().SetLocalScale(std::clamp(Usual / std::max(away, 1.f), 0.5f, 1.f));
}

void WUI_CoalCreat::SetData(float _Curr, float _Max) { m_ImagBar->SetFillAmount(Part(_Curr, _Max)); }

} // namespace Orbek
