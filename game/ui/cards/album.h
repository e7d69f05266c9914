// The album: heroes who are here, then those who can come, then those who can't yet.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

// A hero by its id; 0 stands for one who is still at sea.
class RoleillustratedItem : public RowOf<int> {
public:
  std::vector<Ref<SceneObject>> m_CompoundBGbjs; // by rarity
  std::vector<Ref<SceneObject>> m_StarBGIcons;
  Ref<SceneObject> m_RoleCardBGObj, m_BorderObj, m_Compoundbjs, CanGet, NotCanGet, m_LockTip;
  Ref<SceneObject> m_CompoundBar, m_UoLevelObj, m_TotalLvMaskbjs; // can learn at once; has learned everything
  Ref<SceneObject> NeedsStar;                                     // before it can learn more
  Ref<SceneObject> Helps;                                         // the badge of what it does for the island
  Ref<Image> m_RoleIcon, m_EffIcon;
  Ref<Text> m_Level, m_MaxCurrLeve, m_NotCanGetStr;
  Ref<Button> m_MyselfBtn;
  FIELDS(m_CompoundBGbjs, m_StarBGIcons, m_RoleCardBGObj, m_BorderObj, m_Compoundbjs, CanGet, NotCanGet, m_LockTip,
         m_CompoundBar, m_UoLevelObj, m_TotalLvMaskbjs, NeedsStar, Helps, m_RoleIcon, m_EffIcon, m_Level, m_MaxCurrLeve,
         m_NotCanGetStr, m_MyselfBtn)

  void OnCreate() override;
  void Show() override;
  void OnFrame() override; // the next star pulses when it can be won

private:
  bool shines_ = false;
};

class UIRoleCard : public UIBase {
public:
  Ref<Button> Dim, close_Btn;
  Ref<Text> Count;
  Rows<RoleillustratedItem> titleUnlock_Obj, titleWaitUnlock_Obj;
  FIELDS_AFTER(UIBase, Dim, close_Btn, Count, titleUnlock_Obj, titleWaitUnlock_Obj)

  // The heroes of the chapter in their order: those who are here, or the others.
  static std::vector<int> Heroes(bool owned);

  void OnInit() override;
  void OnShow() override;

private:
  void ShowAllItem();
};

} // namespace Orbek
