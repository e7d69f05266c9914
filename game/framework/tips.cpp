#include "game/framework/tips.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/safe_area.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "texts/10.h"

namespace Orbek {
COMPONENT(UITips)
COMPONENT(CloseTips)

// It answers a tap. In a window prices and more lie where the finger was, which one shall see; on the main screen the
// next task lies below it.
void UITips::Place() {
  constexpr float OverTheTask = 288, Height = 112;
  const Input& finger = Use<Input>();
  const bool low = finger.Position().y < finger.ScreenSize().y / 2;
  const float height = UIMgr::Ins().GetShowUICount() > 0 && low ? UIMgr::BelowTitle() - Height
                                                                : SafeArea::Free().min.y * CanvasSize().y + OverTheTask;
  Rect::Of(*m_NormalTipObj->Parent())->SetAnchoredPosition({0, height});
}

void UITips::OnShow() {
  Object().MoveLast();
  Place();
  if (auto* timer = Get<CloseTips>()) timer->Restart(); // the last tip may still be fading
  const bool honor = mPanelData.m_isHonorTip;
  m_NormalTipObj->SetActive(!honor);
  m_HonorTipObj->SetActive(honor);
  if (honor) {
    m_HonorTittle->Set(LanguageMgr::GetNewTranstion(texts::t10::honor_title));
    m_HonorDes->Set(LanguageMgr::GetNewTranstion(texts::t10::honor_des));
    return;
  }
  m_RedTipObj->SetActive(mPanelData.m_isOpeTip);
  UpdateTipsText(mPanelData.showTxt);
}

void CloseTips::OnStart() {
  if (close) close->clicked.Listen(*this, [] { UIMgr::Ins().HideUI<UITips>(); });
}
// The timer starts at 1: the tip stays for CloseTime - 1 seconds.
void CloseTips::OnLate() {
  const float passed = InWorld().clock.Delta();
  timer_ += passed > 0 ? passed : Clock::FixedStep;
  if (timer_ < CloseTime) return;
  UIMgr::Ins().HideUI<UITips>();
  timer_ = 1;
}

namespace {
// In place of one that is still there: it answers what the player has just done.
void Tell(const UITipsData& tip) { UIMgr::Ins().ShowUI("UITips", &tip, true); }
} // namespace
void ShowGameTip(const std::string& text) { Tell({.showTxt = text}); }
void ShowGameRedTip(const std::string& text) { Tell({.showTxt = text, .m_isOpeTip = true}); }
void ShowGameTip(TextName text) { ShowGameTip(LanguageMgr::GetNewTranstion(text)); }
void ShowGameRedTip(TextName text) { ShowGameRedTip(LanguageMgr::GetNewTranstion(text)); }
void ShowHonorTip() { Tell({.m_isHonorTip = true}); }

} // namespace Orbek
