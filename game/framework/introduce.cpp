/*
 * Places a title and its description in a bubble at the position given by the panel data, and
 * closes at the next press.
 */
#include "game/framework/introduce.h"
#include "engine/input/input.h"

namespace Orbek {
COMPONENT(UIIntroduce)

void UIIntroduce::OnShow() {
  m_TittleStrText->Set(mPanelData.m_Tittle);
  m_DesStrText->Set(mPanelData.m_Des);
  Object().MoveLast();

  Transform& bubble = m_DesBgRect->Where();
  bubble.SetPosition({mPanelData.m_UIPos, bubble.Position().z});
  vec3 place = bubble.LocalPosition();
  const vec2 room = (Rect::Of(Object())->Size() - m_DesBgRect->Size()) / 2.f; // it stays inside the screen
  // Measured from the centre: a panel 1000 wide and a bubble 400 wide leave x between -300 and
  // 300.
  bubble.SetLocalPosition({std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y), 0});
}

void UIIntroduce::OnFrame() {
  if (Use<Input>().Pressed()) ClosePanel();
}

} // namespace Orbek
