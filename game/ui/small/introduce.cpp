#include "game/ui/small/introduce.h"
#include "engine/input/input.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/tables/resource_tables.h"

namespace Orbek {
COMPONENT(UIIntroduce)
namespace {
constexpr float Edge = 16, TailHeight = 30; // it stays this far inside the screen, and above what it speaks of
} // namespace

void UIIntroduce::OnShow() {
  m_TittleStrText->Set(mPanelData.m_Tittle);
  m_DesStrText->Set(mPanelData.m_Des);
  Object().MoveLast();

  const vec2 at = Where().ToLocal({mPanelData.m_UIPos, 0});
  const vec2 screen = Rect::Of(Object())->Size() / 2.f - Edge, size = m_DesBgRect->Size();
  const vec2 place = glm::clamp(at + vec2(0, TailHeight), vec2(size.x / 2 - screen.x, -screen.y),
                                vec2(screen.x - size.x / 2, screen.y - size.y));
  m_DesBgRect->Where().SetLocalPosition({place, 0});
  const float reach = size.x / 2 - 50; // before the corner
  Tail->SetAnchoredPosition({std::clamp(at.x - place.x, -reach, reach), Tail->AnchoredPosition().y});
}

void UIIntroduce::OnFrame() {
  if (Use<Input>().Pressed()) ClosePanel();
}

void ShowPropDesTip(vec2 at, const std::string& title, const std::string& description) {
  UIMgr::Ins().ShowUI<UIIntroduce>({.m_Tittle = title, .m_Des = description, .m_UIPos = at});
}
void ShowPropDesTip(int resource, vec2 at) {
  const auto& row = PZBMainRes_DataGetter::GetDataByID(resource);
  ShowPropDesTip(at, LanguageMgr::GetNewTranstion(row.name), LanguageMgr::GetNewTranstion(row.des));
}

} // namespace Orbek
