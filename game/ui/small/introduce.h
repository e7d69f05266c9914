// Says what a thing is, beside it.
#pragma once
#include "engine/ui/rect.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct UIIntroduceData : UIDataBase {
  std::string m_Tittle, m_Des;
  vec2 m_UIPos{0}; // in the world of the windows
  FIELDS(m_Tittle, m_Des, m_UIPos)
};

class UIIntroduce : public UIWindow<UIIntroduceData> {
public:
  Ref<Text> m_TittleStrText, m_DesStrText;
  Ref<Rect> m_DesBgRect; // the bubble; as high as its texts need
  Ref<Rect> Tail;
  FIELDS_AFTER(UIBase, m_TittleStrText, m_DesStrText, m_DesBgRect, Tail)

  void OnShow() override;
  void OnFrame() override; // any press closes it
};

// At a place in the world of the windows: any text, or what a resource is called and good for.
void ShowPropDesTip(vec2 at, const std::string& title, const std::string& description);
void ShowPropDesTip(int resource, vec2 at);

} // namespace Orbek
