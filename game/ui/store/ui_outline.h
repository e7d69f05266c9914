// The two windows of coming back. Game time stands still while one of them is open.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "game/framework/ui_base.h"
#include "game/rewards/offline_earnings.h"
#include "game/ui/store/gain_row.h"

namespace Orbek {

// After a long time: a present.
class UIOutline : public UIBase {
public:
  Ref<Text> m_OffLineRevenueStr, m_CurrTime, m_CurrTimeGetDes;
  Ref<Slider> m_CurrSliderRatio;
  Rows<GainRow> m_GetResParent;
  Ref<SceneObject> m_BuyGouObj; // the second keeper is there
  Ref<Button> m_BuyBtn, m_Getx2Btn;
  Ref<Rect> Panel;
  FIELDS_AFTER(UIBase, m_OffLineRevenueStr, m_CurrTime, m_CurrTimeGetDes, m_CurrSliderRatio, m_GetResParent,
               m_BuyGouObj, m_BuyBtn, m_Getx2Btn, Panel)

  void ShowPanel(); // as things are now
  void OnInit() override;
  void OnShow() override;
  void OnHide() override;

private:
  static std::string GetTimeStr(int minutes);
  static std::string Away(int minutes); // who was away for months doesn't count hours
  void GetResx2();
  OfflineEarnings earned_;
};

// After a short one, or when nobody has touched the screen: nothing was missed.
class UIOutlineMgr : public UIBase {
public:
  Ref<Button> m_CloseBtn;
  FIELDS_AFTER(UIBase, m_CloseBtn)
  void OnInit() override;
  void OnShow() override;
  void OnHide() override;
};

} // namespace Orbek
