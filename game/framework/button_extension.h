// What buttons of the windows can do beyond a click.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/orbek.h"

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

// Repeats its button's click while it is held: first after `wait`, then every `interval` seconds.
class ButtonClick : public Component, public PressHandler {
public:
  float wait = 0.4f, TimeInterval = 0.1f;
  FIELDS(wait, TimeInterval)
  void OnDown(const Pointer&) override;
  void OnUp(const Pointer&) override { pressed_ = false; }
  void OnEnable() override { pressed_ = false; }
  void OnFrame() override;

private:
  bool pressed_ = false;
  float time_ = 0;
};

// A button with one action, at the press; held, it may repeat.
class ComButton : public Component, public PressHandler {
public:
  bool m_IsLinking = false; // repeats while it is held
  float m_VaildTime = 1, m_LickTime = 0.3f;
  std::string m_NormalSprite, m_GraySprite; // its pictures; without them its own one turns grey
  FIELDS(m_IsLinking, m_VaildTime, m_LickTime, m_NormalSprite, m_GraySprite)

  void AddListener(std::function<void()> action) { action_ = std::move(action); } // takes the earlier one's place
  void RemoveAllListeners() { action_ = nullptr; }
  void Invoke() {
    if (action_) action_();
  }
  void SetGray() { Look(true); }
  void SetNormal() { Look(false); }

  void OnDown(const Pointer&) override;
  void OnUp(const Pointer&) override;
  void OnFrame() override;

private:
  void Look(bool gray);
  std::function<void()> action_;
  bool pressed_ = false, gray_ = false;
  float time_ = 0;
};

// Calls as soon as it is touched or dragged.
class DragBtn : public Component, public PressHandler, public DragHandler {
public:
  std::function<void()> m_IsDraggingClose;
  void OnDown(const Pointer&) override { Call(); }
  void OnDrag(const Pointer&) override { Call(); }

private:
  void Call() {
    if (m_IsDraggingClose) m_IsDraggingClose();
  }
};

} // namespace Orbek
