// What buttons of the windows can do beyond a click.
#pragma once
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

inline constexpr vec4 DisabledColor = vec4(184, 180, 181, 255) / 255.f;

// Greys texts and pictures together with the object's button.
class ButtonExtension : public Component {
public:
  std::vector<Ref<Text>> graysTxt;
  std::vector<Ref<Image>> mImgColor; // these take `normalColor`
  std::vector<Ref<Image>> mImgGray;  // these go grey
  Ref<Button> grayButtonIocn;        // follows this one
  vec4 normalColor = DisabledColor;
  FIELDS(graysTxt, mImgColor, mImgGray, grayButtonIocn, normalColor)
  void OnStart() override;
  void OnFrame() override;

private:
  void Show(bool interactable);
  std::vector<vec4> textColors_, imageColors_;
  Value<bool> interactable_{true};
};

// Calls as soon as it is touched or dragged.
class DragBtn : public Component, public PressHandler, public DragHandler {
public:
  std::function<void()> m_IsDraggingClose;
  void OnDown(const Pointer&) override { Call("OnPointerDown"); }
  void OnDrag(const Pointer&) override { Call("OnDrag"); }

private:
  void Call(const char* why) {
    LogInfo(why);
    if (m_IsDraggingClose) m_IsDraggingClose();
  }
};

} // namespace Orbek
