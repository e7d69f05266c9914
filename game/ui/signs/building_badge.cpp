/*
 * Switches a badge between patients' rows and the residents' sign; each OnShow turns the other
 * side off. Rows are copied when first asked for and then kept for reuse.
 */
#include "game/ui/signs/building_badge.h"
#include "game/framework/language_mgr.h"
#include "game/framework/tips.h"
#include "texts/10.h"

namespace Orbek {
COMPONENT(UIBuildItem)
COMPONENT(AIBuildUIControl)

void UIBuildItem::Fillamount(float t_FillAmount) {
  Object().SetActive(true);
  m_HosImagBar->SetFillAmount(t_FillAmount);
}

void AIBuildUIControl::OnStart() {
  _ButtonHome->clicked.Listen(
      *this, [this] { ZZZ->ActiveSelf() ? ShowGameTip(texts::t10::asleep) : ShowGameRedTip(texts::t10::sick); });
}
int AIBuildUIControl::Weight() const {
  if (HOME->ActiveSelf()) return ZZZ->ActiveSelf() ? 1 : 2;
  return std::ranges::any_of(uibar, [](auto& row) { return row && row->Object().Active(); }) ? 2 : 0;
}

UIBuildItem* AIBuildUIControl::OnShow(int i) {
  Group_pos->SetActive(true);
  HOME->SetActive(false);
  // A call adds one row at most, so i may not exceed the present count: with two rows, 2 is the
  // highest index allowed, and it makes the third.
  if (i >= int(uibar.size())) {
    SceneObject& row = IBuildItem->Object().Copy(Group_pos.get());
    row.SetActive(true);
    uibar.push_back(row.Get<UIBuildItem>());
    uibar.back()->m_ImagBar->Object().SetActive(false);
  }
  return uibar[size_t(i)].get();
}

void AIBuildUIControl::OnShow(bool isZZZ) {
  HOME->SetActive(true);
  Group_pos->SetActive(false);
  ZZZ->SetActive(isZZZ);
  HT->SetActive(!isZZZ);
}

} // namespace Orbek
