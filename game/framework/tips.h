// Short messages over everything: good news, warnings, honours.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/rect.h"
#include "engine/ui/text.h"
#include "game/framework/text_name.h"
#include "game/framework/ui_base.h"

namespace Orbek {

struct UITipsData : UIDataBase {
  std::string showTxt;
  bool m_isOpeTip = false;   // something went wrong: marked red
  bool m_isHonorTip = false; // a fixed text of its own
  FIELDS(showTxt, m_isOpeTip, m_isHonorTip)
};

class UITips : public UIWindow<UITipsData> {
public:
  Ref<SceneObject> m_NormalTipObj, m_RedTipObj, m_HonorTipObj;
  Ref<Text> m_HonorTittle, m_HonorDes, Tips_Text;
  FIELDS_AFTER(UIBase, m_NormalTipObj, m_RedTipObj, m_HonorTipObj, m_HonorTittle, m_HonorDes, Tips_Text)

  void UpdateTipsText(const std::string& showTxt) { Tips_Text->Set(showTxt); }
  void OnShow() override;

private:
  void Place();
};

// Closes the tip by itself, or when it is tapped.
class CloseTips : public Component {
public:
  Ref<Button> close;
  float CloseTime = 3;
  FIELDS(close, CloseTime)
  void OnStart() override;
  void OnEnable() override { Restart(); }
  void Restart() { timer_ = 1; }
  void OnLate() override;

private:
  float timer_ = 1;
};

// ---- from anywhere ----
void ShowGameTip(const std::string& text);
void ShowGameTip(TextName text);
void ShowGameRedTip(const std::string& text); // something went wrong
void ShowGameRedTip(TextName text);
void ShowHonorTip(); // the settlement isn't prosperous enough

} // namespace Orbek
